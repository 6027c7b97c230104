#pragma once
#include "core/constants/EasingFunctionEasingType.h"

namespace Norwend::Zoz {

// From one value to another within a time, on one of many curves. Times beyond the end aren't cut off.
struct EasingFunction {
    using EasingType = EasingFunctionEasingType;
    static float Easing(EasingType type, float t, float totaltime, float min, float max);

    // The same by the name of the curve, where the end value comes first.
    template <EasingType kType>
    static float Curve(float t, float totaltime, float max, float min) {
        return Easing(kType, t, totaltime, min, max);
    }
    static constexpr auto &InQuad = Curve<EasingType::InQuad>, &OutQuad = Curve<EasingType::OutQuad>,
                          &InOutQuad = Curve<EasingType::InOutQuad>, &InCubic = Curve<EasingType::InCubic>,
                          &OutCubic = Curve<EasingType::OutCubic>, &InOutCubic = Curve<EasingType::InOutCubic>,
                          &InQuart = Curve<EasingType::InQuart>, &OutQuart = Curve<EasingType::OutQuart>,
                          &InOutQuart = Curve<EasingType::InOutQuart>, &InQuint = Curve<EasingType::InQuint>,
                          &OutQuint = Curve<EasingType::OutQuint>, &InOutQuint = Curve<EasingType::InOutQuint>,
                          &InSine = Curve<EasingType::InSine>, &OutSine = Curve<EasingType::OutSine>,
                          &InOutSine = Curve<EasingType::InOutSine>, &InExp = Curve<EasingType::InExp>,
                          &OutExp = Curve<EasingType::OutExp>, &InOutExp = Curve<EasingType::InOutExp>,
                          &InCirc = Curve<EasingType::InCirc>, &OutCirc = Curve<EasingType::OutCirc>,
                          &InOutCirc = Curve<EasingType::InOutCirc>, &OutBounce = Curve<EasingType::OutBounce>,
                          &InBounce = Curve<EasingType::InBounce>, &InOutBounce = Curve<EasingType::InOutBounce>,
                          &Linear = Curve<EasingType::Linear>;
    // These swing beyond their ends, by as much as `s` tells.
    static float InBack(float t, float totaltime, float max, float min, float s);
    static float OutBack(float t, float totaltime, float max, float min, float s);
    static float InOutBack(float t, float totaltime, float max, float min, float s);
};

}  // namespace Norwend::Zoz
