/*
 * Plays the raid windows against a server whose answers the tests send themselves. A test opens a
 * window, presses a button by name, lets server.sender answer and waits for the scene to follow,
 * so answers can come late, twice, refused or not at all. What the client asks for is caught by
 * two handlers of the fixture, and the list of raids is kept by a RaidManager that the windows and
 * the tests share. The second fixture has reward tables of its own for the list of places.
 */
#include "core/GameTime.h"
#include "engine/Button.h"
#include "engine/PopupList.h"
#include "engine/ScreenOrder.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/managers/RaidManager.h"
#include "masterdata/RaidData.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_raid_history_reward_status.h"
#include "protocol/enum_raid_history_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/raid_event_reward_struct.h"
#include "protocol/raid_feed_information_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/dungeon/UIInstanceDungeonResultWindow.h"
#include "ui/features/raid/RaidRewards.h"
#include "ui/features/raid/UIRaidBossHistoryWindow.h"
#include "ui/features/raid/UIRaidBossListMenu.h"
#include "ui/features/raid/UIRaidDetailWindow.h"
#include "ui/features/raid/UIRaidRewardWindows.h"
#include "ui/windows/WayBack.h"

using namespace Norwend::Zoz;
using Norwend::Models::UserInfoModel;
using namespace Norwend::Network::mission_protocol;
using Status = enum_raid_history_reward_status;

namespace {

class RaidWindowsTest : public ServerGame {
public:
    // Keeps the ids in the order in which they were asked for, repeats included, so a test can
    // tell a second request from a first.
    void OnReward(std::uint32_t raid) { claimed.push_back(raid); }
    void OnRanking(std::uint64_t monster) { asked.push_back(monster); }

protected:
    RaidWindowsTest() : ServerGame(kSampleWorld) {
        // A new manager takes the place of the one before, so raids told in an earlier test aren't
        // found here.
        RaidManager::SetInstance(Shared<RaidManager>::Make());
        raids = RaidManager::GetInstance();
        raids->InitializeManager();
        server.receiver.C2A_request_raid_reward.Add(this, &RaidWindowsTest::OnReward);
        server.receiver.C2A_request_raid_user_history_ranking_range.Add(this, &RaidWindowsTest::OnRanking);
    }
    ~RaidWindowsTest() { raids->FinalizeManager(); }
    void OpenMenu(std::size_t waiting) {
        OpenWindow(WindowIndex::RaidBossListMenu);
        Tell(waiting);
    }
    // Sends a whole list, which stands in place of the one before: Tell(0) empties it. The ids run
    // from 1 to waiting, each with a bounty to fetch.
    void Tell(std::size_t waiting) {
        std::vector<raid_history_struct> history;
        for (std::uint32_t id = 1; id <= waiting; ++id) {
            history.push_back({.id = id, .code = 1, .status = enum_raid_history_status::subjugate});
            history.back().player_status = Status::get_bounty;
            // The expiry runs against the ids: raid 1 has 99 and raid 3 has 97. The tests still
            // expect raid 1 to be claimed first.
            history.back().expired_at = 100 - id;
        }
        server.sender.A2C_response_raid_history(0, history);
        // The ranking test lives on the first entry: its Setup(200) must end in a request for
        // 1201.
        server.sender.A2C_response_raid_user_history({{1201, 3, 500, 0, 2}, {1211, 1, 900, 1, 1}});
        Wait(0.2f);
    }
    // Asks the manager and not the window, so it shows whether a claim has really been settled.
    std::size_t Waiting() const {
        return static_cast<std::size_t>(
            std::count_if(raids->ResultInfoList.begin(), raids->ResultInfoList.end(), &RaidManager::HasReward));
    }

    Ref<RaidManager> raids;
    std::vector<std::uint32_t> claimed;
    std::vector<std::uint64_t> asked;
};

}  // namespace

TEST_F(RaidWindowsTest, ARewardIsShownOnceTheServerHasGivenIt) {
    OpenMenu(1);
    Press("UIRaidBossInfoColumn.bountyButton");
    Wait(0.2f);
    // A refusal must leave the raid as it was: it still waits, no reward window opens, and the
    // same button can be pressed again. That is why claimed holds raid 1 twice at the end.
    server.sender.A2C_response_raid_reward(enum_result_state::error_invalid, 1, 0);
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::RaidGetRewardWindow));
    EXPECT_EQ(Waiting(), 1u);
    Press("UIRaidBossInfoColumn.bountyButton");
    Wait(0.2f);
    server.sender.A2C_response_raid_reward(0, 1, 2);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::RaidGetRewardWindow));
    EXPECT_EQ(Waiting(), 0u);
    EXPECT_EQ(claimed, (std::vector<std::uint32_t>{1, 1}));
}

