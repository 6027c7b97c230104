#include "engine/KeyCode.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/UIAndroidBackEventListener.h"

class BackKeyTest : public WindowGame {
protected:
    BackKeyTest() { scene.Root().Add<UIAndroidBackEventListener>(); }
    void PressBack() {
        Input::KeyGoesDown(KeyCode::Escape);
        Frames(3);
        Input::KeyGoesUp(KeyCode::Escape);
        Wait(0.3f);
    }
};

TEST_F(BackKeyTest, GoesToTheWindowOnTop) {
    OpenWindow(WindowIndex::FieldMenu);
    OpenWindow(WindowIndex::MailMainWindow);
    OpenWindow(WindowIndex::QuestList);
    CommonDialogManager::Open_Ok("Wait");
    Wait(0.3f);
    PressBack();
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_TRUE(IsOpen(WindowIndex::QuestList));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::QuestList));
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::MailMainWindow));
    PressBack();
    EXPECT_TRUE(IsOpen(WindowIndex::FieldMenu));
}
