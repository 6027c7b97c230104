#pragma once
#include "UIBattleFinishPanel.h"

// The end of a boss that challenged the player: won, lost, or time over.
class UIFinishBossChallengeWindow : public UIBattleFinishCountdown {
public:
    void Init(bool isWin, bool isTimeUp);

private:
    float Patience() const override { return closeWaitTime; }

    Bound<SceneObject> effectPositionObject{"effectPositionObject"};
    Setting<float> closeWaitTime{"closeWaitTime", 10};
};
