#pragma once
#include <functional>
#include <set>

#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/characters/NorwendBattleObjectStates.h"
#include "engine/Callback.h"
#include "engine/Physics.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/effects/HeldEffect.h"

class NorwendBattleFieldCharacterBase;
class UINorwendBattleFieldMenuObjArrow;

// A shot on its way through the battle between Norwends: what it looks and sounds like, how it moves, and what it
// touches. Its kinds override SetupBullet and OnUpdate. Only one that this client has fired tells the server whom it
// has hit.
class NorwendBattleBulletBase : public Tracked {
public:
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;
    static constexpr float bullet_max_life_time = 30, hit_check_interval_time = 0.2f;

    virtual ~NorwendBattleBulletBase();
    virtual void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot);
    void RequestUpdate();  // each frame
    void Dispose();
    static bool IsPattern(const NorwendData::NorwendBattleSkillData& skill);  // that fires shots of another skill
    static float GetBulletGravity(const NorwendData::NorwendBattleSkillData& skill);  // metres a second, each second

    // ---- Whose it is
    Ref<NorwendBattleBattleData> OwnerData, TargetData;
    std::uint32_t OwnerObjectId = 0, TeamId = 0;
    bool IsLocalBullet = false;
    Ptr<const NorwendData::NorwendBattleSkillData> SkillData;
    Ptr<const NorwendData::NorwendBattlePartsData> PartsData;  // null for monsters

    // ---- Where it is
    Vector3 startPosition, requestPosition, targetPosition, direction;
    std::optional<Quaternion> requestRotation;
    float bulletFireRange = 0, BulletSpeed = 0, bulletGravity = 0;
    bool Active = false;  // false: it ends with this frame
    Event<> onFinished;

protected:
    virtual void OnUpdate(float /*seconds*/) {}
    virtual void OnBulletInActive() {}  // it has ended by itself
    bool isReady = false;               // it has an effect, or needs none
    bool LifeTimeOut = false;           // this is its last frame
    float bulletLifeTimeLeft = 0;
    void LiveFor(float distance);  // as long as it takes to fly that far
    bool IsOwnerDead() const;
    bool IsTargetDead() const;  // or nobody

    static Vector3 TopOf(const NorwendBattleBattleData& mob);  // monsters have no muzzle

    // ---- How it flies
    Vector3 moveSpeed;
    void Fly(float seconds, float gravity = 0);
    void FlyToTarget();  // from now on, straight on and not beyond its range
    static Vector3 CalculateDoubleCtrlBezier(Vector3 start, Vector3 end, Vector3 ctrl1, Vector3 ctrl2, float t);
    static Vector3 CalculateLerpPosition(Vector3 start, Vector3 end, Vector3 ctrl, float t);

    // While it is aimed at the player, an arrow of his display leads there.
    void ShowWarningArrow(bool isDanger);
    void MoveWarningArrow(Vector3 position);
    void ClearWarningArrow();
    Ref<UINorwendBattleFieldMenuObjArrow> selfWarningArrow;

    // ---- What it touches on the way since prevHitCheckPos, each shape once
    virtual void OnBulletHit(const RaycastHit& /*hit*/) {}
    bool CheckHit() { return Touch(Sweep(SkillData->bulletSize, hitLayerMask)); }  // the first one
    bool CheckHitLine();                                                           // all of them
    std::optional<RaycastHit> CheckMapHit() const;
    std::optional<RaycastHit> Sweep(float radius, int layers) const;
    bool Touch(const std::optional<RaycastHit>& hit);  // false for one that it knows
    void AnalyseHitLayer(bool includeMapCollision);
    int hitLayerMask = 0;
    Vector3 prevHitCheckPos;
    std::set<const Collider*> alreadyHitColliderList;
    int totalHitCount = 0;
    float PenetrateDecayRate() const;
    bool IsSpentByHit() const;  // asked in a hit: whoever else stands behind is safe
    static Ref<NorwendBattleBattleData> CharacterOf(const RaycastHit& hit);  // null for the ground

    // It doesn't look in each frame.
    float hitCheckTimeLeft = hit_check_interval_time;
    bool IsHitCheckDue(float seconds);
    void HaveCheckedUntilHere();

    // ---- What its hits do
    using Damage = NorwendBattleHits::Damage;
    NorwendBattleHits::Hit HitOf(const NorwendBattleBattleData& target, Vector3 place, float range = 0) const;
    void SendStraightDamage(const RaycastHit& hit) const;    // which becomes less with the way
    void SendStraightlyDamage(const RaycastHit& hit) const;  // which doesn't
    void SendDamages(const std::vector<Damage>& damages) const;
    // Tells of all opponents for whom there is a damage; false when there are none.
    bool HitOpponents(const std::function<std::optional<Damage>(NorwendBattleFieldCharacterBase&)>& damageOf) const;

    // ---- What is seen and heard of it
    void Show(HeldEffect& effect, std::uint32_t id, float scale, Vector3 position, bool isLoop = true,
              const Callback<EffectController&>& onArrived = {});
    void ShowWithSound(HeldEffect& effect, std::uint32_t id, float scale, Vector3 position);
    virtual void CreateBulletEffect();
    void CreateWarnEffect();  // where it will come down
    void MoveBullet();
    void CreateBulletHitEffect(Vector3 position) const;
    void CreateBulletGroundHitEffect(const RaycastHit& hit) const;
    void CreateHitEffect(const RaycastHit& hit) const;  // on monsters as on the ground
    void PlayFireSe(Vector3 position) const;
    void PlayRuningSe(SceneObject& object) const;  // which it follows
    HeldEffect BulletEffect, WarnEffect;
    Vector3 EffectSize = Vector3::One();
};
