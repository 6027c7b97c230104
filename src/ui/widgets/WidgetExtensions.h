#pragma once
#include "engine/Button.h"

namespace WidgetExtensions {

void SetColorAll(Button& button, const Color& color);  // of every state
void SetColorAllWithoutDisable(Button& button, const Color& color);
void SetSpriteAll(Button& button, const std::string& spriteName);
// A disabled button stays so, whatever the pointer does, until code gives it another state.
void SetColorState(Button& button, Button::State state, bool immediate);
// Greys out the button with the labels on it, or gives them their own colours again.
void SetColorRecursive(Button& button, bool enabled, const Color& enabledColor, const Color& disabledColor);

}  // namespace WidgetExtensions

namespace ColorExtensions {
Color Division(const Color& numerator, const Color& denominator);  // part by part; 1 where it can't be done
}
