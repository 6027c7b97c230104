#pragma once
#include <vector>

#include "engine/Ref.h"
#include "engine/Routine.h"

class BattleObjectData;

// Loads effects before a battle, so that nothing halts when they are seen. Waits for them some seconds at the most.
namespace ActionPreloader {

Routine PreloadActionData();  // of all skills of those who fight
Routine PreloadActionData(std::vector<Ref<BattleObjectData>> fighters);
Routine PreloadEffects(std::vector<int> ids);
void Stop();  // the battle doesn't begin

}  // namespace ActionPreloader
