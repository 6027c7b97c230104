#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class Label;

// What UIBattleFinish shows of a battle with an end of its own: a boss, a tower, a war. The battle waits until the
// player closes it, its time is over, or others hide it.
class UIBattleFinishPanel : public NorwendBehaviour {
public:
    bool IsMove() const { return isMove_; }

protected:
    enum class Outcome { Win, Lose, TimeUp };
    void Begin(int effectId, Vector3 effectPlace);                   // 0: none
    void ShowOutcome(Outcome outcome, int effectId, Vector3 place);  // in words, with the effect around them
    void ShowOutcomeOfBoss(bool isWin, bool isTimeUp, Vector3 place);
    void EndEffect() { effect_.End(); }
    void End();
    virtual float Patience() const;  // seconds; 0: only the player ends it. Usually asks whether he lets results go on
    float LeftSeconds() const;
    virtual void OnCloseButton() { End(); }
    void OnFrame() override;
    void OnHidden() override { End(); }

    Bound<Label> outcomeLabel{"outcomeLabel"};
    Setting<float> autoWaitLimitTime{"autoWaitLimitTime", 3};

private:
    void OnDefaultBuild() override { GetObject().SetActive(false); }
    HeldEffect effect_;
    float shownFor_ = 0;
    bool isMove_ = false;
    Handler onCloseButton_{"OnCloseButton", this, &UIBattleFinishPanel::OnCloseButton};
};

// One that ends by itself in any case, and tells when: what the player has come from goes on without him.
class UIBattleFinishCountdown : public UIBattleFinishPanel {
protected:
    void OnFrame() override;
    float Patience() const override;
    void BeginCountdown(bool isWin);

private:
    virtual const char* TextKey() const = 0;  // of the seconds that are left

    Bound<Label> timeoutLabel{"timeoutLabel"};
    Setting<float> timeoutSeconds{"timeoutSeconds", 20};
};
