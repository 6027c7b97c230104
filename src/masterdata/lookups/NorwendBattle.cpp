/*
 * Reads the battle tables, nearly all of them from one partial database reached through Battle().
 * Codes that are table keys go to Find; other fields are matched by a scan that takes the first
 * hit or gathers the hits. GetAchievementRewardData narrows the list from
 * GetAchievementRewardDataList, while GetLevelData and GetNextLevelData split the level table at
 * the given experience. Nothing is cached or changed here, so each call reads the tables as they
 * are at that moment.
 */
#include "NorwendBattle.h"

#include "masterdata/KVBAchievementData.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/KVBGameRankRewardData.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleAssistantData.h"
#include "masterdata/NorwendBattleDropItemData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattlePlayerLevelData.h"
#include "masterdata/NorwendBattleTopMenuData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NsrwendBattleNextProcessType.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// The pointer is followed without a test, so the battle data has to be loaded before a lookup goes
// through here. Returning a reference avoids a copy of the whole set of tables.
static const NorwendDataBasePartialKVB& Battle() {
    return *Tables().PartialDataKVB;
}

Ptr<const NorwendBattleRoleData> NorwendBattleTableHelper::GetNorwendBattleRoleData(std::uint64_t baseModelId) {
    return Battle().NorwendBattleRoleTable.Find(baseModelId);
}
Ptr<const NorwendBattlePartsData> NorwendBattleTableHelper::GetNorwendBattlePartData(std::uint64_t norwendPartCode) {
    return Battle().NorwendBattlePartsTable.Find(norwendPartCode);
}
Ptr<const NorwendBattleSkillData> NorwendBattleTableHelper::GetNorwendBattleSkillData(std::uint64_t code) {
    return Battle().NorwendBattleSkilltable.Find(code);
}
Ptr<const NorwendBattleBodyData> NorwendBattleTableHelper::GetNorwendBattleBodyData(std::uint64_t code) {
    return Battle().NorwendBattleBodyTable.Find(code);
}
Ptr<const NorwendBattleCoverData> NorwendBattleTableHelper::GetNorwendBattleCoverData(std::uint64_t code) {
    return Battle().NorwendBattleCoverTable.Find(code);
}
Ptr<const NorwendBattleGameData> NorwendBattleTableHelper::GetNorwendBattleGameData(std::uint32_t code) {
    return Battle().NorwendBattleGameTable.Find(code);
}
Rows<NorwendBattleGameData> NorwendBattleTableHelper::GetNorwendBattleGameDataListByType(NorwendBattleGameType type) {
    // A game is listed when its type matches and joinPermission is not set; both tests must hold.
    return AllRows(Battle().NorwendBattleGameTable,
                   [&](const NorwendBattleGameData& game) { return game.gameType == type && !game.joinPermission; });
}

// ---- Driven by the computer

Ptr<const NorwendBattleAICharacterData> NorwendBattleTableHelper::GetAICharacterData(std::uint64_t code) {
    // The key is cut to 32 bits, so 4294967301 is looked up as 5. Two codes that differ only in
    // their upper half find the same row.
    return Battle().NorwendBattleAICharacterTable.Find(static_cast<std::uint32_t>(code));
}
Ptr<const NorwendBattleAINorwendSetData> NorwendBattleTableHelper::GetAINorwendSetData(std::uint64_t code) {
    return Battle().NorwendBattleAINorwendSetTable.Find(static_cast<std::uint32_t>(code));
}
Ptr<const NorwendBattleAIMobSetData> NorwendBattleTableHelper::GetAIMobSetData(std::uint64_t code) {
    return Battle().NorwendBattleAIMobSetTable.Find(static_cast<std::uint32_t>(code));
}
Ptr<const NorwendBattleAICharacterData> NorwendBattleTableHelper::GetAICharacterStateData(
    const NorwendBattleAICharacterData& chara, std::uint32_t state) {
    // The states of a character are separate rows joined by baseCode. Given a row with baseCode 70
    // in state 1, asking for state 2 finds the row with baseCode 70 and stateCode 2, or null if
    // there is none.
    return FirstRow(Battle().NorwendBattleAICharacterTable, [&](const NorwendBattleAICharacterData& row) {
        return row.baseCode == chara.baseCode && row.stateCode == state;
    });
}

// ---- Levels, awards, conditions

