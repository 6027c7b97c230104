#pragma once
#include "engine/Component.h"

class Button;

class UIFilterButton : public Component {
public:
    Bound<Button> defaultButton{"defaultButton"}, usingButton{"usingButton"};
    void UpdateButtonView(bool isFiltering);
    void SetActiveAll(bool active);
    void SetButtonState(bool enable);
};
