#pragma once
#include "engine/Component.h"

class InputField;

// On a button that sends what the player writes: it is grey while there is nothing.
class NeedsWords : public Component {
    void OnShown() override { Show(); }
    void OnFrame() override;
    void Show();

    Bound<InputField> field{"field"};
    bool isReady_ = false;
};
