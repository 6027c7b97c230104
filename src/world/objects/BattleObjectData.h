#pragma once
#include "core/constants/MOTION_ID.h"
#include "engine/Event.h"
#include "engine/OrNull.h"
#include "models/OrderedMap.h"
#include "protocol/Forward.h"
#include "world/objects/BattleSkillParam.h"
#include "world/objects/NorwendObjectData.h"

namespace NorwendData {
struct GimmickData;
struct MobData;
struct SkillActionData;
}  // namespace NorwendData

// The kinds of what takes part in a battle; as bits too, for whoever asks for several.
enum class ObjectType { Player = 1, Mob, Norwend, Gimmick, NorwendParts, SpecialGimmick, Item, All = 65535 };

// What skills leave in the world. It ends by itself or with its owner.
class ISkillObject : public Tracked {
public:
    virtual ~ISkillObject() = default;
    virtual void OnVanish() = 0;
    virtual void OnDelete() = 0;
};

// An object that takes part in a party battle, or in one of cards. The classes of its kinds stand beside this one.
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
    void Reset();               // before a monster out of the pool becomes another one
    // What it shares with those of its kind, when it goes into the pool and comes out of it.
    void OnRecycleState();
    void Restart();

    virtual std::uint32_t MobCode() const { return INVALID_MOB_CODE; }
    virtual Ptr<const NorwendData::MobData> mobData() const { return nullptr; }
    virtual Ptr<const NorwendData::GimmickData> GimmickData() const { return nullptr; }
    bool MatchObjectType(std::uint32_t types) const { return (types & static_cast<std::uint32_t>(ObjectType)) != 0; }
    static bool IsEnemyTeam(const BattleObjectData& a, const BattleObjectData& b) { return a.TeamId != b.TeamId; }
    static bool IsFriendTeam(const BattleObjectData& a, const BattleObjectData& b) { return !IsEnemyTeam(a, b); }
    std::int32_t ElementAttribute() const;  // ATTRIBUTE; 0 for things
    std::uint32_t HeightType() const;
    virtual bool IsNpcPlayer() const { return false; }
    virtual bool IsSelfMob() const { return false; }
    virtual bool IsOperationPossible() const { return false; }  // it takes orders
    bool IsSpecialGimmick() const { return ObjectType == ::ObjectType::SpecialGimmick; }
    bool IsNoStamina() const;

    // ---- Whom it may aim at. A type is an enum_select_target_type; none: nobody.
    using TargetType = std::optional<std::uint32_t>;
    TargetType DefaultSkillTargetType;  // of its default skill, if that has one
    float DefaultSkillTargetRange = 0;
    bool CanTarget(OrNull<const BattleObjectData> target) const { return CanTarget(target, DefaultSkillTargetType); }
    bool CanTarget(OrNull<const BattleObjectData> target, TargetType type) const;
    int GetTargetableLayerMask() const { return GetTargetableLayerMask(DefaultSkillTargetType); }
    static int GetTargetableLayerMask(TargetType type);
    SceneObject* TargetBoneTransform();  // that bullets and hits aim at; null without one

    // ---- What it is doing
    bool IsAttackRemote() const;
    Ptr<const NorwendData::SkillData> GetSkillData() const;
    Ptr<const NorwendData::SkillActionData> GetPlayingSkillActionData() const;

    // ---- Skills, by their places: 0 is the default one, a player's others begin at 10
    using SkillList = OrderedMap<std::uint32_t, BattleSkillParam>;
    static constexpr std::uint8_t kNoSlot = 14;
    SkillList m_useSkillList;
    Event<> OnUpdateSkillList;  // all of them have been replaced
    void SetUseSkill(std::uint32_t slot, std::uint64_t id, std::uint64_t svCoolTime);
    void UpdateUseSkills(const SkillList& skills);              // with those of somebody else
    void UpdateUseSkillsMetamorphose(const SkillList& skills);  // which its own ones wait behind
    void ReturnToDefaultSkill();
    void OnRecvUpdateSkill(const Norwend::Network::mission_protocol::battle_character_skill_struct& skill);
    BattleSkillParam* GetSkill(std::uint32_t slot) { return m_useSkillList.Find(slot); }
    std::uint64_t GetSkillID(std::uint32_t slot) const;
    BattleSkillParam& GetAnotherSkill(std::uint64_t id);  // one that it uses beside its places
    std::uint8_t GetSkillSlotFromServerId(std::uint64_t skillCode) const;
    Ptr<const NorwendData::SkillData> GetSkillDataFromServerId(std::uint64_t skillCode) const;

    std::uint32_t GetSkillObjectID() { return skillObjectId_++; }
    void AddSkillObject(std::uint32_t id, ISkillObject& object) { skillObjects_[id] = object; }
    bool HasSkillObject(std::uint32_t id) const { return skillObjects_.contains(id); }
    void VanishSkillObject(std::uint32_t id);
    void RemoveSkillObject(std::uint32_t id) { skillObjects_.erase(id); }
    void RemoveAllSkillObject();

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

protected:
    void OnRemoved() override;
    // What the records of all kinds tell alike.
    void SetPerson(Ptr<const NorwendData::PersonTableData> person, float baseBodyRadius, float scale,
                   Ptr<const NorwendData::PersonTableData> costume = nullptr);
    void SetNormalSkill(std::uint64_t id, bool keepsTargetType = true);
    void TakeConditions(const Norwend::Network::mission_protocol::battle_baseinformation_struct& info);

private:
    std::int32_t nowHp_ = 0;
    OrderedMap<std::uint64_t, BattleSkillParam> m_useAnotherSkillList;
    std::uint32_t skillObjectId_ = 1;
    std::map<std::uint32_t, Ref<ISkillObject>> skillObjects_;
    Ref<SceneObject> targetBone_;
};
