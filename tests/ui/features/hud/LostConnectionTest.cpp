/*
 * Plays through two ways of losing the field while something is on screen. One test piles up
 * windows and menus, leaves and enters again, and then presses ordinary field buttons to show that
 * nothing lies over them any more; the other is sent out by the world and must be able to enter
 * again from the title.
 */
#include "tests/app/RoadGame.h"
#include "ui/features/dungeon/DungeonMenu.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/windows/WindowManager.h"

class LostConnectionTest : public RoadGame {};

// Each asks the server for something when it opens, and hides or covers the field meanwhile.
TEST_F(LostConnectionTest, NoWindowLeavesAnythingBehind) {
    frameSeconds = 0.05f;
    EnterField();
    WindowManager::ShowGameMenu({});
    WindowManager::CreateAndOpen(WindowIndex::FieldPartyWindow);
    WindowManager::CreateAndOpen(WindowIndex::FishingLibraryWindow);
    UIUserInformation::Show(1);
    UIExpandMap::OpenMap(UIExpandMap::OpenMapType::EliteDungeon);
    DungeonMenu::OpenMenu(1001);
    EXPECT_TRUE(Until([&] { return IsSeen("UIInstanceDungeonMenuWindow"); }));
    LeaveField();
    EnterField();
    EXPECT_TRUE(Until([] { return !CommunicationWaiting::IsWaiting() && !WindowManager::IsActivedMenu(); }));
    Press("UIFold[Extras].OnClickFold");
    Press("FieldMenuControls.OnClickEmotion");  // a finger reaches the display
    Press("UIEmotionWindow.OnClickClose");
}

TEST_F(LostConnectionTest, IsToldOverATitleThatStays) {
    frameSeconds = 0.05f;
    EnterField();
    world.Tell("area close");
    EXPECT_TRUE(Until([&] { return CommonDialogManager::IsCommonDialogOpened() && IsAtTitle(); })) << Shown();
    const Ref<TitleScene> title = TitleScene::GetInstance();
    Press("CommonDialog.Ok");
    // At 0.05 seconds a frame, sixty frames are three seconds of play after the dialog in which
    // the title has to last.
    for (int i = 0; i < 60; ++i)
        Frame();
    EXPECT_TRUE(title);
    EnterField();
}
