/*
 * Checks the stories of characters: which chapter is open, what is new, when rewards are told and
 * when a talk on board is offered. Most of the state is in flags that the server sends by category
 * and index, some holding a plain number and others one bit for each chapter. Tests set these
 * flags, own characters or send answers, then ask StoryModel. The fixture records the flags that
 * the model writes back and the rewards it reports.
 */
#include "engine/Random.h"
#include "masterdata/CharacterStoryCondition.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/StoryType.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/story/StoryModel.h"
#include "protocol/characterinformation_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Rowan's story has chapters that end at 10 and at 30; Mira has a cross story, which begins with a talk on board.
constexpr std::uint64_t kRowan = 600'000'001, kMira = 600'000'002;
enum : std::uint32_t { kProgress = 20, kDisplay = 21, kReward = 22, kRetry = 23 };  // categories of flags
// Chapter 2 stands before chapter 1 on purpose, so the right order can only come from orderNo.
// Both use flag 5 for their progress and flag 4 for their bits.
constexpr const char* kTables = R"({
    "GameSettings": {"STORY_PROGRESS_CATEGORY": ["20"], "FLAG_CATEGORY_STORY_DISPLAY": ["21"],
                     "FLAG_CATEGORY_STORY_REWARD": ["22"], "FLAG_CATEGORY_BATTLE_RETRY": ["23"]},
    "CharacterTable": {"60000000103": {"code": 60000000103, "baseCharacterCode": 600000001, "rarity": 3},
                       "60000000203": {"code": 60000000203, "baseCharacterCode": 600000002, "rarity": 3}},
    "CharacterStoryTable": {
        "600000001": [
            {"code": 2, "baseCharacterCode": 600000001, "orderNo": 2, "index": 5, "value": 30, "rewardIndex": 4,
             "rewardBitPotion": 1},
            {"code": 1, "baseCharacterCode": 600000001, "orderNo": 1, "index": 5, "value": 10, "rewardIndex": 4,
             "characterStoryConditionCode": 1}],
        "600000002": [{"code": 7, "baseCharacterCode": 600000002, "type": 1, "rewardIndex": 4, "rewardBitPotion": 7}]},
    "NorwendFacilityTalkTable": {"6": {"1": [
        {"code": 61, "baseCharacterSeries": 6, "isConditions": true, "storyTableCode": 7, "random": 1},
        {"code": 62, "baseCharacterSeries": 6, "isConditions": true, "storyTableCode": 7,
         "sinarioFlag": {"category": 30, "index": 1, "aboveValue": 5}}]}},
    "PartialData2": {"CharacterStoryBattleTable": {"2": [{"storyCode": 2, "battleCode": 8, "retryBattleCode": 9}]}},
    "BattleTable": {"9": {"code": 9, "retryIndex": 1, "retryBitPotion": 3}}})";

class StoryTest : public ServerGame {
public:
    // Index 4 is the chapters' rewardIndex. Only the value differs between writes, so only that is
    // kept.
    void OnSetFlag(std::uint64_t category, std::uint64_t index, std::int64_t value) {
        EXPECT_EQ(category, kDisplay);
        EXPECT_EQ(index, 4u);
        written.push_back(value);
    }
    void OnReward(std::uint64_t story, const std::vector<StackItemInventoryInfo>& items) {
        EXPECT_EQ(items.size(), 1u);
        rewarded.push_back(story);
    }

protected:
    StoryTest() : ServerGame(kTables) {
        server.receiver.C2A_request_setflag.Add(this, &StoryTest::OnSetFlag);
        stories.OnReceiveCharacterStoryRewardInfo.Add(this, &StoryTest::OnReward);
    }
    // Goes through the server's message and not straight into the model, so the receiving code is
    // tested too.
    void SetFlag(std::uint32_t category, std::uint64_t index, std::int64_t value) {
        server.sender.A2C_request_flag(category, {flag_struct{index, value}});
    }
    // Serial and code are derived from the base code: 600000001 gives serial 1 and code
    // 60000000103, which is in CharacterTable.
    void Own(std::uint64_t baseCode, std::uint32_t level) {
        characterinformation_struct record;
        record.serial = static_cast<std::uint32_t>(baseCode % 10);
        record.code = baseCode * 100 + 3;
        const auto character = std::make_shared<CharacterInventoryInfo>(record);
        character->Level = level;
        ItemInventoryModel::Get().CharacterInventoryInfoDic[record.serial] = character;
    }

    StoryModel& stories = StoryModel::GetStoryModel();
    std::vector<std::int64_t> written;
    std::vector<std::uint64_t> rewarded;
};

