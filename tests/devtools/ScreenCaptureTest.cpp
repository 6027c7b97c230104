/*
 * Drives the film capture with key presses and checks the clock and the picture files it leaves.
 * F11 starts and stops a film, and a new film gets the next numbered folder.
 */
#include "devtools/ScreenCaptureObject.h"
#include "engine/AppFolders.h"
#include "engine/Input.h"
#include "engine/Time.h"
#include "tests/GameTest.h"

namespace {

struct ScreenCaptureTest : GameTest {
    using Type = ScreenCaptureObject::eType;
    // The key is held for one frame of a whole second, so a fixed film rate is easy to tell from
    // real time.
    void Tap(KeyCode key) {
        Input::KeyGoesDown(key);
        scene.Frame(1);
        Input::KeyGoesUp(key);
    }
    ScreenCaptureObject& capture = scene.Root().AddChild("Films").Add<ScreenCaptureObject>();
};

}  // namespace

TEST_F(ScreenCaptureTest, FramesOfAFilmLastASixtieth) {
    Tap(KeyCode::F11);
    EXPECT_EQ(capture.Type(), Type::FixedFrameRate_And_Capture);
    Tap(KeyCode::F10);  // isn't heard
    EXPECT_FLOAT_EQ(Time::Delta(), 1 / 60.0f);
    Tap(KeyCode::F11);
    scene.Frame(1);
    EXPECT_FLOAT_EQ(Time::Delta(), 1);
    // Two frames ran while filming, those of the F11 and F10 taps, hence pictures 000000 and
    // 000001 but no third.
    EXPECT_TRUE(std::filesystem::exists(ScreenCaptureObject::Films() / "00" / "000001.png"));
    EXPECT_FALSE(std::filesystem::exists(ScreenCaptureObject::Films() / "00" / "000002.png"));
    Tap(KeyCode::F11);
    EXPECT_TRUE(std::filesystem::exists(ScreenCaptureObject::Films() / "01" / "000000.png"));
    // Switched off in the middle of the second film, the object still has to release the fixed
    // rate.
    capture.GetObject().SetActive(false);
    EXPECT_EQ(Time::GetClock().fixedRate, 0);
}
