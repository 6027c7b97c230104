/*
 * These tests feed the quest, flag, user and campaign models with server messages or direct
 * settings, and check both what the models then say and what they send back. The fixture turns
 * requests and notices into rows of plain numbers, so a whole sequence can be compared at once.
 * Quests and flags are tied together: the state of a listed quest comes from the quest messages,
 * while a quest outside the list is judged by a bit in a flag category. Which category, index and
 * bit a key means is read from the settings in the test data.
 */
#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "masterdata/CampaignType.h"
#include "masterdata/QuestData.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Quests.h"
#include "models/GameDateTimeManager.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "models/promotion/CampaignModel.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/quest_list_flag.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using State = Norwend::Network::mission_protocol::quest_list_flag;
using FlagRecord = Norwend::Network::mission_protocol::flag_struct;

namespace {

// Quests 1 and 5 share index 3 and bit 5, so one bit covers both and only "repeat" tells them
// apart. The second number of a category says whether its flags are used as bits; the second
// number of a flag is its bit. FLAG_MENU_ITEM_OVERLIMIT has none, which one of the tests relies
// on.
constexpr const char* kData = R"({
  "QuestTable": {
    "1": {"code": 1, "category": 1, "clearType": 1, "clearIndex": 3, "clearBitPosition": 5},
    "2": {"code": 2, "category": 2, "clearType": 12, "clearIndex": 3, "clearBitPosition": 6},
    "3": {"code": 3, "category": 2, "clearType": 12},
    "4": {"code": 4, "category": 3, "clearType": 1},
    "5": {"code": 5, "category": 1, "repeat": true, "clearIndex": 3, "clearBitPosition": 5}
  },
  "GameSettings": {
    "FLAG_CATEGORY_QUEST_CLEAR": ["9", "1"],
    "FLAG_CATEGORY_TUTORIAL": ["2", "0"],
    "FLAG_CATEGORY_SINARIO": ["1", "0"],
    "FLAG_CATEGORY_MENU_ITEM": ["5", "1"],
    "FLAG_AVATAR_CREATED": ["7"],
    "FLAG_MENU_ITEM_EVOLUTION": ["4", "2"],
    "FLAG_MENU_ITEM_OVERLIMIT": ["4"],
    "FLAG_TUTORIAL_DUVAR_GUIDE_DISPLAY_END_TIME": ["8"]
  }
})";

class QuestAndFlagTest : public ServerGame {
public:
    void OnActive(std::uint32_t code) { asked.push_back(code); }
    // Keeps only the code, the number of rewards, whether nobody waits, and the number of extended
    // rewards.
    void OnCleared(const QuestModel::Row& quest, const QuestModel::Rewards& rewards, bool nobodyWaits,
                   const QuestModel::Items&, const QuestModel::ExtendRewards& extended) {
        cleared.push_back({quest.code, rewards.size(), nobodyWaits, extended.size()});
    }
    // A written value gives three numbers and a written bit four, so the length of a row shows
    // which request was sent.
    void OnSetFlag(std::uint64_t category, std::uint64_t index, std::int64_t value) {
        written.push_back({category, index, static_cast<std::uint64_t>(value)});
    }
    void OnSetBit(std::uint64_t category, std::uint64_t index, std::uint32_t bit, bool on) {
        written.push_back({category, index, bit, on});
    }

protected:
    QuestAndFlagTest() : ServerGame(kData) {
        server.receiver.C2A_request_active_quest.Add(this, &QuestAndFlagTest::OnActive);
        server.receiver.C2A_request_setflag.Add(this, &QuestAndFlagTest::OnSetFlag);
        server.receiver.C2A_request_setbitflag.Add(this, &QuestAndFlagTest::OnSetBit);
    }
    std::vector<std::uint32_t> asked;
    // Rows in the order of arrival, as the handlers above build them.
    std::vector<std::vector<std::uint64_t>> written, cleared;
};

}  // namespace

