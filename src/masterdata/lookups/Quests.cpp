/*
 * Answers questions about quests, their rewards, weekly missions and the adventurer's guide out of
 * the loaded master tables. A lookup by a table's own key goes through Find, while a search by
 * another column goes through FirstRow or AllRows, so the order of the rows decides which match
 * comes first. For a quest row, clearType is the switch that tells which parameter holds the count
 * and whether the first one is the code of a monster or an item. The weekly mission levels are not
 * stored: they are worked out from a sorted list that is built again on each call. The only state
 * kept between calls is the cached list of reproduction quests.
 */
#include "Quests.h"

#include <algorithm>

#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestItemExtendRewardData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextAnalysis.h"
#include "masterdata/WeeklyMissionQuestData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using ClearType = Network::mission_protocol::quest_clear_type;

// ---- Quests

Ptr<const QuestData> QuestTableHelper::GetQuest(std::uint32_t code) {
    return Tables().QuestTable.Find(code);
}
Rows<QuestData> QuestTableHelper::GetAllQuest() {
    return AllRows(Tables().QuestTable);
}
// Takes the first quest of the list in table order, and 0 stands for a character that gives none.
std::uint32_t QuestTableHelper::GetNpcHasOrderQuestCode(std::uint32_t areaCode, std::uint32_t blockId,
                                                        std::uint32_t npcIndexId) {
    const auto quests = GetNpcHasOrderQuestList(areaCode, blockId, npcIndexId);
    return quests.empty() ? 0 : quests[0]->code;
}
Rows<QuestData> QuestTableHelper::GetNpcHasOrderQuestList(std::uint32_t areaCode, std::uint32_t blockId,
                                                          std::uint32_t npcIndexId) {
    return AllRows(Tables().QuestTable, [&](const Data& quest) {
        return quest.orderAreaCode == areaCode && quest.orderBlockId == blockId && quest.orderNpcIndexId == npcIndexId;
    });
}
Rows<QuestData> QuestTableHelper::GetQuestGroup(std::uint32_t groupCode) {
    return AllRows(Tables().QuestTable, &Data::groupCode, groupCode);
}
// An unknown quest gives 0, the same as a quest without bpCode whose difficulty column is 0, so 0
// does not prove that the quest is missing.
std::uint32_t QuestTableHelper::GetDifficulty(std::uint32_t questCode) {
    const auto quest = GetQuest(questCode);
    return quest ? GetDifficulty(*quest) : 0;
}
// A non-zero bpCode wins and the difficulty column is then ignored: the result is the battlePower
// of that battle. With bpCode 0 and difficulty 30 the result is 30.
std::uint32_t QuestTableHelper::GetDifficulty(const Data& data) {
    return data.bpCode ? DatabaseAsset::GetInstance().GetBattleData(static_cast<std::uint32_t>(data.bpCode)).battlePower
                       : data.difficulty;
}

bool QuestTableHelper::HasReproductionEvents(DateTime serverTime) {
    // Only the choice by category is cached and shared between calls. The lambda captures nothing,
    // so the list cannot depend on serverTime; the expiry has to be checked outside it on each
    // call.
    static TableCache<Rows<Data>> cache;
    const auto& events = cache.Get([] {
        return AllRows(Tables().QuestTable, &Data::category,
                       static_cast<std::uint32_t>(Network::mission_protocol::enum_quest_category::reproduction));
    });
    // Dates stand in the table as one number.
    const std::uint64_t now = std::stoull(FormatText("{0:yyyyMMddHHmmss}", serverTime));
    // The digits run from year to second with fixed widths, so the larger number is the later
    // date: 5 March 2024, 07:08:09 becomes 20240305070809. The comparison is strict, so a quest
    // that expires in this very second no longer counts.
    return std::any_of(events.begin(), events.end(), [&](const auto& quest) { return quest->expiration > now; });
}

// ---- What a quest asks for

static bool IsItemCollection(std::uint32_t clearType) {
    // In these types clearParam1 is an item code. Both ClearParamName and ToAnalysisNameFunc rely
    // on this list, so a further item type belongs here as well as in the switch of
    // ClearParamCount.
    return clearType == ClearType::collection_item || clearType == ClearType::collection_item_no_use ||
           clearType == ClearType::collection_item_character_rarity ||
           clearType == ClearType::cumulative_collection_item;
}