NorwendData::CharacterStoryConditionData Condition(NorwendData::CharacterStoryCondition type,
                                                   const std::vector<std::uint64_t>& values) {
    NorwendData::CharacterStoryConditionData condition;
    condition.conditionType = type;
    condition.conditionValues = {values.data(), values.size()};
    return condition;
}

}  // namespace

TEST_F(StoryTest, OneChapterAfterTheOtherIsPlayed) {
    const struct {
        std::int64_t progress;
        std::string states;  // of both chapters: cleared, playing or not yet open
    } cases[] = {{0, "p-"}, {9, "p-"}, {10, "cp"}, {29, "cp"}, {30, "cc"}};
    // The end value itself already clears a chapter: 9 still plays the first, 10 clears it and
    // opens the second.
    for (const auto& [progress, expected] : cases) {
        SetFlag(kProgress, 5, progress);
        std::string states;
        for (const auto& chapter : StoryModel::GetStoriesByCharacterBaseCode(kRowan, NorwendData::StoryType::NORMAL))
            states += chapter.IsCleared ? 'c' : chapter.IsProgress ? 'p' : '-';
        EXPECT_EQ(states, expected) << progress;
    }
}

TEST_F(StoryTest, AChapterIsNewUntilThePlayerHasLookedAtIt) {
    // Bit 3 belongs to neither chapter and must survive the write: 0b1000 with bit 1 of chapter 2
    // makes 0b1010.
    SetFlag(kDisplay, 4, 0b1000);
    SetFlag(kProgress, 5, 12);
    EXPECT_TRUE(StoryModel::IsExistNewStoryQuest());
    // At a progress of 12 chapter 1 is cleared and chapter 2 is played, so only one of the two
    // calls writes.
    for (const auto& chapter : StoryModel::GetStoriesByCharacterBaseCode(kRowan, NorwendData::StoryType::NORMAL))
        chapter.SendAlreadyReadFlag();
    EXPECT_EQ(written, (std::vector<std::int64_t>{0b1010}));  // only for the one that is played
    // OnSetFlag sends nothing back, so the model must have noted the change itself.
    EXPECT_FALSE(StoryModel::IsExistNewStoryQuest());
}

TEST_F(StoryTest, ARewardIsToldOnceTheNewCharacterHasSpoken) {
    // A result other than 0 is a refusal and tells of no reward.
    server.sender.A2C_response_story_quest_bounty(5, 1, {{1, 1}}, {}, 0);
    EXPECT_TRUE(rewarded.empty());
    // The last argument is 0, so no character joins and the reward is told at once.
    server.sender.A2C_response_story_quest_bounty(0, 1, {{1, 1}}, {}, 0);
    EXPECT_EQ(rewarded, (std::vector<std::uint64_t>{1}));
    server.sender.A2C_response_story_quest_bounty(0, 2, {{1, 1}}, {}, kMira * 100 + 3);
    Wait(0.5f);
    ASSERT_TRUE(IsOpen(WindowIndex::CharacterJoinDetailWindow));
    // The reward of story 2 is held back while Mira's window is open.
    EXPECT_EQ(rewarded.size(), 1u);
    WindowManager::Close(WindowIndex::CharacterJoinDetailWindow);
    Wait(0.5f);
    EXPECT_EQ(rewarded, (std::vector<std::uint64_t>{1, 2}));
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::CharacterJoinDetailWindow));
    server.sender.A2C_response_story_quest_bounty(0, 3, {{1, 1}}, {}, kMira * 100 + 3);
    Wait(0.5f);
    // The window is deleted here and not closed by the player; the waiting reward must be told all
    // the same.
    WindowManager::Delete(WindowIndex::CharacterJoinDetailWindow);  // a battle begins
    Wait(0.5f);
    EXPECT_EQ(rewarded.size(), 3u);
}

