/*
 * Plays a player and a server around the achievement windows. A test opens a window, presses a
 * handler by its name and lets time pass; the requests that come out are kept by the fixture's
 * three handlers, and the test then sends the server's answer itself. What follows is read from
 * texts, open windows, the time scale and the models. Most waits stand for an animation or for a
 * step of the automatic run, so their lengths matter: an answer sent before its request was made
 * would test something else.
 */
#include "engine/Time.h"
#include "engine/Tween.h"
#include "protocol/achievement_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventachievement_eventinformation_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/achievement/UIAchievementWindow.h"
#include "ui/features/achievement/UIBeatGuideDetailWindow.h"
#include "ui/features/achievement/UIEventAchievementWindow.h"
#include "ui/features/achievement/UIEventAchievmentListMenu.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Status = AchievementModel::AchievementItemStatus;

namespace {

// Codes 1 and 2 share a tab and bring the same item, while 3 has no reward and 4 is in another
// tab. Codes 7 and 8 both point at mob 77, but only the reward of 7 is a title, 6000000001; that
// of 8 is a plain item. The event has goals of 3, 3 and 6, so that a progress of 4 reaches two of
// its three rewards.
constexpr const char* kAchieved = R"({
  "AchievementTable": {
    "1": {"code": 1, "inner_category": 1, "tab_category": 2, "index_1_value": 1, "description": "First", "reward_code": 1},
    "2": {"code": 2, "inner_category": 2, "tab_category": 2, "index_1_value": 1, "description": "Second", "reward_code": 1},
    "3": {"code": 3, "inner_category": 3, "tab_category": 2, "index_1_value": 0, "description": "Third"},
    "4": {"code": 4, "inner_category": 4, "tab_category": 5, "index_1_value": 5, "description": "Master"},
    "7": {"code": 7, "inner_category": 7, "tab_category": 4, "index_1": 77, "reward_code": 2},
    "8": {"code": 8, "inner_category": 8, "tab_category": 4, "index_1": 77, "reward_code": 1}},
  "QuestRewardTable": {"1": [{"code": 1, "itemCode": 2000000001, "count": 3}],
                       "2": [{"code": 2, "itemCode": 6000000001, "count": 1}]},
  "TitleTable": {"6000000001": {"code": 6000000001, "name": "Tamer"}},
  "MobTable": {"77": {"name": "Slime"}},
  "StringTable": {"DIC_MEMORIES_BOUNTY_RESULT_ERROR": "No reward", "DIC_PRESENT_BOX_RECEIVED_MESSAGE_FORMAT": "Got {0}"},
  "PartialData3": {
    "EAScheduleTable": [{"code": 1, "beginAt": "2000-01-01 00:00:00", "endAt": "2099-01-01 00:00:00"}],
    "EAAchivementTable": [{"eventCode": 1, "baseCode": 5, "code": 11, "clearCount": 3},
                          {"eventCode": 1, "baseCode": 5, "code": 12, "clearCount": 3},
                          {"eventCode": 1, "baseCode": 5, "code": 13, "clearCount": 6}]}
})";

class AchievementWindowsTest : public ServerGame {
public:
    // Appends, so that the order of the claims and a claim made twice both stay visible.
    void OnReward(std::uint32_t code) { claimed.push_back(code); }
    void OnTitle(std::uint64_t code) { title = code; }
    // Replaces the list, so it holds the codes of the last request alone. The event's own code is
    // dropped.
    void OnEventReward(std::uint32_t, const std::vector<std::uint64_t>& codes) { claimedOfEvent = codes; }

protected:
    // The handlers are attached before a test opens any window, so no request is missed. The model
    // gets its data before the unlock messages arrive. They come one code at a time, and code 4
    // gets none, which leaves the tab of "Master" with nothing to claim.
    AchievementWindowsTest() : ServerGame(kAchieved) {
        server.receiver.C2A_request_achievement_reward.Add(this, &AchievementWindowsTest::OnReward);
        server.receiver.C2A_request_title_equip.Add(this, &AchievementWindowsTest::OnTitle);
        server.receiver.C2A_request_eventachievement_reward.Add(this, &AchievementWindowsTest::OnEventReward);
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        AchievementModel::Get().InitializeData();
        for (const std::uint32_t code : {1, 2, 3, 7, 8})
            server.sender.A2C_response_unlock_achievement_list({{code, 1, 0}});
    }
    // For answers that bring no items. Where a test needs items to be reported, it calls the
    // sender itself. The short wait lets the windows react before the next check.
    void Answer(std::uint32_t result, std::uint32_t code) {
        server.sender.A2C_response_achievement_reward(result, code, 1, {});
        Wait(0.1f);
    }
    bool IsSeen(const std::string& text) const { return IsTextSeen(ui, text); }
    // Compares heights instead of trusting the order in which the rows are found, since rows can
    // move without changing their place in the tree. The greatest y is the top one, and without
    // any row the text is empty.
    std::string TopRow() const {  // of all that are seen
        const UIAchievementScrollViewItem* top = nullptr;
        for (const auto* row : ui.FindAllBelow<UIAchievementScrollViewItem>())
            if (!top || row->GetObject().LocalPosition().y > top->GetObject().LocalPosition().y)
                top = row;
        return top ? top->GetObject().FindDescendant("achievementLabel")->Get<Label>().text.Get() : "";
    }