TEST_F(RaidWindowsTest, OnlyWhoHasAGuildReadsOfItsPlace) {
    OpenWindow(WindowIndex::RaidGetRewardWindow);
    const auto window = WindowManager::GetWindow<UIRaidGetReward>();
    // The same window is set up twice, first with place 3 and then with 0, so the line about the
    // guild has to go away again and not just be left out at the start.
    for (const std::uint32_t place : {3, 0}) {
        window->Setup({.id = 1, .code = 1, .status = enum_raid_history_status::subjugate, .guild_ranking = place});
        EXPECT_EQ(IsTextSeen(ui, "Your guild's"), place != 0);
        EXPECT_EQ(IsTextSeen(ui, TextOf("DIC_RAID_HISTORY_REWARD_NO_GUILD")), place == 0);
    }
}

// The second press ends the run, but the claim for raid 2 is still carried through and counted.
// Raid 3 isn't asked for until the third press, though it was waiting.
TEST_F(RaidWindowsTest, WhoStopsGetsOneMoreAndMayBeginAgain) {
    OpenMenu(5);
    Press("UIRaidBossListMenu.OnClickAutoReceipt");
    Wait(0.1f);
    server.sender.A2C_response_raid_reward(0, 1, 2);
    Wait(0.1f);
    Press("UIRaidBossListMenu.OnClickAutoReceipt");
    Wait(1);
    server.sender.A2C_response_raid_reward(0, 2, 2);
    Wait(1);
    EXPECT_EQ(claimed, (std::vector<std::uint32_t>{1, 2}));
    EXPECT_TRUE(HasShown(WindowIndex::InstanceDungeonResultWindow));
    Press("UIRaidBossListMenu.OnClickAutoReceipt");
    Wait(0.1f);
    Press("UIRaidBossListMenu.OnClickClose");  // in the middle of it
    Wait(0.5f);
    // The close came while raid 3 was unanswered. With this answer the run ends, the menu goes and
    // what was collected is shown.
    server.sender.A2C_response_raid_reward(0, 3, 2);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::RaidBossListMenu));
    EXPECT_TRUE(HasShown(WindowIndex::InstanceDungeonResultWindow));
    OpenMenu(2);
    // Emptied before the press, so the list holds just what the new run asks for. It must begin at
    // raid 1, with nothing left over from the run that was broken off.
    claimed.clear();
    Press("UIRaidBossListMenu.OnClickAutoReceipt");
    Wait(0.1f);
    EXPECT_EQ(claimed, (std::vector<std::uint32_t>{1}));
}

// Raid 1 is answered and raid 2 never is. The first close waits for that answer, so there is no
// result yet; the second gives up waiting and shows the reward of raid 1.
TEST_F(RaidWindowsTest, WhoClosesTwiceSeesWhatHeHasGotUntilThen) {
    OpenMenu(3);
    Press("UIRaidBossListMenu.OnClickAutoReceipt");
    server.sender.A2C_response_raid_reward(0, 1, 2);
    Wait(1);
    EXPECT_EQ(claimed, (std::vector<std::uint32_t>{1, 2}));
    Press("UIRaidBossListMenu.OnClickClose");
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::InstanceDungeonResultWindow));
    Press("UIRaidBossListMenu.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::RaidBossListMenu));
    EXPECT_TRUE(HasShown(WindowIndex::InstanceDungeonResultWindow));
}

