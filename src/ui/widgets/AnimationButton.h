#pragma once
#include "TouchReaction.h"
#include "VirtualButton.h"

class AnimationButton : public VirtualButton {
public:
    Group<TouchReaction> Down{"ButtonDown"}, Up{"ButtonUp"};
    Setting<bool> ButtonDownDie{"ButtonDownDie"}, ButtonUpDie{"ButtonUpDie"};  // and with it its object
    Setting<bool> UseDownAnim{"UseDownAnim", true}, UseUpAnim{"UseUpAnim", true};
    void ButtonDown() { OnButtonDown(); }

private:
    void OnButtonDown() override;
    void OnButtonUp() override;
};
