#pragma once
#include "core/NorwendBehaviour.h"

// One page of what a battle has brought. It grows, waits for the player and shrinks; the battle waits while it moves.
class UIBattleResultStage : public NorwendBehaviour {
public:
    bool IsMove() const { return isMove_; }
    void OnConfTap();                               // the player has seen it, or goes on by himself
    void SwitchConfirmButtonActive(bool isActive);  // who goes on quickly needs none
    static bool IsLookedInto();                     // the player reads what a thing on it is: nothing goes on by itself

protected:
    void Begin();
    virtual void OnOpened() {}
    virtual void OnClosing() {}
    Bound<SceneObject> confirmButtonObject{"confirmButtonObject"};

private:
    Routine FadeIn();
    Routine FadeOut();
    void OnHidden() override { isMove_ = false; }

    bool isMove_ = false, isClosing_ = false;
    Handler onConfTap_{"OnConfTap", this, &UIBattleResultStage::OnConfTap};
};
