/*
 * Simulated touches, mouse buttons and wheel turns are fed to the engine, and what InputControl
 * reports is compared with a short transcript. The fixture turns each signal into a word, followed
 * by the widget's name in brackets if there is one, and reading the transcript empties it, so an
 * expectation covers only what came since the last reading. Inputs are followed by frames before
 * their effect is read. The later tests add a guide panel or a pinch scaler and look at hit boxes,
 * scale and angle instead.
 */
#include "core/input/InputControl.h"
#include "core/input/ScreenInputController.h"
#include "engine/Button.h"
#include "engine/Panel.h"
#include "tests/GameTest.h"
#include "ui/widgets/UIExclusiveTouchPanel.h"
#include "ui/widgets/UIPinchScaler.h"

using Norwend::Zoz::InputControl;

namespace {

constexpr Vector2 kWorld{300, 300};

class InputControlTest : public GameTest, public Tracked {
public:
    InputControlTest() {
        scene.Root().Add<ScreenInputController>();
        control = InputControl::GetInstance();
        // ScreenDraggedMouseRightButton gets no listener here, because one test needs the state in
        // which nobody has asked for it.
        control->ScreenPressed.Add(this, &InputControlTest::OnPressed);
        control->ScreenTapped.Add(this, &InputControlTest::OnTapped);
        control->ScreenDragged.Add(this, &InputControlTest::OnDragged);
        control->ScreenDragOut.Add(this, &InputControlTest::OnDragOut);
        control->ScreenDragEnd.Add(this, &InputControlTest::OnDragEnd);
        control->ScreenPinched.Add(this, &InputControlTest::OnPinched);
    }
    void OnPressed(SceneObject* ui, bool down) { Hear(ui, down ? "down" : "up"); }
    void OnTapped(SceneObject* ui) { Hear(ui, "tap"); }
    void OnDragged(SceneObject* ui) { Hear(ui, "drag"); }
    void OnDraggedRight(SceneObject* ui) { Hear(ui, "right"); }
    void OnDragOut(SceneObject* ui) { Hear(ui, "out"); }
    void OnDragEnd(SceneObject* ui) { Hear(ui, "end"); }
    void OnPinched(SceneObject* ui, Vector2 a, Vector2 b) {
        // The distance is cut to a whole number, so that the transcript can be compared as text.
        Hear(ui, "pinch " + std::to_string(static_cast<int>(Distance(a, b))));
    }

protected:
    // Each entry ends in a blank, and so must the expected strings: "down " for the world,
    // "down(Buy) " for a widget.
    void Hear(const SceneObject* ui, const std::string& what) { heard += what + (ui ? "(" + ui->name + ") " : " "); }
    std::string Heard() { return std::exchange(heard, {}); }
    // Finger 0 goes down, visits each place of the way and is lifted, with frames after each step.
    // An empty way makes a tap.
    void Touch(Vector2 place, std::initializer_list<Vector2> way = {}) {
        Input::TouchBegins(0, place);
        Frames();
        for (const Vector2 next : way) {
            Input::TouchMoves(0, next);
            Frames();
        }
        Input::TouchEnds(0);
        Frames();
    }
    Ref<InputControl> control;
    std::string heard;
};

}  // namespace

TEST_F(InputControlTest, TellsOfTheWorldAndOfWidgets) {
    Touch(kWorld);
    EXPECT_EQ(Heard(), "down up tap ");
    // At x = -1 the finger is off the screen. That ends the drag with "out" and "end", and lifting
    // the finger afterwards adds neither "up" nor "tap".
    Touch(kWorld, {{400, 300}, {-1, 300}});
    EXPECT_EQ(Heard(), "down drag out end ");
    Build<Button>(ui, "Buy");
    Touch({960, 540});
    EXPECT_EQ(Heard(), "down(Buy) up(Buy) tap(Buy) ");
    control->Pause = true;
    Touch(kWorld, {{-1, 300}});
    EXPECT_EQ(Heard(), "");
}

TEST_F(InputControlTest, TheRightButtonDragsLikeTheLeftUntilSomebodyAsksForIt) {
    const auto dragRight = [&] {
        // The drag ends at 400, so a second call has to bring the mouse back before the button
        // goes down.
        Input::MouseMoves(kWorld);
        Input::KeyGoesDown(KeyCode::Mouse1);
        Frames();
        Input::MouseMoves({400, 300});
        Frames();
        Input::KeyGoesUp(KeyCode::Mouse1);
        Frames();
    };
    dragRight();
    EXPECT_EQ(Heard(), "down drag end up ");
    // From now on "right" takes the place of "drag"; the signals around it stay the same.
    control->ScreenDraggedMouseRightButton.Add(this, &InputControlTest::OnDraggedRight);
    dragRight();
    EXPECT_EQ(Heard(), "down right end up ");
}

