/*
 * Drives the game menu and the windows it opens as a player and a server would: messages go in
 * through the server's sender, buttons are pressed by the name of their handler, and after a wait
 * the tests look at which windows are open and which marks are visible. The menu, the window of
 * other entries and the pages behind them hand over to one another, so most tests walk a way there
 * and back. The tests on GameMenuTest need only a connected game; those on FieldGame at the end
 * enter the field first, partly after changing the records it starts from.
 */
#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/Input.h"
#include "field/managers/RaidManager.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "models/login/UserFlagModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "protocol/enum_menuitem_category.h"
#include "protocol/enum_menuitem_state.h"
#include "protocol/enum_menumode.h"
#include "protocol/enum_raid_history_reward_status.h"
#include "protocol/field_menu_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/history_book_struct.h"
#include "protocol/menu_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/field/FieldGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/chat/UIRealTimeTalkBalloon.h"
#include "ui/features/menu/UICharacterPopupMenuWindow.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/FreeRoom.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::InstanceDungeonModel;
using Norwend::Models::UserFlagKey;
using Norwend::Zoz::InstanceDungeonTableHelper;
using Norwend::Zoz::TextOf;

class GameMenuTest : public ServerGame {
protected:
    GameMenuTest() : ServerGame(kSampleWorld) {}
    // Sends a mode with an empty list of items. As each message replaces the one before, this also
    // gives back entries that an earlier message has taken away.
    void SetMode(std::uint32_t mode) {
        field_menu_struct menu;
        menu.mode = mode;
        server.sender.A2C_update_menu(menu);
    }
    // The wait lets the window and its first page open before it is looked up. The reference
    // serves only as long as the menu stays in being, which includes the time it is merely hidden.
    UIGameMenu& OpenMenu() {
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
        Wait(0.5f);
        return *WindowManager::GetWindow<UIGameMenu>();
    }
};

TEST_F(GameMenuTest, OneWindowAtATimeGoesWithIt) {
    SetMode(enum_menumode::type1);
    OpenMenu();
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendCharacterWindow));
    Press("UIGameMenu.OnClickGuild");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::GuildWindow));
    // Calls the handler without going through the button, so the switch must also work when it is
    // asked for from elsewhere.
    Call("UIGameMenu.OnClickRaid");  // as the field's menu does
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::RaidBossListMenu) && !IsOpen(WindowIndex::GuildWindow));
    WindowManager::GetWindow(WindowIndex::GameMenu)->Close();
    Wait(0.5f);
    // Closing the menu has to take the page with it, and the page of characters from the start
    // must not come back.
    for (const auto index : {WindowIndex::GameMenu, WindowIndex::NorwendCharacterWindow, WindowIndex::RaidBossListMenu})
        EXPECT_FALSE(IsOpen(index));
}

TEST_F(GameMenuTest, ItTellsOfTheWagonOnceThatIsPartOfIt) {
    const auto tellsOfIt = [this] {
        const auto* wagon = OpenMenu().GetObject().FindDescendant("Wagon");
        // A wagon that is missing and one that is switched off both count as not told of.
        return wagon && wagon->IsActiveInHierarchy();
    };
    SetMode(enum_menumode::type1);
    EXPECT_FALSE(tellsOfIt());
    SetMode(enum_menumode::type2);
    Wait(0.2f);
    EXPECT_TRUE(tellsOfIt());
}

TEST_F(GameMenuTest, AMarkTellsOfRewardsOfRaidsUntilTheyAreClaimed) {
    using Norwend::Zoz::RaidManager;
    using Status = enum_raid_history_reward_status;
    // A manager of the test's own, set up before the menu opens so that the mark listens to this
    // one; it is finalized at the end.
    RaidManager::SetInstance(Shared<RaidManager>::Make());
    const auto raids = RaidManager::GetInstance();
    raids->InitializeManager();
    SetMode(enum_menumode::type1);
    auto& menu = OpenMenu();
    const auto isMarked = [&] {
        const auto* mark = menu.GetObject().FindDescendant("raidNotificationControler");
        return mark->Get<UINotificationBadgeController>().Badge()->IsVisible();
    };
    raid_history_struct raid{.id = 7, .code = 1};
    raid.player_status = Status::get_bounty;
    // Comes unasked while the menu is open, so the mark has to follow the news and not only the
    // opening.
    server.sender.A2C_response_raid_history(0, {raid});
    Wait(0.2f);
    EXPECT_TRUE(isMarked());
    Press("UIGameMenu.OnClickRaid");
    Wait(0.2f);
    // The list of raids needs both answers before its column with the bounty button can be
    // pressed.
    server.sender.A2C_response_raid_history(0, {raid});
    server.sender.A2C_response_raid_user_history({});
    Wait(0.2f);
    Press("UIRaidBossInfoColumn.bountyButton");
    Wait(0.2f);
    // The 7 is the id of the raid above. No new history follows, so the mark has to go out on this
    // answer alone.
    server.sender.A2C_response_raid_reward(0, 7, 0);
    Wait(0.2f);
    EXPECT_FALSE(isMarked());
    raids->FinalizeManager();
}

