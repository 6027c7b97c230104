#pragma once
#include "characters/actions/ActionCategory.h"
#include "characters/actions/ActionFiles.h"
#include "engine/Routine.h"

namespace Norwend::Zoz {

// Brings a model and the motions of its actions into the store, before a character is built of them.
Routine PreloadLook(const PlayerModelData& look, ActionSet set,
                    ActionCategory::LOAD_TYPE loadType = ActionCategory::LOAD_TYPE::BATTLE);
Routine PreloadLook(const BuildModelData& look, ActionSet set,
                    ActionCategory::LOAD_TYPE loadType = ActionCategory::LOAD_TYPE::BATTLE);
Routine PreloadLook(const NorwendModelData& look, ActionSet set,
                    ActionCategory::LOAD_TYPE loadType = ActionCategory::LOAD_TYPE::BATTLE);
Routine PreloadLook(const NorwendModelCode& look, ActionSet set,
                    ActionCategory::LOAD_TYPE loadType = ActionCategory::LOAD_TYPE::BATTLE);

}  // namespace Norwend::Zoz
