#pragma once
#include "TouchReaction.h"
#include "VirtualStick.h"

// Moves as a whole.
class AnimationStick : public VirtualStick {
public:
    Group<TouchReaction> ButtonDown{"ButtonDown"}, ButtonUp{"ButtonUp"};

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnButtonDown() override { ButtonDown.Play(GetObject()); }
    void OnButtonUp() override { ButtonUp.Play(GetObject()); }
    Vector3 m_BasePos;
};
