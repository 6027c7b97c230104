/*
 * Stick, buttons, wheel and pages of the gallery are worked with one simulated finger, and the
 * result is read from the text the gallery shows about itself. The main concern is that a control
 * lets go when the finger is lifted, even if it was hidden at that moment.
 */
#include "core/assets/ResourcesManager.h"
#include "engine/Label.h"
#include "tests/GameTest.h"

class ControlsGalleryTest : public GameTest {
protected:
    // The gallery is built as a member before this body runs, so the wait gives it time to settle.
    ControlsGalleryTest() { Wait(0.5f); }
    std::string State() {
        Frames();
        return scene.FindObject("State")->Get<Label>().text;
    }
    // The finger stays down, so a caller can look at the state in between and must end the touch
    // itself.
    void Drag(Vector2 from, Vector2 to) {
        Input::TouchBegins(0, from);
        Frames(2);
        Input::TouchMoves(0, to);
        Frames(2);
    }
    SceneObject& gallery =
        std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Gallery/ControlsGallery.prefab"))->Make(ui);
};

TEST_F(ControlsGalleryTest, EverythingFollowsTheFinger) {
    EXPECT_TRUE(log.Lines().empty()) << log.Lines()[0];
    EXPECT_TRUE(State().starts_with("stick 0.0 0.0   held 0   long taps 0   size 1.0   wheel 0   species 2"));
    // 110 to the right is enough to push the stick fully over.
    Drag({220, 220}, {330, 220});
    EXPECT_TRUE(State().starts_with("stick 1.0 0.0"));
    Input::TouchEnds(0);
    EXPECT_TRUE(State().starts_with("stick 0.0 0.0"));
    Drag({760, 720}, {700, 720});
    Input::TouchEnds(0);
    EXPECT_NE(State().find("wheel 30 "), std::string::npos) << State();
    Press("ControlsGallery.OnClickReset");
    // The wheel needs a moment to run back.
    Wait(1.2f);
    EXPECT_NE(State().find("wheel 0 "), std::string::npos) << State();

    // Hidden under the finger, nothing goes on without it.
    for (const Vector2 place : {Vector2{220, 220}, Vector2{760, 720}, Vector2{860, 90}}) {
        Drag(place, place + Vector2{100, 0});
        gallery.SetActive(false);
        // The finger is lifted while the gallery is hidden, so the controls have to let go without
        // seeing it.
        Input::TouchEnds(0);
        Frames();
        gallery.SetActive(true);
        // This touch has ended already. A control that still held on to it would follow the move
        // or go on counting.
        Input::TouchMoves(0, {900, 500});
        Wait(1.5f);
        EXPECT_TRUE(State().starts_with("stick 0.0 0.0   held 0   long taps 0")) << State();
    }

    Input::TouchBegins(0, {560, 90});
    // Holding for half a second counts three times.
    Wait(0.5f);
    Input::TouchEnds(0);
    EXPECT_NE(State().find("held 3 "), std::string::npos) << State();
    Press("ChangePageBtn.Btn_NextPage");
    Wait(1);
    EXPECT_EQ(scene.FindObject("Number")->Get<Label>().text, "2");
}
