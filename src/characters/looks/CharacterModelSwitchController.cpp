#include "CharacterModelSwitchController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CharacterModelSwitchController);

void CharacterModelSwitchController::Initialize(NorwendObjectData&, Ref<MotionController>) {
    NOT_BUILT("CharacterModelSwitchController::Initialize");
}
void CharacterModelSwitchController::SwitchModel(std::uint32_t, bool, bool, bool) {
    NOT_BUILT("CharacterModelSwitchController::SwitchModel");
}
void CharacterModelSwitchController::SwitchModelByFinishMetamorphose() {
    NOT_BUILT("CharacterModelSwitchController::SwitchModelByFinishMetamorphose");
}
void CharacterModelSwitchController::SwitchDefaultModel() {
    NOT_BUILT("CharacterModelSwitchController::SwitchDefaultModel");
}
void CharacterModelSwitchController::ReturnToDefaultSkill() {
    NOT_BUILT("CharacterModelSwitchController::ReturnToDefaultSkill");
}
void CharacterModelSwitchController::OnRecycleState() {
    NOT_BUILT("CharacterModelSwitchController::OnRecycleState");
}
void CharacterModelSwitchController::OnHideStateCharacter(bool) {
    NOT_BUILT("CharacterModelSwitchController::OnHideStateCharacter");
}
SceneObject* CharacterModelSwitchController::ActiveRootObject() const {
    return NOT_BUILT("CharacterModelSwitchController::ActiveRootObject");
}
