/*
 * Finds battles, enemy waves, monsters, gimmicks, barriers and team regulations in the master
 * data. Where a table is keyed by the value asked for, its Find is used; other searches run
 * through the rows and take the first match or all of them. Some lookups are chained, such as from
 * a battle to its regulation and on to the rows of that regulation.
 */
#include "Battles.h"

#include "masterdata/BarrierData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/BattlefieldConditionData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RegulationTeamIconData.h"
#include "masterdata/RegulationTeamTableData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const BattleTableData> BattleTableHelper::GetBattleTableData(std::uint32_t battleId) {
    return Tables().BattleTable.Find(battleId);
}

Rows<BattleWaveTableData> BattleWaveTableHelper::GetBattleWaveDataEnemyList(std::uint64_t groupId) {
    constexpr std::uint32_t kNotAnEnemy = 2;
    // The group's rows are filtered, not the whole table, and keep their order.
    return AllRows(Tables().PartialData->BattleWaveDataTable.Find(groupId),
                   [](const Data& row) { return row.attribute != kNotAnEnemy; });
}
Ptr<const BattleWaveTableData> BattleWaveTableHelper::GetBattleWaveDataEnemy(
    const std::vector<std::uint64_t>& groupIdList, std::uint32_t code) {
    // Groups are searched in the order given, so if a code occurs in several of them, the earliest
    // group decides. An empty list gives null.
    for (const std::uint64_t group : groupIdList)
        for (const auto& enemy : GetBattleWaveDataEnemyList(group))
            if (enemy->code == code)
                return enemy;
    return nullptr;
}

Ptr<const MobData> MobTableHelper::GetMobData(std::uint32_t id) {
    return Tables().MobTable.Find(id);
}
Ptr<const MobData> MobTableHelper::GetBaseMobData(std::uint64_t baseCharacterCode) {
    // The table is keyed by the monster's id, so this goes through the rows; if several share a
    // base character, the first one is returned.
    return FirstRow(Tables().MobTable, &MobData::baseCharacterCode, baseCharacterCode);
}
Map<std::int32_t, Ptr<const MobCoefficientData>> MobCoefficientTableHelper::GetCoefficient(std::int32_t code) {
    return Tables().MobCoefficientTable.Find(code);
}
Ptr<const MobCoefficientData> MobCoefficientTableHelper::GetCoefficient(std::int32_t code, std::int32_t level) {
    // Two steps: the code selects a map of levels, and the level a row in it. There is no fallback
    // to a neighboring level.
    return GetCoefficient(code).Find(level);
}

Ptr<const GimmickData> GimmickTableHelper::GetGimmickData(std::uint64_t code) {
    return Tables().GimmickTable.Find(code);
}
Ptr<const GimmickCoefficientData> GimmickTableHelper::GetGimmickCoefficientData(std::uint64_t code,
                                                                                std::int32_t level) {
    // This table is keyed by 32-bit codes, unlike GimmickTable, which is searched with the full 64
    // bits. Codes must fit into 32 bits for both to mean the same gimmick.
    return Tables().GimmickCoefficientTable.Find(static_cast<std::int32_t>(code)).Find(level);
}

Map<std::uint32_t, Ptr<const BarrierData>> BarrierTableHelper::BarrierTable() {
    return Tables().BarrierTable;
}
// The attribute is a field of the row and not the key, so the first barrier with it is taken.
Ptr<const BarrierData> BarrierTableHelper::Get(std::uint32_t attribute) {
    return FirstRow(BarrierTable(), &BarrierData::attribute, attribute);
}
Ptr<const BattlefieldConditionData> BattleFieldConditionTableHelper::GetBattlefieldConditionData(std::uint32_t code) {
    return FirstRow(Tables().PartialData->BattlefieldConditionTable, &BattlefieldConditionData::code, code);
}
Ptr<const BattleItemData> BattleItemTableHelper::GetBattleItemData(std::uint32_t itemcode) {
    // Battle items are in the second set of tables, not in the one the other lookups here use.
    return Tables2().BattleItemTable.Find(itemcode);
}

// ---- Formations and regulations

Ptr<const RecommendFormationDeckData> RecommendFormationTableHelper::GetRecommendFormationDeckData(std::uint32_t code) {
    return Tables().PartialData->RecommendFormationDeckTable.Find(code);
}
List<RecommendFormationSlotData> RecommendFormationTableHelper::GetRecommendFormationSlotList(std::uint32_t deckCode) {
    return Tables().PartialData->RecommendFormationSlotTable.Find(deckCode);
}

Rows<RegulationTeamTableData> RegulationTeamTableHelper::GetRegulationTeamData(std::uint64_t regulationId) {
    // Zero stands for no regulation and gives no rows; without the check, rows whose own
    // regulationId is zero would match.
    return regulationId ? AllRows(Tables().RegulationTeamTable, &RegulationTeamTableData::regulationId, regulationId)
                        : Rows<RegulationTeamTableData>();
}
Rows<RegulationTeamTableData> RegulationTeamTableHelper::GetRegulationTeamFromBattle(std::uint32_t battleCode) {
    // An unknown battle is read as an empty record, whose regulationCode then goes through the
    // same check for zero.
    return battleCode ? GetRegulationTeamData(OrEmpty(BattleTableHelper::GetBattleTableData(battleCode)).regulationCode)
                      : Rows<RegulationTeamTableData>();
}

List<RegulationTeamIconData> RegulationTeamIconTableHelper::GetRegulationTeamIconList(std::uint32_t category) {
    return Tables().PartialData->RegulationTeamIconTable.Find(category);
}
const RegulationTeamIconData& RegulationTeamIconTableHelper::GetRegulationTeamIcon(std::uint32_t category,
                                                                                   std::uint64_t value) {
    // The reference outlives the list and the pointer it was found through, so it relies on the
    // rows staying in the loaded tables.
    return OrEmpty(FirstRow(GetRegulationTeamIconList(category), &Data::value, value));
}

}  // namespace Norwend::Zoz
