#pragma once
#include <array>

#include "core/constants/MOTION_ID.h"
#include "world/objects/BattleObjectData.h"

class NorwendBattleFieldPartsController;
namespace Norwend::Models {
class NorwendBattleFieldPartInfo;
}
namespace NorwendData {
struct NorwendBattleAICharacterData;
struct NorwendBattleAIMobSetData;
struct NorwendBattleRoleData;
struct NorwendBattleSkillData;
struct NorwendTableData;
}  // namespace NorwendData

// Somebody who hovers: how fast he rises, how high, and from how far below he begins to slow down.
struct NorwendBattleFloatingCharacterInfo {
    float MaxFloatingSpeed = 0, MaxFloatingHeight = 0, MaxHeightDifference = 0;
};

// What the battle between Norwends knows of whoever takes part in it: players' Norwends, and what the computer drives.
class NorwendBattleBattleData : public BattleObjectData {
public:
    using BaseRecord = Norwend::Network::mission_protocol::norwendbattle_baseinformation_struct;
    using Skill = Ptr<const NorwendData::NorwendBattleSkillData>;

    NorwendBattleBattleData();
    ~NorwendBattleBattleData() override;
    using BattleObjectData::Initialize;
    void InitializeAsFieldPlayerNorwend(const NorwendData::NorwendTableData& body,
                                        Ptr<const NorwendData::NorwendBattleRoleData> role,
                                        const Norwend::Network::mission_protocol::norwendbattle_norwend_struct& info,
                                        const Norwend::Network::mission_protocol::norwendbattle_player_struct& player);
    void InitializeAsFieldAINorwend(const NorwendData::NorwendTableData& body,
                                    Ptr<const NorwendData::NorwendBattleRoleData> role, const BaseRecord& info,
                                    const NorwendData::NorwendBattleAICharacterData& ai);
    void InitializeAINorwendCoreInfo(const BaseRecord& info);  // also for the next one that has this body
    void InitializeAsFieldAIMob(const NorwendData::MobData& row, const BaseRecord& info,
                                const NorwendData::NorwendBattleAICharacterData& ai,
                                const NorwendData::NorwendBattleAIMobSetData& set);
    void InitializeAIMobCoreInfo(const BaseRecord& info);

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
    float SpeedBuffRate = 1;  // of its conditions
    float Acceleration() const { return acceleration * SpeedBuffRate; }
    float MaxSpeed() const { return maxSpeed * SpeedBuffRate; }
    std::vector<MOTION_ID> GetAllMotionIds() const override;

    // ---- Its size
    void ChangeModelColliderInfo(const NorwendData::NorwendBattleAICharacterData& becomes);
    void UpdateModelColliderInfo(const NorwendData::MobData& row);
    float ColliderRadius() const override { return colliderRadius_; }
    float NorwendBattleRealColliderRadius() const { return colliderRadius_ * ModelScale; }
    float NorwendBattleRealColliderHeight() const { return ColliderHeight * ModelScale; }
    Vector3 NorwendBattleRealColliderWorldCenter() const;
    Vector3 GetMobFrontFirePos() const;  // monsters have no muzzle
    static constexpr Vector3 visable_check_world_offset{0, 1.5f, 0};
    Vector3 Chest() const { return GetObject().Position() + visable_check_world_offset; }  // what others see and aim at
    // As this client sees it: its own, its friends and its enemies are on layers of their own.
    void SetSideLayer();

    // ---- What it fights with. Any skill may be missing.
    std::array<Skill, 3> SkillDataDict;       // main, sub and top weapon
    Skill ActionSkill;                        // of its role
    std::vector<std::uint64_t> SvSkillCodes;  // that only the server asks for
    std::uint32_t MaxEnergy = 0;              // of a monster, for its skills
    float EneryRecoverSpeed = 0;
    using PartInfos = std::vector<Shared<Norwend::Models::NorwendBattleFieldPartInfo>>;
    std::unique_ptr<NorwendBattleFieldPartsController> FieldPartsController;  // null until its parts are there
    Routine CreateNorwendParts(PartInfos parts);  // in place of those that it has, with their skills

    // ---- Where it is on the screen, worked out by the manager
    float DistanceToSelfCamera = 0;
    float CenterViewPortDistanceSqr = 0;  // from where the player aims
    Vector3 FieldViewPos;                 // of its label: parts of the screen, and how far away
    Vector3 UIViewPos;                    // from the middle
    bool IsInViewSide = false, IsBehindTheCover = false;
    bool IsHideBySystem = true;  // until the round begins
    bool IsInViewCenterArea() const { return CenterViewPortDistanceSqr <= 0.015f; }
    bool IsBehindCamera() const { return FieldViewPos.z < 0; }
    bool IsUIVisable() const { return IsInViewSide && !IsBehindTheCover; }
    float ShowOneTimeInMapTimeLeft = 0;  // seconds for which maps show who has fired

private:
    void Begin(const BaseRecord& info, ::ObjectType type);
    void TakeNorwendBody(const NorwendData::NorwendTableData& body, Ptr<const NorwendData::NorwendBattleRoleData> role);
    void LoadSkills(const PartInfos& parts);
    void SetCapsule(float least);

    float colliderRadius_ = 0;
    float speedOfParts_ = 0;  // that its parts have added
};
