/*
 * Declares a way to set a toggle without its colour tween.
 */
#pragma once

class Toggle;

struct UIToggleExtensions {
    static void SetValueWithOptions(Toggle& toggle, bool isOn, bool instantUpdateColor, bool notify);
};
