/*
 * Checks the field's menu window from a player's side: what it shows, hides, moves or opens when
 * settings, messages, taps and other windows change. A test puts state in through the same places
 * the game uses, namely settings, the shared models' events and the fake server's sender, and then
 * looks up scene objects by name to see the result. The models and settings are reached through
 * global accessors, so what a test writes there is read by the window without being handed to it.
 * Results appear after some frames or seconds, which is why most steps are followed by a wait
 * before anything is expected.
 */
#include "core/GameTime.h"
#include "core/WindowIndex.h"
#include "core/settings/Config.h"
#include "engine/Box.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/SelfMovement.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/Rows.h"
#include "models/chat/ChatLogModel.h"
#include "models/chat/ChatLogModelInfo.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/hud/FeedModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/StackItemManager.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_chattype.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventachievement_eventinformation_struct.h"
#include "protocol/shop_struct.h"
#include "tests/field/FieldGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/dungeon/UIJoinEliteDungeonWindow.h"
#include "ui/features/hud/UIAreaRemainTime.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/FreeRoom.h"

using namespace Norwend::Models;
using Norwend::Zoz::Config;
using Norwend::Zoz::StackItemManager;
using Norwend::Zoz::Tables;

class FieldMenuTest : public FieldGame {
protected:
    // GoogleTest builds a new fixture for each test, so a test body starts in the field with the
    // menu window already open and can look up parts right away.
    FieldMenuTest() {
        Enter();
        OpenWindow(WindowIndex::FieldMenu);
    }
    // The name has to exist under ui, because the search result is dereferenced at once. Inactive
    // objects are found as well, and the tests rely on that when they expect a part to be hidden.
    SceneObject& Part(const char* name) { return *ui.FindDescendant(name); }
    // Puts a fresh item manager in place before the boost message goes out. The boost ends 99'000
    // ms after the present server time, which is the "1m 39s" that the tests look for.
    void BeginStay() {  // in a dungeon
        constexpr std::uint64_t kHourglass = 8000000601;
        StackItemManager::SetInstance(Shared<StackItemManager>::Make());
        StackItemManager::GetInstance()->InitializeManager();
        const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
        server.sender.A2C_notify_update_boost({{.expired_at = now + 99'000, .from_item_code = kHourglass}});
    }
    // Raises the chat log's speech event directly, with no server message involved. The type
    // matters: a line of a type that isn't shown is used to test that it has no effect on the
    // panel.
    void Say(const std::string& text, std::uint32_t type) {
        auto line = Shared<ChatLogModelInfo>::Make();
        line->Message = text;
        line->ChatType = type;
        ChatLogModel::GetChatLog().OnSpeech.Raise(line);
    }
};

TEST_F(FieldMenuTest, FollowsThePlayersSettings) {
    // The sizes are taken before any setting changes, since the settings are expected to scale
    // relative to them. World scale includes the parents, so it doesn't matter which ancestor is
    // shrunk.
    const float chat = Part("OnClickChat").WorldScale().x, map = Part("miniMapScalingTrans").WorldScale().x;
    const float menu = Part("gameMenuButton").WorldScale().x;
    Config::GetGameConfig().IsSmallFieldMenu.SetValue(true);
    EXPECT_NEAR(Part("OnClickChat").WorldScale().x, chat * 0.7f, 0.01f);
    EXPECT_NEAR(Part("gameMenuButton").WorldScale().x, menu * 0.7f, 0.01f);
    // The map has a setting of its own, so the menu's setting must leave it exactly as it was.
    EXPECT_FLOAT_EQ(Part("miniMapScalingTrans").WorldScale().x, map);
    Config::GetGameConfig().IsSmallMiniMap.SetValue(true);
    EXPECT_NEAR(Part("miniMapScalingTrans").WorldScale().x, map * 0.7f, 0.01f);
}

// Several of them may be pressed one after the other.
TEST_F(FieldMenuTest, WhatIsUsedNowAndThenGoesWithATapBesideIt) {
    // The second round shows that being closed by a tap elsewhere leaves the fold button ready to
    // open the panel again.
    for (int times = 0; times < 2; ++times) {
        Press("UIFold.OnClickFold");
        Press("FieldMenuControls.OnClickCameraPositionRefresh");
        EXPECT_TRUE(Part("folded").IsActive());
        Tap(Part("hourLabel"));
        EXPECT_FALSE(Part("folded").IsActive());
    }
    // Without a tap elsewhere, the fold button itself closes what it opened.
    Press("UIFold.OnClickFold");
    Press("UIFold.OnClickFold");
    EXPECT_FALSE(Part("folded").IsActive());
}

TEST_F(FieldMenuTest, TheWholeQuestListGivesWayToUnfoldedButtonsThatReachIt) {
    // At 200 the unfolded buttons stay clear of the list, at 700 they reach it; 500 is just a
    // value between the two. With 200 the list stays and the tap on restButton then hides it, so
    // the next round's first press opens it again. With 700 unfolding hides the list and the tap
    // brings it back. Either way the tap folds the buttons.
    for (const float height : {200.0f, 700.0f}) {
        Press("UIActiveFeedList.OnClickRest");
        Part("folded").Get<Box>().least = {440, height};
        Press("UIFold.OnClickFold");
        Wait(0.5f);
        EXPECT_EQ(FeedModel::Get().IsRestShown, height < 500);
        Tap(Part("restButton"));
        Wait(0.5f);
        EXPECT_EQ(FeedModel::Get().IsRestShown, height > 500);
        EXPECT_FALSE(Part("folded").IsActive());
    }
}

// Also to a newcomer, who may have paid for his time in a dungeon with it.
TEST_F(FieldMenuTest, ABoostIsSeenWhileItLastsAndSaysWhatItDoes) {
    BeginStay();
    // The window is switched off and on after the boost has arrived, so the time left must come
    // from what is remembered and not just from the moment the message came in.
    for (const bool isShown : {false, true})
        WindowManager::GetWindow(WindowIndex::FieldMenu)->GetObject().SetActive(isShown);
    Frames(2);
    EXPECT_TRUE(IsTextSeen(ui, "1m 39s"));
    Press("UIBoostItemIndicator.OnClickShowUsingItem");
    EXPECT_TRUE(HasShown(WindowIndex::ShowUsingItemWindow));
}

TEST_F(FieldMenuTest, WhoIsAskedToStayLongerReadsWhatIsLeft) {
    BeginStay();
    // The text is searched for in the whole interface, so the first round also requires that
    // nothing else displays the time while this window is open.
    for (const bool isThere : {false, true}) {
        WindowManager::CreateAndOpen<UIJoinEliteDungeonWindow>(
            [=](UIJoinEliteDungeonWindow& window) { window.Setup(Tables().EliteDungeonTable.Find(502), isThere, {}); });
        Frames(5);
        EXPECT_EQ(IsTextSeen(ui, "1m 39s"), isThere);
    }
}

TEST_F(FieldMenuTest, WhoeverHasNoBoostsIsLedToTheShop) {
    constexpr std::uint64_t kTonic = 8000000502;
    for (const char* part : {"folded", "MoreBoosts", "shortCutButton"})
        Part(part).SetActive(true);
    auto& owned = ItemInventoryModel::Get().StackItemInventoryInfoDic;
    // One tonic is owned at first, so the button leads to the inventory. Once the inventory is
    // cleared below, the same button has to take the other way, through a question to the shop.
    owned[kTonic] = Shared<StackItemInventoryInfo>::Make(kTonic, 1);
    Press("UIBoostItemIndicator.OnClickManaEffectExtendButton");
    ASSERT_TRUE(HasShown(WindowIndex::InventoryWindow));
    // Closed here so that the later check can tell whether the second press opened it again.
    WindowManager::GetWindow(WindowIndex::InventoryWindow)->Close();
    Wait(0.5f);
    owned.Clear();
    // Shops 7 and 8 both have a tab of category 30 that sells the tonic. Shop 7 leads to line-up
    // 1, whose item expired at 1, and shop 8 to line-up 2, whose item has no end, so 8 is the one
    // to expect. The tables are held in a local and so last until the test ends.
    const MasterData offers(R"({
      "StackedBoostItemTable": {"8000000502": {"stackItemCode": 8000000502}},
      "ShopTabLineUpTable": {"7": {"30": {"shopCode": 7, "tabCategory": 30, "shoplineupCode": 1}},
                             "8": {"30": {"shopCode": 8, "tabCategory": 30, "shoplineupCode": 2}}},
      "ShopTabLineUpItemTable": {"1": {"tabCode": 1, "shopItemCode": 1, "itemCode": 8000000502, "expiredAt": 1},
                                 "2": {"tabCode": 2, "shopItemCode": 2, "itemCode": 8000000502}}})");
    Press("UIBoostItemIndicator.OnClickManaEffectExtendButton");
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::InventoryWindow));
    Press("CommonDialog.Yes");
    Wait(0.5f);
    ASSERT_TRUE(IsOpen(WindowIndex::ShopWindow));
    EXPECT_EQ(WindowManager::GetWindow<UIShopWindow>()->ShopCode(), 8u);  // the other one's sale is over
}

