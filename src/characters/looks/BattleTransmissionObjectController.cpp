#include "BattleTransmissionObjectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(BattleTransmissionObjectController);

void BattleTransmissionObjectController::SetupAndActive(int, bool) {
    SwitchShader();
}
void BattleTransmissionObjectController::SwitchShader() {
    NOT_BUILT("BattleTransmissionObjectController::SwitchShader");
}
