/*
 * Fills a monster's battle data from its table row and the server's record, and works out its
 * attack and defense for its level. Bodies from the pool pass through the same Initialize again,
 * so it sets these values anew each time.
 */
#include "MobBattleData.h"

#include "characters/looks/CharacterModelData.h"
#include "engine/ComponentType.h"
#include "masterdata/MOB_STATUS.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/battle_monster_struct.h"

COMPONENT(MobBattleData);

using namespace Norwend::Zoz;
using NorwendData::MOB_STATUS;

void MobBattleData::Initialize(::ObjectType type, const NorwendData::MobData& row,
                               const Norwend::Network::mission_protocol::battle_monster_struct& info) {
    const auto& base = info.baseinformation;
    Initialize(base);
    mobData_ = &row;
    Name = row.name.Str();
    Level = base.level;
    ObjectType = type;
    MoveSpeed = row.moveSpeed;
    TeamId = base.teamid;
    PlayerID = 0;
    IsBone = row.mobType == NorwendData::MOB_TYPE::BONE;
    SetPerson(row.personData, row.bodyRadius, base.scale);
    const CharacterModelCode body{OrEmpty(row.personData).defaultAllModel};
    // The body's variation counts from one less than the rarity asked for here: variation 0 looks
    // up rarity 1.
    charaData_ = CharacterTableHelper::GetBaseCharacterDataByRarity(row.baseCharacterCode,
                                                                    static_cast<std::int32_t>(body.Variation()) + 1);
    // CalcStatus reads mobData_ and Level, so both have to be set above.
    Attack = CalcStatus(MOB_STATUS::ATK, 1);
    Defense = CalcStatus(MOB_STATUS::DEF, 1);
    MagicAttack = CalcStatus(MOB_STATUS::MATK, 1);
    MagicDefense = CalcStatus(MOB_STATUS::MDEF, 1);
    for (std::size_t i = 0; i < row.skilSlot.size(); ++i)
        SetUseSkill(static_cast<std::uint32_t>(i), row.skilSlot[i].id, 0);
    TakeConditions(base);
}

float MobBattleData::CalcStatus(MOB_STATUS status, float rate) const {
    const auto index = static_cast<std::size_t>(status);
    const auto& row = OrEmpty(mobData_);
    if (index >= row.status.size())
        return 0;
    // Bounds the loop below, whose length would otherwise be whatever level was told.
    constexpr std::uint32_t kHighestLevel = 10'000;  // of a number from outside
    float growth = 1;
    if (index < row.buildUpStatus.size())
        for (std::uint32_t level = 1; level < std::min(Level, kHighestLevel); ++level)
            growth *= row.buildUpStatus[index];
    return static_cast<float>(row.status[index]) * rate * growth;
}

std::uint32_t MobBattleData::MobCode() const {
    return mobData_ ? mobData_->code : INVALID_MOB_CODE;
}
Ptr<const NorwendData::PersonTableData> MobBattleData::PersonData() const {
    return OrEmpty(mobData_).personData;
}
float MobBattleData::ColliderRadius() const {
    return OrEmpty(mobData_).colliderRadius;
}
