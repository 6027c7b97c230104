/*
 * Loads the files of a look first and then the motions that its actions need in the given load
 * type. The public overloads differ only in the type of the look and share one template.
 */
#include "PreloadLook.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/MotionLoader.h"
#include "characters/looks/CharacterModels.h"

namespace Norwend::Zoz {

// A coroutine, so it takes the look by value: the reference given to PreloadLook may be gone by
// the time the routine resumes.
template <class Look>
static Routine Load(Look look, ActionSet set, ActionCategory::LOAD_TYPE loadType) {
    const ActionFiles files(set, look);
    const auto motions = ActionController::GetMotionIds(files.paths, loadType);
    co_await CharacterModels::Preload(look);
    co_await MotionLoader(look).PreloadMotionAsync(motions);
}

Routine PreloadLook(const PlayerModelData& look, ActionSet set, ActionCategory::LOAD_TYPE loadType) {
    return Load(look, set, loadType);
}
Routine PreloadLook(const BuildModelData& look, ActionSet set, ActionCategory::LOAD_TYPE loadType) {
    return Load(look, set, loadType);
}
Routine PreloadLook(const NorwendModelData& look, ActionSet set, ActionCategory::LOAD_TYPE loadType) {
    return Load(look, set, loadType);
}
Routine PreloadLook(const NorwendModelCode& look, ActionSet set, ActionCategory::LOAD_TYPE loadType) {
    return Load(look, set, loadType);
}

}  // namespace Norwend::Zoz
