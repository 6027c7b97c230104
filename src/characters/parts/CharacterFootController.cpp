#include "CharacterFootController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CharacterFootController);

void CharacterFootController::OnResetModel() {
    NOT_BUILT("CharacterFootController::OnResetModel");
}
void CharacterFootController::SetupInNorwendBattle(NorwendBattleFieldCharacterController&) {
    NOT_BUILT("CharacterFootController::SetupInNorwendBattle");
}
void CharacterFootController::SetAsSelfNorwend() {
    NOT_BUILT("CharacterFootController::SetAsSelfNorwend");
}