TEST_F(QuestAndFlagTest, TheListFollowsTheServer) {
    QuestModel& quests = QuestModel::Get();
    // Two of the four stay: 99 has no row in the table, and a blank quest isn't an accepted one.
    // Quest 4 is listed although it is cleared, because of its category.
    server.sender.A2C_update_order_quest(
        {{1, State::order}, {4, State::cleared}, {99, State::order}, {3, State::blank}});
    EXPECT_TRUE(quests.IsQuestAccepted(1));
    EXPECT_TRUE(quests.IsQuestAccepted(4));
    EXPECT_EQ(quests.InfoDict.size(), 2u);
    server.sender.A2C_update_order_quest({{1, State::cleared}, {4, State::cleared}});
    EXPECT_FALSE(quests.IsQuestAccepted(1));
    EXPECT_TRUE(quests.IsQuestAccepted(4));  // a daily one stays
}

TEST_F(QuestAndFlagTest, ARefusedClearKeepsTheReward) {
    auto& quests = QuestModel::Get();
    server.sender.A2C_response_quest_list(0, 0, 0, {{1, State::get_bounty}});
    // The same handler as for activation, so in this test asked also holds the codes of the clear
    // requests.
    server.receiver.C2A_request_quest_clear.Add(this, &QuestAndFlagTest::OnActive);
    // The first call marks the quest as cleared without waiting for the server, which is why a
    // second press sends nothing.
    for (int i = 0; i < 2; ++i)
        quests.ClearQuest(*quests.GetQuestInfo(1));
    EXPECT_EQ(asked, std::vector{1u});  // the second time there is nothing to claim
    EXPECT_EQ(quests.GetQuestInfo(1)->Stateflag(), std::uint32_t{State::cleared});
    // The refusal has to put back the state from before the request, or the reward could no longer
    // be claimed.
    server.sender.A2C_response_quest_clear(68, 1, {}, {});
    EXPECT_EQ(quests.GetQuestInfo(1)->Stateflag(), std::uint32_t{State::get_bounty});
}

TEST_F(QuestAndFlagTest, AClearedQuestTellsWhatItGave) {
    const MasterData rewards(R"({
        "QuestTable": {"6": {"code": 6, "category": 5, "showResult": 1, "rewardCode": 1}, "7": {"code": 7, "category": 5}},
        "QuestRewardTable": {"1": [{"itemCode": 1}, {"itemCode": 2}]},
        "PartialData": {"QuestItemExtendRewardTable": {"8": {"1": [{"itemCode": 3, "rewardsCode": 1}]}}}})");
    QuestModel& quests = QuestModel::Get();
    quests.OnResponseQuestClear.Add(this, &QuestAndFlagTest::OnCleared);
    server.sender.A2C_update_order_quest({{6, State::get_bounty}, {7, State::get_bounty}});
    // Each call stands for one answer that nobody will wait for. Two calls cover the first two of
    // the three answers for quest 6, so the flag reads 1, 1, 0.
    for (int i = 0; i < 2; ++i)
        quests.AddIgnoreWaitCode(6);
    for (const std::uint32_t code : {6, 6, 6, 7})
        server.sender.A2C_response_quest_clear(0, code, {{8, 3}, {8, 4}}, {});
    // Quest 6 brings the two items of its reward row and one extended reward, although two pairs
    // were sent. Quest 7 has no showResult and isn't reported.
    EXPECT_EQ(cleared, (std::vector<std::vector<std::uint64_t>>{{6, 2, 1, 1}, {6, 2, 1, 1}, {6, 2, 0, 1}}));
    quests.AddIgnoreWaitCode(6);
    // The refusal uses up the ignored wait, so the success after it is reported as one that
    // somebody waits for. Were it kept, the next real wait would be skipped.
    for (const std::uint32_t result : {5, 0})
        server.sender.A2C_response_quest_clear(result, 6, {}, {});
    EXPECT_EQ(cleared.back()[2], 0u);  // who waited was refused
    EXPECT_TRUE(quests.IsQuestState(6, State::cleared));
    EXPECT_TRUE(quests.IsQuestState(7, State::get_bounty));  // its end is told elsewhere
}

