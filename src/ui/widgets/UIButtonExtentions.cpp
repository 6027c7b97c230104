/*
 * Sets how buttons look and whether they react, by three separate means: the state, the clickable
 * flag and the enabling of components.
 */
#include "UIButtonExtentions.h"

#include "engine/Button.h"
#include "ui/widgets/UINorwendButtonEvent.h"

void UIButtonExtentions::EnabledButton(Button& button, bool isEnabled) {
    button.SetState(isEnabled ? Button::State::Normal : Button::State::Disabled, false);
}

void UIButtonExtentions::ShowChosen(Button& button, bool isChosen) {
    constexpr Color kNotChosen{0.49f, 0.42f, 0.32f, 1};
    // The disabled state is borrowed to show an answer that isn't chosen, so its colour is set
    // before the state.
    button.disabledColor = kNotChosen;
    EnabledButton(button, isChosen);
}

void UIButtonExtentions::LetReact(const Component& cell, bool reacts) {
    // Either part may be absent; a cell with neither stays as it is.
    for (Component* part : std::initializer_list<Component*>{cell.GetObject().Find<Button>(),
                                                             cell.GetObject().Find<UINorwendButtonEvent>()})
        if (part)
            part->SetEnabled(reacts);
}

void UIButtonExtentions::IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor) {
    button.SetClickable(enable, instantUpdateColor);
}
