/*
 * Runs shots that are patterns: they work out starts, directions and targets, and ask the owner's
 * controller to fire a second skill, the row that freeParam2 names. Each SetupBullet first calls
 * the one in NorwendBattleBulletMulti, which finds that controller and that skill, and then
 * decides whether the shot stays active. OnUpdate sets the rhythm by a one-time flag, by timers or
 * by a small state machine, and Fire sends the requests for local shots.
 */
#include "NorwendBattleBulletPatterns.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "core/LayerUtility.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/Places.h"

using Norwend::Zoz::NorwendBattleTableHelper;

// ---- What all share

using SkillRow = Ptr<const NorwendData::NorwendBattleSkillData>;

// A pattern may fire others, but in the end something has to fly.
static bool EverFlies(SkillRow skill) {
    // The limit ends a ring of rows, such as A naming B and B naming A, which would otherwise loop
    // forever. Starting from the row passed in, up to four patterns may precede the skill that
    // flies; a fifth gives false.
    constexpr int kMostPatterns = 4;
    for (int i = 0; skill && NorwendBattleBulletBase::IsPattern(*skill) && i < kMostPatterns; ++i)
        skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(skill->freeParam2);
    return skill && !NorwendBattleBulletBase::IsPattern(*skill);
}

void NorwendBattleBulletMulti::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    const auto battle = NorwendBattleManager::GetInstance();
    const auto character = battle ? battle->GetFieldCharacter(owner.ObjectID) : nullptr;
    ownerCtrl = character ? character->BattleCharacterController : nullptr;
    const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(SkillData->freeParam2);
    // The row kept is the next one, not the last of the chain, so it may itself be a pattern that
    // fires further shots. If the check fails, usingSkillData stays null, and the code that reads
    // it has to be kept from running.
    if (EverFlies(skill))
        usingSkillData = skill;
    else
        Log::Warning("Skill " + std::to_string(SkillData->code) + " fires nothing that flies");
}
void NorwendBattleBulletMulti::Fire(Vector3 start, Vector3 way, Vector3 target,
                                    Ref<NorwendBattleBattleData> leapsTo) const {
    // A copy that isn't local goes through the same motions but requests nothing. The parts go
    // along just for a leap, which is also the case in which a target character is named.
    if (IsLocalBullet && ownerCtrl)  // the others hear of it
        ownerCtrl->RequestFire({.skillData = usingSkillData,
                                .partsData = leapsTo ? PartsData : nullptr,
                                .startPosition = start,
                                .direction = way,
                                .targetPosition = target,
                                .targetData = leapsTo,
                                .IsLocal = true});
}

// ---- Four ways

void NorwendBattleBulletMulti_AllDirection4Way::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletMulti::SetupBullet(owner, shot);
    CreateWarnEffect();
    // OnUpdate reads usingSkillData without a check of its own, so the shot mustn't stay active
    // without it.
    Active = ownerCtrl && usingSkillData;
}
void NorwendBattleBulletMulti_AllDirection4Way::OnUpdate(float) {
    constexpr float height_offset = 30;
    if (IsOwnerDead())
        Active = false;
    else if (!std::exchange(bulletCreated_, true)) {
        // The flag lets the four shots go in the first update with a living owner; later updates
        // only watch for his death.
        const Vector3 middle = OwnerData->GetObject().Position(), above = middle + Vector3::Up() * height_offset;
        for (const Vector3 side : {-Vector3::Right(), Vector3::Right(), Vector3::Forward(), -Vector3::Forward()}) {
            // With a damageRange of 10 the target lies 10 to the side and 30 below, about 31.6
            // away. Each start is moved along its own way by the collider's radius, so the four
            // don't begin in one point.
            const Vector3 target = middle + side * usingSkillData->damageRange, way = Places::Direction(above, target);
            Fire(above + way * OwnerData->NorwendBattleRealColliderRadius(), way, target);
        }
    }
}

// ---- Fan

static constexpr float fire_interval = 0.2f;

