#pragma once
#include "engine/Component.h"

class Button;

class UIFilterButton : public Component {
public:
    // In place of a list that the filter has emptied.
    static constexpr const char* kNothingLeft = "Your filter leaves nothing. Tap \"Filter\" to change it.";
    Bound<Button> defaultButton{"defaultButton"}, usingButton{"usingButton"};
    void UpdateButtonView(bool isFiltering);
    void SetActiveAll(bool active);
    void SetButtonState(bool enable);
};
