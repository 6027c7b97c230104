#pragma once
#include "core/GameTime.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "world/objects/FlagControl.h"
#include "world/objects/HitGroundInfo.h"
#include "world/objects/ObjectKind.h"

namespace NorwendData {
struct CharacterData;
struct IconData;
struct PersonTableData;
}  // namespace NorwendData
namespace Norwend::Zoz {
class CharaMaterialChanger;
class MoveLineEffectController;
class RangeSwitchModelControlBase;
}  // namespace Norwend::Zoz
enum class MOTION_ID : std::int32_t;
class ActionController;
class BarrierController;
class BattleTransmissionObjectController;
class CharacterAttentionController;
class CharacterBaseModelSetting;
class CharacterController;
class CharacterFaceController;
class CharacterFootController;
class CharacterMaterialColorController;
class CharacterModelSwitchController;
class CharacterWaterSurfaceController;
class ConditionController;
class EffectRootController;
class EffectTransformController;
class EquipmentEffectController;
class MobPartObjectController;
class ModelZodoEffectController;
class MotionController;
class ObjectStateController;
class RemoteObjectController;
class WeaponController;

// What the game knows of an object of the world that looks like a character, and the way to all that stands beside it.
// Each kind of object has a class of its own; every controller may be missing.
class NorwendObjectData : public NorwendBehaviour {
public:
    static constexpr float FallGravity = 0.49f, FallVelocityLimit = 5;
    enum ImmobilizedCause { ImmobilizedByCondition = 1, ImmobilizedByDeath = 2 };

    // Gives an object the data, controllers and states of its kind (schema/objects.txt), each once:
    //
    //     auto& data = SetupObjectComponent<MobFieldData>(object, ObjectKind::FieldMob);
    template <class Data = NorwendObjectData>
    static Data& SetupObjectComponent(SceneObject& object, ObjectKind kind) {
        return dynamic_cast<Data&>(AddComponents(object, kind));
    }
    void FindControllers();  // takes up those that have been added beside it since

    NorwendObjectData();
    ~NorwendObjectData() override;
    virtual void Initialize();  // sizes as those of a plain person; who it is stays

    // ---- Who it is
    std::uint32_t ObjectID = 0;
    std::string Name;
    std::uint32_t Gender = 0;
    bool IsEnable = false;  // takes part in the game
    bool IsSummon = false, IsDramaCharacter = false, IsOffVoice = false;
    std::uint32_t SummonParentObjectId = 0;
    std::uint64_t RealTimeVoiceCode = 0;  // the series of persons whose lines it speaks

    virtual Norwend::GameTime NowTime() const { return Norwend::GameTime::Now(); }
    virtual bool IsInPool() const { return isInPool_; }  // put away until somebody of its kind is needed
    virtual void SetIsInPool(bool isInPool) { isInPool_ = isInPool; }
    virtual Ptr<const NorwendData::CharacterData> charaData() const { return nullptr; }
    virtual Ptr<const NorwendData::PersonTableData> PersonData() const;  // that of the character
    std::uint32_t PersonCode() const;                                    // 0 for nobody
    Ptr<const NorwendData::IconData> Icon() const;
    virtual bool IsBattleData() const { return false; }
    virtual bool IsFieldData() const { return false; }
    virtual bool IsSelf() const { return false; }  // the player's own
    virtual bool IsPlayer() const { return false; }
    virtual bool IsMob() const { return false; }
    virtual bool IsNpc() const { return false; }
    virtual bool IsGimmick() const { return false; }
    virtual bool IsNorwend() const { return false; }
    virtual bool IsNorwendParts() const { return false; }
    virtual bool IsEnemy() const { return false; }
    virtual bool IsFriendPlayer() const { return false; }
    virtual bool IsDead() const;

    // ---- Its size: what the tables say, times the scale that the server gives
    float Height = 0, UIHeight = 0;                // in the world; labels hang at the second
    float ColliderHeight = 0, BaseBodyRadius = 0;  // of the model
    float BodyRadius = 0;                          // in the world
    Vector3 ColliderPositionOffset;
    float ModelScale = 0, SvModelScale = 0, FxScale = 0;
    std::optional<float> DistantModelFxScale;
    bool IsColliderOff = false;

