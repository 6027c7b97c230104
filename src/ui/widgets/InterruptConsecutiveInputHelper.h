#pragma once
#include "engine/Component.h"

class Button;

// Lets a button work once, until a time has passed or it is shown again.
class InterruptConsecutiveInputHelper : public Component {
public:
    Bound<Button> button{"button", Absent};
    Setting<bool> isButtonDisableOnClick{"isButtonDisableOnClick"};
    Setting<float> timeout{"timeout"};  // 0: none

    void OnClick() override;

private:
    void OnShown() override;
    void OnHidden() override { Revert(); }
    Routine Block();
    void Revert();
    bool isBlocked_ = false, wasEnabled_ = true;
};
