/*
 * Follows achievements from progress to claimed reward, along with their notices, the event
 * achievements and the choice of a sound track. The fixture loads the tables, listens for progress
 * requests and unlock notices, and lets the model initialize; after that each test sends the
 * server's messages itself and reads the state straight afterwards. The models are reached through
 * Get(), so a test works on the same object that receives the messages.
 */
#include "field/scene/FieldScene.h"
#include "masterdata/SoundPlayerData.h"
#include "models/achievement/AchievementModel.h"
#include "models/event/EventAchievementModel.h"
#include "models/story/SoundPlayerModel.h"
#include "protocol/achievement_category_detail_struct.h"
#include "protocol/achievement_param_struct.h"
#include "protocol/achievement_struct.h"
#include "protocol/area_data_struct.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/gametime_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Status = AchievementModel::AchievementItemStatus;

namespace {

// Achievements 1 and 2 share index_1 3000 with goals 10 and 20, which makes them two steps of one
// chain. Achievement 3 belongs to another tab, and its index_1 is the key 77 of the monster it
// names.
constexpr const char* kTables = R"({
  "AchievementTable": {
    "1": {"code": 1, "inner_category": 1, "tab_category": 0, "index_1": 3000, "index_1_value": 10, "description": "Ten fights"},
    "2": {"code": 2, "inner_category": 1, "tab_category": 0, "index_1": 3000, "index_1_value": 20},
    "3": {"code": 3, "inner_category": 2, "tab_category": 4, "index_1": 77, "index_1_value": 1}},
  "StringTable": {"DIC_ACHIVEMENT_UNLOCK_FORMAT": "Done: {0}", "DIC_ACHIVEMENT_UNLOCK_BEAT_FORMAT": "Known: {0}",
                  "DIC_MEMORIES_BOUNTY_RESULT_ERROR": "No reward"},
  "MobTable": {"77": {"name": "Slime"}},
  "PartialData3": {
    "EAScheduleTable": [{"code": 1, "beginAt": "2000-01-01 00:00:00", "endAt": "2099-01-01 00:00:00"}],
    "EAAchivementTable": [
      {"eventCode": 1, "baseCode": 5, "code": 11, "clearCount": 3, "rewardCode": 9},
      {"eventCode": 1, "baseCode": 5, "code": 12, "clearCount": 6, "rewardCode": 9}],
    "EARewardTable": [{"code": 9, "itemCode": 1, "count": 2}]}
})";

class AchievementTest : public ServerGame {
protected:
    AchievementTest() : ServerGame(kTables) {
        // The handler has to be in place before InitializeData, which already sends the first
        // progress request that the chain test looks at.
        server.receiver.C2A_request_achievement_param.Add(this, &AchievementTest::OnParamAsked);
        achievements.InitializeData();
        achievements.OnUnlockNotify.Add(this, &AchievementTest::OnNotice);
    }
    void OnParamAsked(const std::vector<std::uint32_t>& codes) { asked = codes; }
    void OnNotice(std::string text) { notices.push_back(text); }

    AchievementModel& achievements = AchievementModel::Get();
    std::vector<std::uint32_t> asked;
    std::vector<std::string> notices;
};

}  // namespace

TEST_F(AchievementTest, AChainGoesOnStepByStep) {
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{1, 2}));  // the beat guide has no progress
    EXPECT_EQ(achievements.ActiveStatus(1), Status::Running);
    EXPECT_EQ(achievements.ActiveStatus(2), Status::None);
    // A progress of 10 meets the first goal, 10 of 10, and leaves the second at 10 of 20. Step 2
    // only leaves None once step 1 is complete.
    server.sender.A2C_response_achievement_param({{1, 10}, {2, 10}});
    EXPECT_EQ(achievements.ActiveStatus(1), Status::UnReceipt);
    EXPECT_EQ(achievements.ActiveStatus(2), Status::Running);
    EXPECT_TRUE(achievements.IsCompletedAchievement(3000, 10));
    EXPECT_FALSE(achievements.IsCompletedAchievement(3000, 20));
    server.sender.A2C_response_unlock_achievement_list({{1, 5, 6}});
    // Progress that arrives after the reward was taken must not turn the achievement back into one
    // that can be claimed.
    server.sender.A2C_response_achievement_param({{1, 12}});
    EXPECT_EQ(achievements.ActiveStatus(1), Status::Receipt);
}