    // Master rows are never written: what a costume changes lives here alone.
    void SetSizes(const NorwendData::PersonTableData& person, float baseBodyRadius, float svModelScale,
                  Ptr<const NorwendData::PersonTableData> costume = nullptr);
    // Whose height somebody has in a costume, which may be the look of a character or monster.
    static Ptr<const NorwendData::PersonTableData> GetCostumePerson(std::uint64_t costumeCode);
    virtual float ColliderRadius() const { return BaseBodyRadius; }
    virtual float TransparentCameraHeight() const { return Height; }
    virtual float TransparentCameraBodyRadius() const { return BodyRadius; }

    // ---- How it moves
    float MoveSpeed = 0, MoveSpeedMultiplier = 0, AttackSpeedMultiplier = 0;
    std::uint32_t IdleActionID = 0, MoveActionID = 0, RotationActionID = 0;
    bool UseFineAction = false;  // starts and brakes
    float FallVelocity = 0;
    bool IsGravityNeglect = false;
    HitGroundInfo GroundInfo;
    FlagControl ImmobilizedFlag, DisableSkillFlag;
    virtual float ActualMoveSpeed() const { return MoveSpeed * MoveSpeedMultiplier; }
    virtual bool IsSendMoveEnable() const { return IsEnable; }
    bool IsMoveByCollider() const { return IsFieldData() && IsSelf() && CharacterCtrl; }
    bool IsMoveCharacter() const { return IsPlayer() || IsMob(); }
    bool IsEventSceneHide() const { return GetObject().WorldScale().y <= 0; }
    virtual void SetMoveStyle(bool /*run*/) {}
    virtual void SetBlock(std::uint32_t /*blockId*/) {}
    virtual void SwitchSpecialActionId(bool /*isSpecial*/) {}  // flying and the like

    // ---- What stands beside it
    Ref<ObjectStateController> StateCtrl;
    Ref<ActionController> ActionCtrl;
    Ref<MotionController> MotionCtrl;  // of the model that is shown; null until there is one
    Ref<RemoteObjectController> RemoteCtrl;
    Ref<CharacterController> CharacterCtrl;
    Ref<CharacterMaterialColorController> ColorCtrl;
    Ref<Norwend::Zoz::MoveLineEffectController> MoveLineEffectCtrl;
    Ref<ModelZodoEffectController> ModelZodoEffectCtrl;
    Ref<CharacterWaterSurfaceController> WaterSurfaceCtrl;
    Ref<CharacterFootController> FootCtrl;
    Ref<CharacterFaceController> FaceCtrl;
    Ref<CharacterAttentionController> AttentionCtrl;
    Ref<CharacterModelSwitchController> ModelSwitchCtrl;
    Ref<EquipmentEffectController> EquipmentEffectCtrl;
    Ref<ConditionController> ConditionCtrl;
    Ref<BarrierController> BarrierCtrl;
    Ref<BattleTransmissionObjectController> TransmissionObjectCtrl;
    Ref<Norwend::Zoz::RangeSwitchModelControlBase> RangeSwithModelCtrl;
    Ref<MobPartObjectController> MobPartObjectCtrl;
    Ref<CharacterBaseModelSetting> baseModelSettings;  // of the model that is shown
    Ref<EffectRootController> EffectRoot;
    std::vector<Ref<EffectTransformController>> AttachedEffectTransformCtrl;  // effects that follow it
    std::unique_ptr<Norwend::Zoz::CharaMaterialChanger> MaterialChanger;

    // Where hits, looks and labels find it.
    SceneObject& CollisionRootTransform() const;  // of a monster's part: the bone that carries it
    void ClearAttachedEffect();
    struct Weapons {
        Ref<WeaponController> main{}, sub{};
    };
    Weapons GetWeapons() const;
    std::vector<Ref<EffectTransformController>> GetWeaponEffects() const;

    // ---- How it is seen
    virtual void SetVisible(bool visible);
    void SetLayer(int layer);
    virtual void SetPlayerLayer() {}
    virtual void SetMobLayer() {}
    virtual void SetNpcLayer() {}

    // ---- Its models
    virtual void LoadAllMotion();  // that it may need, once they have been loaded
    virtual std::vector<MOTION_ID> GetAllMotionIds() const;
    virtual void OnResetModel(Ref<MotionController> motionCtrl);   // it has got a new model
    virtual void OnModelSwitch(Ref<MotionController> motionCtrl);  // it shows another one of its own

    Callback<std::uint32_t> PreparationSkillAction;  // a skill of the object has been asked for
    Callback<std::int32_t> OnChangeSummonCharacterCount;

protected:
    void OnWake() override;
    void OnRemoved() override;

private:
    static NorwendObjectData& AddComponents(SceneObject& object, ObjectKind kind);
    bool isInPool_ = false;
};
