/*
 * Keeps the display's size from the start and compares screens with a standard size. Initialize
 * has to run before ScreenRate is asked without full screen, since the stored sizes are 0 until
 * then and so would be the rates.
 */
#include "DeviceDisplay.h"

#include "engine/Interface.h"
#include "engine/TextFormat.h"

void DeviceDisplay::Initialize() {
    const Vector2 size = Display::Size();
    DefaultRenderedPixelWidth = DefaultPhysicalPixelWidth = static_cast<int>(size.x);
    DefaultRenderedPixelHeight = DefaultPhysicalPixelHeight = static_cast<int>(size.y);
}

// A stored 1920x1080 against a standard of 1280x720 gives 1.5 each way. Neither side of the
// standard may be 0.
Vector2 DeviceDisplay::ScreenRate(Vector2 standardScreenSize, bool pcFullscreen) {
    const Vector2 size = pcFullscreen ? Display::NativeSize()
                                      : Vector2{static_cast<float>(DefaultRenderedPixelWidth),
                                                static_cast<float>(DefaultRenderedPixelHeight)};
    return {size.x / standardScreenSize.x, size.y / standardScreenSize.y};
}

std::string DeviceDisplay::ToScreenInfoString() {
    // Asked anew here, while the other two pairs keep what Initialize stored.
    const Vector2 size = Display::Size();
    return FormatText("currentScreenSize:({0},{1})\ndefaultRenderedPixel:({2},{3})\ndefaultRhysicalPixel:({4},{5})",
                      static_cast<int>(size.x), static_cast<int>(size.y), DefaultRenderedPixelWidth,
                      DefaultRenderedPixelHeight, DefaultPhysicalPixelWidth, DefaultPhysicalPixelHeight);
}
