#pragma once
#include <string>

// A text about a facility aboard that the Norwend's level lets the player upgrade, which is its {0}: the one that asks
// for the lowest level, as near to the first floor as can be. Empty where there is none.
std::string TellOfUpgrade(const char* key);

// What the player can do for the Norwend's next level, which upgrades of facilities bring. Empty where there is
// nothing.
std::string TellHowToGrow();