    std::vector<std::uint32_t> claimed;
    std::vector<std::uint64_t> claimedOfEvent;
    // Stays 0 until a title is asked for, which lets a test check that no such request has been
    // made.
    std::uint64_t title = 0;
};

}  // namespace

TEST_F(AchievementWindowsTest, WhatIsClaimedGoesToTheEnd) {
    OpenWindow(WindowIndex::AchievementWindow);
    EXPECT_EQ(TopRow(), "First");
    EXPECT_FALSE(IsSeen("Master"));  // the first tab with something to claim is open
    Press("UIAchievementScrollViewItem.OnClickReward");
    // The claim alone moves nothing that is checked here; it is after this answer and the second
    // of waiting for the slide that "Second" has to be on top.
    Answer(0, 1);
    Wait(1);
    EXPECT_EQ(claimed, std::vector<std::uint32_t>{1});
    EXPECT_EQ(TopRow(), "Second");
    // Rows without a fade are skipped. An alpha left below 1 would make the row that uses this
    // cell next look faded.
    for (const auto* row : ui.FindAllBelow<UIAchievementScrollViewItem>())  // the cell that slid out is back
        if (const auto* fade = row->GetObject().Find<TweenAlpha>())
            EXPECT_EQ(fade->Get(), 1);
}

// The run claims one reward, waits for its answer and goes on to the next. Here the first answer
// is a success and the second a refusal, so there must be two claims and no third, and the speed
// must fall from 2 back to 1.
TEST_F(AchievementWindowsTest, ARunEndsWithTheFirstRefusal) {
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Wait(0.6f);
    ASSERT_EQ(claimed.size(), 1u);
    EXPECT_EQ(Time::Scale(), 2);
    // Over three times as long as the first claim needed, so a run that went on by time alone
    // would show a second claim here.
    Wait(2);
    EXPECT_EQ(claimed.size(), 1u);  // it waits for the answer
    // Sent directly because this answer carries items, which the item window has to list at the
    // end.
    server.sender.A2C_response_achievement_reward(0, claimed[0], 1, {{2'000'000'001, 3}});
    Wait(1);
    ASSERT_EQ(claimed.size(), 2u);
    Answer(enum_result_state::error_inventory_limit_over, claimed[1]);
    Wait(2);
    EXPECT_EQ(claimed.size(), 2u);
    EXPECT_EQ(Time::Scale(), 1);
    // A refused reward must remain claimable, or the player would lose it.
    EXPECT_EQ(AchievementModel::Get().ActiveStatus(claimed[1]), Status::UnReceipt);
    Press("UISimpleGetItemWindow.OnClickClose");  // what it has brought until then
    Wait(0.5f);
    Press("UIAchievementScrollViewItem.OnClickReward");  // nothing lies over it any more
    EXPECT_EQ(claimed.size(), 3u);
}

// The same button starts and cancels. After two seconds a claim is out and unanswered, and no
// answer is ever sent. The speed must be back within two frames all the same.
TEST_F(AchievementWindowsTest, ACancelledRunWaitsForNoAnswer) {
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Wait(2);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Frames(2);
    EXPECT_EQ(Time::Scale(), 1);
}

// The time scale outlives the window that raised it, so closing has to set it back. Reopening then
// shows that nothing of the old run still blocks a press.
TEST_F(AchievementWindowsTest, AClosedWindowLeavesNoDoubleSpeed) {
    auto& window = OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Wait(0.1f);
    window.Close();
    Wait(0.5f);
    EXPECT_EQ(Time::Scale(), 1);
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementScrollViewItem.OnClickReward");
    EXPECT_FALSE(claimed.empty());
}

// As by an acted scene.
TEST_F(AchievementWindowsTest, ARunEndsWhenItsWindowIsHidden) {
    auto& window = OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Wait(0.1f);
    // There is no wait before the next check, so the speed must be set back by this call itself
    // and not by a later frame.
    window.TemporirityDisplay(false);
    EXPECT_EQ(Time::Scale(), 1);
    // A run needs about 0.6 seconds to its first claim. One second without any claim shows that
    // hiding stops the run.
    Wait(1);
    EXPECT_TRUE(claimed.empty());
    window.TemporirityDisplay(true);
    Wait(0.5f);
    // Being shown again must not resume the run. The one claim counted below comes from the press
    // on the row.
    EXPECT_EQ(Time::Scale(), 1);
    Press("UIAchievementScrollViewItem.OnClickReward");  // nothing lies over it
    EXPECT_EQ(claimed.size(), 1u);
}

TEST_F(AchievementWindowsTest, WhatComesAfterTheEndOfARunIsToldToo) {
    auto& window = OpenWindow(WindowIndex::AchievementWindow);
    const auto isTold = [] { return WindowManager::IsActiveWindow(WindowIndex::SimpleGetItemWindow); };
    // Starts a run and stops at its first unanswered claim. The list is emptied first, so that
    // claimed[0] belongs to this run and not to an earlier one.
    const auto claimOne = [&] {
        claimed.clear();
        Press("UIAchievementWindow.OnClickAutoReceipt");
        Wait(0.6f);
        ASSERT_EQ(claimed.size(), 1u);
    };
    // Reads claimed[0], so it has to follow claimOne.
    const auto answer = [&] {
        server.sender.A2C_response_achievement_reward(0, claimed[0], 1, {{2'000'000'001, 3}});
        Wait(0.5f);
    };
    claimOne();
    // Hidden while the claim is still out. The reward that arrives meanwhile has to be kept back
    // and told when the window is shown again.
    window.TemporirityDisplay(false);
    answer();
    EXPECT_FALSE(isTold());  // not over the scene
    window.TemporirityDisplay(true);
    Wait(0.5f);
    EXPECT_TRUE(isTold());
    // Without this the item window of the first half would still be open and the last check would
    // pass by itself.
    Press("UISimpleGetItemWindow.OnClickClose");
    Wait(0.5f);

    claimOne();
    Press("UIAchievementWindow.OnClickAutoReceipt");  // he has had enough
    answer();
    EXPECT_TRUE(isTold());
}

TEST_F(AchievementWindowsTest, WhoLeavesARunReadsWhatItHasBrought) {
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Wait(0.6f);
    // The window is closed right after this answer, with no time for another claim. The at()
    // throws if no claim was made, which fails the test instead of reading past the end.
    server.sender.A2C_response_achievement_reward(0, claimed.at(0), 1, {{2'000'000'001, 3}});
    Press("UIAchievementWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::SimpleGetItemWindow));
}

// Unlike the test before, the window closes while a second claim is unanswered. The report has to
// wait for that answer and then list both rewards together: 3 of the first item and 5 of the
// second.
TEST_F(AchievementWindowsTest, WhoLeavesARunReadsOfItsLastRewardToo) {
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickAutoReceipt");
    Wait(0.6f);
    server.sender.A2C_response_achievement_reward(0, claimed.at(0), 1, {{2'000'000'001, 3}});
    // Time for the run to go on from the first answer to its second claim.
    Wait(1);
    ASSERT_EQ(claimed.size(), 2u);
    Press("UIAchievementWindow.OnClickClose");
    Wait(1);
    EXPECT_FALSE(IsOpen(WindowIndex::SimpleGetItemWindow));
    server.sender.A2C_response_achievement_reward(0, claimed.at(1), 1, {{2'000'000'002, 5}});
    Wait(0.5f);
    ASSERT_TRUE(IsOpen(WindowIndex::SimpleGetItemWindow));
    const UISimpleGetItemWindow::Counts all{{2'000'000'001, 3}, {2'000'000'002, 5}};
    EXPECT_EQ(WindowManager::GetWindow<UISimpleGetItemWindow>()->ItemDic, all);
}

TEST_F(AchievementWindowsTest, ARefusedTitleIsAskedForOnceMoreAndWorn) {
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickBeatGuide");
    Wait(0.5f);
    // Opening the details already claims the reward: that is the first 7 in the list checked
    // below, before the button for the title is pressed.
    Press("UIBeatGuideScrollViewItem.OnClickDetail");
    Wait(0.5f);
    Answer(enum_result_state::error_invalid, 7);
    // Reading a message takes it away, so the empty second read shows that there was just one.
    EXPECT_NE(Told(), "");
    EXPECT_EQ(Told(), "");  // by one window alone
    EXPECT_FALSE(scene.Find<EffectController>());
    // The reward is still unclaimed after the refusal, so this press claims it again instead of
    // asking for the title. The title follows by itself once the claim succeeds, without another
    // press.
    Press("UIBeatGuideDetailWindow.OnClickSetHonor");
    EXPECT_EQ(claimed, (std::vector<std::uint32_t>{7, 7}));
    EXPECT_EQ(title, 0u);
    Answer(0, 7);
    Wait(0.5f);
    EXPECT_EQ(title, 6'000'000'001u);
}

TEST_F(AchievementWindowsTest, ATitleCanBeWornOnceItIsClaimed) {
    OpenWindow(WindowIndex::AchievementWindow);
    Press("UIAchievementWindow.OnClickBeatGuide");
    Wait(0.5f);
    Press("UIBeatGuideScrollViewItem.OnClickDetail");
    Wait(0.5f);
    EXPECT_EQ(claimed, std::vector<std::uint32_t>{7});
    // Looks the window and its button up anew at each call, so it tells their present state.
    const auto canWear = [] {
        const auto detail = WindowManager::GetWindow<UIBeatGuideDetailWindow>();
        const auto& button = *detail->GetObject().FindDescendant("setTitleButton");
        return button.Get<Button>().IsClickable();
    };
    // With "or" under EXPECT_FALSE both must be false: before the answer the button is dead and no
    // effect plays. The check after the answer uses "and" to demand both.
    EXPECT_FALSE(canWear() || scene.Find<EffectController>());
    Answer(0, 7);
    EXPECT_TRUE(canWear() && scene.Find<EffectController>());
    Press("UIBeatGuideDetailWindow.OnClickSetHonor");
    Wait(0.5f);
    EXPECT_EQ(title, 6'000'000'001u);

    const auto detail = WindowManager::GetWindow<UIBeatGuideDetailWindow>();
    // The second entry of this tab is code 8. Its claim succeeds too, but it brings an item and no
    // title, so the button has to stay dead.
    detail->Setup(AchievementModel::Get().GetEntity(AchievementModel::TabCategory::BeatGuide)[1]);  // without a title
    detail->Open();
    Wait(0.5f);
    Answer(0, 8);
    EXPECT_FALSE(canWear());
}

TEST_F(AchievementWindowsTest, AnEventsRewardsAreClaimedOneByOneOrTogether) {
    // Event 1 has a progress of 4 for base 5. That reaches 11 and 12, which need 3, but not 13,
    // which needs 6.
    server.sender.A2C_response_eventachievement_information({{1, {{5, 4}}, {{11, 1, 0}, {12, 1, 0}}}});
    UIEventAchievmentListMenu::OpenList();
    Wait(0.5f);
    Press("UIEventAchievementListCell.OnClickMe");
    Wait(0.5f);
    Press("UIEventAchievementScrollViewItem.OnClickReward");
    EXPECT_EQ(claimedOfEvent, std::vector<std::uint64_t>{11});
    // A refusal must leave 11 claimable, which is why claiming all asks for 11 and 12 afterwards.
    server.sender.A2C_response_eventachievement_reward(enum_result_state::error_invalid, 1, {});
    EXPECT_EQ(Told(), "No reward");
    Press("UIEventAchievementWindow.OnClickReceiptAll");
    EXPECT_EQ(claimedOfEvent, (std::vector<std::uint64_t>{11, 12}));
    server.sender.A2C_response_eventachievement_reward(0, 1, claimedOfEvent);
    // The answer names two codes, which fill the {0} of the format as 2.
    EXPECT_EQ(Told(), "Got 2");
    // Code 13 is still unclaimed but not yet reached, so it does not count as something to claim.
    EXPECT_FALSE(EventAchievementModel::Get().HasRecipt(1));
}
