/*
 * Checks the list of quests, missions, jobs and raids on the field, from the order of its entries
 * to what its buttons ask of the server. Have gives the player a quest in some state, MakeFeed
 * builds an entry as the server sends it, and the list is made from both. The requests that come
 * back are noted as short texts, which Asked hands out and forgets. Much of it concerns lists that
 * are built anew: sizes, buttons, scroll and open menus must come through that, while time and
 * badges follow the clock.
 */
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "masterdata/DataUtility.h"
#include "masterdata/QuestData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/hud/ListedFeeds.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/feed_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/quest_list_flag.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIActiveQuestFeed.h"
#include "ui/features/hud/UIActiveRaidFeed.h"
#include "ui/features/hud/UIFastForwardMenu.h"
#include "ui/widgets/Badges.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Feed = enum_feed_type;
using State = quest_list_flag;

// What runs for the player: two quests of the sample world that he may walk to, and a mission.
class FeedListTest : public ServerGame {
public:
    void OnWay(std::uint32_t quest) { asked.push_back("way " + std::to_string(quest)); }
    void OnClear(std::uint32_t quest) { asked.push_back("clear " + std::to_string(quest)); }
    void OnBoard(std::uint32_t notice, std::uint32_t type) {
        asked.push_back("board " + std::to_string(notice) + " " + std::to_string(type));
    }
    // Notes the count of the first cost. A request without costs fails at once, as at throws on an
    // empty list.
    void OnShorten(std::uint64_t, std::uint32_t, const std::vector<stack_item_struct>& costs) {
        asked.push_back("shorten " + std::to_string(costs.at(0).count));
    }

protected:
    static constexpr std::uint32_t kHarbour = 1, kFoxes = 2, kNews = 4, kMoss = 5;

    // Every request a test may cause is listened to from the start, so an empty answer from Asked
    // means that none of the four was sent.
    FeedListTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_start_auto_questtarget_move.Add(this, &FeedListTest::OnWay);
        server.receiver.C2A_request_quest_clear.Add(this, &FeedListTest::OnClear);
        server.receiver.C2A_request_board_order_quest.Add(this, &FeedListTest::OnBoard);
        server.receiver.C2A_request_stackeditem_shortening_evolution.Add(this, &FeedListTest::OnShorten);
        auto& menu = UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM")->Flags;
        menu[14] = menu[15] = 1;  // missions of both kinds have been explained to him
        UserFlagModel::GetCategory("FLAG_CATEGORY_GAMESETTING")->Flags[2] = 1;  // and raids
    }
    void Have(std::uint32_t quest, std::uint32_t state) {
        server.sender.A2C_update_order_quest({{.code = quest, .stateflag = state, .param = {1}}});
    }
    // The id comes from category and type with a fixed 0, so two entries of one type get the same
    // id unless the caller changes it. The entry ends 600'000 ms, or ten minutes, after the server
    // time at the moment of the call.
    static feed_struct MakeFeed(std::int32_t category, std::int32_t type, std::uint64_t code) {
        feed_struct feed;
        feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(category, type, 0), enum_feed_status::running};
        feed.code = code;
        feed.expired_at = Norwend::GameTime::Now().ConvertToServerTime() + 600'000;
        return feed;
    }
    // Writes one piece for each entry, followed by a space: type and code, such as "26:1", for a
    // real one, and the bare type, such as "2", for a place that is empty.
    static std::string Listed() {
        std::string text;
        for (const auto& one : ListFeeds(FeedModel::Get().FeedBaseInfos))
            text += (one.Record ? std::to_string(one.Record->FeedType) + ":" + std::to_string(one.Record->Code)
                                : std::to_string(one.EmptyType)) +
                    " ";
        return text;
    }
    // Takes the notes out and leaves an empty list, so each check sees just what was asked since
    // the one before.
    std::vector<std::string> Asked() { return std::exchange(asked, {}); }
    using Texts = std::vector<std::string>;

    std::vector<std::string> asked;
};

