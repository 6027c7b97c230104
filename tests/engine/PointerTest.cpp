/*
 * Plays touches and keys into the input and checks who hears of them: interface objects, things in
 * the world seen by a camera, or the listeners of Interface. Input only takes the events in; the
 * scene's frames bring them to the objects, so something is heard only after a frame. Witnesses
 * write each call down as a word, which makes the order of the calls part of every comparison with
 * their text. The length of the frames matters as well, as it decides whether two taps belong
 * together.
 */
#include <gtest/gtest.h>

#include <optional>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/PointerRouter.h"
#include "engine/Scene.h"

// Writes down what the pointer tells it. In the global namespace, as components are.
class PointerWitness : public Component {
public:
    void OnPress(bool down) override { heard += down ? "down " : "up "; }
    void OnClick() override { heard += "click "; }
    void OnDoubleClick() override { heard += "double "; }
    void OnDragStart() override { heard += "start "; }
    void OnDrag(Vector2) override { heard += "drag "; }
    void OnDragEnd() override { heard += "end "; }
    void OnDragOver(SceneObject&) override { heard += "over "; }
    void OnDragOut(SceneObject&) override { heard += "out "; }
    void OnHover(bool over) override { heard += over ? "hover " : "left "; }
    void OnTapAnywhere() { heard += "tap "; }
    std::string heard;
};
COMPONENT(PointerWitness);

namespace {

class PointerTest : public testing::Test {
protected:
    PointerTest() {
        Display::SetSize({1920, 1080});
        scene.Root().Require<PointerRouter>();
        scene.Root().AddChild("UIRoot").Add<InterfaceRoot>();
    }
    // Places count from the middle of the screen: a button at {} is touched at kCenter, half of
    // 1920 by 1080.
    PointerWitness& Button(Vector2 place) {
        auto& object = scene.FindObject("UIRoot")->AddChild("button");
        object.SetLocalPosition(place);
        object.Add<Widget>();
        object.Add<HitBox>();
        return object.Add<PointerWitness>();
    }
    // Press, move and release get a frame each, and the move is left out when both ends are the
    // same. Frames of a second keep this touch apart from the one before, while the default lets
    // two touches become a double click.
    void Touch(Vector2 from, Vector2 to, float seconds = 1 / 60.0f) {
        Input::TouchBegins(1, from);
        scene.Frame(seconds);
        if (!(from == to)) {
            Input::TouchMoves(1, to);
            scene.Frame(seconds);
        }
        Input::TouchEnds(1);
        scene.Frame(seconds);
    }
    Scene scene;
};

constexpr Vector2 kCenter{960, 540};

}  // namespace

TEST_F(PointerTest, ATouchIsAClickUntilItMovesTooFar) {
    auto& button = Button({});
    Touch(kCenter, kCenter + Vector2{10, 0}, 1);
    EXPECT_EQ(button.heard, "down up click ");
    // Moving by 10 is still a click. Moving by 30 is a drag, which ends before the release is told
    // and yields no click.
    button.heard.clear();
    Touch(kCenter, kCenter + Vector2{30, 0}, 1);
    EXPECT_EQ(button.heard, "down start drag end up ");
    button.heard.clear();
    Touch(kCenter, kCenter);
    Touch(kCenter, kCenter);
    EXPECT_EQ(button.heard, "down up click down up click double ");
}

TEST_F(PointerTest, ADoubleClickHitsNothingOfWhatHasComeMeanwhile) {
    auto& close = Button({});
    Touch(kCenter, kCenter);
    close.GetObject().SetActive(false);
    auto& menu = Button({});
    // Comes fast enough to be the second half of a double click on the closed button, so the menu
    // that took its place is spared. A tap 30 further on, or one after a second, does reach it.
    Touch(kCenter, kCenter);
    EXPECT_EQ(menu.heard, "");
    Touch(kCenter + Vector2{30, 0}, kCenter + Vector2{30, 0});  // somewhere else he means it
    EXPECT_EQ(menu.heard, "down up click ");
    Touch(kCenter, kCenter, 1);
    EXPECT_EQ(menu.heard, "down up click down up click ");
}

TEST_F(PointerTest, ADoubleClickOnWhatGoesReachesNothingBehindIt) {
    auto& screen = Button({500, 0});
    Interface::onTap.Add(&screen, &PointerWitness::OnTapAnywhere);
    auto& page = Button({}).GetObject();
    Touch(kCenter, kCenter);
    page.DestroyNow();
    Touch(kCenter, kCenter);
    // The one tap is from the first touch. The second reaches neither a button nor those who
    // listen for taps anywhere.
    EXPECT_EQ(screen.heard, "tap ");
}