// Whatever else appears meanwhile.
TEST_F(FieldMenuTest, TheStickLiesUnderTheFinger) {
    Config::GetGameConfig().IsSwipeFieldMove.SetValue(true);
    const SceneObject& stick = Part("transDirectMovePadRoot");
    const auto* root = InterfaceRoot::Above(stick);
    const Vector2 finger = Display::Size() * 0.25f;
    // The finger rests at a quarter of the screen in both directions, and the chat line that
    // follows makes something else appear while the stick is out.
    field->Movement->OnDirectMove.Raise(false, finger, {1, 0}, 1);
    Say("Where to?", Norwend::Network::mission_protocol::enum_chattype::normal);
    Frames(5);
    // Goes from world position to the root's local space and from there to the screen, so that
    // both points are in the same units when they are compared.
    const Vector2 seen = root->ToScreen(Vector2(root->GetObject().ToLocal(stick.Position())));
    EXPECT_LT(Distance(seen, finger), 2);
}

// A line that isn't shown doesn't keep the others.
TEST_F(FieldMenuTest, ChatGoesTenSecondsAfterItsLastLine) {
    constexpr std::uint32_t kNobodys = 999;
    // The first line comes at 0 s and the unshown one at 6 s. At 9 s the panel must still be there
    // and at 11 s it must be gone. Had the second line restarted the ten seconds, the panel would
    // last until 16 s.
    Say("Hello", Norwend::Network::mission_protocol::enum_chattype::normal);
    EXPECT_TRUE(Part("chatPanel").IsActive());
    Wait(6);
    Say("Psst", kNobodys);
    Wait(3);
    EXPECT_TRUE(Part("chatPanel").IsActive());
    Wait(2);
    EXPECT_FALSE(Part("chatPanel").IsActive());
}

