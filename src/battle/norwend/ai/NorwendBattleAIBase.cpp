/*
 * Drives one character like a player would. Each frame the current action names a destination,
 * Steer turns the way there into pad input, fire control works, and a waiting order is carried
 * out. An order sets what is allowed and mostly begins an action or makes him idle. Beside that
 * runs a map of hate per enemy, fed by nearness and by shots, from which the fire target is chosen
 * and perhaps chased. AttachCharacter has to come first, since it sets the character, agent and
 * fire control that the rest uses.
 */
#include "NorwendBattleAIBase.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/ai/NorwendBattleAIActions.h"
#include "battle/norwend/ai/NorwendBattleAIFireControl.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "engine/ComponentType.h"
#include "engine/NavAgent.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "protocol/enum_norwendbattle_condition_effect_type.h"
#include "world/objects/Places.h"

COMPONENT(NorwendBattleAIBase);

using ConditionEffect = Norwend::Network::mission_protocol::enum_norwendbattle_condition_effect_type;
using NorwendData::NorwendBattleBulletType;

NorwendBattleAIBase::NorwendBattleAIBase() = default;
NorwendBattleAIBase::~NorwendBattleAIBase() = default;

void NorwendBattleAIBase::AttachCharacter(Character& character, NavAgent& agent, bool isLocalCharacter) {
    character_ = character;
    agent_ = agent;
    // The agent just finds the path; Steer moves the character through its controller.
    agent.onlyPlans = true;
    isLocal_ = isLocalCharacter;
    // Old subscriptions end first, so that attaching again doesn't handle the same event twice or
    // for the former character.
    following_.End();
    following_.Add(character.OnConditionRateUpdated, this, &NorwendBattleAIBase::OnConditionRateUpdated);
    if (const auto bullets = NorwendBattleBulletManager::GetInstance())
        following_.Add(bullets->onBulletCreated, this, &NorwendBattleAIBase::OnAnyBodyFired);
    RequestInitializeFireControl();
}
void NorwendBattleAIBase::RequestInitializeFireControl() {
    // The old action and turn are dropped with the old controller. The new controller knows
    // nothing of a stun that is already acting, so it is told at the end from the current
    // conditions.
    RequestIdle();
    turn_.reset();
    fireControl_ = NorwendBattleAIFireController::Make(*this, *character_);
    UpdateStun(character_->ConditionInfo);
}
// Clearing isLocal_ stops both OnFrame and the reaction to shots. The character and its fire
// control are kept.
void NorwendBattleAIBase::StopAI() {
    RequestIdle();
    following_.End();
    isLocal_ = false;
}

Vector3 NorwendBattleAIBase::Here() const {
    return GetObject().Position();
}
bool NorwendBattleAIBase::IsFloating() const {
    return character_->BattleData->IsFloatingCharacter();
}

// ---- A frame

void NorwendBattleAIBase::OnFrame() {
    const auto battle = NorwendBattleManager::GetInstance();
    // An order that arrives while one of these holds isn't lost: it is taken further below and
    // waits until frames run again.
    if (!isLocal_ || !battle || !battle->IsRoundStart() || !character_ || character_->IsDead() ||
        battle->Input->IsTaught())
        return;
    // The copy keeps the action alive while it runs, since RequestIdle or Begin, called from
    // inside OnUpdate, lets go of action_.
    if (const auto acting = action_)  // which may bring about the next one
        acting->OnUpdate(*this);
    // Between action and steering, so a goal that is already reached causes no push. The action
    // itself sees the arrival in the next frame.
    CheckArrival();
    Steer();
    fireControl_->OnUpdateSkillControll();
    // The order is taken out before it is carried out, so it runs once.
    if (const auto order = std::exchange(character_->RequestOrderInfo, {}))
        ExcuteOrder(*order);
    Look();
}

void NorwendBattleAIBase::CheckArrival() {
    const Vector3 way = destination_ - Here();
    // Those who float are measured without height, as they may hover above the goal. The walkers'
    // test is strict: with a stopping distance of 0 they never count as arrived.
    if (IsFloating() ? way.Flat().Length() <= stoppingDistance_ : way.Length() < stoppingDistance_)
        isMoving_ = false;
}