TEST_F(PointerTest, WhoeverTapsManyTimesInARowHasMeantTheLastOneForTheSame) {
    auto& talk = Button({}).GetObject();
    talk.Add(*FindType("TappedInARow"));
    Touch(kCenter, kCenter);
    talk.SetActive(false);
    auto& menu = Button({});
    // Even 0.6 seconds later the tap is still taken as meant for the talk. After 0.6 more the next
    // one counts, so a swallowed tap doesn't begin the wait anew.
    scene.Frame(0.6f);
    Touch(kCenter, kCenter);
    EXPECT_EQ(menu.heard, "");
    scene.Frame(0.6f);
    Touch(kCenter, kCenter);
    EXPECT_EQ(menu.heard, "down up click ");
}

// It may wait for something after the last tap, and go then.
TEST_F(PointerTest, WhoeverTapsOnSeesLateThatThereIsNothingMore) {
    auto& talk = Button({}).GetObject();
    talk.Add(*FindType("TappedInARow"));
    // The tap itself is long past when the talk goes. What counts is when it went, and the slow
    // frame after that doesn't use up the wait. The tap beside it is swallowed too, although it is
    // 30 away.
    Touch(kCenter, kCenter);
    scene.Frame(3);
    talk.SetActive(false);
    auto& menu = Button({});
    scene.Frame(1);  // a slow one: nobody has seen it yet
    const Vector2 beside = kCenter + Vector2{30, 10};
    Touch(beside, beside);
    EXPECT_EQ(menu.heard, "");
    scene.Frame(0.6f);
    Touch(beside, beside);
    EXPECT_EQ(menu.heard, "down up click ");
}

// Press and release of a mouse fall into different frames: a talk may have ended meanwhile.
TEST_F(PointerTest, WhatIsReleasedBelowAThingThatHasGonePressesNothing) {
    auto& screen = Button({500, 0});
    Interface::onTap.Add(&screen, &PointerWitness::OnTapAnywhere);
    for (const bool hasMenu : {false, true}) {
        auto& talk = Button({}).GetObject();
        Input::TouchBegins(1, kCenter);
        scene.Frame(1 / 60.0f);
        talk.Destroy();
        const PointerWitness* menu = hasMenu ? &Button({}) : nullptr;
        // Lets a frame pass between the end of the talk and the release, so the finger goes up
        // over the new menu or over nothing. Neither may take that for a tap.
        scene.Frame(1 / 60.0f);
        Input::TouchEnds(1);
        scene.Frame(1 / 60.0f);
        EXPECT_EQ(menu ? menu->heard : "", "");
    }
    EXPECT_EQ(screen.heard, "");
}

// On a slow machine all of this happens within a frame or two.
TEST_F(PointerTest, WhateverIsWrittenGoesToWhatWasTouchedBefore) {
    auto& name = Button({}).GetObject().Add<InputField>();
    auto& greeting = Button({300, 0}).GetObject().Add<InputField>();
    greeting.multiLine = true;
    // All events for both fields are queued before the first frame and must be worked off in
    // order, each text going to the field touched before it. Return adds a line only where
    // multiLine is set, and the last key removes just the y.
    for (const auto& [place, text] : {std::pair(kCenter, "Ann"), std::pair(kCenter + Vector2{300, 0}, "Hi")}) {
        Input::TouchBegins(0, place);
        Input::TouchEnds(0);
        Input::Types(text);
        Input::Types(Input::kReturn);
        Input::Types("xy");
        Input::Types(Input::kDeleteBack);
    }
    for (int i = 0; i < 10; ++i)
        scene.Frame();
    EXPECT_EQ(name.Value(), "Annx");
    EXPECT_EQ(greeting.Value(), "Hi\nx");
}