TEST_F(FieldMenuTest, WhatIsSaidIsReadInTheChatWhileItIsOpen) {
    UIChatWindow::OpenChatWindow();
    Wait(0.5f);
    Say("Hello", Norwend::Network::mission_protocol::enum_chattype::normal);
    // The panel stays away while the chat window is open, but the line isn't lost: it shows once
    // the window closes, still well within its ten seconds.
    EXPECT_FALSE(Part("chatPanel").IsActive());
    Press("UIChatWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(Part("chatPanel").IsActive());
}

TEST_F(FieldMenuTest, ADoubleTapOpensTheChatAndTheGestures) {
    // The second touch is made by hand at the interface's current touch position, with no wait
    // after the first press, so that the two count as one double tap. The half second afterwards
    // gives the window time to open or close.
    const auto tapTwice = [&](const char* button) {
        Press(button);
        Input::TouchBegins(0, Interface::touchPosition);
        Frames(3);
        Input::TouchEnds(0);
        Wait(0.5f);
    };
    tapTwice("FieldMenuControls.OnClickChat");
    EXPECT_TRUE(IsOpen(WindowIndex::ChatWindow));
    // With the chat open, a single press on the same button closes it.
    Press("FieldMenuControls.OnClickChat");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ChatWindow));
    Press("UIFold.OnClickFold");
    tapTwice("FieldMenuControls.OnClickEmotion");
    EXPECT_TRUE(IsOpen(WindowIndex::EmotionWindow));
}

