#pragma once
#include "battle/party/BattleObjectData.h"

namespace NorwendData {
struct NorwendBattleAICharacterData;
struct NorwendBattleRoleData;
struct NorwendTableData;
}  // namespace NorwendData

// Somebody who hovers: how fast he rises, how high, and from how far below he begins to slow down.
struct NorwendBattleFloatingCharacterInfo {
    float MaxFloatingSpeed = 0, MaxFloatingHeight = 0, MaxHeightDifference = 0;
};

// Whoever takes part in the battle between Norwends: players' Norwends, and what the computer drives.
class NorwendBattleBattleData : public BattleObjectData {
public:
    NorwendBattleBattleData();
    using BattleObjectData::Initialize;
    void InitializeAsFieldPlayerNorwend(const NorwendData::NorwendTableData& body,
                                        Ptr<const NorwendData::NorwendBattleRoleData> role,
                                        const Norwend::Network::mission_protocol::norwendbattle_norwend_struct& info,
                                        const Norwend::Network::mission_protocol::norwendbattle_player_struct& player);

    // ---- Who it is
    Ptr<const NorwendData::NorwendTableData> norwendTableData;    // of a Norwend
    Ptr<const NorwendData::NorwendBattleRoleData> RoleData;       // the same
    Ptr<const NorwendData::MobData> MobRow, CurrentStateMobData;  // of a monster, and of what it has become
    std::uint32_t AttributeType = 0;                              // enum_norwendbattle_attribute_type
    Func<bool> IsCharacterDead;                                   // answered by whoever moves it
    bool IsBoss() const;
    bool IsObj() const;
    Ptr<const NorwendData::MobData> mobData() const override { return MobRow; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    bool IsDead() const override { return !IsCharacterDead || IsCharacterDead(); }
    bool IsMob() const override { return static_cast<bool>(MobRow); }
    bool IsEnemy() const override;
    bool IsSelf() const override;

    // ---- How it moves
    MOTION_ID IdleMotionId;
    std::optional<NorwendBattleFloatingCharacterInfo> FloatingInfo;
    bool IsFloatingCharacter() const { return FloatingInfo.has_value(); }
    float acceleration = 0, maxSpeed = 0, JumpSpeed = 0;
    float SpeedBuffRate = 1;
    float Acceleration() const { return acceleration * SpeedBuffRate; }
    float MaxSpeed() const { return maxSpeed * SpeedBuffRate; }
    std::vector<MOTION_ID> GetAllMotionIds() const override;

    // ---- Its size
    void ChangeModelColliderInfo(const NorwendData::NorwendBattleAICharacterData& becomes);
    void UpdateModelColliderInfo(const NorwendData::MobData& row);
    float ColliderRadius() const override { return colliderRadius_; }

private:
    float colliderRadius_ = 0;
};