TEST_F(FeedListTest, EachKindOfQuestHasItsPlace) {
    EXPECT_EQ(Listed(), "");
    Have(kHarbour, State::order);
    Have(kFoxes, State::order);
    Have(kNews, State::order);
    EXPECT_EQ(Listed(), "26:1 2 3 ");  // he follows neither mission
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::timer, Feed::equip_product, 0),
                                      MakeFeed(enum_feed_category::information, Feed::info_war_start, 0),
                                      MakeFeed(enum_feed_category::timer, Feed::strength_norwend_facility, 9),
                                      MakeFeed(enum_feed_category::active, Feed::active_daily, kNews)},
                                     0);
    // The mission 4 takes its place once the server sends it as followed. Of the other three
    // entries two are listed, behind the quests; the facility's, with code 9, isn't there.
    EXPECT_EQ(Listed(), "26:1 2 3:4 22:0 7:0 ");  // the wagon's own jobs wait for the first menu
    // Mission 2 isn't followed, yet its waiting reward fills the empty place: "2" becomes "2:2".
    Have(kFoxes, State::get_bounty);
    EXPECT_EQ(Listed(), "26:1 2:2 3:4 22:0 7:0 ");
}

// The field's menu is made anew behind each battle.
TEST_F(FeedListTest, TheQuestThatHeFollowsIsThereBeforeTheServerAnswers) {
    Have(kMoss, State::order);
    EXPECT_EQ(Listed(), "1 ");
    // No entry is sent in this test. The code of the followed quest alone must turn the empty "1"
    // into "1:5".
    QuestModel::Get().ActiveQuestCode = kMoss;
    EXPECT_EQ(Listed(), "1:" + std::to_string(kMoss) + " ");
}

TEST_F(FeedListTest, WhereHeFollowsNoMissionTheyAreFound) {
    Have(kFoxes, State::order);
    Open<UIActiveFeedList>();
    // The empty place of a mission belongs to the rest, which is hidden until it is asked for.
    Press("UIActiveFeedList.OnClickRest");
    Press("UIActiveFeedQuestEmpty.OnClickQuestOpen");
    EXPECT_TRUE(HasShown(WindowIndex::QuestList));
}

TEST_F(FeedListTest, AButtonLeadsToItsQuestUntilItIsPressedAgain) {
    Have(kMoss, State::order);
    Open<UIActiveFeedList>();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::active, Feed::active_quest, kMoss)}, 0);
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    EXPECT_EQ(Asked(), Texts{"way 5"});
    EXPECT_EQ(AutoMoveModel::Get().autoQuestId(), kMoss);
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    // The second press ends the way and clears the quest it led to, without a word to the server.
    // The third begins it again.
    EXPECT_EQ(Asked(), Texts{});
    EXPECT_EQ(AutoMoveModel::Get().autoQuestId(), std::nullopt);
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    // Once he has arrived, the next press must begin a new way and not end the old one. Together
    // with the third press this makes two requests.
    AutoMoveModel::Get().Attainment();  // he is there, and strays off again
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    EXPECT_EQ(Asked(), (Texts{"way 5", "way 5"}));
    // Now the game itself knows of no way, and the button is lit by the server's message alone. A
    // press must still ask for the way, not just put the light out.
    AutoMoveModel::Get().Clear(true);
    AutoMoveModel::Get().SetAutoQuestId({});
    server.sender.A2C_update_feed_auto(FeedModel::Get().FeedBaseInfos.begin()->first);  // the server lights it
    Wait(0.5f);
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    EXPECT_EQ(Asked(), Texts{"way 5"});
}