TEST_F(GameMenuTest, WindowsThatHideItLeadBackToIt) {
    SetMode(enum_menumode::type1);
    auto& menu = OpenMenu();
    // The second round shows that coming back leaves the menu fit to be hidden again. Each round
    // goes from the menu to the other entries, on to the tower, and back by the same two steps.
    for (int round = 0; round < 2; ++round) {
        Press("UIGameMenu.OnClickOthers");
        Wait(0.5f);
        // Hidden isn't closed: the menu keeps its window, while the page of characters beside it
        // is really closed and must be opened again on return.
        EXPECT_TRUE(menu.IsTemporarilyHidden() && !IsOpen(WindowIndex::NorwendCharacterWindow));
        Press("UIOthersPopupMenuWindow.OnClickTower");
        Wait(0.5f);
        EXPECT_TRUE(IsOpen(WindowIndex::TowerMenu) && menu.IsTemporarilyHidden());
        Press("UITowerMenu.OnClickClose");
        Wait(0.5f);
        Press("UIOthersPopupMenuWindow.OnClickClose");
        Wait(0.5f);
        EXPECT_TRUE(IsOpen(WindowIndex::NorwendCharacterWindow));
    }
    EXPECT_FALSE(menu.IsTemporarilyHidden());
}

// The window of entries gives way to the rewards and comes back when they are closed, though
// nobody opens it a second time.
TEST_F(GameMenuTest, RewardsLeadBackToTheOtherEntries) {
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickContentsReward");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::OthersPopupMenuWindow));
    Press("UIContentsRewardWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::OthersPopupMenuWindow));
}

TEST_F(GameMenuTest, RewardsOfTheBookshelfAreSeenOnTheWayUntilTheyAreTaken) {
    using Norwend::Models::UIHollowbardsModel;
    Norwend::Models::UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuFeedMssion, 1);
    auto& seenPictures = Norwend::Zoz::Config::GetGameConfig().CheckedHollowbardsGalleryTextures;
    // The list of pictures already seen lies in the game's settings, outside the fixture. If 1
    // were left in it, picture 1 would be no news and the first check would fail.
    seenPictures.SetValue({});
    UIHollowbardsModel::Get().GalleryBundle = UIHollowbardsModel::UIHollowbardsGalleryBundle{.textureIDs = {1}};
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    // One digit for each badge, the bookshelf first: "10" means a mark on the way to the shelf but
    // none on the Hollowbards.
    const auto marks = [&] {
        std::string seen;
        for (const char* name : {"bookshelfBadge", "hollowbardsBadge"})
            seen += ui.FindDescendant(name)->Get<UINotificationBadgeController>().Badge()->IsVisible() ? '1' : '0';
        return seen;
    };
    // Each call sends a whole list with a single reward waiting, which takes the place of the last
    // one. That is why 1001 after 4001 puts out the second mark.
    const auto tell = [&](std::uint64_t waiting) {
        history_book_struct books;
        books.unreceived_comp_list = {{waiting, 1}};
        server.sender.A2C_response_get_bookshelf_list(0, books);
        Wait(0.2f);
    };
    EXPECT_EQ(marks(), "11");
    Press("UIOthersPopupMenuWindow.OnClickHollowbards");
    Wait(0.5f);
    // Notes the picture as seen while the gallery is open; the marks are read again only after the
    // way back.
    seenPictures.AddValue(1);
    Press("UIHollowbardsMainWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(marks(), "00");
    tell(4001);  // of the Hollowbards, who stand there, too
    EXPECT_EQ(marks(), "11");
    tell(1001);
    EXPECT_EQ(marks(), "10");
    // Answers for the one reward that waits, and no new list is sent: the client has to strike it
    // off by itself.
    server.sender.A2C_response_receive_reward_bookshelf(0, 1001, {});
    Wait(0.2f);
    EXPECT_EQ(marks(), "00");
}

TEST_F(GameMenuTest, LockedPagesOfCharactersSayWhenTheyOpen) {
    // A flag of -1 locks the page. Its cell can still be tapped, but it only tells a message, and
    // the popup stays open for another choice.
    Norwend::Models::UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuItemTeamFormation, -1);
    SetMode(enum_menumode::type1);
    OpenMenu();
    Press("UIGameMenu.OnClickCharacter");
    Wait(0.5f);
    const auto popup = WindowManager::GetWindow<UICharacterPopupMenuWindow>();
    Tap(*ui.FindDescendant("OnClickCellTeamOrganization"));
    EXPECT_EQ(Told(), TextOf("DIC_CHARACTER_MENU_LOCKED_TEAMS"));
    EXPECT_TRUE(popup->IsOpen() && !IsOpen(WindowIndex::CharacterWindow));
    Tap(*ui.FindDescendant("OnClickCellLevelUp"));
    Wait(0.5f);
    EXPECT_TRUE(!popup->IsOpen() && IsOpen(WindowIndex::CharacterWindow));
}

