#pragma once
#include "UIBattleFinishPanel.h"

class Label;

// The end of a battle for points: how many there were, and whether that is more than ever.
class UIFinishDailyBossWindow : public UIBattleFinishCountdown {
public:
    void Init(std::uint64_t damagePoint, std::uint64_t maxPoint, bool isWin, bool isTimeUp, bool isLegendary);

private:
    float Patience() const override;

    Bound<Label> damagePointLabel{"damagePointLabel"}, maxPointLabel{"maxPointLabel"};
    Bound<SceneObject> newRecordeWindow{"newRecordeWindow"}, effectPositionObject{"effectPositionObject"},
        rewardHint{"rewardHint"};  // legends pay for points alone
    Setting<float> closeWaitTime{"closeWaitTime", 10};
    bool isLegendary_ = false;
};
