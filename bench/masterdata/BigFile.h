#pragma once
#include <string>
#include <vector>

// A master data file of about this size: every table, or each of those named, has rows of seeded values, with texts
// that are mostly Japanese.
std::string MakeBigFile(std::size_t bytes, const std::vector<std::string>& tables = {});
