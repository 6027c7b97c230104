/*
 * Battle data for things that don't act as monsters or characters do: gimmicks and items share one
 * class, and ItemCode tells them apart.
 */
#pragma once
#include "world/objects/BattleObjectData.h"

namespace NorwendData {
struct GimmickCoefficientData;
}

// A thing that takes part in a battle, or an item that lies there.
class GimmickBattleData : public BattleObjectData {
public:
    using BattleObjectData::Initialize;
    void Initialize(::ObjectType type, const NorwendData::GimmickData& row,
                    const Norwend::Network::mission_protocol::battle_gimmick_struct& info);
    void Initialize(::ObjectType type, const NorwendData::GimmickData& row,
                    const Norwend::Network::mission_protocol::battle_item_struct& item);

    std::uint32_t ItemCode = 0;  // 0: a gimmick
    Ptr<const NorwendData::GimmickCoefficientData> GimmickCoefficientData;

    // Points to a row owned elsewhere: for items, the one that Fighters keeps by person.
    Ptr<const NorwendData::GimmickData> GimmickData() const override { return gimmickData_; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    // Whatever lies in a pool counts as dead, whatever health it has left.
    bool IsDead() const override { return IsInPool() || BattleObjectData::IsDead(); }

private:
    void Take(::ObjectType type, const NorwendData::GimmickData& row, float bodyRadius, float scale);
    Ptr<const NorwendData::GimmickData> gimmickData_;
};
