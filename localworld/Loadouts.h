#pragma once
#include "localworld/Players.h"

namespace LocalWorld {

// What a player has for battles between Norwends. Whoever has none gets a first one for it, with all that fires.
NorwendBattler& BattlerOf(Player& player);

}  // namespace LocalWorld
