#pragma once
#include "engine/Component.h"

class TweenScale;

// Takes the movement of another tween.
class UITweenScaleTemplateHelper : public Component {
public:
    Bound<TweenScale> tweenScaleTemplate{"tweenScaleTemplate"}, tween{"tween", Absent};
    void PlayForward();

private:
    void OnFirstFrame() override;
};
