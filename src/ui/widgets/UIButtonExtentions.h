#pragma once

class Button;

struct UIButtonExtentions {
    static void EnabledButton(Button& button, bool isEnabled);  // by its look alone
    // One of the answers in a filter: those that aren't chosen can be, and so don't look disabled.
    static void ShowChosen(Button& button, bool isChosen);
    static void IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor);
};