TEST_F(QuestAndFlagTest, TheBoardsAnswerEndsTheWaiting) {
    // Twice, because a refusal must also leave the model able to order and wait again.
    for (int i = 0; i < 2; ++i) {
        QuestModel::Get().SendQuestBoardOrder(3, 0);
        EXPECT_TRUE(CommunicationWaiting::IsWaiting());
        server.sender.A2C_response_board_order_quest(5, 3, 0);
        EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    }
}

TEST_F(QuestAndFlagTest, TheTimeForAChoiceEndsAtZero) {
    const MasterData rewards(R"({"QuestRewardTable": {"1": [{"group": 0}], "2": [{"group": 0}, {"group": 3}]}})");
    Norwend::Zoz::GameDateTimeManager::SetInstance(std::make_shared<Norwend::Zoz::GameDateTimeManager>());
    // Row 1 has only group 0, so there is nothing to choose and no time limit. Row 2 has a group
    // above 0, but a limit of 0 still means none.
    EXPECT_EQ(QuestModel::GetRewardSelectlimitTime(1, 500), std::nullopt);
    EXPECT_EQ(QuestModel::GetRewardSelectlimitTime(2, 0), std::nullopt);
    EXPECT_EQ(QuestModel::GetRewardSelectlimitTime(2, 500), 500.f);
}

// What follows a closed window differs from the button in some goals.
TEST_F(QuestAndFlagTest, AQuestLeadsSomewhere) {
    // Builds a quest with the given goal and state and returns two things: where its button leads,
    // and whether there is an action for when the window closes. They are decided separately: 29
    // has only the second, 44 only the first.
    const auto leads = [](std::uint32_t clearType, std::uint32_t state) {
        NorwendData::QuestData row{};
        row.category = 1;
        row.clearType = clearType;
        const auto quest = Shared<QuestInfo>::Make(QuestInfo::Record{1, state}, row);
        return std::pair(QuestTransitions::GetQuestTransitionType(*quest),
                         static_cast<bool>(QuestTransitions::GetClosedWindowActionByQuestInfo(quest)));
    };
    using Type = QuestTransitionType;
    EXPECT_EQ(leads(5, State::order), std::pair(Type::CharacterWindow, true));
    EXPECT_EQ(leads(29, State::order), std::pair(Type::Exception, true));
    EXPECT_EQ(leads(44, State::order), std::pair(Type::AutoMove, false));
    EXPECT_EQ(leads(16, State::order), std::pair(Type::LotteryWindow, true));
    EXPECT_EQ(leads(62, State::order), std::pair(Type::FacilityEditWindow, true));
    EXPECT_EQ(leads(72, State::order), std::pair(Type::FacilityEditWindow, true));
    // The same goal led to the lottery above. Once the reward is waiting, the state outweighs the
    // goal.
    EXPECT_EQ(leads(16, State::get_bounty), std::pair(Type::AutoMove, true));
    // A goal that isn't known gives the exception type and no action.
    EXPECT_EQ(leads(99, State::order), std::pair(Type::Exception, false));
}

TEST_F(QuestAndFlagTest, AWarpIsOfferedWhereItBringsTheQuestNearer) {
    NorwendData::WarpPointData near{}, far{};
    near.id = 1, near.worldAreaCode = 10, near.areaBlockId = 1;
    far.id = 2, far.worldAreaCode = 20, far.areaBlockId = 1;
    WarpPointModel::Get().ActiveWarpPoints = {{&near, 0, 0}, {&far, 0, 0}};
    NorwendData::QuestData quest{};
    // The goal lies in area 20, block 3, and the place to report in area 10, block 1. The second
    // argument of FindWarpPoint chooses between them, true for the report, and a result of 0 means
    // that no warp is offered.
    quest.heatNavigationAreaCode = 20, quest.heatNavigationBlockId = 3, quest.heatNavigationPostIndex = 2;
    quest.reportNavigationAreaCode = 10, quest.reportNavigationBlockId = 1, quest.reportNavigationPostIndex = 1;
    auto& player = UserInfoModel::Get();
    player.SetMasterAreaCode(10);
    player.MasterAreaBlock = 1;
    EXPECT_EQ(QuestAutoMove::FindWarpPoint(quest, false), 0u);  // not this quest
    quest.warp = 1;
    // Point 2 is in the right area but in block 1, not 3: the nearest block isn't required when
    // the player comes from another area.
    EXPECT_EQ(QuestAutoMove::FindWarpPoint(quest, false), 2u);
    EXPECT_EQ(QuestAutoMove::FindWarpPoint(quest, true), 0u);  // the player is there
    player.SetMasterAreaCode(20);
    player.MasterAreaBlock = 3;
    // The player now stands in the area and block of the goal, so a warp would gain nothing, while
    // the report has become the far one.
    EXPECT_EQ(QuestAutoMove::FindWarpPoint(quest, false), 0u);
    EXPECT_EQ(QuestAutoMove::FindWarpPoint(quest, true), 1u);
}

