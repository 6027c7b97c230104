#pragma once
#include "engine/Tween.h"

// Changes its colour at most once a waiting time, and only where it is seen.
class UINorwendTweenColor : public TweenColor {
public:
    Setting<float> WaitTime{"WaitTime"};

protected:
    void OnUpdate(float factor, bool isFinished) override;

private:
    float _waitTime = 0;
};