// Along the way to the next corner, as a finger would push the pad.
void NorwendBattleAIBase::Steer() {
    constexpr float move_threshold_sqr = 0.04f;
    auto& driver = *character_->BattleCharacterController;
    if (!isMoving_ || character_->BattleData->MaxSpeed() <= 0)
        return;
    // Floating characters have no path and head straight for the goal.
    const Vector3 next = IsFloating() ? destination_ : agent_->NextPosition();
    // The inverse rotation puts the way into his own axes, because input is relative to where he
    // faces: a corner straight before him gives pure forward, whatever his yaw.
    const Vector3 way = (GetObject().Rotation().Inverse() * (next - Here())).Flat();
    const auto [forward, horizonal] = NorwendBattleInput::AxesOf({way.x, way.z});
    // The threshold is squared: below 0.2 from the corner he isn't pushed, which keeps him from
    // jerking around it.
    if (way.SquaredLength() >= move_threshold_sqr && (forward || horizonal) && driver.CanHorizonalMoveByHumanInput())
        driver.OnAddInputForce(forward, horizonal, true);
}

void NorwendBattleAIBase::Look() {
    auto& driver = *character_->BattleCharacterController;
    // The place is refreshed while there is a target. If the target vanishes, the last place stays
    // and he goes on looking there until FreeLookAt.
    if (lookTarget_)
        lookPosition_ = lookTarget_->Position();
    if (lookPosition_)
        driver.LookAtTarget(*lookPosition_);
    if (!turn_)
        return;
    turn_->time += Time::Delta();
    // The share of the turn done so far. With a speed of 2, a turn from 90 to 150 stands at 120
    // after 0.25 seconds and ends after 0.5.
    const float part = std::min(turn_->time * character_->AICharacterData->rotationLerpSpeed, 1.0f);
    driver.SyncEulerRotateYaw(turn_->from + Maths::DeltaAngle(turn_->from, turn_->to) * part);
    if (part >= 1)
        turn_.reset();
}

// ---- Moving

void NorwendBattleAIBase::SetDestination(Vector3 position, float stoppingDistance) {
    isMoving_ = true;
    destination_ = position;
    stoppingDistance_ = stoppingDistance;
    if (!IsFloating())
        agent_->SetDestination(position);
    // Without somebody to look at he faces the way he goes. Orders that fix his view clear
    // LookFiringTarget, and then walking leaves the view alone.
    if (!lookTarget_ && LookFiringTarget)
        lookPosition_ = position;
}
// Movement and view aren't reset here, so he keeps his old destination until the new action sets
// one.
void NorwendBattleAIBase::Begin(Action action) {
    action_ = std::move(action);
}
// This can be called by the running action itself. A turn in progress isn't cancelled.
void NorwendBattleAIBase::RequestIdle() {
    action_.reset();
    isMoving_ = false;
    FreeLookAt();
}
void NorwendBattleAIBase::SetLookAtTransform(Ref<SceneObject> target) {
    if (LookFiringTarget)
        lookTarget_ = target;
}
// Both have to go: with the position left, Look would keep him facing the last place.
void NorwendBattleAIBase::FreeLookAt() {
    lookTarget_ = nullptr;
    lookPosition_.reset();
}

// ---- What he is told

