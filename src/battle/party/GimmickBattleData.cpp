/*
 * Fills the battle data of a gimmick or an item from its table row and the server's record. Both
 * ways run the base's Initialize first and then Take, which sets what the two have in common.
 */
#include "GimmickBattleData.h"

#include "engine/ComponentType.h"
#include "masterdata/GimmickData.h"
#include "masterdata/lookups/Battles.h"
#include "protocol/battle_gimmick_struct.h"
#include "protocol/battle_item_struct.h"

COMPONENT(GimmickBattleData);

using namespace Norwend::Network::mission_protocol;

// Keeps the address of the row, which therefore has to outlive this object.
void GimmickBattleData::Take(::ObjectType type, const NorwendData::GimmickData& row, float bodyRadius, float scale) {
    gimmickData_ = &row;
    ObjectType = type;
    Level = 1;
    SetPerson(row.personData, bodyRadius, scale);
}

void GimmickBattleData::Initialize(::ObjectType type, const NorwendData::GimmickData& row,
                                   const battle_gimmick_struct& info) {
    Initialize(info.baseinformation);
    ItemCode = 0;
    Name = row.name.Str();
    TeamId = info.baseinformation.teamid;
    Take(type, row, row.bodyRadius, info.baseinformation.scale);
    GimmickCoefficientData =
        Norwend::Zoz::GimmickTableHelper::GetGimmickCoefficientData(row.mobCoefficientTableCode, 1);
    TakeConditions(info.baseinformation);
}

void GimmickBattleData::Initialize(::ObjectType type, const NorwendData::GimmickData& row,
                                   const battle_item_struct& item) {
    // An item's record has no base information, so one is made up with 1 health, and the base's
    // Initialize can serve items too.
    battle_baseinformation_struct base;
    base.battleobjectid = item.battleobjectid;
    base.name = "item";
    base.hp = base.maxhp = 1;
    Initialize(base);
    ItemCode = item.code;
    TeamId = 0;
    GimmickCoefficientData = nullptr;
    Take(type, row, 0, 1);
}

// OrEmpty allows the question before Take has set a row.
Ptr<const NorwendData::PersonTableData> GimmickBattleData::PersonData() const {
    return OrEmpty(gimmickData_).personData;
}
