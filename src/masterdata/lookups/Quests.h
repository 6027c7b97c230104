#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

struct QuestTableHelper {
    using Data = NorwendData::QuestData;
    static Ptr<const Data> GetQuest(std::uint32_t code);
    static Rows<Data> GetAllQuest();
    // Quests that a character of the field gives out.
    static std::uint32_t GetNpcHasOrderQuestCode(std::uint32_t areaCode, std::uint32_t blockId,
                                                 std::uint32_t npcIndexId);
    static Rows<Data> GetNpcHasOrderQuestList(std::uint32_t areaCode, std::uint32_t blockId, std::uint32_t npcIndexId);
    static Rows<Data> GetQuestGroup(std::uint32_t groupCode);
    static std::uint32_t GetDifficulty(std::uint32_t questCode);
    static std::uint32_t GetDifficulty(const Data& data);
    static bool HasReproductionEvents(DateTime serverTime);  // in the device's time zone, as the table's dates
};

// What a quest asks for.
struct QuestDataExtensions {
    using TextFunction = std::string (*)(std::string_view);
    static std::optional<std::uint64_t> ClearParamCount(const NorwendData::QuestData& data);  // how often, or how many
    static std::string ClearParamName(const NorwendData::QuestData& data);       // of which item or monster
    static TextFunction ToAnalysisNameFunc(const NorwendData::QuestData& data);  // marks the name in a text, or null
};

// The quest that begins when a drama, a cutscene or an event scene ends.
struct QuestActiveTableHelper {
    static const auto& Database() { return *Tables().PartialData; }
    static std::optional<std::uint32_t> GetManualActiveQuestCodeFromDramaCode(std::int32_t dramaCode,
                                                                              std::int32_t dramaIndex);
    static std::optional<std::uint32_t> GetManualActiveQuestCodeFromCutsceneCode(std::int32_t cutsceneCode);
    static std::optional<std::uint32_t> GetManualActiveQuestCodeFromEventSceneCode(std::uint64_t eventSceneCode);
};

struct QuestRewardTableHelper {
    static NorwendData::List<NorwendData::QuestRewardData> GetRewards(std::uint32_t rewardCode);
    static std::optional<std::uint32_t> SearchStoryRewardCodeByItemCode(std::uint64_t itemCode);
};

struct QuestItemExtendRewardTableHelper {
    using Data = NorwendData::QuestItemExtendRewardData;
    static NorwendData::Map<std::uint32_t, NorwendData::List<Data>> GetQuestItemExtendRewardDataList(
        std::uint32_t itemExtendRewardCode);
    static Ptr<const Data> GetQuestItemExtendRewardData(std::uint32_t itemExtendRewardCode, std::uint64_t itemCode);
    static NorwendData::List<Data> GetQuestItemExtendRewardDataGroup(std::uint32_t itemExtendRewardCode,
                                                                     std::uint32_t groupCode);
};

struct StoryRewardTableHelper {
    static NorwendData::List<NorwendData::StoryRewardData> GetStoryRewards(std::uint32_t code);
};

// ---- Missions and the adventurer's guide

// The quests of a category are a ladder, by the number that they ask for.
struct WeeklyMissionTableHelper {
    static Ptr<const NorwendData::WeeklyMissionData> GetWeeklyMissionData(std::uint32_t category);
    static Ptr<const NorwendData::WeeklyMissionQuestData> GetWeeklyMissionQuestData(std::uint32_t questCode);
    static Ptr<const NorwendData::WeeklyMissionData> GetWeeklyMissionDataByQuestCode(std::uint32_t questCode);
    static std::optional<std::uint32_t> GetCurrentLevel(std::uint32_t category, std::uint32_t questCode);  // from 1
    static bool HasNextQuest(std::uint32_t category, std::uint32_t questCode);
};

struct BeginnerMissionProgressTableHelper {
    static NorwendData::List<NorwendData::BeginnerMissionProgressData> GetBeginnerMissionPregressList(
        std::uint32_t species);
};

struct AdventurerGuideTableHelper {
    static NorwendData::List<NorwendData::AdventurerGuideData> GetAdventurerGuideDataList();
    static Ptr<const NorwendData::AdventurerGuideData> GetAdventurerGuideData(std::uint64_t code);
    static Rows<NorwendData::AdventurerGuideData> GetByBaseCharacterCode(std::uint64_t baseCharacterCode);
};

}  // namespace Norwend::Zoz
