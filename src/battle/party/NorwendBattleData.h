#pragma once
#include "battle/party/NorwendPartsBattleData.h"

namespace NorwendData {
struct NorwendTableData;
}

// A player's Norwend in a battle.
class NorwendBattleData : public BattleObjectData {
public:
    using BattleObjectData::Initialize;
    void Initialize(::ObjectType type, const NorwendData::NorwendTableData& row,
                    const Norwend::Network::mission_protocol::battle_norwend_struct& info);
    void SetNorwendBody(SceneObject& model) { baseNorwendModel = model; }

    Ptr<const NorwendData::NorwendTableData> norwendTableData;
    std::vector<Ref<NorwendPartsBattleData>> NorwendPartsData;
    Ref<SceneObject> baseNorwendModel;  // that has the cover
    std::uint64_t norwendCoverCode = 0;

    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    float TransparentCameraHeight() const override;
    float TransparentCameraBodyRadius() const override;
    bool IsDead() const override { return IsInPool() || BattleObjectData::IsDead(); }
};
