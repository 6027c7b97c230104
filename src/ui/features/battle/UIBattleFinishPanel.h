#pragma once
#include "battle/party/VictoryPose.h"
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class Label;

// What UIBattleFinish shows of a battle with an end of its own: a boss, a tower, a war. Who has won stands before the
// camera. The battle waits until the player closes it, its time is over, or others hide it.
class UIBattleFinishPanel : public NorwendBehaviour {
public:
    bool IsMove() const { return isMove_; }

protected:
    enum class Outcome { Win, Lose, TimeUp };
    // Places are those of the object that has the label.
    void Begin(int effectId, Vector3 effectPlace);                   // 0: none
    void ShowOutcome(Outcome outcome, int effectId, Vector3 place);  // in words, with the effect around them
    void ShowOutcomeOfBoss(bool isWin, bool isTimeUp, Vector3 place);
    void EndEffect() { effect_.End(); }
    void End();
    virtual float Patience() const;  // seconds; 0: only the player ends it. Usually asks whether he lets results go on
    float LeftSeconds() const;
    virtual void OnCloseButton() { End(); }
    void OnFrame() override;
    void OnHidden() override;

    Bound<Label> outcomeLabel{"outcomeLabel"};
    Setting<float> autoWaitLimitTime{"autoWaitLimitTime", 3};

private:
    void OnDefaultBuild() override { GetObject().SetActive(false); }
    Setting<std::string> winningCameraAnimation{"winningCameraAnimation", "Victory"};
    VictoryPose pose_;
    HeldEffect effect_;
    float shownFor_ = 0;
    bool isMove_ = false;
    Handler onCloseButton_{"OnCloseButton", this, &UIBattleFinishPanel::OnCloseButton};
};

// One that may end by itself, and tells when.
class UIBattleFinishCountdown : public UIBattleFinishPanel {
protected:
    // 0: the player decides whether it ends by itself.
    explicit UIBattleFinishCountdown(float timeout = 0) : timeoutSeconds("timeoutSeconds", timeout) {}
    void OnFrame() override;
    float Patience() const override;
    virtual float SecondsToTell() const { return LeftSeconds(); }  // 0: it waits for the player
    void BeginCountdown(bool isWin);

private:
    virtual const char* TextKey() const { return "DIC_INFO_BATTLE_DEFEAT_LEFT_SECOND"; }

    Bound<Label> timeoutLabel{"timeoutLabel"};
    Setting<float> timeoutSeconds;  // where what he has come from goes on without him
};
