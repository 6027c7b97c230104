#pragma once
#include "engine/Component.h"

// On what points at a place from above: close to the eye it would hide all else, so that it shrinks there.
class SmallNearby : public Component {
public:
    Setting<float> gone{"gone", 2.5f}, whole{"whole", 6};  // metres from the eye

private:
    void OnWake() override;
    void OnLateFrame() override;
    Vector3 scale_;
};
