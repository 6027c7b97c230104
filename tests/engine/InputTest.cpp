/*
 * Checks how touches, keys, mouse and pads become the state that the game reads. What happens
 * between two frames is gathered, and scene.Frame makes it visible. A press and its release never
 * fall into the same frame, however quickly they came, so that code asking once a frame misses
 * neither. The last test checks which addresses the device opens.
 */
#include "engine/Device.h"
#include "engine/Input.h"
#include "tests/models/story/StoryTest.h"

namespace {

class InputTest : public StoryTest {
protected:
    // "3+ 4~": finger 3 began, 4 moved; "=" rests, "-" ended, "x" was cancelled.
    std::string TouchesNow() {
        std::string text;
        for (const Touch& touch : Input::Touches())
            text += (text.empty() ? "" : " ") + std::to_string(touch.finger) + "+~=-x"[static_cast<int>(touch.phase)];
        return text;
    }
};

}  // namespace

TEST_F(InputTest, AShortTouchShowsBeginMoveAndEndInFramesOfTheirOwn) {
    // All of this happens before the first frame, so nothing is visible yet and the phases have to
    // queue up.
    Input::TouchBegins(3, {10, 20});
    Input::TouchMoves(3, {12, 20});
    Input::TouchMoves(3, {15, 24});
    Input::TouchEnds(3);
    Input::TouchBegins(3, {0, 0});
    EXPECT_EQ(TouchesNow(), "");
    scene.Frame();
    EXPECT_EQ(TouchesNow(), "3+");
    scene.Frame();
    // The moves are merged into the frame of the end: (2, 0) and (3, 4) make the delta (5, 4),
    // while start stays where the finger came down.
    EXPECT_EQ(TouchesNow(), "3-");
    EXPECT_EQ(Input::FindTouch(3)->position, (Vector2{15, 24}));
    EXPECT_EQ(Input::FindTouch(3)->delta, (Vector2{5, 4}));
    EXPECT_EQ(Input::FindTouch(3)->start, (Vector2{10, 20}));
    scene.Frame();
    EXPECT_EQ(TouchesNow(), "3+") << "the finger came again";
    scene.Frame();
    EXPECT_EQ(TouchesNow(), "3=");
}

TEST_F(InputTest, LosingThePlayerEndsAllThatIsHeld) {
    Input::TouchBegins(0, {});
    Input::KeyGoesDown(KeyCode::W);
    scene.Frame();
    Input::TouchBegins(1, {});
    Input::ReleaseAll();
    scene.Frame();
    // Finger 0 was already seen and is cancelled at once. Finger 1 must first be shown to begin,
    // so its cancelling comes a frame later.
    EXPECT_EQ(TouchesNow(), "0x 1+");
    scene.Frame();
    EXPECT_EQ(TouchesNow(), "1x");
    scene.Frame();
    EXPECT_EQ(TouchesNow(), "");
    EXPECT_FALSE(Input::IsAnyHeld());
}

TEST_F(InputTest, KeysDriveAxesAndButtons) {
    Input::KeyGoesDown(KeyCode::Mouse0);
    Input::KeyGoesDown(KeyCode::A);
    // Released before any frame has seen it: A still counts as held for one frame and goes up in
    // the next.
    Input::KeyGoesUp(KeyCode::A);
    scene.Frame();
    EXPECT_TRUE(Input::WentDown(KeyCode::A) && Input::IsHeld(KeyCode::A) && !Input::WentUp(KeyCode::A));
    // Mouse0 is held as well, but A has the lower code.
    EXPECT_EQ(Input::LowestHeld(), KeyCode::A);
    EXPECT_EQ(Input::Axis("Horizontal"), -1.0f);
    scene.Frame();
    EXPECT_TRUE(Input::WentUp(KeyCode::A) && !Input::IsHeld(KeyCode::A));
    // Comes from Mouse0, which was never released.
    EXPECT_TRUE(Input::Button("Fire1"));
    EXPECT_EQ(KeyName(KeyCode::Alpha1), "1");
    EXPECT_EQ(KeyName(KeyCode::KeypadEnter), "Keypad Enter");
    EXPECT_EQ(KeyName(KeyCode::F10), "F10");
    EXPECT_EQ(static_cast<int>(KeyCode::UpArrow), 273);
}

TEST_F(InputTest, MouseWheelAndPadDriveAxesAndButtons) {
    // Sets the point from which the next move is measured: 103 - 100 = 3 and 90 - 100 = -10.
    Input::MouseMoves({100, 100});
    scene.Frame();
    Input::MouseMoves({103, 90});
    Input::WheelTurns(1);
    // Turns of the wheel within a frame add up to 1.5 and are gone in the next.
    Input::WheelTurns(0.5f);
    Input::PadsAre({"Some pad"});
    Input::PadMoves("Vertical", -0.5f);
    Input::PadButton("ButtonY", true);
    scene.Frame();
    EXPECT_EQ(Input::Axis("Mouse X"), 3);
    EXPECT_EQ(Input::Axis("Mouse Y"), -10);
    EXPECT_EQ(Input::Axis("Mouse ScrollWheel"), 1.5f);
    EXPECT_EQ(Input::Axis("Vertical"), -0.5f);
    EXPECT_TRUE(Input::Button("ButtonY"));
    // A pad that is pulled out can't report its release any more, so its buttons must be let go
    // with it.
    Input::PadsAre({});
    scene.Frame();
    EXPECT_EQ(Input::Axis("Mouse ScrollWheel"), 0);
    EXPECT_FALSE(Input::Button("ButtonY"));
}

TEST(Device, OpensPagesAndNothingElse) {
    const Device::Fixed device({.batteryLevel = 0.57f});
    const Log::Capture log;
    EXPECT_EQ(Device::Now().batteryLevel, 0.57f);
    // Nothing, an option, two other schemes and an address without a host: each must be refused.
    for (const char* bad : {"", "--help", "file:///etc/passwd", "javascript:alert(1)", "https://"})
        EXPECT_FALSE(Device::OpenUrl(bad)) << bad;
    EXPECT_TRUE(Device::OpenUrl("HTTPS://example.org/?a=$(b)"));
    // The scheme may be in capitals, and the address is passed on unchanged. The list holds this
    // one alone, so the refused ones left no trace.
    EXPECT_EQ(Device::Wanted().openedUrls, std::vector<std::string>{"HTTPS://example.org/?a=$(b)"});
}
