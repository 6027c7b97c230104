/*
 * Reads rows on dungeons, their rewards and the enigma out of the loaded master tables and keeps
 * no state of its own. Where a table is keyed by the code asked for, Find goes straight to the
 * entry; elsewhere FirstRow or AllRows compares a column. Some answers chain lookups, as from an
 * enigma to its boss's row or from a dungeon to its regulation teams. The season checks also
 * depend on the current table time, so their answers can change while the tables stay the same.
 */
#include "Dungeons.h"

#include "masterdata/CharacterData.h"
#include "masterdata/EnigmaCharacterBuffData.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/EnigmaSeasonData.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/InstanceDungeonRewardData.h"
#include "masterdata/TableTime.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Map<std::uint32_t, Ptr<const InstanceDungeonData>> InstanceDungeonTableHelper::InstanceDungeonTable() {
    return Tables().PartialData->InstanceDungeonTable;
}
Ptr<const InstanceDungeonData> InstanceDungeonTableHelper::Get(std::uint32_t code) {
    // Code 0 gives null without a lookup.
    return code ? InstanceDungeonTable().Find(code) : nullptr;
}
Rows<InstanceDungeonData> InstanceDungeonTableHelper::GetByDungeonId(std::uint32_t dungeonId) {
    // The table is keyed by code, not by dungeonId, so the rows are compared by column and one
    // dungeonId may give several.
    return AllRows(InstanceDungeonTable(), &Data::dungeonId, dungeonId);
}
Rows<RegulationTeamTableData> InstanceDungeonTableHelper::GetRegulationTeamFromInstanceDungeon(std::uint32_t code) {
    return RegulationTeamTableHelper::GetRegulationTeamData(OrEmpty(Get(code)).regulationCode);
}
Rows<InstanceDungeonRewardData> InstanceDungeonRewardTableHelper::Get(std::uint32_t code) {
    // Without the test for 0, rows whose own Code is 0 would be returned as rewards.
    return code ? AllRows(Tables().PartialData->InstanceDungeonRewardTable, &InstanceDungeonRewardData::Code, code)
                : Rows<InstanceDungeonRewardData>();
}

Map<std::uint32_t, Ptr<const EliteDungeonData>> EliteDungeonTableHelper::EliteDungeonTable() {
    return Tables().EliteDungeonTable;
}
Ptr<const EliteDungeonData> EliteDungeonTableHelper::Get(std::uint32_t code) {
    return code ? EliteDungeonTable().Find(code) : nullptr;
}

// ---- The enigma

Ptr<const EnigmaData> EnigmaTableHelper::GetEnigmaData(std::uint32_t enigmaCode) {
    return Tables().PartialData->EnigmaTable.Find(enigmaCode);
}
Rows<EnigmaData> EnigmaTableHelper::GetEnigmaDataList(const std::vector<std::uint32_t>& enigmaCodeList) {
    Rows<Data> found;
    // Unknown codes are skipped, so the result may be shorter than the input and positions need
    // not line up; a repeated code gives its row again.
    for (const std::uint32_t code : enigmaCodeList)
        if (const auto enigma = GetEnigmaData(code))
            found.push_back(enigma);
    return found;
}
Rows<EnigmaData> EnigmaTableHelper::GetEnigmaDataListMatchSeasonCode(std::uint32_t seasonCode) {
    return AllRows(Tables().PartialData->EnigmaTable, &Data::seasonCode, seasonCode);
}
Ptr<const MobData> EnigmaTableHelper::GetDisplayBossMobData(std::uint32_t enigmaCode) {
    const auto enigma = GetEnigmaData(enigmaCode);
    return enigma ? MobTableHelper::GetMobData(enigma->displayBossMobCode) : nullptr;
}

Ptr<const EnigmaSeasonData> EnigmaSeasonTableHelper::GetEnigmaSeasonData(std::uint32_t seasonCode) {
    return FirstRow(Tables().PartialData->EnigmaSeasonTable, &EnigmaSeasonData::code, seasonCode);
}
static bool IsAnySeasonAfter(DateTime EnigmaSeasonData::*start) {
    // Read once, so that the seasons are all compared with the same instant.
    const DateTime now = TableTimeNow();
    return static_cast<bool>(FirstRow(Tables().PartialData->EnigmaSeasonTable, [&](const EnigmaSeasonData& season) {
        // The start is inclusive and the end exclusive. With prepareAt 10:00, startAt 12:00 and
        // endAt 20:00, 11:00 passes for prepareAt but not for startAt, and 20:00 fails for both.
        return season.*start <= now && now < season.endAt;
    }));
}
bool EnigmaSeasonTableHelper::IsExsistInsessionSeasonData() {
    return IsAnySeasonAfter(&EnigmaSeasonData::prepareAt);
}
bool EnigmaSeasonTableHelper::IsInAttackTime() {
    return IsAnySeasonAfter(&EnigmaSeasonData::startAt);
}
std::uint32_t EnigmaSeasonTableHelper::GetLimitUseCountPerCharacter(std::uint32_t seasonCode,
                                                                    std::uint64_t characterCode) {
    constexpr std::uint32_t kCharacterTypes = 1;
    const EnigmaSeasonData& season = OrEmpty(GetEnigmaSeasonData(seasonCode));
    const std::uint64_t types = OrEmpty(CharacterTableHelper::GetCharacterData(characterCode)).typeBitFlag;
    std::uint32_t limit = season.limitUseCountPerCharacter;
    // The loop doesn't stop at a match, so the last matching rule wins. With a default of 3, a
    // rule of param 1 giving 5 and then one of param 2 giving 2, a character with types 3 matches
    // both and gets 2; with types 4 it keeps 3.
    for (const auto& rule : season.limitUseOverwriteDatas)
        if (rule.target == kCharacterTypes && rule.param & types)
            limit = rule.characterNum;
    return limit;
}

List<EnigmaBossData> EnigmaBossTableHelper::GetEnigmaBossDataList(std::uint32_t enigmaCode) {
    return Tables().PartialData->EnigmaBossTable.Find(enigmaCode);
}
List<EnigmaCharacterBuffData> EnigmaCharacterBuffTableHelper::GetEnigmaCharacterBuffDataList(std::uint32_t enigmaCode) {
    return Tables().PartialData->EnigmaCharacterBuffTable.Find(enigmaCode);
}
bool EnigmaCharacterBuffTableHelper::IsBuffTargetCharacter(std::uint32_t enigmaCode, std::uint64_t baseCharaCode) {
    // A row counts if its param equals the base code; no other column is checked.
    return static_cast<bool>(
        FirstRow(GetEnigmaCharacterBuffDataList(enigmaCode), &EnigmaCharacterBuffData::param, baseCharaCode));
}
List<EnigmaEnemyInformationData> EnigmaEnemyInformationTableHelper::GetEnigmaEnemyInformationDataList(
    std::uint32_t enigmaCode) {
    return Tables().PartialData->EnigmaEnemyInformationTable.Find(enigmaCode);
}
Ptr<const EnigmaOrderData> EnigmaOrderTableHelper::GetEnigmaOrderData(std::uint32_t code) {
    return FirstRow(Tables().PartialData->EnigmaOrderTable, &EnigmaOrderData::code, code);
}

}  // namespace Norwend::Zoz
