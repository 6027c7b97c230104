#pragma once

class Button;
class Component;

struct UIButtonExtentions {
    static void EnabledButton(Button& button, bool isEnabled);  // by its look alone
    // One of the answers in a filter: those that aren't chosen can be, and so don't look disabled.
    static void ShowChosen(Button& button, bool isChosen);
    // A cell that serves several windows gives way under a finger only where a tap leads somewhere.
    static void LetReact(const Component& cell, bool reacts);
    static void IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor);
};
