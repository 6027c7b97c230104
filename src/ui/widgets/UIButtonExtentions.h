#pragma once

class Button;

struct UIButtonExtentions {
    static void EnabledButton(Button& button, bool isEnabled);  // by its look alone
    static void IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor);
};