void NorwendBattleAIBase::ExcuteOrder(Order order) {
    constexpr float default_patrol_distance = 30;
    using enum NorwendBattleAIOrderType;
    const Vector3 point = order.TargetPosition;
    // These permissions outlast the order. They are read later when targets are chosen, chases
    // begun and views set, until another order changes them.
    const auto allow = [this](bool fire, bool chase, bool look) {
        CanFireToTarget = fire;
        CanChasePlayer = chase;
        LookFiringTarget = look;
    };
    // Turns him there once, after dropping what he looked at so far. A point of all zeros counts
    // as no direction given.
    const auto lookThere = [&] {
        FreeLookAt();
        if (point != Vector3())
            character_->BattleCharacterController->LookAtTarget(point);
    };
    order_ = order;
    switch (order.OrderType) {
        case Free:
            // The patrol goes around the place where he stands at this moment.
            allow(true, true, true);
            return Begin(NorwendBattleAIActionBase::AreaPatrol(Here(), default_patrol_distance));
        case MoveOnce:
            allow(false, false, true);
            return Begin(NorwendBattleAIActionBase::MovingOnce(point));
        case AttackToPoint:
            // The same walk as MoveOnce, but he may fire on the way, and a chase may take the
            // place of the walk.
            allow(true, true, true);
            return Begin(NorwendBattleAIActionBase::MovingOnce(point));
        case PatrolPoint:
            // Whether he may chase is left as the order before set it.
            allow(true, CanChasePlayer, true);
            return Begin(NorwendBattleAIActionBase::AreaPatrol(point, order.Distance));
        case KeepPosition:
            allow(true, false, true);
            return RequestIdle();
        case ChargeFront:
            // Hate starts from nothing and is filled at once from those around. Unless that starts
            // a chase, the current action goes on.
            ClearHateMap();
            AnalyseTargetHate();
            return allow(true, true, true);
        case KeepConquestArea:
            allow(true, false, true);
            return PatrolConquestArea();
        case PatrolPointAndLookRect:
            allow(true, false, false);
            Begin(NorwendBattleAIActionBase::AreaPatrol(point, order.Distance));
            return lookThere();
        case KeepPositionAndLookRect:
            allow(true, false, false);
            RequestIdle();
            return lookThere();
        case Turn:
            allow(true, false, false);
            // Idle comes before the turn is set, since it frees the view; otherwise Look would
            // keep pulling him toward the old place.
            RequestIdle();
            if (order.EndDegree)
                turn_ = {GetObject().Angles().y, *order.EndDegree};
            return;
        case EscapeFromTarget:
            allow(true, false, true);
            // If the target can't be found, the permissions have changed already but the former
            // action goes on.
            if (const auto target = NorwendBattleManager::GetInstance()->GetFieldCharacter(order.TargetObjectId))
                Begin(NorwendBattleAIActionBase::EscapeFromTarget(target->BattleData->GetObject(), order.Distance));
            return;
        case RoutePatrol:
            allow(true, false, true);
            return Begin(NorwendBattleAIActionBase::RoutePatrol(order.Points));
        // These are only remembered in order_; movement and permissions stay as they are.
        case None:
        case ReturnToDefaultPos:
            return;
    }
}
void NorwendBattleAIBase::ReceiveFireTargetCommand(std::uint64_t skillCode, std::uint32_t count) {
    fireControl_->OnRequestFireCount(skillCode, count);
}
void NorwendBattleAIBase::ReceiveFireTargetCommand(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets,
                                                   Vector3 position) {
    fireControl_->OnRequestFire(skillCode, targets, position);
}

// Where most is to be won; of those that are as good, the nearest.
void NorwendBattleAIBase::PatrolConquestArea() {
    const auto battle = NorwendBattleManager::GetInstance();
    const std::uint32_t team = character_->BattleData->TeamId;
    struct Candidate {
        const NorwendBattleConquestArea* area;
        float distance;
        int worth;
    };
    std::vector<Candidate> candidates;
    for (const auto& area : battle->Areas->conquestAreas) {
        if (!area->El.active)
            continue;
        int allies = 0, enemies = 0;
        for (const std::uint32_t id : area->ObjListInArea)
            if (const auto one = battle->GetFieldCharacter(id); one && one->BattleData)
                ++(one->BattleData->TeamId == team ? allies : enemies);
        // An area of his own team counts as invaded only while enemies stand in it; for others a
        // set invader is enough.
        const bool isOurs = area->OwnerTeamId == team, isInvaded = area->InvaderTeamId && (!isOurs || enemies);
        // Before any fighting is counted, an area held by another team is worth 30, a free one 20
        // and his own 0.
        int worth = isOurs ? 0 : area->OwnerTeamId ? 30 : 20;
        // Outnumbered allies draw him: his own area with one ally and three enemies gains 30,
        // another's 15. Otherwise allies add and enemies subtract: two against one gives 20 in an
        // area held by another team, and 5 in his own or a free one.
        if (isInvaded && allies < enemies)
            worth += (isOurs ? 10 : 5) * enemies;
        else if (isInvaded)
            worth += !isOurs && area->OwnerTeamId ? 15 * allies - 10 * enemies : 10 * allies - 15 * enemies;
        candidates.push_back({area.get(), Distance(area->Position, Here()), worth});
    }
    // With no active area nothing is begun and the former action goes on.
    if (candidates.empty())
        return;
    std::stable_sort(candidates.begin(), candidates.end(),
                     [](const Candidate& a, const Candidate& b) { return a.distance < b.distance; });
    // The nearer, the more: of three areas the nearest gains 15, the next 10, the last 5. So a
    // free area nearby has 35 and loses to an enemy one in second place with 40, but ties with one
    // in third place, and max_element then takes the first, the nearer.
    for (std::size_t i = 0; i < candidates.size(); ++i)
        candidates[i].worth += 5 * static_cast<int>(candidates.size() - i);
    const auto best = std::max_element(candidates.begin(), candidates.end(),
                                       [](const Candidate& a, const Candidate& b) { return a.worth < b.worth; });
    Begin(NorwendBattleAIActionBase::AreaPatrol(best->area->Position, best->area->El.scale.z));
}