TEST_F(FeedListTest, TheWordsOfAQuestLeadThereAndItsSignToTheList) {
    Have(kMoss, State::order);
    Open<UIActiveFeedList>();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::active, Feed::active_quest, kMoss)}, 0);
    Press("UIActiveQuestFeed.OnClickWords");
    // The words do what the button does, while the sign of the same entry opens the list of quests
    // and asks the server for nothing.
    EXPECT_EQ(Asked(), Texts{"way 5"});
    EXPECT_FALSE(HasShown(WindowIndex::QuestList));
    Tap(*ui.FindBelow<UIActiveQuestFeed>()->GetObject().FindDescendant("typeSprite"));
    EXPECT_EQ(Asked(), Texts{});
    EXPECT_TRUE(HasShown(WindowIndex::QuestList));
}

TEST_F(FeedListTest, ARewardIsClaimedOnce) {
    Have(kFoxes, State::get_bounty);
    Open<UIActiveFeedList>();
    Press("UIActiveFeedList.OnClickRest");
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    EXPECT_EQ(Asked(), Texts{"clear 2"});
    Frames(3);
    // The entry may be gone or still there after the claim; both are allowed. If it is there, a
    // tap must not claim a second time.
    if (auto* cell = ui.FindBelow<UIActiveQuestFeed>())
        Tap(cell->GetObject());
    EXPECT_EQ(Asked(), Texts{});
    // An answer with an error ends the wait, so the same reward can be claimed again.
    server.sender.A2C_response_quest_clear(68, 0, {}, {});  // his bags are full
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    EXPECT_EQ(Asked(), Texts{"clear 2"});
}

TEST_F(FeedListTest, AButtonStaysUnderTheFingerWhileTheListIsBuiltAnew) {
    Have(kHarbour, State::order);
    Have(kFoxes, State::get_bounty);
    Open<UIActiveFeedList>();
    Press("UIActiveFeedList.OnClickRest");
    Wait(0.5f);
    // Finds the button by the code of its quest, as there are two quest entries and their order
    // may change. Without such an entry it gives null.
    const auto gift = [&]() -> SceneObject* {
        for (const auto* cell : ui.FindAllBelow<UIActiveQuestFeed>())
            if (cell->Quest()->Code() == kFoxes)
                return cell->GetObject().FindDescendant("activeFeedButton");
        return nullptr;
    };
    const Ref<SceneObject> before = gift();
    server.sender.A2C_send_feed_info({}, 0);
    // It must be the same object, not one that looks alike: a press that began before the list was
    // rebuilt would be lost with the old button. The check is made at once and again two frames
    // later, so that a late exchange is noticed as well.
    EXPECT_EQ(gift(), before.Get());
    EXPECT_TRUE(before && before->IsActiveInHierarchy());
    Frames(2);
    EXPECT_EQ(gift(), before.Get());
    const float place = before->Position().x;
    Wait(3.5f);  // another text stands beside it
    EXPECT_FLOAT_EQ(before->Position().x, place);
}

// A mission isn't needed now, but its reward is told of.
TEST_F(FeedListTest, TheRestIsThereOnDemand) {
    Have(kHarbour, State::order);
    Have(kFoxes, State::get_bounty);
    const auto& list = Open<UIActiveFeedList>().GetObject();
    Wait(0.5f);
    const auto shown = [&] { return list.FindAllBelow<UIActiveQuestFeed>().size(); };
    const auto& mark = *list.FindDescendant("restNotificationControler")->Get<UINotificationBadgeController>().Badge();
    // Just the story quest is in sight. The reward of the mission is hidden with the rest, and the
    // badge on the button stands for it; with the rest open the badge has nothing left to tell.
    EXPECT_EQ(shown(), 1u);
    EXPECT_TRUE(mark.IsVisible());
    Press("UIActiveFeedList.OnClickRest");
    EXPECT_EQ(shown(), 2u);
    EXPECT_FALSE(mark.IsVisible());
    // A new list from the server must not close the rest that the player has opened.
    server.sender.A2C_send_feed_info({}, 0);  // built anew
    Wait(0.5f);
    EXPECT_EQ(shown(), 2u);
    Press("UIActiveFeedList.OnClickRest");
    EXPECT_EQ(shown(), 1u);
}

