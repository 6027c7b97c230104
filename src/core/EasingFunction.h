#pragma once
#include "core/Constants.h"

namespace Norwend::Zoz {

// From one value to another within a time, on one of many curves. Times beyond the end aren't cut off.
struct EasingFunction {
    using EasingType = EasingFunctionEasingType;
    static float Easing(EasingType type, float t, float totaltime, float min, float max);
};

}  // namespace Norwend::Zoz