TEST_F(QuestAndFlagTest, TheNextExplorerRankEndsAtTheTop) {
    const MasterData ranks("{}", R"({"ExplorerRankTable": {"1": {"rank": 1}, "2": {"rank": 2}}})");
    auto& user = UserInfoModel::Get();
    // Rank 2 has no row after it, so it is its own next rank and not 3.
    for (const auto& [rank, next] : std::map<std::uint32_t, std::uint32_t>{{1, 2}, {2, 2}}) {
        user.UpdateExplorerRankInfo({rank, 0});
        EXPECT_EQ(user.GetNextExporerRank(), next);
    }
}

TEST_F(QuestAndFlagTest, TheNextMissionIsFollowedByItself) {
    server.sender.A2C_response_quest_list(1, 0, 0, {{2, State::get_bounty}, {3, State::order}, {1, State::order}});
    EXPECT_EQ(QuestModel::Get().ActiveQuestCode, 1u);
    // Quest 2 is finished and waits for its reward, so the model asks by itself for quest 3, the
    // one of the same category still in progress. The active code stays 1, since so far this is
    // only a request.
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{3}));
}

TEST_F(QuestAndFlagTest, AClearedQuestIsABitOfTheAccount) {
    const QuestModel& quests = QuestModel::Get();
    EXPECT_TRUE(quests.IsQuestState(1, State::blank));
    // 1 << 5 in index 3 is the bit of quest 1. Quest 2 has bit 6 of the same index and stays
    // uncleared. Neither is in the quest list, so the state comes from the flag alone.
    server.sender.A2C_request_flag(9, {FlagRecord{3, 1 << 5}});
    EXPECT_TRUE(quests.IsClearedQuest(1, true));
    EXPECT_FALSE(quests.IsClearedQuest(2, true));
    EXPECT_TRUE(quests.IsQuestState(1, State::cleared));
    // With true, a repeatable quest never counts as cleared; with false, only the bit is asked.
    EXPECT_FALSE(quests.IsClearedQuest(5, true));  // it may be done again
    EXPECT_TRUE(quests.IsClearedQuest(5, false));
}

TEST_F(QuestAndFlagTest, AFlagIsAValueOrABitAsTheSettingsSay) {
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    EXPECT_TRUE(menu->UseBitFlagValue);
    // The settings give index 4 and bit 2 for this key, so the stored value becomes 1 << 2, which
    // is 4.
    UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuCharacterEvolution, 1);
    EXPECT_TRUE(menu->GetFlag(UserFlagKey::IndexMenuCharacterEvolution));
    EXPECT_EQ(menu->GetValue(4), 4);
    UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuCharacterOverLimit, 1);  // tells no bit
    // Only the first call was written. In a category of bits, a key without a bit can't be set,
    // and nothing is sent for it.
    EXPECT_EQ(written, (std::vector<std::vector<std::uint64_t>>{{5, 4, 2, 1}}));
    // The masked value comes back, 4 and not 1, so it is to be compared with zero rather than with
    // one.
    EXPECT_EQ(menu->GetBitValue(UserFlagKey::IndexMenuCharacterEvolution), 4);
    // The bit wraps round at the width of the value: 66 leaves 2 whether divided by 32 or by 64.
    menu->UpdateBit(4, 66, false);  // bit 2 again
    EXPECT_EQ(menu->GetValue(4), 0);
    // An index that was never set reads as 0, which lies in 0 to 10 but not in 1 to 10.
    EXPECT_TRUE(menu->IsBetweenValue(77, 0, 10));
    EXPECT_FALSE(menu->IsBetweenValue(77, 1, 10));
    EXPECT_FALSE(UserFlagModel::IsBetweenValue(5, 4, 1, 10));
    EXPECT_TRUE(UserFlagModel::IsBetweenValue(99, 4, 0, 0));  // a category that nobody knows
}

