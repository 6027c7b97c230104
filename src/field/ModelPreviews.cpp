/*
 * Offers coroutines that make models and plain functions that change a model that is there, all of
 * which report their names to NOT_BUILT. The coroutines take their arguments by value, since a
 * coroutine may outlive the expression that called it. The plain functions are done when they
 * return, so references are enough for them.
 */
#include "ModelPreviews.h"

#include "engine/NotBuilt.h"
#include "engine/SceneObject.h"
#include "ui/framework/WindowBase.h"

namespace Norwend::Zoz {

Routine ModelPreviews::MakePlayerCharacter(PlayerModelData, std::uint32_t, OnBuilt, PlayerOptions) {
    NOT_BUILT("ModelPreviews::MakePlayerCharacter");
    // A function is a coroutine only if its body holds a co_ keyword. This one lets the function
    // return a Routine without a return statement, and the same goes for the other Make functions.
    co_return;
}
Routine ModelPreviews::MakeBattlePlayerCharacter(PlayerModelData, std::uint32_t, OnBuilt) {
    NOT_BUILT("ModelPreviews::MakeBattlePlayerCharacter");
    co_return;
}
Routine ModelPreviews::MakeNpcCharacter(NpcModelData, std::string, std::uint32_t, OnBuilt) {
    NOT_BUILT("ModelPreviews::MakeNpcCharacter");
    co_return;
}
Routine ModelPreviews::MakeMobCharacter(MobModelData, std::string, std::uint32_t, OnBuilt) {
    NOT_BUILT("ModelPreviews::MakeMobCharacter");
    co_return;
}
Routine ModelPreviews::MakeBoss(NpcModelData, std::string, std::uint32_t, OnBuilt, OnRootObject, Ref<WindowBase>) {
    NOT_BUILT("ModelPreviews::MakeBoss");
    co_return;
}
Routine ModelPreviews::MakeBossParts(NpcModelData, std::string, std::uint32_t, OnBuilt, Ref<SceneObject>) {
    NOT_BUILT("ModelPreviews::MakeBossParts");
    co_return;
}
Routine ModelPreviews::MakeNorwendCharacter(NorwendModelData, std::string, std::uint32_t, OnBuilt) {
    NOT_BUILT("ModelPreviews::MakeNorwendCharacter");
    co_return;
}
Routine ModelPreviews::MakeNorwendFacilityCharacter(NorwendFacilityModelData, std::uint32_t, OnBuilt) {
    NOT_BUILT("ModelPreviews::MakeNorwendFacilityCharacter");
    co_return;
}
void ModelPreviews::RepairNorwendCharacter(SceneObject&, std::uint32_t, NorwendModelData, const OnBuilt&) {
    NOT_BUILT("ModelPreviews::RepairNorwendCharacter");
}
void ModelPreviews::ReplaceHairModel(SceneObject&, const PlayerModelData&) {
    NOT_BUILT("ModelPreviews::ReplaceHairModel");
}
void ModelPreviews::ReplaceFaceModel(SceneObject&, const PlayerModelData&) {
    NOT_BUILT("ModelPreviews::ReplaceFaceModel");
}
void ModelPreviews::ReplaceEyeTexture(SceneObject&, const PlayerModelData&) {
    NOT_BUILT("ModelPreviews::ReplaceEyeTexture");
}

}  // namespace Norwend::Zoz