TEST_F(FieldMenuTest, ATapOnWhatIsSaidOpensTheChat) {
    Say("Hello", Norwend::Network::mission_protocol::enum_chattype::normal);
    Wait(0.3f);
    Press("FieldChatStrip.OnClickChatLines");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ChatWindow));
}

// A window that needs the screen puts the display away for a while.
TEST_F(FieldMenuTest, WhatIsTrueStandsThereAgainAfterAWindow) {
    server.sender.A2C_block_pop_object(records.villagers);
    Step(0.5f);
    Say("Hello", Norwend::Network::mission_protocol::enum_chattype::normal);
    ScreenHold window;
    window.Want({WindowIndex::FieldMenu});
    Step(1);
    ASSERT_FALSE(Part("chatPanel").IsActiveInHierarchy());
    // All of this changes while the display is away: a new line, a walk with its target, and a
    // focused character. The window has to pick it up from the models when it returns, as the
    // events have passed by then.
    Say("Where are you?", Norwend::Network::mission_protocol::enum_chattype::normal);
    auto& walk = AutoMoveModel::Get();
    const auto villager = field->FindCharacter(records.villagers[0].baseinformatin.objectid);
    walk.TargetObject = villager;
    walk.TargetPoint = Vector3(50, 0, 50);
    field->Touches->SetFocusedCharacter(villager.Get());
    window.End();
    Frames(3);
    for (const char* part : {"chatPanel", "targetWindow", "autoMoveStopButton"})
        EXPECT_TRUE(Part(part).IsActiveInHierarchy()) << part;
    // Longer than the ten seconds even if they are counted from the return, so a line that was
    // kept must not stay for good.
    Wait(10.5f);
    EXPECT_FALSE(Part("chatPanel").IsActive());
}

TEST_F(FieldMenuTest, WhatTheFieldTellsIsReadBesideTheChat) {
    auto& told = Part("notificationWindow");
    told.SetActive(true);
    Frames(3);
    const Rect place = FreeRoom::PlaceOf(told.Get<Widget>());
    const auto& chat = OpenWindow(WindowIndex::ChatWindow);
    Frames(3);
    const Rect beside = FreeRoom::PlaceOf(told.Get<Widget>());
    // Takes a place and gives back a test for whether one rectangle overlaps it, so both places
    // can be checked against the same list.
    const auto covers = [](const Rect& seen) { return [&](const Rect& one) { return FreeRoom::Overlap(one, seen); }; };
    const auto taken = FreeRoom::CoveredBy(chat.GetObject());
    // Proves that the old place really would lie under the chat. Without this the next check could
    // pass though nothing had moved.
    EXPECT_TRUE(std::ranges::any_of(taken, covers(place)));
    EXPECT_FALSE(std::ranges::any_of(taken, covers(beside)));
    WindowManager::Close(WindowIndex::ChatWindow);
    Wait(0.5f);
    EXPECT_EQ(FreeRoom::PlaceOf(told.Get<Widget>()).y, place.y);
}

TEST_F(FieldMenuTest, OnAPhoneNoticesLeaveTheExtrasFree) {
    Display::SetSize({540, 1170});
    auto& told = Part("notificationWindow");
    told.SetActive(true);
    Press("UIFold.OnClickFold");
    // Everything that may stand among the unfolded buttons is switched on by hand, so the notice
    // is tested against the fullest panel.
    for (const char* button : {"festival", "eventAchievedObject", "subscriptionBuff", "OnClickSubscriptionIcon",
                               "OnClickRotationBuffIcon", "MoreBoosts", "shortCutButton"})
        Part(button).SetActive(true);
    Frames(3);
    for (const Rect& button : FreeRoom::CoveredBy(Part("folded")))
        EXPECT_FALSE(FreeRoom::Overlap(button, FreeRoom::PlaceOf(told.Get<Widget>())));
}

