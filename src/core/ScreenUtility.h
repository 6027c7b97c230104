#pragma once
#include <cmath>

#include "engine/Interface.h"

namespace Norwend::Zoz {

// The screen in pixels, for touches and pads on it.
struct ScreenUtility {
    static float ScreenWidthHalf() { return std::floor(Display::Size().x / 2); }  // half pixels don't count
    static float ScreenHeightHalf() { return std::floor(Display::Size().y / 2); }
    static float ScreenAspect() { return Display::Size().x / Display::Size().y; }
};

}  // namespace Norwend::Zoz