TEST_F(GameMenuTest, WhoWantsNoMenuOfCharactersComesToThemAtOnce) {
    SetMode(enum_menumode::type1);
    OpenMenu();
    Press("UIGameMenu.OnClickCharacter");
    Wait(0.5f);
    // Ticking the box opens nothing yet. Closing the popup afterwards leads on to the characters,
    // and from then on the button goes there directly.
    Tap(*ui.FindDescendant("checkBok"));
    Press("UICharacterPopupMenuWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow));
    WindowManager::Close(WindowIndex::CharacterWindow);
    Wait(0.5f);
    Press("UIGameMenu.OnClickCharacter");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow) && !IsOpen(WindowIndex::CharacterPopupMenuWindow));
}

TEST_F(GameMenuTest, WhatCantBeDoneInADungeonDoesntReact) {
    const auto isEnabled = [&](const char* name) {
        return ui.FindDescendant(name)->FindBelow<Button>()->GetState() != Button::State::Disabled;
    };
    constexpr std::uint32_t kVault = 1001;
    // A reference into the model, so that assigning to it below moves the player into a dungeon or
    // out of it.
    auto& dungeon = InstanceDungeonModel::Get().CurrentInstanceDungeonData;
    // The last turn shows that the entries come back after a dungeon, and it leaves the model
    // without one.
    for (const bool isInside : {false, true, false}) {
        dungeon = isInside ? InstanceDungeonTableHelper::Get(kVault) : nullptr;
        // Opened only after the dungeon is set and closed at the end of each turn, so the buttons
        // are judged by the state at opening.
        OpenWindow(WindowIndex::OthersPopupMenuWindow);
        for (const char* way : {"OnClickTower", "OnClickDailyBoss", "OnClickInstanceDungeon"})
            EXPECT_EQ(isEnabled(way), !isInside) << way;
        EXPECT_TRUE(isEnabled("OnClickMail"));
        EXPECT_FALSE(IsSeen("achievementButton"));  // no games service, no way to it
        Press("UIOthersPopupMenuWindow.OnClickClose");
        Wait(0.5f);
    }
}

TEST_F(GameMenuTest, ThePageOfEventsLeadsToTheOneThatRunsAndBackToTheMenu) {
    constexpr std::uint32_t kMenuNews = 5, kEvents = 19;
    Norwend::Models::UserFlagModel::GetCategory(kMenuNews)->Flags[kEvents] = 1;
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickEvent");
    Wait(0.5f);
    Press("UIWebViewWindow.OnClickGo");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::EventInfo) && !IsOpen(WindowIndex::WebViewWindow));
    // No answer is sent from here, so the waiting is ended by hand before the next press.
    CommunicationWaiting::ForceClose();  // whatever the window has asked for
    Press("UIEventInfoWindow.OnClose");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::OthersPopupMenuWindow));
}