TEST_F(FieldMenuTest, ANoticeLiesOnNoButtons) {
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{540, 1170}}) {
        Display::SetSize(screen);
        for (const char* part : {"tutorialSkipBtnObject", "beginnerMissionButtonObj", "getRareItemInformation",
                                 "autoSearchResultButton", "autoMoveStopButton", "autoUIDeleteButton", "renderRootObj"})
            Part(part).SetActive(true);
        Frames(2);
        const Rect notice = PlaceOf(Part("renderRootObj"));
        // A notice without height would overlap nothing and pass the checks below for the wrong
        // reason. The buttons are checked for being visible on the same ground.
        EXPECT_GT(notice.height, 0);
        for (const char* button : {"autoMoveStopButton", "autoUIDeleteButton", "Gather", "Fight"}) {
            EXPECT_TRUE(Part(button).IsActiveInHierarchy()) << button;
            EXPECT_FALSE(FreeRoom::Overlap(notice, PlaceOf(Part(button)))) << screen.x << ": " << button;
        }
    }
}

TEST_F(FieldMenuTest, WhatIsDoneIsToldBesideTheListOfQuests) {
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{540, 1170}}) {
        Display::SetSize(screen);
        // The quest is queued first and then announced, once for the wide screen and once for the
        // upright one.
        QuestModel::Get().NotificationQueue.push_back(Norwend::Zoz::Tables().QuestTable.Find(41));
        QuestModel::AnnounceProgress();
        Wait(1);
        const auto& told = Part("achievedGo");
        ASSERT_TRUE(told.IsActiveInHierarchy());
        const Rect place = FreeRoom::PlaceOf(told.Get<Widget>());
        for (const Rect& other : FreeRoom::CoveredBy(WindowManager::GetWindow(WindowIndex::FieldMenu)->GetObject()))
            EXPECT_FALSE(FreeRoom::Overlap(other, place))
                << screen.x << ": " << other.x << " " << other.y << " " << other.width << " " << other.height;
        Wait(5);
    }
}

// Events come with parties.
TEST_F(FieldMenuTest, OnlyNewsThatAreThereAreMarkedOnTheWayToThem) {
    constexpr std::uint64_t kPartiesHidden = 17;
    const auto menu = UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM");
    const auto& mark = *Part("foldedNotificationControler").Get<UINotificationBadgeController>().Badge();
    // The same event news is sent in both rounds, so the mark depends on the flag alone: 1 hides
    // parties and with them the mark, 0 lets it show.
    for (const bool isHidden : {true, false}) {
        menu->Flags[kPartiesHidden] = isHidden;
        UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
        server.sender.A2C_response_eventachievement_information({{1, {{5, 4}}, {{1001, 1, 0}}}});
        Frames(3);
        EXPECT_EQ(mark.IsVisible(), !isHidden);
    }
    // This time no news is sent. Hiding parties again must take away a mark that is already
    // visible.
    menu->Flags[kPartiesHidden] = 1;
    UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
    Frames(3);
    EXPECT_FALSE(mark.IsVisible());
}

// The game menu, which is hidden at that time, doesn't tell of it again.
TEST_F(FieldMenuTest, ANewButtonOfTheMenuIsToldOfOnce) {
    constexpr std::uint64_t kGuildHidden = 8;
    const auto menu = UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM");
    const auto openAndCloseMenu = [this] {
        OpenWindow(WindowIndex::GameMenu);
        WindowManager::GetWindow(WindowIndex::GameMenu)->Close();
        Wait(0.5f);
    };
    // Starts hidden, so that the change to 0 in the second round is what makes the button new. Pop
    // takes the notice out, so whatever the second Pop found would have been added by opening the
    // menu.
    for (const bool isHidden : {true, false}) {
        menu->Flags[kGuildHidden] = isHidden;
        UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
        Wait(1);
        EXPECT_EQ(FieldNotificationModel::Get().Pop().has_value(), !isHidden);
        openAndCloseMenu();
        EXPECT_FALSE(FieldNotificationModel::Get().Pop());
    }
}

