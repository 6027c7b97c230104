#include "engine/Camera.h"
#include "tests/GameTest.h"
#include "ui/widgets/TouchPanel.h"
#include "ui/widgets/VirtualButton.h"
#include "ui/widgets/VirtualStick.h"

class TouchPanelTest : public GameTest {
protected:
    // Without a camera a control's space is that of the screen.
    template <class T>
    T& Make() {
        auto& control = scene.Root().AddChild("Control").Add<T>();
        control.GetObject().SetLocalPosition({100, 100, 0});
        Frames();
        return control;
    }
    void Move(Vector2 position) {
        Input::TouchMoves(3, position);
        Frames();
    }
    void Begin(Vector2 position) {
        Input::TouchBegins(3, position);
        Frames();
    }
};

TEST_F(TouchPanelTest, AStickTellsHowFarTheFingerHasGone) {
    auto& stick = Make<VirtualStick>();
    stick.HitRadius = 80;
    stick.DragRadius = 50;
    stick.DeadRadius = 5;
    Begin({130, 100});
    EXPECT_TRUE(stick.IsButtonDown());
    EXPECT_EQ(stick.GetPos(), Vector2());
    Move({130, 125});
    EXPECT_EQ(stick.GetPos(), (Vector2{0, 0.5f}));
    stick.Absolute = true;
    EXPECT_EQ(stick.GetPos(), (Vector2{0.6f, 0.5f}));
    Move({170, 100});
    EXPECT_EQ(stick.GetPos(), (Vector2{1, 0}));
    Move({103, 100});
    EXPECT_TRUE(stick.IsButtonPress());
    EXPECT_EQ(stick.GetPos(), Vector2());
    Move({190, 100});
    EXPECT_TRUE(stick.IsButtonUp());
    EXPECT_EQ(stick.GetPos(), Vector2());
}

TEST_F(TouchPanelTest, AButtonKnowsASlipFromARelease) {
    auto& button = Make<VirtualButton>();
    button.HitRect = Rect{-20, -20, 40, 40};
    Begin({100, 100});
    EXPECT_TRUE(button.IsButtonDown() && button.Checked());
    Move({150, 100});
    EXPECT_TRUE(button.IsButtonUp());
    EXPECT_FALSE(button.IsButtonAndFingerUp());
    Input::TouchEnds(3);
    Frames(2);
    Begin({100, 100});
    Input::TouchEnds(3);
    Frames(2);
    EXPECT_TRUE(button.IsButtonAndFingerUp());
    EXPECT_FALSE(button.Checked());

    TouchPanel::SetCurrentLayer(1);
    Begin({100, 100});
    EXPECT_FALSE(button.IsButtonPress());
    TouchPanel::SetCurrentLayer(0);
}
