/*
 * Hands a boss battle's outcome to the shared finish panel, with the layout's effect position.
 */
#include "UIFinishBossChallengeWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UIFinishBossChallengeWindow);

void UIFinishBossChallengeWindow::Init(bool isWin, bool isTimeUp) {
    ShowOutcomeOfBoss(isWin, isTimeUp, effectPositionObject->LocalPosition());
}