TEST_F(FieldMenuTest, ManyNewButtonsOfTheMenuAreToldOfAtOnce) {
    const auto menu = UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM");
    // Five buttons are hidden and then opened, each with its own update, and the wait comes only
    // after the last. The five openings must leave a single notice in the queue.
    for (const bool isHidden : {true, false})
        for (const std::uint64_t button : {4, 8, 9, 10, 12}) {  // one after the other, as the server opens them
            menu->Flags[button] = isHidden;
            UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
        }
    Wait(1);
    EXPECT_TRUE(FieldNotificationModel::Get().Pop());
    EXPECT_FALSE(FieldNotificationModel::Get().Pop());
}

// After a refusal the next shop that opens is another one.
TEST_F(FieldMenuTest, PassesComeWithMissionsAndOpenWithTheirOwnShopOnly) {
    const auto menu = UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM");
    EXPECT_FALSE(Part("OnClickSubscriptionIcon").IsActiveInHierarchy());
    // Unlike the flags that hide something, this one is set to 1 for the icon to be there.
    menu->Flags[14] = 1;
    UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
    Press("UIFold.OnClickFold");
    Press("UIFieldSubscriptionBuff.OnClickSubscriptionIcon");
    // The refusal answers the press and ends its request. The success right after it belongs to
    // some other shop, so it must not open the passes.
    server.sender.A2C_response_open_shop(Norwend::Network::mission_protocol::enum_result_state::error_invalid, {});
    server.sender.A2C_response_open_shop(0, {});
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(HasShown(WindowIndex::SubscriptionInformation));
    Press("UIFieldSubscriptionBuff.OnClickSubscriptionIcon");
    // Tapping elsewhere folds the buttons while the answer is still on its way; the window must
    // open all the same.
    Tap(Part("hourLabel"));  // he is impatient
    server.sender.A2C_response_open_shop(0, {});
    EXPECT_TRUE(HasShown(WindowIndex::SubscriptionInformation));
}

TEST_F(FieldMenuTest, ADungeonsTimeIsShownUntilItEnds) {
    const auto& time = *ui.FindBelow<UIAreaRemainTime>()->GetObject().FindDescendant("remainTimeLabel");
    // The event carries the moment of the end in server milliseconds, not a duration, so the
    // seconds are added to the present time.
    const auto limit = [&](std::uint64_t seconds) {
        const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
        InstanceDungeonModel::Get().OnUpdateInstanceDungeonLastTime.Raise(now + seconds * 1000);
        Step(0.1f);
    };
    limit(59);
    EXPECT_TRUE(time.IsActiveInHierarchy());
    EXPECT_NE(time.Find<Label>()->text->find("59"), std::string::npos);
    // Goes past the 59 seconds, and the wait after it lets the display notice.
    clock.Advance(61);
    Wait(1.5f);
    EXPECT_FALSE(time.IsActiveInHierarchy());
}

// A world that keeps nothing from newcomers names no gate for it. Its offers have some, which are shut by now.
TEST_F(FieldMenuTest, WithoutPartiesAllElseIsThere) {
    constexpr std::uint64_t kPartiesHidden = 17;
    const auto menu = UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM");
    menu->Flags[kPartiesHidden] = 1;
    UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
    EXPECT_FALSE(Part("OnClickEmotion").IsActive());
    const MasterData others("{}",
                            R"({"ConditionalExpressionTable": {"1001": [{"code": 1001, "endAt": "2020-01-01"}]}})");
    // The flag is still 1 and is merely announced again, so that the button is judged anew. What
    // brings it back is the replaced data, in which nothing names a gate for parties and the one
    // condition ended in 2020.
    UserFlagModel::Get().OnUpdateFlags.Raise(*menu);
    EXPECT_TRUE(Part("OnClickEmotion").IsActive());
}