TEST_F(StoryTest, ConditionsLookAtFlagsCharactersAndDates) {
    SetTime(static_cast<std::uint64_t>(DateTime::Of(2024, 6, 1).ToUnixMilliseconds()));
    using Type = NorwendData::CharacterStoryCondition;
    // Flag 2 holds -1, which must fall outside a range that begins at 0.
    UserFlagModel::GetCategory(30)->Flags = {{1, 5}, {2, -1}};
    Own(kRowan, 20);
    // For ACHIEVED_FLAG the values are category, index and both ends of a range, ends included: 5
    // lies in 5 to 5 but not in 6 to 9. For IS_EVENT the last value is a closing date written as
    // digits, so 202406302359 is still ahead on 1 June 2024 and 202405010000 has passed. A level
    // counts from the value itself, a character who isn't owned meets nothing, and an unknown type
    // is not met.
    const struct {
        Type type;
        std::vector<std::uint64_t> values;
        bool isMet;
    } cases[] = {
        {Type::ACHIEVED_FLAG, {30, 1, 5, 5}, true},
        {Type::ACHIEVED_FLAG, {30, 1, 6, 9}, false},
        {Type::ACHIEVED_FLAG, {30, 2, 0, 9}, false},
        {Type::ACHIEVED_STORY, {1}, false},
        {Type::IS_EVENT, {30, 1, 2, 0, 202406302359}, true},
        {Type::IS_EVENT, {30, 1, 2, 0, 202405010000}, false},
        {Type::IS_EVENT, {30, 1, 2, 0, 7}, false},  // no date
        {Type::CHARACTER_CHARA_LEVEL, {kRowan, 20}, true},
        {Type::CHARACTER_CHARA_LEVEL, {kRowan, 21}, false},
        {Type::CHARACTER_CHARA_LEVEL, {kMira, 1}, false},
        {Type::CHARACTER_CHARA_RARITY, {kRowan, 4}, false},
        {Type::CHARACTER_CHARA_EQUIPMENT, {kRowan, 2, 0}, false},
        {Type::FREE, {}, true},
        {static_cast<Type>(77), {}, false},
    };
    // Type and last value are printed because a failure in a loop wouldn't show which case it was.
    for (const auto& [type, values, isMet] : cases)
        EXPECT_EQ(StoryModel::GetAchievedStatus(Condition(type, values)), isMet)
            << static_cast<int>(type) << " " << (values.empty() ? 0 : values.back());
}

TEST_F(StoryTest, BattlesStayOpenWhileTheServerSaysSo) {
    // Chapter 1 has no battle in the table, so there is nothing left to win.
    EXPECT_TRUE(StoryModel::IsBattleComplete(1));
    EXPECT_TRUE(StoryModel::IsBattleComplete(2));
    // Battle 9 is the retry of chapter 2 and has retryIndex 1 and retryBitPotion 3, hence bit 3 of
    // flag 1. A set bit means that the battle is still open.
    SetFlag(kRetry, 1, 1 << 3);
    EXPECT_FALSE(StoryModel::IsBattleComplete(2));
}

TEST_F(StoryTest, ATalkIsOfferedOnceAnAreaAndNotAfterItsReward) {
    EXPECT_FALSE(stories.HasAchievableCrossStory(6));  // Mira isn't there
    Own(kMira, 1);
    EXPECT_FALSE(stories.HasAchievableCrossStory(6));
    // The choice for series 6 is kept in this dictionary. Clearing it lets the next call decide
    // afresh, now with the flag value of 5 that talk 62 asks for.
    stories.AchivedCrossStoryDic.clear();
    UserFlagModel::GetCategory(30)->Flags = {{1, 5}};
    // A fixed seed keeps the small chance of talk 61 from changing the outcome between runs.
    Random::Seed(1);
    EXPECT_TRUE(stories.HasAchievableCrossStory(6));
    EXPECT_EQ(stories.AchivedCrossStoryDic[6], 62u);  // the other one has a chance of 1 in 99
    EXPECT_TRUE(stories.CrossStoryTimeCheck(6));
    // The cross story has rewardIndex 4 and rewardBitPotion 7, so bit 7 of flag 4 marks its reward
    // as taken.
    SetFlag(kReward, 4, 1 << 7);
    // The dictionary still holds talk 62, so the check must go past it to see the reward flag.
    EXPECT_FALSE(StoryModel::HasAchievableCrossStoryIgnoreDictionary(6));
}

// The first hour belongs to the span and the last doesn't: 22 to 4 holds 23 and 3 but not 4. If
// both are equal, as with 9 and 9, the span is the whole day.
TEST(StoryHours, MayGoOverMidnight) {
    EXPECT_TRUE(StoryModel::IsHourBetween(23, 22, 4));
    EXPECT_TRUE(StoryModel::IsHourBetween(3, 22, 4));
    EXPECT_FALSE(StoryModel::IsHourBetween(4, 22, 4));
    EXPECT_FALSE(StoryModel::IsHourBetween(12, 6, 12));
    EXPECT_TRUE(StoryModel::IsHourBetween(6, 6, 12));
    EXPECT_TRUE(StoryModel::IsHourBetween(1, 9, 9));
}