TEST_F(InputControlTest, TwoFingersPinch) {
    Input::TouchBegins(1, kWorld);
    Input::TouchBegins(2, {500, 300});
    Frames();
    Input::TouchMoves(1, {200, 300});
    Frames();
    // What the first move caused is thrown away. The fingers are now at x = 200 and 500, and the
    // next move to 600 makes them 400 apart.
    Heard();
    Input::TouchMoves(2, {600, 300});
    Frames();
    EXPECT_EQ(Heard(), "pinch 400 ");
}

TEST_F(InputControlTest, AGuideLetsOnlyItsPlacesThrough) {
    auto& guide = Build<UIExclusiveTouchPanel>(ui, "Guide");
    auto& area = Build<Widget>(ui, "area");
    // The screen position is converted to the interface's own coordinates, so that the area lies
    // under a touch at kWorld.
    area.GetObject().SetLocalPosition(ui.Get<InterfaceRoot>().FromScreen(kWorld));
    guide.SetRestrictInputControl(true);
    Touch({900, 300});
    EXPECT_EQ(Heard(), "down up tap ");  // no place is named yet
    guide.enableTouchesAreasForScreenInput.refs.push_back({&area, &area, area.GetLife()});
    Touch({900, 300});
    EXPECT_EQ(Heard(), "");
    Touch(kWorld);
    EXPECT_EQ(Heard(), "down up tap ");
    // With its only named place gone, the guide behaves as if none had been named: touches
    // elsewhere get through again instead of being blocked for good.
    area.GetObject().DestroyNow();
    Touch({900, 300});
    EXPECT_EQ(Heard(), "down up tap ");
}

TEST_F(InputControlTest, AGuideSwitchesOtherWidgetsOff) {
    auto& panel = Build<Panel>(ui, "Window").GetObject();
    auto& buy = Build<Button>(panel, "buy").GetObject();
    auto& sell = Build<Button>(panel, "sell").GetObject();
    auto& off = Build<Button>(panel, "off").GetObject();
    // This one is off beforehand, to show that lifting the restriction restores the earlier state
    // and doesn't simply enable everything.
    off.Get<HitBox>().SetEnabled(false);
    auto& guide = Build<UIExclusiveTouchPanel>(ui, "Guide");
    guide.SetRestrictUI(true);
    Frames();
    EXPECT_TRUE(sell.Get<HitBox>().IsEnabled());  // nothing is allowed yet, so nothing is forbidden
    guide.AddEnableWidget(buy.Get<Widget>());
    Frames();
    EXPECT_TRUE(buy.Get<HitBox>().IsEnabled());
    EXPECT_FALSE(sell.Get<HitBox>().IsEnabled());
    // No frames are run before the check: lifting the restriction has to work at once.
    guide.SetRestrictUI(false);
    EXPECT_TRUE(sell.Get<HitBox>().IsEnabled());
    EXPECT_FALSE(off.Get<HitBox>().IsEnabled());

    guide.SetRestrictUI(true);
    Frames();
    EXPECT_FALSE(sell.Get<HitBox>().IsEnabled());
    guide.GetObject().DestroyNow();  // it forbids nothing any more
    EXPECT_TRUE(sell.Get<HitBox>().IsEnabled());
}

TEST_F(InputControlTest, APinchScalesAndTurnsItsTarget) {
    auto& map = Build<Widget>(ui, "map");
    map.SetSize(1920, 1080);
    map.GetObject().Add<HitBox>();
    auto& scaler = map.GetObject().Add<UIPinchScaler>();
    scaler.SetTarget(&map.GetObject());
    Input::TouchBegins(1, {900, 500});
    Input::TouchBegins(2, {1000, 500});
    Frames();
    EXPECT_TRUE(scaler.IsPinching());
    // The fingers were 100 apart side by side and are now 200 apart, one above the other: 200 /
    // 100 gives scale 2, and the line between them has turned by 90 degrees.
    Input::TouchMoves(2, {900, 700});
    Frames();
    EXPECT_NEAR(map.GetObject().LocalScale().x, 2, 0.001);
    EXPECT_NEAR(map.GetObject().LocalAngles().z, 90, 0.01);
    Input::TouchEnds(1);
    Frames(2);
    EXPECT_FALSE(scaler.IsPinching());

    // The pinch has left a scale of 2; the wheel has to start from 1 for the sum below.
    map.GetObject().SetLocalScale(Vector3::One());
    Input::TouchEnds(2);
    Input::MouseMoves({900, 500});
    Frames(2);
    for (int i = 0; i < 3; ++i) {
        Input::WheelTurns(1);
        Frames();
    }
    // Each turn adds 0.1, so three give 1.3. Multiplying by 1.1 each time would give 1.331 and
    // fail.
    EXPECT_NEAR(map.GetObject().LocalScale().x, 1.3f, 0.001);
    EXPECT_TRUE(scaler.IsPinching());
    // A wheel has no finger to lift, so the pinch it stands for ends by itself after a short time
    // without turns.
    Wait(0.3f);
    EXPECT_FALSE(scaler.IsPinching());
}