// The count stands in a different column depending on clearType, so callers should ask here
// instead of reading a parameter themselves. An empty optional means that the type has no count
// listed here, which is not the same as a count of 0.
std::optional<std::uint64_t> QuestDataExtensions::ClearParamCount(const QuestData& data) {
    switch (data.clearType) {
        case ClearType::destory_enemy:
        case ClearType::collection_item:
        case ClearType::facility_collect:
        case ClearType::raid_result_victory:
        case ClearType::collection_item_no_use:
        case ClearType::win_area_battleid:
        case ClearType::win_region_battleid:
        case ClearType::area_party_battle:
        case ClearType::fishing_count:
        case ClearType::collection_item_character_rarity:
        case ClearType::cumulative_collection_item:
        case ClearType::norwendbattle_gamecode_clear:
        case ClearType::norwendbattle_gamecode_win:
        case ClearType::area_boss_join:
        case ClearType::area_boss_victory:
        case ClearType::join_tower_battle:
        case ClearType::join_region_battleid:
        case ClearType::join_battleid:
        case ClearType::shop_buy_subj:
            // For monsters and items the first parameter is taken by the code that ClearParamName
            // looks up, so the count is in the second. A destory_enemy quest with clearParam1 501
            // and clearParam2 10 asks for 10 of monster 501.
            return data.clearParam2;
        case ClearType::battle_count_win:
        case ClearType::get_material:
        case ClearType::shop_buy:
        case ClearType::shop_sell:
        case ClearType::equipment_reinforcement:
        case ClearType::play_colosseum:
        case ClearType::battle_penetration:
        case ClearType::story_quest_clear:
        case ClearType::battle_use_skill_count:
        case ClearType::battle_visitor:
        case ClearType::chat_use:
        case ClearType::join_raid:
        case ClearType::play_dailyboss:
        case ClearType::play_duel:
        case ClearType::win_colosseum:
        case ClearType::win_duel:
        case ClearType::equipment_product:
        case ClearType::win_colosseum_event:
        case ClearType::win_duel_event:
        case ClearType::war_entry:
        case ClearType::war_battlecount:
        case ClearType::play_duel_event:
        case ClearType::play_colosseum_event:
        case ClearType::play_weeklyboss:
        case ClearType::play_battlememories:
            // Here the first parameter is itself the count: battle_count_win with clearParam1 3
            // gives 3.
            return data.clearParam1;
        default:
            // catchup_monster_type ends up here although ClearParamName has a name for it, so a
            // name does not imply a count.
            return std::nullopt;
    }
}

std::string QuestDataExtensions::ClearParamName(const QuestData& data) {
    // OrEmpty puts an empty row in place of a missing one, so a code that the table lacks does not
    // lead to reading through null.
    if (data.clearType == ClearType::destory_enemy || data.clearType == ClearType::catchup_monster_type)
        return OrEmpty(MobTableHelper::GetBaseMobData(data.clearParam1)).name.Str();
    if (IsItemCollection(data.clearType))
        return OrEmpty(StackedItemTableHelper::GetStackItem(data.clearParam1)).name.Str();
    return "";
}

// Hands back the function itself and does not run it. The caller must test for null before the
// call, since that is the answer for each type that does not collect items.
QuestDataExtensions::TextFunction QuestDataExtensions::ToAnalysisNameFunc(const QuestData& data) {
    if (!IsItemCollection(data.clearType))
        return nullptr;
    return &TextAnalysis::StringToAnalysisItemName_AddSpace;
}

// ---- Quests that follow a scene

template <class K>
static std::optional<std::uint32_t> QuestOf(const Map<K, std::uint32_t>& table, K code) {
    // Find yields a plain number here, which could not tell a missing key from a stored 0.
    // Contains is therefore asked first, and a missing key becomes an empty optional.
    return table.Contains(code) ? std::optional(table.Find(code)) : std::nullopt;
}
// The table has two levels: dramaCode picks the inner table and dramaIndex the entry in it, so one
// drama can start different quests at different indexes.
std::optional<std::uint32_t> QuestActiveTableHelper::GetManualActiveQuestCodeFromDramaCode(std::int32_t dramaCode,
                                                                                           std::int32_t dramaIndex) {
    return QuestOf(Tables().PartialData->QuestActiveTableForDrama.Find(dramaCode), dramaIndex);
}
std::optional<std::uint32_t> QuestActiveTableHelper::GetManualActiveQuestCodeFromCutsceneCode(
    std::int32_t cutsceneCode) {
    return QuestOf(Tables().PartialData->QuestActiveTableForCutscene, cutsceneCode);
}
std::optional<std::uint32_t> QuestActiveTableHelper::GetManualActiveQuestCodeFromEventSceneCode(
    std::uint64_t eventSceneCode) {
    return QuestOf(Tables().PartialData->QuestActiveTableForEventScene, eventSceneCode);
}

// ---- Rewards

List<QuestRewardData> QuestRewardTableHelper::GetRewards(std::uint32_t rewardCode) {
    return Tables().QuestRewardTable.Find(rewardCode);
}
// Searches backwards, from an item to the code of the reward that holds it. If several rewards
// hold the item, the first in table order is returned.
std::optional<std::uint32_t> QuestRewardTableHelper::SearchStoryRewardCodeByItemCode(std::uint64_t itemCode) {
    const auto reward = FirstRow(Tables().QuestRewardTable, &QuestRewardData::itemCode, itemCode);
    return reward ? std::optional(reward->code) : std::nullopt;
}

