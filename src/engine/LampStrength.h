#pragma once
#include <algorithm>

#include "Rendering.h"

// 0 to 1: whatever burns pales in the sun, as the global "_EmissiveColor" says.
inline float LampStrength() {
    const Vector4 color = GetRenderSettings().globals.Vector("_EmissiveColor", {1, 1, 1, 1});
    return Maths::Clamp01(std::max({color.x, color.y, color.z}));
}