void NorwendBattleBulletMulti_FrontRandomLength::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletMulti::SetupBullet(owner, shot);
    if (owner.IsMob())
        startPosition = TopOf(owner) + direction.Normalized().Flat() * owner.NorwendBattleRealColliderRadius();
    // Remembered once, so the fan keeps its direction even if the owner turns while it opens.
    ownerForward_ = owner.GetObject().Forward();
    fireLeftTime_ = fire_interval;
    isReady = true;
    Active = ownerCtrl && usingSkillData;
}
void NorwendBattleBulletMulti_FrontRandomLength::OnUpdate(float seconds) {
    constexpr float attack_angle = 45;
    // The timer has to run out as well, so the pattern outlives its last pair by one interval. A
    // freeParam1 of 0 ends it after the first wait, with nothing fired.
    if (!ownerCtrl || ownerCtrl->IsDead() || (fireLeftTime_ <= 0 && bulletFireTimes_ >= SkillData->freeParam1)) {
        Active = false;
        return;
    }
    if (fireLeftTime_ > 0) {
        fireLeftTime_ -= seconds;
        return;
    }
    fireLeftTime_ = fire_interval;
    // The angles are spread so that the last pair reaches 45: four pairs go to 0, 15, 30 and 45 on
    // either side, the first pair both straight ahead. Raising the count to at least 2 keeps the
    // divisor from being 0 when there is a single pair.
    const auto last = std::max<std::uint64_t>(SkillData->freeParam1, 2) - 1;
    const float angle = attack_angle * static_cast<float>(bulletFireTimes_++) / static_cast<float>(last);
    FireTo(angle);
    FireTo(-angle);
}
void NorwendBattleBulletMulti_FrontRandomLength::FireTo(float angle) const {
    constexpr float kLowest = -0.4f, kHighest = 0.5f;
    const Vector3 side = (Quaternion::Euler(0, angle, 0) * ownerForward_).Normalized();
    // The random height is added after normalising, so the direction isn't of unit length: with a
    // level side it can reach about 1.12. The target stays at the height of side, without that
    // random part.
    Fire(startPosition, {side.x, Random::Range(kLowest, kHighest), side.z},
         startPosition + side * SkillData->damageRange);
}

// ---- Anywhere

void NorwendBattleBulletMulti_RandomAllDirectionInternal::SetupBullet(NorwendBattleBattleData& owner,
                                                                      const Shot& shot) {
    constexpr Vector3 customorStartPosition{-4.5f, 35, -8};
    NorwendBattleBulletMulti::SetupBullet(owner, shot);
    CreateWarnEffect();
    CreateBulletEffect();
    chargeTimeLeft_ = static_cast<float>(SkillData->freeParam1);
    // The offset follows the world's axes, not the way the owner faces. The launch point is fixed
    // here, while FireSomewhere takes its targets around the place where the owner stands at that
    // moment.
    requestPosition = owner.GetObject().Position() + customorStartPosition;
    Active = ownerCtrl && usingSkillData;
}
void NorwendBattleBulletMulti_RandomAllDirectionInternal::OnUpdate(float seconds) {
    // One branch runs per frame, so the charge has to run out before the pause between lobs
    // matters, and no frame fires twice.
    if (IsOwnerDead())
        Active = false;
    else if (chargeTimeLeft_ > 0)
        chargeTimeLeft_ -= seconds;
    else if (nextFireTimeLeft_ > 0)
        nextFireTimeLeft_ -= seconds;
    else {
        MoveBullet();
        FireSomewhere();
        // Adding keeps the overshoot: a timer at -0.02 with a baseCT of 0.5 waits 0.48 next, so
        // the average pace holds.
        nextFireTimeLeft_ += usingSkillData->baseCT;
    }
}
void NorwendBattleBulletMulti_RandomAllDirectionInternal::FireSomewhere() const {
    const float range = SkillData->damageRange;
    // The targets fill a square, not a circle; a corner is about 1.41 times the range away.
    const Vector3 target =
        OwnerData->GetObject().Position() + Vector3{Random::Range(-range, range), 0, Random::Range(-range, range)};
    // When no arc reaches the target at this speed nothing is fired, but the caller starts the
    // next pause all the same.
    if (const auto way = NorwendBattleHits::ReversParabolaLine(requestPosition, target, usingSkillData->bulletSpeed,
                                                               GetBulletGravity(*usingSkillData)))
        Fire(requestPosition, *way, target);
}

// ---- Five lobs

void RightSide5Way::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletMulti::SetupBullet(owner, shot);
    CreateWarnEffect();
    const auto battle = NorwendBattleManager::GetInstance();
    // Replaces whatever target the shot came with. Without a player there is nothing to aim at,
    // and the pattern ends before its first volley.
    TargetData = battle ? battle->SelfBattleData() : nullptr;
    Active = ownerCtrl && usingSkillData && TargetData;
}
void RightSide5Way::OnUpdate(float) {
    constexpr float height_offset = 1;
    if (IsOwnerDead() || !TargetData) {
        Active = false;
        return;
    }
    if (std::exchange(bulletCreated_, true))
        return;
    const Vector3 middle = OwnerData->GetObject().Position() + Vector3::Up() * height_offset;
    const Vector3 target = TargetData->GetObject().Position(), straight = Places::Direction(middle, target);
    const float radius = OwnerData->NorwendBattleRealColliderRadius();
    // The arc is solved once, for the middle lob, from the edge of the owner's collider. If the
    // target is out of reach, the straight direction takes its place.
    const Vector3 aim =
        NorwendBattleHits::ReversParabolaLine(middle + straight * radius, target, usingSkillData->bulletSpeed,
                                              GetBulletGravity(*usingSkillData))
            .value_or(straight);
    // Turning about the vertical axis keeps the pitch of the solved arc, so the side lobs rise as
    // steeply as the middle one. The target handed on lies on the straight line of departure, as
    // far off as the real one.
    for (const float yaw : {0.0f, 10.0f, 20.0f, -10.0f, -20.0f}) {
        const Vector3 way = (Quaternion::Euler(0, yaw, 0) * aim).Normalized(), start = middle + way * radius;
        Fire(start, way, start + way * Distance(middle, target));
        CreateMuzzleFlashEffect(start, way);
    }
}
// Called next to Fire, not through it, so the flash also shows for a copy that isn't local.
// Without an effect root it is left out.
void RightSide5Way::CreateMuzzleFlashEffect(Vector3 position, Vector3 way) {
    constexpr int muzzle_flash_effect = 33501031;
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateEffectToController({.id = muzzle_flash_effect, .position = position, .lookAt = position + way},
                                          {});
}