TEST_F(GameMenuTest, TheServerTakesEntriesAway) {
    field_menu_struct menu;
    menu.mode = enum_menumode::type1;
    menu.items = {{enum_menuitem_category::shop, enum_menuitem_state::unusable},
                  {enum_menuitem_category::guild, enum_menuitem_state::unusable}};
    // Sent before the menu is opened, while the message that gives the entries back arrives when
    // it is already on the screen. Both ways have to work.
    server.sender.A2C_update_menu(menu);
    OpenMenu();
    EXPECT_FALSE(IsSeen("OnClickShop") || IsSeen("OnClickGuild"));
    EXPECT_TRUE(IsSeen("OnClickInventory"));
    SetMode(enum_menumode::type1);
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("OnClickShop") && IsSeen("OnClickGuild"));
}

TEST_F(FieldGame, NewsOfSeveralButtonsAreAboutThoseThatNobodyHasPressed) {
    using Norwend::Models::UserFlagCategory;
    Enter();
    OpenWindow(WindowIndex::FieldMenu);
    // The flags go to 1 first and to 0 after that, so the three buttons turn up as a change while
    // the field's menu is open.
    for (const int isHidden : {1, 0}) {
        std::vector<flag_struct> flags;
        for (const char* button : {UserFlagKey::IndexMenuFieldColosseum, UserFlagKey::IndexMenuFieldGuild,
                                   UserFlagKey::IndexMenuFieldAchievement})
            flags.push_back({UserFlagCategory::KeyToIndex(button), isHidden});
        server.sender.A2C_request_flag(UserFlagCategory::KeyToIndex(UserFlagKey::CategoryMenuItem), flags);
        Step(1);
    }
    auto& news = Norwend::Models::FieldNotificationModel::Get();
    ASSERT_TRUE(news.First());
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
    Step(0.5f);
    // Presses a button and gives the news that is first in line afterwards, or an empty text if
    // none is left.
    const auto toldAfter = [&](const char* button) {
        Press(button);
        Step(0.5f);
        return news.First().value_or("");
    };
    const std::string afterVersus = toldAfter("UIGameMenu.OnClickColosseum");
    EXPECT_EQ(afterVersus.find(TextOf("DIC_MENU_BUTTON_VERSUS")), std::string::npos) << afterVersus;
    // Also rules out that the check above passes only because there is no news at all.
    EXPECT_NE(afterVersus.find(TextOf("DIC_MENU_BUTTON_ACHIEVEMENT")), std::string::npos) << afterVersus;
    // Each popup is closed before the next button of the menu is pressed.
    Press("UIColosseumPopupMenuWindow.OnClickClose");
    toldAfter("UIGameMenu.OnClickAchievement");
    Press("UIAchievementWindow.OnClickClose");
    // With all three pressed, their common news is used up and the next in line takes its place.
    EXPECT_EQ(toldAfter("UIGameMenu.OnClickGuild"), TextOf("DIC_MENU_NOTIFICATION_NEW_RAID"));
}

// Gold, level and mana at their widest, with the way out beside them: from outside there is no gold above the wagon.
TEST_F(FieldGame, WhatTheMenuTellsOfAWagonLiesUnderNoButton) {
    // 23 hours are 82,800,000 milliseconds. The 2,000 mana that are missing then take 41,400 each,
    // and the clock starts with two digits for the hours, which is its widest form.
    constexpr std::uint64_t kGold = 10'000'000'000, kAlmostADay = 23ull * 3600 * 1000;
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    records.self.norwendinfo.exp = 43'499;  // the last level but one
    records.self.norwendinfo.mana = {1'000, 3'000, now, kAlmostADay / 2'000, now + kAlmostADay, 0};
    Norwend::Models::ItemInventoryModel::Get().StackItemInventoryInfoDic[kGold] =
        Shared<Norwend::Models::StackItemInventoryInfo>::Make(kGold, 9'999'999);
    // Entered only now, so that the field starts with the records above.
    Enter();
    // One wide and one tall screen. The size is set before the menu opens, and the menu is closed
    // after each, so it is laid out anew.
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{540, 1170}}) {
        Display::SetSize(screen);
        WindowManager::ShowGameMenu([](UIGameMenu&) {});
        Step(2.5f);
        auto& menu = *WindowManager::GetWindow<UIGameMenu>();
        for (const bool isInside : {true, false}) {
            isInside ? menu.OpenInterior() : menu.OpenExterior();
            Step(1);
            const std::string clock = ReadLabel(WindowIndex::GameMenu, "manaRecoveryTime");
            // Takes what follows the last space. Without a space rfind gives npos, and npos + 1 is
            // 0, so the whole text is measured.
            EXPECT_EQ(clock.substr(clock.rfind(' ') + 1).size(), 8u) << clock;  // 22:59:57
            // Read again for each side, as the button need not lie in the same place inside and
            // outside.
            const Rect close = PlaceOf(*menu.GetObject().FindDescendant("closeButton"));
            for (const char* const told : {"goldInfo", "crystalInfo", "expValueLabel", "manaRecoveryTime"}) {
                const auto& one = *menu.GetObject().FindDescendant(told);
                // What isn't shown can't be covered; outside, this passes over the gold.
                if (!one.IsActiveInHierarchy())
                    continue;
                const Rect place = PlaceOf(one);
                EXPECT_FALSE(FreeRoom::Overlap(place, close))
                    << told << " at " << screen.x << (isInside ? " inside" : "");
            }
        }
        menu.Close();
        Step(0.5f);
    }
}

