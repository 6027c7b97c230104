#pragma once
#include "localworld/Players.h"

namespace LocalWorld {

// What a player has for battles between Norwends: until he makes another one for them, his wagon as it is on the road.
NorwendBattler& BattlerOf(Player& player);

}  // namespace LocalWorld
