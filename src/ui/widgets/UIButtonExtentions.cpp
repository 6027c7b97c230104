#include "UIButtonExtentions.h"

#include "engine/Button.h"

void UIButtonExtentions::EnabledButton(Button& button, bool isEnabled) {
    button.SetState(isEnabled ? Button::State::Normal : Button::State::Disabled, false);
}

void UIButtonExtentions::IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor) {
    button.SetClickable(enable, instantUpdateColor);
}
