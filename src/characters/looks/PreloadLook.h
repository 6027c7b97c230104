#pragma once
#include "characters/actions/ActionCategory.h"
#include "characters/actions/ActionFiles.h"
#include "engine/Routine.h"

namespace Norwend::Zoz {

// Brings a model and the motions of its actions into the store, before a character is built of them.
using LoadType = ActionCategory::LOAD_TYPE;
Routine PreloadLook(const PlayerModelData& look, ActionSet set, LoadType loadType = LoadType::BATTLE);
Routine PreloadLook(const BuildModelData& look, ActionSet set, LoadType loadType = LoadType::BATTLE);
Routine PreloadLook(const NorwendModelData& look, ActionSet set, LoadType loadType = LoadType::BATTLE);
Routine PreloadLook(const NorwendModelCode& look, ActionSet set, LoadType loadType = LoadType::BATTLE);

}  // namespace Norwend::Zoz
