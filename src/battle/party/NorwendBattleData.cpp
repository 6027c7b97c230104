/*
 * Fills a norwend's battle data from its table row, the server's record and the row for its level,
 * and gives the camera its measures at the size it has in battle.
 */
#include "NorwendBattleData.h"

#include "engine/ComponentType.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "protocol/battle_norwend_struct.h"

COMPONENT(NorwendBattleData);

void NorwendBattleData::Initialize(::ObjectType type, const NorwendData::NorwendTableData& row,
                                   const Norwend::Network::mission_protocol::battle_norwend_struct& info) {
    // The base comes first, so that the values below are set over what it leaves.
    Initialize(info.baseinformation);
    norwendTableData = &row;
    Name = row.name.Str();
    ObjectType = type;
    TeamId = info.baseinformation.teamid;
    SetPerson(row.personData, row.radiusPhysique, info.baseinformation.scale);
    Level = info.level;
    // Servers tell its experience by that name.
    const auto level = Norwend::Zoz::DatabaseAsset::GetInstance().GetNorwendLevelData(info.level);
    // OrEmpty stands in for a level that has no row, so an unknown level doesn't end in a null
    // access.
    MoveSpeed = OrEmpty(level).moveSpeed;
    SetNormalSkill(OrEmpty(level).normalSkill1, false);
}

Ptr<const NorwendData::PersonTableData> NorwendBattleData::PersonData() const {
    return OrEmpty(norwendTableData).personData;
}
float NorwendBattleData::TransparentCameraHeight() const {
    // The table holds the height at scale 1: 2 in the row at a scale of 1.5 gives 3.
    return OrEmpty(norwendTableData).transparentHeight * SvModelScale;
}
float NorwendBattleData::TransparentCameraBodyRadius() const {
    return OrEmpty(norwendTableData).transparentRadiusPhysique * SvModelScale;
}
