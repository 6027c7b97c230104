#pragma once
#include <set>

#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/characters/NorwendBattleObjectStates.h"
#include "engine/Callback.h"
#include "engine/Physics.h"
#include "world/effects/HeldEffect.h"

// A shot on its way through the battle between Norwends: what it looks and sounds like, how it moves, and what it touches.
// Its kinds override SetupBullet and OnUpdate. Only one that this client has fired tells the server whom it has hit.
class NorwendBattleBulletBase : public Tracked {
public:
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;
    using OnHit = Callback<const RaycastHit&>;
    static constexpr float bullet_max_life_time = 30, hit_check_interval_time = 0.2f,
                           hit_check_interval_time_high = 0.05f;

    virtual ~NorwendBattleBulletBase();
    virtual void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot);
    void RequestUpdate();  // each frame
    void Dispose(bool immediatly);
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
    bool isReady = false;          // it has an effect, or needs none
    bool LifeTimeOut = false;      // this is its last frame
    float bulletLifeTimeLeft = 0;

    // ---- What it touches on the way since prevHitCheckPos, each shape once
    bool CheckHit(const OnHit& onHit);      // the first one
    bool CheckHitLine(const OnHit& onHit);  // all of them
    void AnalyseHitLayer(bool includeMapCollision);
    int hitLayerMask = 0;
    Vector3 prevHitCheckPos;
    std::set<const Collider*> alreadyHitColliderList;
    int totalHitCount = 0;
    float PenetrateDecayRate() const;
    NorwendBattleHits::Hit HitOf(const NorwendBattleBattleData& target, Vector3 place, float range) const;
    static Ref<NorwendBattleBattleData> CharacterOf(const RaycastHit& hit);  // null for the ground

    // ---- What is seen and heard of it
    virtual void CreateBulletEffect(bool isLoop);
    virtual void CreateWarnEffect(bool isLoop);  // where it will come down
    void MoveBullet();
    void CreateHitEffect(const RaycastHit& hit) const;  // on somebody, or on the ground
    void PlayFireSe(Vector3 position) const;
    HeldEffect BulletEffect, WarnEffect;
    Vector3 EffectSize = Vector3::One();
};