TEST_F(FeedListTest, TheListIsWholeWhileARewardWaits) {
    Have(kHarbour, State::get_bounty);
    Have(kMoss, State::order);
    const auto& list = Open<UIActiveFeedList>().GetObject();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::active, Feed::active_quest, kMoss)}, 0);
    Wait(0.5f);
    const auto* view = list.FindBelow<ScrollView>();
    // The waiting reward and the followed quest are both there without the rest being opened.
    ASSERT_EQ(list.FindAllBelow<UIActiveQuestFeed>().size(), 2u);
    // The content is no taller than its view, so neither entry has to be scrolled to.
    EXPECT_LE(view->ContentBounds().Size().y, view->GetPanel().ViewSize().y);
}

// Each battle makes the display anew. A newcomer wants to see the field again.
TEST_F(FeedListTest, TheRestStaysOpenAfterABattleOfWhoeverKnowsHisWay) {
    constexpr std::uint32_t kLastStep = 9;
    const auto row = Norwend::Zoz::QuestTableHelper::GetQuest(kLastStep);
    Have(kFoxes, State::get_bounty);
    // The newcomer comes first for two reasons. The flag that ends this state stays set, and his
    // round leaves the rest closed, so the press in the second round opens it again.
    for (const bool isNewcomer : {true, false}) {
        // Sets the bit that marks quest 9 as cleared, in the word the table names, and keeps the
        // other bits of that word.
        if (!isNewcomer)
            UserFlagModel::GetCategory(UserFlagKey::CategoryQuestClear)->Flags[row->clearIndex] |=
                1 << row->clearBitPosition;
        Open<UIActiveFeedList>();
        Press("UIActiveFeedList.OnClickRest");
        ui.FindBelow<UIActiveFeedList>()->GetObject().DestroyNow();
        const auto& list = Open<UIActiveFeedList>().GetObject();
        Wait(0.5f);
        // The reward is seen only with the rest open, so the entry must be missing for the
        // newcomer and there for the other. The two values therefore have to differ.
        EXPECT_NE(list.FindBelow<UIActiveQuestFeed>() != nullptr, isNewcomer);
        ui.FindBelow<UIActiveFeedList>()->GetObject().DestroyNow();
    }
}

TEST_F(FeedListTest, AJobThatEndsOutOfSightIsToldOf) {
    const auto& list = Open<UIActiveFeedList>().GetObject();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::timer, Feed::educate_character, 1)}, 0);
    // A running job out of sight is no news, even after some seconds.
    Wait(4);
    const auto& mark = *list.FindDescendant("restNotificationControler")->Get<UINotificationBadgeController>().Badge();
    EXPECT_FALSE(mark.IsVisible());
    // One second past the ten minutes that MakeFeed gives. No message comes from the server, so
    // the list has to notice the end by the clock.
    SetTime(Norwend::GameTime::Now().ConvertToServerTime() + 601'000);
    Wait(4);
    EXPECT_TRUE(mark.IsVisible());
}

TEST_F(FeedListTest, TheNextJobOfAPlaceHasItsTimeAgain) {
    const auto& list = Open<UIActiveFeedList>().GetObject();
    // Sends an entry with the same id and code each time, but its end is counted from the current
    // time, so the second one runs for another ten minutes.
    const auto begin = [&] {
        server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::timer, Feed::educate_character, 1)}, 0);
        Wait(0.5f);
    };
    const auto isRunning = [&] {
        const auto& job = list.FindBelow<UIActiveTimerFeed>()->GetObject();
        return std::pair(job.FindDescendant("remainingTimeLabel")->IsActiveInHierarchy(),
                         job.FindDescendant("activeFeedButton")->IsActiveInHierarchy());
    };
    Press("UIActiveFeedList.OnClickRest");
    begin();
    EXPECT_EQ(isRunning(), std::pair(true, true));
    SetTime(Norwend::GameTime::Now().ConvertToServerTime() + 601'000);
    Wait(2);
    // Both the time and the button are hidden at the end. The next job takes the same place and
    // has to bring both back.
    EXPECT_EQ(isRunning(), std::pair(false, false));
    begin();
    EXPECT_EQ(isRunning(), std::pair(true, true));
}

