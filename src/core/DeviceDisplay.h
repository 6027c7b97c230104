#pragma once
#include <string>

#include "engine/Maths.h"

// The size of the screen that the game started with, before it changed its own resolution.
struct DeviceDisplay {
    static inline int DefaultRenderedPixelHeight = 0, DefaultRenderedPixelWidth = 0;
    static inline int DefaultPhysicalPixelHeight = 0, DefaultPhysicalPixelWidth = 0;

    static void Initialize();
    static constexpr float ScaleFactor() { return 1; }
    // How much larger than a standard size the screen is, each way; in full screen, the whole monitor.
    static Vector2 ScreenRate(Vector2 standardScreenSize, bool pcFullscreen);
    static std::string ToScreenInfoString();
};