TEST_F(AchievementTest, TheFieldAsksAnewEveryFiveMinutes) {
    scene.Root().AddChild("Field").Add<Norwend::Zoz::FieldScene>();  // which comes after the login
    server.sender.A2C_area_initialize({}, {}, {}, {}, {});
    // Dropping what was asked so far leaves only requests made by the passing of time to be seen.
    asked.clear();
    const auto pass = [this](int seconds) {
        while (seconds-- > 0)
            scene.Frame(1);
    };
    // Each frame lasts one second. After 290 nothing has been asked, and after 310 the five
    // minutes are over and both codes of the chain are asked for.
    pass(290);
    EXPECT_TRUE(asked.empty());
    pass(20);
    EXPECT_EQ(asked.size(), 2u);
}

TEST_F(AchievementTest, ARefusedClaimCanBeMadeAgain) {
    server.sender.A2C_response_achievement_param({{1, 10}});
    achievements.OnRcvOverflowReward.Add(static_cast<ServerGame*>(this), &ServerGame::Hear);
    for (const std::uint32_t result : {68u, 7u}) {  // no room, and anything else
        // The status changes to Receipt as soon as the claim is sent, before the server replies,
        // so a refusal has to set it back to UnReceipt. Of the two results only 68 raises
        // OnRcvOverflowReward, hence the count of 1 after both rounds.
        achievements.RequestReward(1);
        EXPECT_EQ(achievements.ActiveStatus(1), Status::Receipt);
        server.sender.A2C_response_achievement_reward(result, 1, 0, {});
        EXPECT_EQ(achievements.ActiveStatus(1), Status::UnReceipt);
    }
    EXPECT_EQ(Heard(), 1);
}

TEST_F(AchievementTest, NoticesNameTheDeedOrTheMonster) {
    // Achievement 1 fills the first format with its own description, while 3 goes by index_1 77 to
    // the monster's name and uses the other format.
    server.sender.A2C_unlock_achievement({{1, 5, 0}, {3, 5, 0}});
    EXPECT_EQ(notices, (std::vector<std::string>{"Done: Ten fights", "Known: Slime"}));
    server.sender.A2C_response_unreceipt_achievement_count_list({{0, 4}});
    EXPECT_EQ(achievements.GetBadgePoint(), 4u);
    // The counts replace the earlier ones, so an empty list brings the badge to 0.
    server.sender.A2C_response_unreceipt_achievement_count_list({});
    EXPECT_EQ(achievements.GetBadgePoint(), 0u);
}

TEST_F(AchievementTest, EventsKeepTheirOwn) {
    auto& events = EventAchievementModel::Get();
    ASSERT_TRUE(EventAchievementModel::IsOpen());
    server.sender.A2C_request_eventachievement_update({{1, {{5, 3}}, {{11, 100, 0}}}});
    // The second update is merged into the first: achievement 11 stays, 12 joins it, and the
    // progress of base 5 rises from 3 to 4. That is enough for the 3 of achievement 11 but not for
    // the 6 of 12.
    server.sender.A2C_request_eventachievement_update({{1, {{5, 4}}, {{12, 0, 0}}}, {2, {}, {}}});
    // Event 0 is in neither update, and the result is still true: 0 asks about the events
    // together.
    EXPECT_TRUE(events.HasRecipt(0));
    EXPECT_FALSE(events.HasRecipt(2));
    auto entities = events.GetEntities(1);
    ASSERT_EQ(entities.size(), 2u);
    EXPECT_TRUE(entities[0].CanRecipt());
    EXPECT_TRUE(entities[1].NowChallenging());
    EXPECT_EQ(entities[1].baseStruct.count, 4u);
    EXPECT_EQ(entities[0].rewards.size(), 1u);

    events.OnReceivedReward.Add(static_cast<ServerGame*>(this), &ServerGame::Hear);
    events.RequestEAReward(1, {11}, false);
    // A refusal also raises OnReceivedReward, and the reward stays claimable. The later result 0
    // takes effect without a new request.
    server.sender.A2C_response_eventachievement_reward(3, 1, {11});
    EXPECT_EQ(Told(), "No reward");
    EXPECT_EQ(Heard(), 1);  // nobody waits any longer
    EXPECT_TRUE(events.HasRecipt(1));
    server.sender.A2C_response_eventachievement_reward(0, 1, {11});
    EXPECT_FALSE(events.HasRecipt(1));
}

TEST_F(AchievementTest, TheTrackThatPlaysIsStoppedByChoosingItAgain) {
    NorwendData::SoundPlayerData a, b;
    a.soundId = 1;
    b.soundId = 2;
    auto& player = SoundPlayerModel::Get();
    player.PlaySoundTrack(&a);
    player.PlaySoundTrack(&b);
    EXPECT_EQ(player.PlayingSoundTrack->soundId, 2);
    player.PlaySoundTrack(&b);
    EXPECT_FALSE(SoundPlayerModel::IsPlayingSoundTrack());
}