TEST_F(QuestAndFlagTest, TheGuideEndsAMonthAfterAllFourAvatars) {
    server.sender.A2C_request_flag(2, {});
    // The tutorial flags are known now and hold no end time, but without the avatars there is no
    // reason to write one.
    EXPECT_TRUE(written.empty());
    // Bits 1 to 4 stand for the four avatars; bit 0 isn't needed. The end time goes to category 2,
    // index 8.
    server.sender.A2C_request_flag(1, {FlagRecord{7, 0b11110}});
    ASSERT_EQ(written.size(), 1u);
    EXPECT_EQ(written[0][0], 2u);
    EXPECT_EQ(written[0][1], 8u);
    server.sender.A2C_request_flag(1, {FlagRecord{7, 0b11110}});
    // The end is already set, and the same report again must not push it further back.
    EXPECT_EQ(written.size(), 1u);
}

TEST_F(QuestAndFlagTest, TheGuidesEndStaysWhateverIsToldFirst) {
    // The look creates the category while it is still empty. Taking that for an answer of the
    // server would make the avatars below write a new end over the one that is on its way.
    UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial);  // an early look, say by a loading screen
    server.sender.A2C_request_flag(1, {FlagRecord{7, 0b11110}});
    server.sender.A2C_request_flag(2, {FlagRecord{8, 1'700'000'500}});
    EXPECT_TRUE(written.empty());
}

TEST_F(QuestAndFlagTest, TheStateFlagCarriesItsTime) {
    // Sets the server's time, which goes into the flag below.
    server.sender.A2C_pong(0, 1'700'000'000'000);
    UserInfoModel& user = UserInfoModel::Get();
    user.UserActiveStateFlag = 6;
    UserInfoModel::SetUserActiveStateAutoPilot(true);
    // The lower half holds the states, and autopilot is bit 0: 6 becomes 7, so the others are
    // kept. The upper half holds the seconds of the moment it was set.
    EXPECT_EQ(user.UserActiveStateFlag & 0xffffffff, 7u);
    EXPECT_EQ(UserInfoModel::IsValidAcitveState(user.UserActiveStateFlag), 0u);
    // Taking 181 from the upper half makes the flag 181 seconds older. The result is 0 for a fresh
    // state and the age for one that is too old.
    const std::uint64_t old = user.UserActiveStateFlag - (std::uint64_t{181} << 32);
    EXPECT_EQ(UserInfoModel::IsValidAcitveState(old), 181u);
}

TEST_F(QuestAndFlagTest, CampaignsStartAndEndByThemselves) {
    const MasterData campaigns(R"({
      "CampaignScheduleTable": [{"Code": 1, "ActivateAt": "2023-01-01 00:00:00", "ExpiredAt": "2023-02-01 00:00:00"}],
      "CampaignTable": [{"Code": 1, "Type": "Skill", "Rate": 50, "Value": 7}]})");
    const auto at = [](int month) {
        return static_cast<std::uint64_t>(DateTime::Of(2022, month, 15).ToUnixMilliseconds());
    };
    SetTime(at(12));
    CampaignModel& model = CampaignModel::Get();
    // 100 is the rate without a campaign, so a value multiplied by it and divided by 100 is
    // unchanged.
    EXPECT_EQ(model.GetRate(CampaignModel::Type::Skill, 7), 100u);
    // From the middle of December to the middle of January, inside the schedule. Nothing is called
    // to tell the model.
    clock.Advance(31 * 86400);
    EXPECT_EQ(model.GetRate(CampaignModel::Type::Skill, 7), 50u);
    EXPECT_EQ(model.GetRate(CampaignModel::Type::Skill, 8), 100u);
    // Multiplying by 50 first gives 200 billion, far beyond 32 bits, so the product needs a wider
    // type although the result would fit.
    EXPECT_EQ(model.GetCapmaignRateAppliedValue(4'000'000'000, CampaignModel::Type::Skill, 7), 2'000'000'000u);
    EXPECT_FALSE(model.IsNowTimeOverScheduleExpiredAt());
    // The schedule is written in Japanese time, so its end has to be converted before it is
    // compared with the UTC clock.
    const DateTime end = Norwend::UnixTime::ConvertJapanTime(DateTime::Of(2023, 2, 1));
    clock.Advance(end.SecondsSince(Norwend::GameTime::DateTimeNowUtc()));
    model.AcquisitionNowData();
    EXPECT_EQ(model.GetRate(CampaignModel::Type::Skill, 7), 50u);  // to the very end
    clock.Advance(1);
    // One second later it is over, and the rate falls back without another AcquisitionNowData.
    EXPECT_TRUE(model.IsNowTimeOverScheduleExpiredAt());
    EXPECT_EQ(model.GetRate(CampaignModel::Type::Skill, 7), 100u);
}

struct FirstStepsProgressTest : ServerGame {
    FirstStepsProgressTest() : ServerGame(kSampleWorld) {}
    // Sets the bit straight in the flags, so no message reaches the models. The quest must have a
    // row in the sample world, which gives the index and the bit.
    static void Clear(std::uint32_t quest) {
        const auto row = Norwend::Zoz::QuestTableHelper::GetQuest(quest);
        UserFlagModel::GetCategory(UserFlagKey::CategoryQuestClear)->Flags[row->clearIndex] |= 1
                                                                                               << row->clearBitPosition;
    }
};
// The server may tell that a quest is cleared before it answers.
TEST_F(FirstStepsProgressTest, TheLastOneIsAnnouncedToo) {
    auto& model = BeginnerMissionProgressModel::Get();
    constexpr std::uint32_t kFish = 9;
    // The bit is set before the check, so the model can't tell a new success by the flag having
    // been unset.
    Clear(kFish);
    ASSERT_TRUE(BeginnerMissionProgressModel::IsClearedLastMission());
    model.CheckBeginnerMissionAchieved(kFish);
    ASSERT_EQ(model.NotificationQueue.size(), 1u);
    EXPECT_EQ(model.NotificationQueue[0].remainingProgressRate, 0u);  // also if he has skipped others
    EXPECT_EQ(BeginnerMissionProgressModel::CurrentRemainingProgressRate(), 0u);
}
// Each has a tick, and whoever skips some has no more steps behind him than ticks.
TEST_F(FirstStepsProgressTest, NoticeAndPageSayTheSameInAnyOrder) {
    auto& model = BeginnerMissionProgressModel::Get();
    const auto missions = BeginnerMissionProgressModel::GetFirstSpeciesBeginnerMissionList();
    std::uint32_t before = 100;
    int ticks = 0;
    // Out of order on purpose of the name, and the notice is made before the bit is set. It
    // therefore has to count the mission itself, or it would lag one step behind the page.
    for (const std::size_t i : {2, 0, 1, 3}) {
        model.CheckBeginnerMissionAchieved(missions[i].questCode);
        Clear(missions[i].questCode);
        const auto& step = model.NotificationQueue.back();
        // Each notice starts where the one before it ended, the first at 100.
        EXPECT_EQ(step.beforeRemainingProgressRate, before);
        EXPECT_EQ(step.remainingProgressRate, BeginnerMissionProgressModel::CurrentRemainingProgressRate());
        before = step.remainingProgressRate;
        // The rate is turned back into a count, so every step must move it by a whole tick: after
        // the first mission it reads "1/5", after the last one here "4/5".
        EXPECT_EQ(BeginnerMissionProgressModel::DoneText(before), std::to_string(++ticks) + "/5");
    }
}