// ---- Whom he hates

int NorwendBattleAIBase::HateOf(std::uint32_t objectId) const {
    // Searched with find, because the index operator would add an entry for somebody who was
    // merely asked about.
    const auto found = hateMap_.find(objectId);
    return found == hateMap_.end() ? 0 : found->second;
}
void NorwendBattleAIBase::UpdateTargetHate(std::uint32_t objectId, int change) {
    constexpr int max_target_hate = 1000;
    // An unknown id starts at 0. The limits hold at both ends: 990 plus 100 gives 1000, and 10
    // less 30 gives 0, which leaves the entry in the map.
    int& hate = hateMap_[objectId];
    hate = std::clamp(hate + change, 0, max_target_hate);
}

static bool IsTarget(Ref<NorwendBattleFieldCharacterBase> one) {
    return one && !one->IsDead() && !one->BattleCharacterController->IsDisabledHate;
}

// Whoever is near is hated more, and whoever is far away is forgotten.
void NorwendBattleAIBase::AnalyseTargetHate() {
    constexpr int out_of_serach_range_decrease_value = 30, in_search_range_increase_value = 5, kSteps = 10;
    // The range is a square already, so squared distances are compared with it and no root is
    // needed.
    const auto range = static_cast<float>(character_->AITargetSearchRangeSqr);
    for (const auto& one : NorwendBattleManager::GetInstance()->Everybody()) {
        if (one->BattleData->TeamId == character_->BattleData->TeamId)
            continue;
        const float distance = (one->BattleData->GetObject().Position() - Here()).SquaredLength();
        // The dead and those with hate disabled lose their entry. In range the gain falls with the
        // squared distance: with a range of 400, an enemy 10 away has 100, which takes 2 of the 10
        // steps and leaves 8 times 5, or 40. At the edge it is 0. A range of 0 skips the division.
        if (!IsTarget(one.get()))
            hateMap_.erase(one->ObjectId);
        else if (distance > range)
            UpdateTargetHate(one->ObjectId, -out_of_serach_range_decrease_value);
        else
            UpdateTargetHate(one->ObjectId,
                             in_search_range_increase_value *
                                 (kSteps - (range > 0 ? static_cast<int>(kSteps * distance / range) : 0)));
    }
    // ChooseTarget reads the top entry without asking, so the map must not be empty.
    if (CanFireToTarget && !hateMap_.empty())
        ChooseTarget();
}

void NorwendBattleAIBase::ChooseTarget() {
    constexpr int marked_hate_increase_value = 5;
    const auto markable = static_cast<int>(character_->AITargetMarkableHate);
    const auto target = fireControl_->FireTargetCharacter;
    const bool hasTarget = IsTarget(target);
    // The present target gains a little each time before the comparison, so he doesn't swing
    // between two whom he hates about equally.
    if (hasTarget)
        UpdateTargetHate(target->ObjectId, marked_hate_increase_value);
    const auto top = std::max_element(hateMap_.begin(), hateMap_.end(),
                                      [](const auto& a, const auto& b) { return a.second < b.second; });
    const int hate = hasTarget ? HateOf(target->ObjectId) : 0;
    // The target stays while nobody is hated more. Above the chasable limit he is followed, below
    // the markable one he is let go, and in between he stays the target without a chase.
    if (hasTarget && hate >= top->second) {
        if (hate > static_cast<int>(character_->AITargetChasableHate))
            RequestChasePlayer(*target);
        else if (hate < markable)
            fireControl_->ReleaseFireTarget();
        return;
    }
    // Without a target the top one must exceed the markable limit. With one, being hated more is
    // enough to take his place.
    if (!hasTarget && top->second <= markable)
        return;
    if (const auto next = NorwendBattleManager::GetInstance()->GetFieldCharacter(top->first); IsTarget(next))
        fireControl_->SetupFireTarget(*next);
    else
        hateMap_.erase(top);  // he has left
}
void NorwendBattleAIBase::RequestChasePlayer(Character& target) {
    constexpr float fire_near_distance_scale = 0.8f;
    SceneObject& object = target.BattleData->GetObject();
    // A chase of the same object is left running, since a new one would start its timer again. He
    // stops short of his reach: with a range of 50 at 40, so that the target can move a little and
    // stay within it.
    if (CanChasePlayer && !(action_ && action_->Chased() == &object))
        Begin(NorwendBattleAIActionBase::ChasePlayer(
            object, fire_near_distance_scale * fireControl_->GetNearestFireSlotFarRange()));
}

