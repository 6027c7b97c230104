/*
 * Checks the scale of the screen and the state of the battery against a display and a device whose
 * values the tests set themselves.
 */
#include "core/DeviceDisplay.h"
#include "core/DeviceStatus.h"
#include "engine/Device.h"
#include "tests/GameTest.h"

TEST(DeviceDisplay, ComparesWithTheScreenOfTheStart) {
    // The display is global, so its size is kept here and put back at the end.
    const Vector2 before = Display::Size();
    Display::SetSize({1920, 1080});
    DeviceDisplay::Initialize();
    Display::SetSize({960, 540});
    Display::SetNativeSize({2560, 1440});
    // Measured against the size at Initialize: 1920 / 1280 and 1080 / 720 are both 1.5. The
    // present 960 would give 0.75.
    EXPECT_EQ(DeviceDisplay::ScreenRate({1280, 720}, false), (Vector2{1.5f, 1.5f}));
    // With true the native size counts: 2560 / 1280 and 1440 / 720 are both 2.
    EXPECT_EQ(DeviceDisplay::ScreenRate({1280, 720}, true), (Vector2{2, 2}));
    EXPECT_EQ(DeviceDisplay::ToScreenInfoString(),
              "currentScreenSize:(960,540)\ndefaultRenderedPixel:(1920,1080)\ndefaultRhysicalPixel:(1920,1080)");
    Display::SetNativeSize({});
    Display::SetSize(before);
}

TEST_F(GameTest, ABatteryIsReadWhileItIsShown) {
    auto& status = ui.AddChild("menu").Add<DeviceStatus::DeviceStatusComponent>();
    EXPECT_TRUE(status.IsDeviceReady());
    // A level of -1 goes with an unknown battery. A full one is available but no longer charging.
    const struct {
        Device::BatteryState state;
        float level;
        bool isAvailable, isCharging;
    } cases[] = {{Device::BatteryState::Unknown, -1, false, false},
                 {Device::BatteryState::Charging, 0.57f, true, true},
                 {Device::BatteryState::Full, 1, true, false}};
    for (const auto& expected : cases) {
        Device::Facts facts;
        facts.batteryState = expected.state;
        facts.batteryLevel = expected.level;
        // Replaces the device's facts until the end of this round. No frame runs in between, so
        // the status has to read them when it is asked.
        const Device::Fixed device(facts);
        EXPECT_EQ(status.AvailableBatteryStatus(), expected.isAvailable);
        EXPECT_EQ(status.GetBatteryStatus().IsCharging, expected.isCharging);
        EXPECT_EQ(status.GetBatteryStatus().Level, expected.level);
    }
}