TEST_F(FeedListTest, ARaidIsSeenUntilHeHasReadIt) {
    const auto& list = Open<UIActiveFeedList>().GetObject();
    const auto raid = MakeFeed(enum_feed_category::information, Feed::info_raid_appearance, 1);
    const auto isSeen = [&] { return list.FindBelow<UIActiveRaidFeed>() != nullptr; };
    const auto& mark = *list.FindDescendant("restNotificationControler")->Get<UINotificationBadgeController>().Badge();
    // Two rounds, because having read a raid must be forgotten once the server's list no longer
    // holds it. Otherwise the second one would go straight to the rest.
    for (int times = 0; times < 2; ++times) {  // the next one is news again
        server.sender.A2C_send_feed_info({raid}, 0);
        Wait(10);
        EXPECT_TRUE(isSeen());
        EXPECT_FALSE(mark.IsVisible());
        server.sender.A2C_send_feed_info({raid}, 0);  // built anew
        // The raid is in sight after 10 seconds and gone after 35, although the list was built
        // anew in between. From then on the badge tells of it.
        Wait(25);
        EXPECT_FALSE(isSeen());
        EXPECT_TRUE(mark.IsVisible());
        server.sender.A2C_send_feed_info({}, 0);
        Wait(4);
    }
}

TEST_F(FeedListTest, NewsLeaveTheButtonUnderTheFinger) {
    const auto& list = Open<UIActiveFeedList>().GetObject();
    const auto job = MakeFeed(enum_feed_category::timer, Feed::educate_character, 1);
    server.sender.A2C_send_feed_info({job}, 0);
    Wait(4);
    // Measures the height between the start of the grid and the button for the rest. The raid's
    // banner may come, but it must not push the button away from where the finger is, save for one
    // unit of rounding.
    const auto belowQuests = [&] {
        return PlaceOf(*list.FindDescendant("activeFeedGrid")).y - PlaceOf(*list.FindDescendant("restButton")).y;
    };
    const float before = belowQuests();
    server.sender.A2C_send_feed_info({job, MakeFeed(enum_feed_category::information, Feed::info_raid_appearance, 1)},
                                     0);
    Wait(4);
    EXPECT_TRUE(list.FindBelow<UIActiveRaidFeed>());
    EXPECT_NEAR(belowQuests(), before, 1);
}

TEST_F(FeedListTest, AnOddStoryHasAButtonOnceItsRewardWaits) {
    constexpr std::uint32_t kOdd = 6;
    // A row for this test alone. It has autoMove set, and still the button is hidden while the
    // quest is merely ordered.
    const MasterData odd(R"({"QuestTable": {"6": {"code": 6, "category": 5, "clearType": 62, "autoMove": 1}}})");
    Open<UIActiveFeedList>();
    // The order matters: the second state must bring the button to a list that has already been
    // shown without it.
    for (const std::uint32_t state : {State::order, State::get_bounty}) {
        Have(kOdd, state);
        server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::active, Feed::active_quest, kOdd)}, 0);
        Wait(0.3f);
        const auto& button = *ui.FindBelow<UIActiveQuestFeed>()->GetObject().FindDescendant("activeFeedButton");
        EXPECT_EQ(button.IsActive(), state == State::get_bounty);
    }
}

TEST_F(FeedListTest, ANoticeFromTheBoardIsPaidForWhereverThePlayerIs) {
    constexpr std::uint32_t kFullPan = 55;  // the fifth notice
    Have(kFullPan, State::get_bounty);
    Open<UIActiveFeedList>();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::active, Feed::active_quest, kFullPan)}, 0);
    Press("UIActiveQuestFeed.OnClickActiveFeedButton");
    // Quest 55 is claimed by the number of its notice, 5, and not with the request that other
    // quests use, which would have been noted as "clear 55".
    EXPECT_EQ(Asked(), Texts{"board 5 2"});
}