// Both windows were there before.
TEST_F(RaidWindowsTest, WhatWasCollectedLiesBeforeThePageThatHeComesBackTo) {
    constexpr auto kPage = WindowIndex::MailMainWindow;
    // The wait lets a window finish closing before the next one opens.
    for (const auto index : {kPage, WindowIndex::InstanceDungeonResultWindow}) {
        OpenWindow(index);
        WindowManager::Close(index);
        Wait(0.5f);
    }
    OpenMenu(3);
    // Closing the menu leads back to the page, so page and result come up at nearly the same time
    // and their order matters.
    WindowManager::GetWindow(WindowIndex::RaidBossListMenu)->ActionOnClose =
        WayBack::To({&scene.Root(), [] { WindowManager::CreateAndOpen(kPage); }});
    Press("UIRaidBossListMenu.OnClickAutoReceipt");
    Wait(0.1f);
    Press("UIRaidBossListMenu.OnClickClose");
    // Sent after the close was pressed, so the run ends and the way back begins with this one
    // answer.
    server.sender.A2C_response_raid_reward(0, 1, 2);
    Wait(1);
    EXPECT_TRUE(IsOpen(kPage));
    ASSERT_TRUE(IsOpen(WindowIndex::InstanceDungeonResultWindow));
    // IsOpen would hold even if the page covered the result. The last of the seen widgets must
    // therefore belong to the result window.
    EXPECT_TRUE(SeenWidgets(ui).back().widget->GetObject().FindAbove<UIInstanceDungeonResultWindow>());
}

TEST_F(RaidWindowsTest, ARefusedListIsTold) {
    OpenWindow(WindowIndex::RaidBossListMenu);
    server.sender.A2C_response_raid_history(enum_result_state::error_invalid, {});
    EXPECT_NE(Told(), "");
}

TEST_F(RaidWindowsTest, ALateAnswerIsShownAndLeavesThePlayerWhereHeIs) {
    auto& window = OpenWindow(WindowIndex::RaidBossListMenu).GetObject();
    // Silence is not an empty list. The label for "none" may appear after Tell(0), but not while
    // the answer is still out.
    Wait(7);
    EXPECT_FALSE(window.FindDescendant("labelNone")->IsActive()) << "nobody knows yet";
    Tell(20);
    auto& view = *window.FindBelow<UIRaidBossInfoColumn>()->GetObject().FindAbove<ScrollView>();
    view.SetDragAmount(0, 1, true);
    Wait(0.2f);
    // The same list once more, as after a refresh. The view was dragged to its end and must stay
    // there, near 1, instead of jumping back to the top.
    Tell(20);
    EXPECT_NEAR(view.DragAmount().y, 1, 0.01f);
    Tell(0);
    EXPECT_TRUE(window.FindDescendant("labelNone")->IsActive());
}

// AddTo adds to counts that are handed in, item by item, and the pack of raid code 1 must come out
// as 5 of one item and 2 of another. A score that just equals a step already earns it, and code 99
// gives an empty result.
TEST_F(RaidWindowsTest, APackBringsAllThatIsInIt) {
    constexpr std::uint64_t kHorn = 14'000'000'002, kFlask = 8'000'000'691;
    raid_history_struct raid{.id = 1, .code = 1, .status = enum_raid_history_status::subjugate};
    RaidRewards::Counts counts;
    RaidRewards(raid).AddTo(counts);
    EXPECT_EQ(counts.Get(kHorn), 5u);
    EXPECT_EQ(counts.Get(kFlask), 2u);
    raid.user_score = 5000;  // as much as one of the steps wants
    EXPECT_EQ(RaidRewards(raid).score, kFlask);
    raid.code = 99;
    EXPECT_FALSE(RaidRewards(raid).result);
}

TEST_F(RaidWindowsTest, DetailsAreThoseOfTheRaidThatWasAskedFor) {
    // The answers differ in nothing but the id, so the id alone decides whether the rank cell
    // appears.
    const auto tell = [this](std::uint32_t id) {
        server.sender.A2C_response_raid_history_detail(0, {}, id, 1, 10, 0, 0, {}, {{1, 50, 7, "Odd", 0, ""}}, {});
    };
    UIRaidDetailWindow::OpenFor(3, 0);
    Wait(0.5f);
    tell(2);  // the one before
    Wait(0.5f);
    EXPECT_FALSE(ui.FindBelow<UIRaidRankCell>());
    tell(3);
    Wait(0.5f);
    EXPECT_TRUE(ui.FindBelow<UIRaidRankCell>());
    UIRaidDetailWindow::OpenFor(4, 0);
    // Longer than the window is willing to wait. It must then say so and close itself, rather than
    // stay open with nothing in it.
    Wait(31);
    EXPECT_NE(Told(), "");  // no answer
    EXPECT_FALSE(IsOpen(WindowIndex::RaidBossDetailWindow));
}

