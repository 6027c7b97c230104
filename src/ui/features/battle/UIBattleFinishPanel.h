#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

// What UIBattleFinish shows of a battle with an end of its own: a boss, a tower, a war. The battle waits until the player
// closes it, its time is over, or others hide it.
class UIBattleFinishPanel : public NorwendBehaviour {
public:
    bool IsMove() const { return isMove_; }

protected:
    void Begin(int effectId, Vector3 effectPlace);  // 0: none
    static int BossEffect(bool isWin, bool isTimeUp);
    void End();
    virtual float Patience() const;  // seconds; 0: only the player ends it. Usually asks whether he lets results go on
    float LeftSeconds() const;
    void OnFrame() override;
    void OnHidden() override { End(); }

    Setting<float> autoWaitLimitTime{"autoWaitLimitTime", 3};

private:
    HeldEffect effect_;
    float shownFor_ = 0;
    bool isMove_ = false;
    Handler onCloseButton_{"OnCloseButton", this, &UIBattleFinishPanel::End};
};
