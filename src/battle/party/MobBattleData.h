/*
 * Battle data of a monster, which answers the base's questions from its table row and its
 * character data. Both are pointers to rows it doesn't own.
 */
#pragma once
#include "world/objects/BattleObjectData.h"

namespace NorwendData {
enum class MOB_STATUS : std::int32_t;
}

// A monster, a part of one, or one that somebody has summoned.
class MobBattleData : public BattleObjectData {
public:
    using BattleObjectData::Initialize;
    // mobData_ is set here, so until then the getters below have no row to answer from.
    void Initialize(::ObjectType type, const NorwendData::MobData& row,
                    const Norwend::Network::mission_protocol::battle_monster_struct& info);
    float CalcStatus(NorwendData::MOB_STATUS status, float rate) const;  // at its level

    std::uint32_t MobCode() const override;
    Ptr<const NorwendData::MobData> mobData() const override { return mobData_; }
    Ptr<const NorwendData::CharacterData> charaData() const override { return charaData_; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    float ColliderRadius() const override;
    // A body waiting in the pool counts as dead, so that checks of IsDead pass over it.
    bool IsDead() const override { return IsInPool() || BattleObjectData::IsDead(); }

private:
    Ptr<const NorwendData::MobData> mobData_;
    Ptr<const NorwendData::CharacterData> charaData_;  // whose body it has
};
