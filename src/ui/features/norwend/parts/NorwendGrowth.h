#pragma once
#include <string>

// A text about a facility aboard that can be upgraded, which is its {0}: the one that asks for the lowest level of the
// Norwend, as near to the first floor as can be. Empty where there is none.
std::string TellOfUpgrade(const char* key);