TEST_F(FeedListTest, AListThatIsBuiltAnewBeginsAtItsStart) {
    const auto& menu = OpenWindow(WindowIndex::FieldMenu).GetObject();
    Call("UIActiveFeedList.OnClickRest");
    const auto listJobs = [&](std::uint32_t count) {
        std::vector<feed_struct> feeds;
        for (std::uint32_t i = 0; i < count; ++i) {
            feeds.push_back(MakeFeed(enum_feed_category::timer, Feed::educate_character, i + 1));
            // MakeFeed gives all jobs one id, so each is moved down by its number: the third of
            // them gets the id less 2. Without this they would count as one entry.
            feeds.back().feed_base.id -= i;
        }
        server.sender.A2C_send_feed_info(feeds, 0);
        Wait(0.5f);
    };
    const auto placeOfFirst = [&] { return PlaceOf(menu.FindBelow<UIActiveFeed>()->GetObject()).y; };
    listJobs(2);
    const float place = placeOfFirst();
    listJobs(15);
    // Scrolls to the very end of fifteen jobs. With two left that place no longer exists, and the
    // first entry must be back where it stood before.
    menu.FindDescendant("activeFeedGrid")->Get<ScrollView>().SetDragAmount(0, 1, false);
    listJobs(2);
    EXPECT_NEAR(placeOfFirst(), place, 1);
}

TEST_F(FeedListTest, RaidsTakeTurnsInEverySize) {
    auto& list = Open<UIActiveFeedList>();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::information, Feed::info_raid_appearance, 1),
                                      MakeFeed(enum_feed_category::information, Feed::info_doom_raid_appearance, 1)},
                                     0);
    // Gives the place of the one banner that is more than half opaque, -1 if there is none, and 9
    // if there are several. With both visible it goes from 0 to 9, which no check accepts.
    const auto shown = [&] {
        const auto banners = list.GetObject().FindAllBelow<UIActiveRaidFeed>();
        int index = -1;
        for (std::size_t i = 0; i < banners.size(); ++i)
            if (banners[i]->GetObject().Get<Widget>().Alpha() > 0.5f)
                index = index < 0 ? static_cast<int>(i) : 9;
        return index;
    };
    Press("UIActiveFeedList.OnClickRest");
    Press("UIActiveFeedList.OnClickActiveFeedOpenAndClose");
    EXPECT_EQ(FeedModel::Get().FeedOpenState, FeedModel::eFeedOpenState::Middle);
    Wait(1);
    EXPECT_EQ(shown(), 0);
    // After the second banner comes the first again, so the turns go round with two.
    for (const int next : {1, 0, 1}) {
        Call("UIActiveRaidFeedManager.ShowNextBanner");
        Wait(1);
        EXPECT_EQ(shown(), next);
    }
}

TEST_F(FeedListTest, ItsSizeIsKeptAndNeverTooSmallToRead) {
    auto& menuIsSmall = Norwend::Zoz::Config::GetGameConfig().IsSmallFieldMenu;
    using Size = FeedModel::eFeedOpenState;
    Have(kMoss, State::order);
    const auto& list = Open<UIActiveFeedList>().GetObject();
    server.sender.A2C_send_feed_info({MakeFeed(enum_feed_category::active, Feed::active_quest, kMoss)}, 0);
    const auto scale = [&] {
        Wait(0.5f);
        return list.FindBelow<UIActiveQuestFeed>()->GetObject().LocalScale().x;
    };
    Press("UIActiveFeedList.OnClickRest");
    Press("UIActiveFeedList.OnClickActiveFeedOpenAndClose");
    // The middle size draws the entries at 0.8. With a small field menu on top of that they would
    // be hard to read, so then they keep their full scale.
    EXPECT_FLOAT_EQ(scale(), 0.8f);
    menuIsSmall.SetValue(true);
    EXPECT_FLOAT_EQ(scale(), 1);
    Press("UIActiveFeedList.OnClickActiveFeedOpenAndClose");
    Press("UIActiveFeedList.OnClickActiveFeedOpenAndClose");
    // Two presses from the middle size go through the closed one and back to open.
    EXPECT_EQ(FeedModel::Get().FeedOpenState, Size::Open);
    Press("UIActiveFeedList.OnClickActiveFeedOpenAndClose");
    FeedModel::DeleteModel();  // as at the title
    // The model was thrown away, so this one is new, and the size has to come from something that
    // outlives it.
    EXPECT_EQ(FeedModel::Get().FeedOpenState, Size::Close);
}

