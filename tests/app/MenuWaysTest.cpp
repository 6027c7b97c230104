/*
 * Walks through the menus by pressing named buttons and checks where each way back ends. The
 * fixture enters the field and opens the game menu, so every test starts with a button of that
 * menu. One test opens and closes page after page from a popup menu, one breaks off the search for
 * a duel, and one lets a fight begin on a page, which has to end in the field and not in the menu.
 */
#include "tests/app/RoadGame.h"

namespace {

// A player in the menus over the field, whose pages ask a world for what they show.
class MenuWaysTest : public RoadGame {
protected:
    MenuWaysTest() {
        frameSeconds = 0.05f;
        EnterField();
        Press("UIFieldMenu.OnClickGameMenu");
    }
    void Await(const char* window) {
        // After a failure it returns at once, so one missing window doesn't cost a full wait for
        // each page that follows.
        if (HasFailure())
            return;
        EXPECT_TRUE(Until([&] { return IsSeen(window); })) << window << "\n" << Shown();
    }
    void Wait(int frames) {
        // The count runs down to zero, so it must not be negative.
        while (frames--)
            Frame();
    }
    void LookAt(const char* menu, std::initializer_list<std::pair<const char*, const char*>> pages) {
        for (const auto& [way, close] : pages) {
            Press(way);
            // Nothing waits between the two presses: the second one has to find the page's button
            // by itself.
            Press(close);
            Await(menu);
        }
    }
    static constexpr const char *kMore = "UIOthersPopupMenuWindow", *kVersus = "UIColosseumPopupMenuWindow";
};

TEST_F(MenuWaysTest, WhoeverClosesAPageComesBackToItsMenu) {
    Press("UIGameMenu.OnClickOthers");
    LookAt(kMore, {{"UIOthersPopupMenuWindow.OnClickDailyBoss", "UIDailyBossMenu.OnClickClose"},
                   {"UIOthersPopupMenuWindow.OnClickTower", "UITowerMenu.OnClickClose"},
                   {"UIOthersPopupMenuWindow.OnClickInstanceDungeon", "UIInstanceDungeonMenuWindow.OnClickClose"},
                   {"UIOthersPopupMenuWindow.OnClickWarMenu", "UIWarMenuWindow.OnClickClose"}});
    Press("UIOthersPopupMenuWindow.OnClickTower");  // and from there on to the team, and back
    Press("UITowerMenu.teamEditButton");
    Press("CharacterWindow.OnClickClose");
    Press("UITowerMenu.OnClickClose");
    Press("UIOthersPopupMenuWindow.OnClickClose");
    Press("UIGameMenu.OnClickColosseum");
    LookAt(kVersus, {{"UIColosseumPopupEntry.entries1", "UIColosseumMenu.OnClickCrossButton"},
                     {"UIColosseumPopupEntry.entries5", "UIWarMenuWindow.OnClickClose"},
                     {"UIColosseumPopupEntry.entries6", "UIArenaTopMenu.OnClickClose"}});
}

TEST_F(MenuWaysTest, WhoeverIsBackFromADuelStillComesFromThatMenu) {
    world.Tell("colosseum alone");
    Press("UIGameMenu.OnClickColosseum");
    Press("UIColosseumPopupEntry.entries1");
    Press("UIColosseumMenu.OnClickVersusPersonStart");
    Press("CommonDialog.Ok");
    Press("UIColosseumMatchingWindow.OnClickCancel");
    Press("UIColosseumMenu.OnClickCrossButton");
    Await(kVersus);
}

TEST_F(MenuWaysTest, AFightThatBeginsOnAPageEndsInTheField) {
    Press("UIGameMenu.OnClickOthers");
    Press("UIOthersPopupMenuWindow.OnClickDailyBoss");
    Press("UIDailyBossMenu.battleButton");
    Await("UIBattleMain");
    EXPECT_FALSE(IsSeen(kMore));
    world.Tell("battle win");
    Press("UIFinishDailyBossWindow.OnCloseButton");
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    // 40 frames of 0.05 s are two seconds, in which a menu that comes back late would show.
    Wait(40);
    EXPECT_FALSE(IsSeen(kMore) || IsSeen("UIDailyBossMenu")) << Shown();
}

}  // namespace