TEST_F(RaidWindowsTest, ARankingIsAskedForOnceAndLeavesNothingBehind) {
    OpenMenu(0);
    auto& window = OpenWindow<UIRaidBossHistoryWindow>();
    window.Setup(200);
    const auto cells = [&] { return window.GetObject().FindAllBelow<UIRaidBattleHistoryCell>().size(); };
    // The rows come out of order, with place 2 first. In a row the place stands first and the
    // account third, so account 8 is at "#1".
    server.sender.A2C_response_raid_user_history_ranking_range(1201, 1, 30, 0, {{2, 10, 7, "Odd"}, {1, 20, 8, "Liv"}});
    Wait(0.2f);
    EXPECT_EQ(cells(), 2u);
    UserInfoModel::Get().AccountId = 8;
    auto& level = *window.GetObject().FindBelow<PopupList>();
    level.SetValue("Lv. 2");
    // The two cells of the level before must be gone, though nothing was answered for this one.
    EXPECT_EQ(cells(), 0u);
    level.SetValue("Lv. 1");  // as it was told before
    Wait(0.2f);
    EXPECT_EQ(window.GetObject().FindDescendant("labelMyRank")->Find<Label>()->text.Get(), "#1");
    window.Setup(100);  // he has never met one of those
    Wait(0.2f);
    EXPECT_EQ(cells(), 0u);
    // One request for the whole test: going to level 2, coming back to level 1 and Setup(100) must
    // not send another.
    EXPECT_EQ(asked, (std::vector<std::uint64_t>{1201}));
}

TEST_F(RaidWindowsTest, TheLastRaidElsewhereLeadsToTheFirstAgain) {
    OpenWindow(WindowIndex::RaidBattleFeedWindow);
    server.sender.A2C_notify_raid_feed_information({{.code = 1}, {.code = 3}, {.code = 4}}, {1, 0, 1});
    const auto page = [] { return ReadLabel(WindowIndex::RaidBattleFeedWindow, "labelPage"); };
    // Left from 1/3 goes round to 3/3, right goes round to 1/3, and right once more stands on 2/3,
    // whose raid must be the "Old Claw".
    Press("UIRaidBattleFeedWindow.OnClickArrowL");
    EXPECT_EQ(page(), "3/3");
    Press("UIRaidBattleFeedWindow.OnClickArrowR");
    EXPECT_EQ(page(), "1/3");
    Press("UIRaidBattleFeedWindow.OnClickArrowR");
    EXPECT_EQ(ReadLabel(WindowIndex::RaidBattleFeedWindow, "labelRaidName"), "Old Claw");
}

class RaidRewardsTest : public ServerGame {
protected:
    // Places() runs before the base exists, which is why it is static and uses no member.
    RaidRewardsTest() : ServerGame(Places()) {}
    static std::string Places() {
        std::string rows;
        // Thirty rows for one place each, since order and orderMax are equal. A comma goes before
        // each row but the first, and the doubled braces come out as single ones.
        for (int place = 1; place <= 30; ++place)
            rows += FormatText(R"({0}{{"code": 1, "order": {1}, "orderMax": {1}, "rewardItemCode": 5}})",
                               place > 1 ? "," : "", place);
        return R"({"RaidRewardTable": {"1": [)" + rows + R"(]}, "RaidGuildRewardTable": {"1": [)" + rows + "]}}";
    }
};

TEST_F(RaidRewardsTest, TheListShowsWhereThePlayerStands) {
    auto& window = OpenWindow<UIRaidRewardDetail>();
    NorwendData::RaidData raid;
    raid.rewardCode = 1;
    // Waits before it reads, because the list needs some frames to scroll. 0 is the top and 1 the
    // end.
    const auto place = [&] {
        Wait(0.2f);
        return window.GetObject().FindBelow<ScrollView>()->DragAmount().y;
    };
    // Place 29 of 30 lies near the end, hence more than 0.9. The other tab gets place 0, which is
    // no place, and so stays at the top.
    window.Setup(raid, 29, 0);
    EXPECT_GT(place(), 0.9f);
    Press("UIRaidRewardDetail.tabs1");
    EXPECT_NEAR(place(), 0, 0.01f);
}
