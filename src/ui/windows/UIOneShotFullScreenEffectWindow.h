#pragma once
#include "ScreenHold.h"
#include "WindowBase.h"
#include "core/WindowIndex.h"

class Button;
class EffectController;

// Plays one effect over the whole screen and closes with it.
class UIOneShotFullScreenEffectWindow : public WindowBase {
public:
    Bound<Button> skipButton{"skipButton"};

    static void Play(int effectID, bool showSkipButton);
    static Routine PlayAndWait(int effectID, bool showSkipButton);
    void Set(int effectID);

private:
    void OnHidden() override;
    void OnClickSkipButton();
    void Take(EffectController& made);
    Routine PlayEffect(int effectID);

    WhileShown screen_{this, {WindowIndex::FieldMenu}};
    int PlayingCount = 0;
    std::vector<Ref<EffectController>> effects_;
    Handler onClickSkipButton_{"OnClickSkipButton", this, &UIOneShotFullScreenEffectWindow::OnClickSkipButton, Absent};
};
