#pragma once
#include <map>
#include <optional>

#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/Rows.h"
#include "models/Chest.h"
#include "models/Model.h"
#include "models/inventory/StackItemInventoryInfo.h"

namespace Norwend::Models {

class CharacterInventoryInfo;
class QuestInfo;

// One chapter of a character's story, as far as the player had come when it was asked for.
class CharacterStoryInfo {
public:
    using Data = NorwendData::CharacterStoryData;

    CharacterStoryInfo(const Data& data, std::int64_t progressValue);

    Ptr<const Data> StoryData;
    bool IsCleared = false;
    bool IsProgress = false;  // the one that is being played

    void UpdateStoryClear(std::int64_t progressValue);
    void UpdateProgress(std::int64_t progressValue);
    std::uint32_t StartValue() const;  // the progress with which it begins
    bool IsAlreadyRead() const;        // nothing new in it for the player
    void SendAlreadyReadFlag() const;

private:
    mutable std::optional<std::uint32_t> startValue_;
};

// The stories of characters: what the player's flags at the server and the tables say of them together. Most of it is
// worked out at each question.
// What opens windows stands in ui/features/story/StoryModelWindows.cpp.
class StoryModel : public Model<StoryModel> {
public:
    using Story = NorwendData::CharacterStoryData;
    using Stories = Zoz::Rows<Story>;
    using Condition = NorwendData::CharacterStoryConditionData;
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;
    using Battles = Zoz::Rows<NorwendData::BattleTableData>;

    StoryModel();
    static StoryModel& GetStoryModel();  // which hears the server, as soon as there is one

    // A chapter's reward is there, and what went to the present box. The player is told of it.
    Event<std::uint64_t, const std::vector<StackItemInventoryInfo>&, const Items&> OnReceiveCharacterStoryRewardInfo;
    Event<std::uint64_t, std::int64_t> OnUpdateStoryProgress;  // of the chain with that index

    // ---- Requests
    void SendStoryGetBounty(std::uint64_t storyCode);
    void RequestInfo(std::uint64_t characterCode);

    // ---- Chapters
    static std::int64_t GetStoryProgressValue(std::uint64_t baseCharacterCode);
    static std::int64_t GetStoryProgressValue(const Stories& chain);
    // In their order; none when the character has no such story.
    static std::vector<CharacterStoryInfo> GetStoriesByCharacterBaseCode(std::uint64_t baseCharacterCode,
                                                                         NorwendData::StoryType type);
    static bool IsCleardStory(std::uint64_t storyCode);
    static bool IsReceivedReward(const Story& story);
    static Chest ChestOf(const CharacterStoryInfo& story);  // of its reward: closed until its battles are won, too
    static bool IsSyncStory(const Story& story);
    static Ptr<const Story> GetStoryDataByQuestData(const NorwendData::QuestData& quest);  // null when it isn't one's
    static Shared<QuestInfo> GetQuest(const Story& story);  // with which it goes on; null: the player hasn't any
    static bool IsExistNewStoryQuest();                     // some chapter that the player hasn't looked at
    static bool CanAdvanceStory(std::uint64_t baseCharacterCode);
    static bool GetAchievedStatus(const Condition& condition);
    static bool CanBeTold(const Story& story);  // all of its conditions are met
    // The story's battles that the server has marked for another try; none without the tables.
    static std::optional<Battles> GetRetryBattleList(std::uint64_t storyCode);
    static bool IsBattleComplete(std::uint64_t storyCode);

    // ---- Cross stories: chapters that begin with a talk on board (CrossStories.cpp)

    using Talk = NorwendData::NorwendFacilityTalkData;

    // The talk that each series of characters offers, 0 for none. It is decided when it is first asked for and holds
    // until the next area.
    std::map<std::uint32_t, std::uint32_t> AchivedCrossStoryDic;
    Event<std::uint64_t> UpdateCheckedCrossStory;  // the player has looked at one

    bool HasAchievableCrossStory(std::uint32_t baseCharacterSeries);
    static bool HasAchievableCrossStoryIgnoreDictionary(std::uint32_t characterSeries);  // decides for this time only
    bool CrossStoryTimeCheck(std::uint32_t baseCharacterSeries) const;  // the offered talk may be held at this hour
    void CheckCorossStory(std::uint64_t code);                          // the player looks at it

    static bool IsAchievedCrossStoryStatus(const Talk& talk);
    static std::int64_t GetUserFlagValue(const Talk::FlagSet& flag);
    static bool IsFlagMatched(Ptr<const Talk::FlagSet> flag);  // a bound of 0 is none
    static bool IsCharacterStatusOk(const CharacterInventoryInfo& character, const Talk::CharacterCondition& condition);
    static bool CanAchieveByHour(std::uint32_t startHour, std::uint32_t endHour);
    static bool IsHourBetween(std::uint32_t hour, std::uint32_t startHour, std::uint32_t endHour);  // over midnight too
    static bool IsClearedRegulationOpenDramaFlag(Ptr<const NorwendData::RegulationTeamTableData::OpenDramaFlag> flag);

private:
    void OnReceiveStoryGetBounty(std::uint32_t result, std::uint32_t storyCode, const Items& rewards,
                                 const Items& presents, std::uint64_t characterCode);
    static void ShowJoining(const NorwendData::CharacterData& character, const Callback<>& onClosed);
    static void ShowReward(std::uint64_t storyCode, const std::vector<StackItemInventoryInfo>& items,
                           const Items& presents);
    void OnUpdateUserFlag(std::uint64_t index, std::int64_t value);
    static std::int32_t EquipmentRarity(const CharacterInventoryInfo& character, std::size_t slot);  // 0 without any
};

}  // namespace Norwend::Models
