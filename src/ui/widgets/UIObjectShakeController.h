#pragma once
#include "core/NorwendBehaviour.h"

// Shakes its object for a while, less and less.
class UIObjectShakeController : public NorwendBehaviour {
public:
    void Shake(float duration, float magnitude);  // one that goes on lasts that much longer

private:
    void OnFrame() override;
    void OnHidden() override { Rest(); }
    void Rest();

    Vector3 rest_;
    float magnitude_ = 0, timeLeft_ = 0;
};
