/*
 * Declares the window that sells stamina for stones. Setup has to run before the player can
 * answer, since it stores the type that the purchase is made for.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// Rest for stones: what it costs, and what the player has.
class UIColosseumStaminaRecoveryWindow : public WindowBase {
public:
    void Setup(std::uint32_t type);  // enum_colosseum_type

private:
    void OnClickYes();
    void OnClickNo() { Close(); }
    Bound<Label> stackStoneCountLabel{"stackStoneCountLabel"}, needStoneCountLabel{"needStoneCountLabel"};
    Bound<UIItemDataIcon> stoneIcon{"stoneIcon"};
    // Colours of the price, for when the stones suffice and when they don't; black and red unless
    // set otherwise.
    Setting<Color> enoughColor{"enoughColor", Color::Black()}, shortageColor{"shortageColor", {1, 0, 0, 1}};
    Handler onClickYes_{"OnClickYes", this, &UIColosseumStaminaRecoveryWindow::OnClickYes};
    BackHandler onClickNo_{"OnClickNo", this, &UIColosseumStaminaRecoveryWindow::OnClickNo};
    std::uint32_t type_ = 0;
};
