#include "engine/Button.h"
#include "engine/KeyCode.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/PlainWindow.h"

// Somebody taps twice, or once more while he waits: what opens meanwhile isn't meant.
class DoubleTapTest : public WindowGame {
public:
    void AskAgain() { CommonDialogManager::Open_OkCancel("It is rare. Really?", {this, &DoubleTapTest::Sell}); }
    void Sell() { ++sold; }

protected:
    void TapAgain() {
        const Vector2 place = Interface::touchPosition;
        Input::TouchBegins(0, place);
        Frames(3);
        Input::TouchEnds(0);
        Frames(3);
    }
    int sold = 0;
};

TEST_F(DoubleTapTest, AnswersOneQuestionOnly) {
    for (const bool isByKey : {false, true}) {
        CommonDialogManager::Open_OkCancel("Sell?", {this, &DoubleTapTest::AskAgain});
        Wait(0.5f);
        for (int i = 0; i < 2; ++i) {
            if (!isByKey) {
                i ? TapAgain() : Press("CommonDialog.Ok");
            } else {
                Input::KeyGoesDown(KeyCode::Return);
                Frames(3);
                Input::KeyGoesUp(KeyCode::Return);
            }
            Frames(5);
        }
        EXPECT_EQ(sold, 0) << isByKey;
        EXPECT_EQ(Told(), "It is rare. Really?") << isByKey;
    }
}

TEST_F(DoubleTapTest, LeavesAloneWhatASlowServerOpens) {
    CommonDialogManager::Open_OkCancel("Look for a buyer?", {});
    Wait(0.5f);
    Press("CommonDialog.Ok");
    Wait(1);
    AskAgain();
    scene.Frame(0.5f);  // drawn slowly
    TapAgain();
    EXPECT_EQ(sold, 0);
    Wait(0.3f);
    TapAgain();
    EXPECT_EQ(sold, 1);
}

TEST_F(DoubleTapTest, LeavesAloneWhatItsFirstHalfOpensSlowly) {
    CommonDialogManager::Open_OkCancel("Sell?", {this, &DoubleTapTest::AskAgain});
    Wait(0.5f);
    Press("CommonDialog.Ok");
    scene.Frame(0.5f);  // draws the second question
    TapAgain();
    EXPECT_EQ(sold, 0);
}

// It is still seen while it closes.
TEST_F(DoubleTapTest, ClosesAWindowOnce) {
    auto& window = Build<PlainWindow>(manager.GetObject(), "Sale", false);
    window.ActionOnClose = {this, [this](WindowBase&) { Sell(); }};
    for (const bool hasTwoFingers : {false, true}) {
        sold = 0;
        window.Open();
        Wait(0.5f);
        const Rect button = PlaceOf(window.GetObject().FindBelow<Button>()->GetObject());
        for (int finger = 0; finger <= hasTwoFingers; ++finger)
            Input::TouchBegins(finger, {button.x + button.width / 2, button.y + button.height / 2});
        Frames(3);
        Input::TouchEnds(0);
        Frames();
        if (hasTwoFingers)
            Input::TouchEnds(1);
        else
            TapAgain();
        Wait(0.5f);
        EXPECT_EQ(sold, 1) << hasTwoFingers;
    }
}
