#include "UIFinishBossChallengeWindow.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"

COMPONENT(UIFinishBossChallengeWindow);

using Norwend::EffectID;

void UIFinishBossChallengeWindow::Init(bool isWin, bool isTimeUp) {
    Begin(isWin      ? EffectID::WeeklyBossWin
          : isTimeUp ? EffectID::DailyBossTimeUp
                     : EffectID::DailyBossLose,
          effectPositionObject->LocalPosition());
}
