#pragma once
#include "engine/Event.h"
#include "protocol/Forward.h"
#include "world/objects/NorwendObjectData.h"

namespace NorwendData {
struct GimmickData;
struct MobData;
}  // namespace NorwendData

// The kinds of what takes part in a battle; as bits too, for whoever asks for several.
enum class ObjectType { Player = 1, Mob, Norwend, Gimmick, NorwendParts, SpecialGimmick, Item, All = 65535 };

// An object that takes part in a party battle, or in one of cards.
class BattleObjectData : public NorwendObjectData {
public:
    static constexpr std::uint32_t INVALID_MOB_CODE = 0;

    std::int32_t MaxHp = 0;
    Event<> OnChangeHP;  // also when it stays the same
    std::int32_t NowHp() const { return nowHp_; }
    void SetNowHp(std::int32_t hp);
    std::int32_t PercentageHP() const;  // rounded up: who lives has one at least
    std::uint32_t Level = 0;
    std::int32_t Attribute = 0;
    float Attack = 0, MagicAttack = 0, Defense = 0, MagicDefense = 0;
    std::uint32_t Stamina = 0;
    float Weight = 0;

    ::ObjectType ObjectType{};
    std::uint32_t TeamId = 0;
    std::uint32_t PlayerID = 0;  // whose it is; 0 for monsters and things
    bool IsBone = false;         // part of a monster that nobody aims at
    Ref<BattleObjectData> Target;
    std::uint32_t TargetId = 0;  // that the player's order names
    bool IsActiveTarget = false, CanSetTarget = false;

    using NorwendObjectData::Initialize;
    void Initialize(const Norwend::Network::mission_protocol::battle_baseinformation_struct& info);
    virtual void OnUpdate() {}  // once a frame

    virtual std::uint32_t MobCode() const { return INVALID_MOB_CODE; }
    virtual Ptr<const NorwendData::MobData> mobData() const { return nullptr; }
    virtual Ptr<const NorwendData::GimmickData> GimmickData() const { return nullptr; }
    bool MatchObjectType(std::uint32_t types) const { return (types & static_cast<std::uint32_t>(ObjectType)) != 0; }
    static bool IsEnemyTeam(const BattleObjectData& a, const BattleObjectData& b) { return a.TeamId != b.TeamId; }

    Norwend::GameTime NowTime() const override { return Norwend::GameTime::BattleNow(); }
    float ActualMoveSpeed() const override;
    bool IsBattleData() const override { return true; }
    bool IsSelf() const override;
    bool IsPlayer() const override { return PlayerID != 0 && !IsNorwend(); }
    bool IsMob() const override { return MobCode() != INVALID_MOB_CODE; }
    bool IsGimmick() const override {
        return ObjectType == ::ObjectType::Gimmick || ObjectType == ::ObjectType::SpecialGimmick;
    }
    bool IsNorwend() const override { return ObjectType == ::ObjectType::Norwend; }
    bool IsNorwendParts() const override { return ObjectType == ::ObjectType::NorwendParts; }
    bool IsEnemy() const override;
    bool IsFriendPlayer() const override { return IsPlayer() && !IsSelf(); }
    std::vector<MOTION_ID> GetAllMotionIds() const override;
    void OnResetModel(Ref<MotionController> motionCtrl) override;
    void SetPlayerLayer() override;
    void SetMobLayer() override { SetPlayerLayer(); }

    // Flying and the like have a gait of their own.
    void SwitchSpecialActionId(bool isSpecial) override;

private:
    std::int32_t nowHp_ = 0;
};

// A player's character, or what it has summoned.
class PlayerBattleData : public BattleObjectData {
public:
    Ptr<const NorwendData::CharacterData> CharacterData;
    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
};