// ---- From one to the next

void NorwendBattleBulletMulti_SingleHoverChain::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletMulti::SetupBullet(owner, shot);
    FlyToTarget();
    CreateBulletEffect();
    PlayFireSe(startPosition);
    // Without a second skill no leaps are left, and PopNextTarget then returns before
    // FindNextTarget could read the null row. The shot still flies and can hit its first target.
    chainCnt_ = usingSkillData ? SkillData->freeParam1 : 0;
    chainMoveTimeInterval_ = usingSkillData ? usingSkillData->lifeTime : 0;
    Active = static_cast<bool>(ownerCtrl);
}
void NorwendBattleBulletMulti_SingleHoverChain::OnUpdate(float seconds) {
    switch (moveState_) {
        case MoveState::Moving:
            Fly(seconds);
            if (IsHitCheckDue(seconds))
                CheckWay();
            break;
        case MoveState::Chain:
            chainMoveTime_ += seconds;
            // Waits as long as the second skill lives, which gives the leaping shot time to arrive
            // before the next one starts.
            if (chainMoveTime_ <= chainMoveTimeInterval_)
                break;
            PopNextTarget();
            if (IsOwnerDead())
                RequestDelete();
            break;
        case MoveState::RequestDelete:
            // The shot lingers for one more interval before it ends; an interval of 0 ends it in
            // the next update.
            deleteDelay_ -= seconds;
            Active = deleteDelay_ > 0;
            break;
    }
}
void NorwendBattleBulletMulti_SingleHoverChain::CheckWay() {
    // Characters come before walls: a hit pulls requestPosition back to the point of the hit
    // before CheckMapHit is asked.
    CheckHit();  // it stops there
    if (const auto wall = CheckMapHit()) {
        RequestDelete();
        CreateBulletGroundHitEffect(*wall);
    }
    HaveCheckedUntilHere();
}
void NorwendBattleBulletMulti_SingleHoverChain::OnBulletHit(const RaycastHit& hit) {
    nextTarget_ = CharacterOf(hit);
    if (!nextTarget_)
        return;
    CreateBulletHitEffect(hit.point);
    requestPosition = hit.point;
    SendStraightlyDamage(hit);
    // Puts the character just hit on the list of those already reached and fires the first leap
    // from him, without waiting for an interval.
    PopNextTarget();
    if (nextTarget_)
        moveState_ = MoveState::Chain;
}
void NorwendBattleBulletMulti_SingleHoverChain::PopNextTarget() {
    if (nextTarget_)
        chainedObjectIdList_.push_back(nextTarget_->ObjectID);
    // freeParam1 counts leaps, not targets: a value of 3 allows the first hit and three more
    // characters.
    if (chainCnt_ == 0)
        return RequestDelete();
    const Vector3 from = nextTarget_ ? nextTarget_->NorwendBattleRealColliderWorldCenter() : requestPosition;
    nextTarget_ = FindNextTarget(from);
    if (!nextTarget_)
        return RequestDelete();
    --chainCnt_;
    chainMoveTime_ = 0;
    // Each leap lengthens the life of the whole pattern by the time it takes, so a long chain
    // isn't cut off halfway.
    bulletLifeTimeLeft += chainMoveTimeInterval_;
    const Vector3 to = nextTarget_->NorwendBattleRealColliderWorldCenter();
    Fire(from, to - from, to, nextTarget_);
}
// Near ones through walls, too.
Ref<NorwendBattleBattleData> NorwendBattleBulletMulti_SingleHoverChain::FindNextTarget(Vector3 from) const {
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return nullptr;
    // Those already reached are passed along, so the chain doesn't jump back and forth between two
    // enemies.
    const auto find = [&](float range, bool isMapHit) {
        return battle->Hits->GetEnemyBattleDataNearest(TeamId, from, range, chainedObjectIdList_, isMapHit);
    };
    // The two ranges come from different skills: the close one from the second skill's freeParam1,
    // the far one from this pattern's damageRange. The far search is made only if the close one
    // finds nobody.
    const auto near = find(static_cast<float>(usingSkillData->freeParam1), false);
    return near ? near : find(SkillData->damageRange, true);
}
void NorwendBattleBulletMulti_SingleHoverChain::RequestDelete() {
    moveState_ = MoveState::RequestDelete;
    deleteDelay_ = chainMoveTimeInterval_;
}