// The result is keyed by group code, with a list of rewards under each group.
Map<std::uint32_t, List<QuestItemExtendRewardData>> QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(
    std::uint32_t itemExtendRewardCode) {
    return Tables().PartialData->QuestItemExtendRewardTable.Find(itemExtendRewardCode);
}
// Looks through all groups of the extend code, so the item's group need not be known; the first
// match is returned.
Ptr<const QuestItemExtendRewardData> QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardData(
    std::uint32_t itemExtendRewardCode, std::uint64_t itemCode) {
    return FirstRow(GetQuestItemExtendRewardDataList(itemExtendRewardCode), &Data::itemCode, itemCode);
}
List<QuestItemExtendRewardData> QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataGroup(
    std::uint32_t itemExtendRewardCode, std::uint32_t groupCode) {
    return GetQuestItemExtendRewardDataList(itemExtendRewardCode).Find(groupCode);
}

List<StoryRewardData> StoryRewardTableHelper::GetStoryRewards(std::uint32_t code) {
    return Tables().StoryRewardTable.Find(code);
}

// ---- Missions and the adventurer's guide

Ptr<const WeeklyMissionData> WeeklyMissionTableHelper::GetWeeklyMissionData(std::uint32_t category) {
    return Tables().PartialData->WeeklyMissionTable.Find(category);
}
Ptr<const WeeklyMissionQuestData> WeeklyMissionTableHelper::GetWeeklyMissionQuestData(std::uint32_t questCode) {
    return Tables().PartialData->WeeklyMissionQuestTable.Find(questCode);
}
// Goes in two steps, from the quest to its category and from there to the mission. Null comes back
// if the quest is not in the weekly table or its category has no row.
Ptr<const WeeklyMissionData> WeeklyMissionTableHelper::GetWeeklyMissionDataByQuestCode(std::uint32_t questCode) {
    const auto quest = GetWeeklyMissionQuestData(questCode);
    return quest ? GetWeeklyMissionData(quest->category) : nullptr;
}

// Gives the quest codes of a category from the lowest lowerValue to the highest. Quests 7, 8 and 9
// with the values 30, 10 and 20 come out as 8, 9, 7.
static std::vector<std::uint32_t> Ladder(std::uint32_t category) {
    auto quests = AllRows(Tables().PartialData->WeeklyMissionQuestTable, &WeeklyMissionQuestData::category, category);
    // The sort is stable so that quests with equal values keep their table order, and with it the
    // same level on every call.
    std::stable_sort(quests.begin(), quests.end(),
                     [](const auto& a, const auto& b) { return a->lowerValue < b->lowerValue; });
    std::vector<std::uint32_t> codes;
    for (const auto& quest : quests)
        codes.push_back(quest->questCode);
    return codes;
}
std::optional<std::uint32_t> WeeklyMissionTableHelper::GetCurrentLevel(std::uint32_t category,
                                                                       std::uint32_t questCode) {
    const auto ladder = Ladder(category);
    const auto found = std::find(ladder.begin(), ladder.end(), questCode);
    // A category with a single quest has no levels, and a quest from another category is not on
    // this ladder; both give an empty optional.
    if (ladder.size() < 2 || found == ladder.end())
        return std::nullopt;
    // The position counts from 0 and the level from 1: in the ladder 8, 9, 7 quest 9 is at
    // position 1 and so has level 2.
    return static_cast<std::uint32_t>(found - ladder.begin() + 1);
}
bool WeeklyMissionTableHelper::HasNextQuest(std::uint32_t category, std::uint32_t questCode) {
    const auto ladder = Ladder(category);
    // Contains must come first: it is false for an empty ladder, and back() must not be called on
    // one.
    return Contains(ladder, questCode) && questCode != ladder.back();
}

List<BeginnerMissionProgressData> BeginnerMissionProgressTableHelper::GetBeginnerMissionPregressList(
    std::uint32_t species) {
    return Tables().PartialData2->BeginnerMissionProgressTable.Find(species);
}

List<AdventurerGuideData> AdventurerGuideTableHelper::GetAdventurerGuideDataList() {
    return Tables().PartialData->AdventurerGuideTable;
}
Ptr<const AdventurerGuideData> AdventurerGuideTableHelper::GetAdventurerGuideData(std::uint64_t code) {
    return FirstRow(GetAdventurerGuideDataList(), &AdventurerGuideData::code, code);
}
// Several guide rows may name the same character, so all matches are returned, unlike the search
// by code above.
Rows<AdventurerGuideData> AdventurerGuideTableHelper::GetByBaseCharacterCode(std::uint64_t baseCharacterCode) {
    return AllRows(GetAdventurerGuideDataList(), &AdventurerGuideData::characterCode, baseCharacterCode);
}

}  // namespace Norwend::Zoz