TEST_F(FieldGame, TheBackKeyLeadsFromOutsideBackToTheRooms) {
    Enter();
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    Step(2.5f);
    Call("UINorwendFacilityEdit.OnClickExteriorOpen");
    Step(1);
    // An assertion, because the way back means nothing if the outside was never reached.
    ASSERT_TRUE(IsOpen(WindowIndex::NorwendExteriorEdit));
    PressBack();
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendFacilityEdit) && !IsOpen(WindowIndex::NorwendExteriorEdit));

    // Closed and opened again so that the menu has no rooms to go back to: opened straight at the
    // outside, the same key closes it altogether.
    WindowManager::Close(WindowIndex::GameMenu);
    Step(0.5f);
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenExterior(); });
    Step(1);
    PressBack();
    EXPECT_FALSE(IsOpen(WindowIndex::GameMenu));
}

// However much hangs in the room.
TEST_F(FieldGame, WhatIsSaidAboardLiesUnderNothingOfTheMenu) {
    Enter();
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    Step(2.5f);
    const auto& room = WindowManager::GetWindow(WindowIndex::NorwendFacilityEdit)->GetObject();
    auto& sign = room.FindDescendant("ObjectPartsUIRoot")->AddChild("Sign").Add<Label>();
    sign.text = "A\nsign";
    // Needs the text first, as the size is taken from its two lines.
    sign.MakeNativeSize();
    sign.GetObject().SetPosition({184, 440, 0});
    WindowManager::PerformedToWindow<UIRealTimeTalkBalloon>(WindowIndex::RealTimeTalkBalloon, [](auto& balloon) {
        balloon.Request(TextOf("DIC_NORWEND_FACILITY_GET_ANIMA_NAVIGATION"), {}, true, 9);
    });
    // Pressed after the request, so the words are measured with a page of the menu open beside
    // them.
    Press("UIGameMenu.OnClickCharacter");
    Step(1);
    const auto& balloon = WindowManager::GetWindow(WindowIndex::RealTimeTalkBalloon)->GetObject();
    const Rect words = FreeRoom::PlaceOf(balloon.FindDescendant("words")->Get<Widget>());
    // Every rectangle that the menu covers is held against the words; a failure tells where the
    // offending one lies.
    for (const Rect& place : FreeRoom::CoveredBy(WindowManager::GetWindow(WindowIndex::GameMenu)->GetObject()))
        EXPECT_FALSE(FreeRoom::Overlap(words, place)) << place.x << " " << place.y;
}

TEST_F(FieldGame, WhatWasSaidInTheFieldStaysThere) {
    Enter();
    // Used in the field and again aboard with the same words, so only the place where they are
    // said differs.
    const auto say = [] {
        WindowManager::PerformedToWindow<UIRealTimeTalkBalloon>(
            WindowIndex::RealTimeTalkBalloon, [](auto& balloon) { balloon.Request("Who goes there?", {}, false, 9); });
    };
    say();
    Step(1);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    Step(1);
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    // Shows that the menu drops what was said before it opened but doesn't keep new words from
    // appearing.
    say();  // aboard
    Step(1);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}
