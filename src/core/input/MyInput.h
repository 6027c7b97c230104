#pragma once
#include <string_view>

#include "core/settings/PlatformConfigs.h"
#include "engine/Input.h"

// The player's input as the settings change it.
struct MyInput {
    static inline float MouseScrollWheelScaleFactor = 0;  // of mice on a desk
    static float GetAxis(std::string_view axisName) {
        const bool isScaled = PlatformConfigs::EnablePCInput && axisName == "Mouse ScrollWheel";
        return Input::Axis(axisName) * (isScaled ? MouseScrollWheelScaleFactor : 1.0f);
    }
};
