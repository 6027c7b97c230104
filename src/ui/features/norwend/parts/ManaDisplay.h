#pragma once
#include <string>

#include "world/objects/NorwendMana.h"

// The mana of the player's own Norwend; without a field there is none.
Norwend::Zoz::NorwendMana SelfMana();

// The time until it is full, such as "25:07:09" or "07:09"; empty once it is.
std::string TimeUntilFull(const Norwend::Zoz::NorwendMana& mana);
std::string TellWhenFull(const Norwend::Zoz::NorwendMana& mana);  // in words; empty once it is