// ---- What happens to him

float NorwendBattleAIBase::EffectiveAccuracy() const {
    // AIAccuracy is in thousandths: 800 under a condition rate of 0.5 gives 0.4.
    return std::clamp(accuracy_ * static_cast<float>(character_->AIAccuracy) / 1000, 0.0f, 1.0f);
}
// An effect that isn't listed has rate 1, which changes nothing when multiplied.
static float RateOf(const NorwendBattleConditionInfo& info, std::int32_t effect) {
    const auto rate = info.CurrentConditionEffectRate.find(effect);
    return rate == info.CurrentConditionEffectRate.end() ? 1.0f : rate->second;
}
void NorwendBattleAIBase::OnConditionRateUpdated(const NorwendBattleConditionInfo& info) {
    accuracy_ = RateOf(info, ConditionEffect::blind);
    // While blind is acting, each update of the conditions makes him forget whom he hated.
    if (info.IsActingCondition(ConditionEffect::blind))
        ClearHateMap();
    UpdateStun(info);
}
void NorwendBattleAIBase::UpdateStun(const NorwendBattleConditionInfo& info) {
    // Any rate other than 1 stops his fire, and a missing entry, being 1, allows it again. Bosses
    // are left out altogether.
    if (!character_->IsBoss())
        fireControl_->DisableFire(RateOf(info, ConditionEffect::stan) != 1);
}

void NorwendBattleAIBase::OnAnyBodyFired(NorwendBattleBulletBase& bullet) {
    constexpr int attacked_hate_increase_value = 100, attacked_hate_kill_value = 1000, kCertain = 100;
    if (!isLocal_ || !character_ || character_->IsDead() || bullet.TeamId == character_->BattleData->TeamId ||
        !Threatens(bullet))
        return;
    const bool isLob = bullet.SkillData->bulletType == NorwendBattleBulletType::Parabola;
    // A lobbed shot is answered each time, a straight one by chance, the more often the higher
    // AIAgility is; at 0 never.
    if (isLob || Random::Range(0, kCertain) < static_cast<int>(character_->AIAgility))
        fireControl_->UseActionSkill();
    // Somebody without a target who is threatened by a straight shot gets the full 1000 against
    // the shooter at once. Lobbed shots, or having a target already, add 100, so that one shot
    // doesn't easily draw him off.
    UpdateTargetHate(bullet.OwnerObjectId, isLob || fireControl_->FireTargetCharacter ? attacked_hate_increase_value
                                                                                      : attacked_hate_kill_value);
}
// It will come down near him, or its line passes close by.
bool NorwendBattleAIBase::Threatens(const NorwendBattleBulletBase& bullet) const {
    constexpr float bullet_damage_range_bonus_rate = 2, straight_bullet_hit_check_deg = 15;
    const auto& skill = *bullet.SkillData;
    // The place of impact counts here, not the line. The radius grows with agility: a damage range
    // of 6 and an agility of 500 give 6 times 0.5 times 2, so 6.
    if (skill.bulletType == NorwendBattleBulletType::Parabola)
        return Distance(bullet.targetPosition, Here()) <
               skill.damageRange * static_cast<float>(character_->AIAgility) / 1000 * bullet_damage_range_bonus_rate;
    // Measured from the muzzle: his chest must be within the reach of the shot and less than 15
    // degrees off its direction. Walls between them aren't considered here.
    const Vector3 way = character_->BattleData->Chest() - bullet.startPosition;
    return way.Length() < NorwendBattleHits::FireRange(skill, bullet.PartsData) &&
           Angle(way, bullet.targetPosition - bullet.startPosition) < straight_bullet_hit_check_deg;
}
