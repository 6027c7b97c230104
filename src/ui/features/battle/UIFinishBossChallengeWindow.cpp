#include "UIFinishBossChallengeWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UIFinishBossChallengeWindow);

void UIFinishBossChallengeWindow::Init(bool isWin, bool isTimeUp) {
    Begin(BossEffect(isWin, isTimeUp), effectPositionObject->LocalPosition());
}