TEST_F(FeedListTest, WhoWantsAJobSoonerSeesItsEndWhateverMakesTheListAnew) {
    const auto job = MakeFeed(enum_feed_category::timer, Feed::strength_norwend_facility, 22'000'000'001);
    auto ended = job;
    ended.feed_base.status = enum_feed_status::deleted;
    // The job can vanish in two ways: by a message that it is deleted, or by a whole list without
    // it. The open menu must notice both.
    for (const bool isTold : {true, false}) {
        server.sender.A2C_send_feed_info({job}, 0);
        UIFastForwardMenu::OpenFor(std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(
            FeedModel::Get().GetFeedInfo(Feed::strength_norwend_facility)));
        Wait(0.5f);
        // The same job arrives once more while the menu is open. The model's entries are made anew
        // by that, and the menu must not take it for the end of the job.
        server.sender.A2C_send_feed_info({job}, 0);
        Frames(2);
        EXPECT_NE(TextsOf(ui, "completionTimeLabel"), "00:00|");
        if (isTold)
            server.sender.A2C_update_feed({ended}, {});
        else
            server.sender.A2C_send_feed_info({}, 0);
        Frames(2);
        EXPECT_EQ(TextsOf(ui, "completionTimeLabel"), "00:00|");
        EXPECT_TRUE(IsTextSeen(ui, Norwend::Zoz::TextOf("DIC_FAST_FORWARD_DONE")));
    }
}

TEST_F(FeedListTest, AJobEndsForStones) {
    constexpr std::uint64_t kStore = 22'000'000'001;
    constexpr std::uint64_t kBoughtStones = 13'000'000'001;
    inventory_struct inventory;
    // The flag has the bit for stacked items alone, which is the one part of the inventory that is
    // filled here.
    inventory.flag = 1 << enum_inventory_type::stack;
    inventory.stackitem.stackitems = {{kBoughtStones, 100}};
    server.sender.A2C_update_inventory(inventory, {});
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    // The job ends 570 seconds from now, nine and a half minutes, so at first it would cost 10
    // stones at one for each minute begun.
    const auto timer = Shared<FeedTimerInfo>::Make(now, now + 570'000, 600'000);
    WindowManager::CreateAndOpen<UIFastForwardMenu>(
        [&](UIFastForwardMenu& window) { window.Setup(timer, kStore, 1, Feed::strength_norwend_facility); });
    Press("UIFastForwardMenuCell.OnClickUse");
    // Now 570 less 241, or 329 seconds, are left: five minutes and 29 seconds, which round up to
    // 6. The price has to be worked out when he buys, not when the dialog opens.
    SetTime(now + 241'000);  // it gets cheaper while he thinks
    Press("CommonPurchaseDialog.OnClickBuy");
    Wait(0.5f);
    EXPECT_EQ(Asked(), Texts{"shorten 6"});
    // This is 30 seconds past the end, while the menu is still open. A tap must no longer spend
    // anything.
    SetTime(now + 600'000);  // and ends by itself
    Wait(1.2f);
    Tap(ui.FindBelow<UIFastForwardMenuCell>()->GetObject());
    EXPECT_EQ(Asked(), Texts{});
}