// The last level before the first one that is out of reach; the order of the table decides.
Ptr<const NorwendBattlePlayerLevelData> NorwendBattleTableHelper::GetLevelData(std::uint64_t exp) {
    // The row with key 1 is the starting value, so experience below the first threshold still
    // gives that level.
    Ptr<const NorwendBattlePlayerLevelData> reached = Battle().NorwendBattlePlayerLevelTable.Find(1);
    for (const auto& level : AllRows(Battle().NorwendBattlePlayerLevelTable)) {
        // A threshold that is met exactly counts as reached. With 0, 100 and 300, experience 150
        // passes 0 and 100 and stops at 300, which gives the row for 100. Rows after the stop are
        // not looked at, so expNeed has to rise from row to row.
        if (level->expNeed > exp)
            break;
        reached = level;
    }
    return reached;
}
Ptr<const NorwendBattlePlayerLevelData> NorwendBattleTableHelper::GetNextLevelData(std::uint64_t exp) {
    // Uses the same test as the break in GetLevelData, so in a rising table the two rows are
    // neighbours: experience 150 gives the row for 300 here. From 300 on no threshold is left and
    // the result is null.
    return FirstRow(Battle().NorwendBattlePlayerLevelTable,
                    [&](const NorwendBattlePlayerLevelData& level) { return level.expNeed > exp; });
}
Ptr<const NorwendBattleAwardData> NorwendBattleTableHelper::GetAwardData(std::uint32_t code) {
    return Battle().NorwendBattleAwardTable.Find(code);
}
Ptr<const NorwendBattleBadgeData> NorwendBattleTableHelper::GetBadgeData(std::uint64_t code) {
    return Battle().NorwendBattleBadgeTable.Find(code);
}
Ptr<const NorwendBattleConditionData> NorwendBattleTableHelper::GetConditionData(std::uint64_t code) {
    return Battle().NorwendBattleConditiontable.Find(code);
}
Ptr<const KVBConditionEffectData> NorwendBattleTableHelper::GetConditionEffectData(std::uint64_t code) {
    return Battle().KVBConditionEffectTable.Find(code);
}
Ptr<const NorwendBattleConditionFxData> NorwendBattleTableHelper::GetConditionFxData(std::uint32_t type) {
    return Battle().NorwendBattleConditionFxTable.Find(type);
}
Ptr<const KVBConquestSettingData> NorwendBattleTableHelper::GetConquestSettingData(std::uint64_t code) {
    // These settings are kept in PartialData2 and not with the other battle tables, so Battle()
    // doesn't reach them.
    return Tables().PartialData2->KVBConquestSettingTable.Find(code);
}

// ---- Achievements and rewards

Ptr<const KVBAchievementData> NorwendBattleTableHelper::GetAchievementData(std::uint64_t code) {
    // Compares the field in each row instead of using Find, so the answer doesn't depend on the
    // key of the table.
    return FirstRow(Battle().KVBAchievementTable, &KVBAchievementData::code, code);
}
Ptr<const KVBAchievementData> NorwendBattleTableHelper::GetAchievementDataByBasecode(std::uint64_t baseCode) {
    // Where achievements share a base code, the first in the table stands for them.
    return FirstRow(Battle().KVBAchievementTable, &KVBAchievementData::baseCode, baseCode);
}
List<KVBAchievementRewardData> NorwendBattleTableHelper::GetAchievementRewardDataList(std::uint64_t baseCode) {
    return Battle().KVBAchievementRewardTable.Find(baseCode);
}
Ptr<const KVBAchievementRewardData> NorwendBattleTableHelper::GetAchievementRewardData(std::uint64_t baseCode,
                                                                                       std::uint64_t clearValue) {
    // The clear value must match exactly: with rewards at 10 and 20, asking for 15 gives null and
    // not the reward for 10. Pass a value that a reward row holds, not a running count.
    return FirstRow(GetAchievementRewardDataList(baseCode), &KVBAchievementRewardData::clearValue, clearValue);
}
Ptr<const NorwendBattleGameRewardData> NorwendBattleTableHelper::GetNormalRewardData(std::uint32_t rewardCode) {
    return Battle().NorwendBattleGameRewardTable.Find(rewardCode);
}
Rows<KVBGameRankRewardData> NorwendBattleTableHelper::GetRankRewardDataList(std::uint32_t gamecode) {
    // A game code can have several rank rows, so they are gathered by a scan, whereas
    // GetNormalRewardData finds a single row by its key.
    return AllRows(Battle().KVBGameRankRewardTable, &KVBGameRankRewardData::code, gamecode);
}

// ---- Assistants, drop items, the top menu

Map<std::uint32_t, Ptr<const NorwendBattleAssistantData>>
NorwendBattleAssistantTableHelper::NorwendBattleAssistantTable() {
    return Battle().NorwendBattleAssistantTable;
}
Ptr<const NorwendBattleAssistantData> NorwendBattleAssistantTableHelper::GetNorwendBattleAssistantData(
    std::int32_t code) {
    // The code arrives signed but the keys are unsigned. A negative code wraps, so -1 is looked up
    // as 4294967295.
    return Battle().NorwendBattleAssistantTable.Find(static_cast<std::uint32_t>(code));
}

List<NorwendBattleDropItemData> NorwendBattleDropItemTableHelper::NorwendBattleDropItemTable() {
    return Battle().NorwendBattleDropItemTable;
}
Ptr<const NorwendBattleDropItemData> NorwendBattleDropItemTableHelper::GetNorwendBattleDropItemData(
    std::uint64_t code) {
    // The table is a plain list without keys, so it is searched from the front and the first match
    // wins.
    return FirstRow(NorwendBattleDropItemTable(), &Data::code, code);
}

List<NorwendBattleTopMenuData> NorwendBattleTopMenuTableHelper::NorwendBattleTopMenuTable() {
    return Battle().NorwendBattleTopMenuTable;
}
Ptr<const NorwendBattleTopMenuData> NorwendBattleTopMenuTableHelper::GetTopMenuData(std::uint32_t code) {
    return FirstRow(NorwendBattleTopMenuTable(), &Data::code, code);
}
Ptr<const NorwendBattleTopMenuData> NorwendBattleTopMenuTableHelper::GetTopMenuData(NsrwendBattleNextProcessType type) {
    // Entries that share a process type are told apart by their place in the list alone, as the
    // first one is taken. Reordering the list can therefore change the result.
    return FirstRow(NorwendBattleTopMenuTable(), &Data::nextProcessType, type);
}

}  // namespace Norwend::Zoz
