#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The lists of codes that developers' pages give or go through, by name: content/Settings/DebugItemSets.json has them.
// Runes and heroes of the sample world come last: a deck takes them only where others are missing.
const std::vector<std::uint64_t>& DebugItemSet(const std::string& name);  // empty for an unknown one