TEST_F(PointerTest, ADoubleClickMarksALineForTheNextKey) {
    auto& name = Button({}).GetObject().Add<InputField>();
    name.SetValue("Ann");
    const auto write = [&](int clicks) {
        // A second of rest keeps these clicks from being counted together with those of the call
        // before.
        scene.Frame(1);
        for (int i = 0; i < clicks; ++i)
            Touch(kCenter, kCenter);
        Input::Types("a");
        scene.Frame();
        return name.Value();
    };
    EXPECT_EQ(write(1), "Anna");
    EXPECT_EQ(write(2), "a");
    EXPECT_EQ(write(3), "aa") << "the third click takes the mark away";
    Input::Types("b");
    Input::Types(Input::kSelectAll);
    // No click this time: the mark comes from kSelectAll, and the a replaces everything, the b
    // included.
    EXPECT_EQ(write(0), "a");
}

TEST_F(PointerTest, DraggingOntoAnotherTellsBoth) {
    auto& first = Button({});
    auto& second = Button({300, 0});
    Touch(kCenter, kCenter + Vector2{300, 0});
    EXPECT_EQ(first.heard, "down start drag out end up ");
    EXPECT_EQ(second.heard, "over ");
}

TEST_F(PointerTest, ADragOverWhatIsOnlyTappedBelongsToTheWorld) {
    auto& lines = Button({});
    lines.GetObject().Add<DragsPassThrough>();
    struct World : Tracked {
        void OnPress(SceneObject* object, bool down) {
            // Notes only presses that hit no object, with the place that Interface gives at that
            // moment.
            if (!object && down)
                pressed = Interface::touchPosition;
        }
        std::optional<Vector2> pressed;
    } world;
    Interface::onPress.Add(&world, &World::OnPress);
    Touch(kCenter, kCenter, 1);
    EXPECT_FALSE(world.pressed);
    Touch(kCenter, kCenter + Vector2{300, 0}, 1);
    EXPECT_EQ(world.pressed, kCenter) << "where the finger came down";
    // The drag ends the press on the lines with an up but without a click, and they hear nothing
    // of the dragging.
    EXPECT_EQ(lines.heard, "down up click down up ");
}

TEST_F(PointerTest, TheWorldIsTouchedWhereNoInterfaceIs) {
    scene.Root().AddChild("Eye").Add<Camera>();
    auto& stone = scene.Root().AddChild("stone");
    stone.SetLocalPosition({0, 0, 10});
    stone.Add<BoxCollider>();
    auto& witness = stone.Add<PointerWitness>();
    Touch(kCenter, kCenter);
    EXPECT_EQ(witness.heard, "down up click ");
    // Now a button lies over the stone, so the same touch stops there and the stone's text stays
    // as it was.
    Button({});
    Touch(kCenter, kCenter, 1);
    EXPECT_EQ(witness.heard, "down up click ");
}

TEST_F(PointerTest, AFingerTapsAtTheWorldWhileTheCameraTurns) {
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    auto& stone = scene.Root().AddChild("stone");
    stone.SetLocalPosition({0, 0, 10});
    stone.Add<BoxCollider>();
    auto& witness = stone.Add<PointerWitness>();
    Interface::onTap.Add(&witness, &PointerWitness::OnTapAnywhere);
    Input::TouchBegins(1, kCenter);
    scene.Frame(1 / 60.0f);
    // Turns the stone away from under the resting finger. The finger itself hasn't moved, so the
    // release still makes a click on what was pressed.
    eye.SetLocalAngles({0, 20, 0});
    scene.Frame(1 / 60.0f);
    Input::TouchEnds(1);
    scene.Frame(1 / 60.0f);
    EXPECT_EQ(witness.heard, "down up click tap ");
}

TEST_F(PointerTest, ACameraFindsItsPointsAgain) {
    auto& eye = scene.Root().AddChild("Eye");
    eye.SetLocalPosition({3, 5, -7});
    eye.SetLocalAngles({20, 130, 0});
    const auto& camera = eye.Add<Camera>();
    const Vector3 point = eye.ToWorld({2, -1, 9});
    const Vector3 pixels = camera.WorldToScreenPoint(point);
    // The third part of a screen point is the depth before the camera, here the 9 from the local
    // point; without it the way back couldn't tell how far to go.
    EXPECT_NEAR(pixels.z, 9, 0.001);
    EXPECT_NEAR((camera.ScreenToWorldPoint(pixels) - point).Length(), 0, 0.001);
    EXPECT_NEAR((camera.ViewportToWorldPoint(camera.WorldToViewportPoint(point)) - point).Length(), 0, 0.001);
    const Ray ray = camera.ScreenPointToRay({pixels.x, pixels.y});
    EXPECT_NEAR((ray.At((point - ray.origin).Length()) - point).Length(), 0, 0.001);
}
