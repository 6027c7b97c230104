#include "NorwendBattleAIBase.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/ai/NorwendBattleAIActions.h"
#include "battle/norwend/ai/NorwendBattleAIFireControl.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/ComponentType.h"
#include "engine/NavAgent.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/Records.h"
#include "protocol/Enums.h"
#include "world/objects/Places.h"

COMPONENT(NorwendBattleAIBase);

using Norwend::Network::mission_protocol::enum_norwendbattle_condition_effect_type;

static constexpr int max_target_hate = 1000;

NorwendBattleAIBase::NorwendBattleAIBase() = default;
NorwendBattleAIBase::~NorwendBattleAIBase() = default;

void NorwendBattleAIBase::AttachCharacter(Character& character, NavAgent& agent, bool isLocalCharacter) {
    character_ = character;
    characterController_ = character.BattleCharacterController;
    agent_ = agent;
    agent.onlyPlans = true;
    agent.radius = character.BattleData->NorwendBattleRealColliderRadius();
    isLocalAI_ = isLocalCharacter;
    currentMovePosition_ = GetObject().Position();
    Follow(character.OnConditionRateUpdated, &NorwendBattleAIBase::OnConditionRateUpdated);
    if (const auto bullets = NorwendBattleBulletManager::GetInstance())
        Follow(bullets->onBulletCreated, &NorwendBattleAIBase::OnAnyBodyFired);
    RequestInitializeFireControl();
}
void NorwendBattleAIBase::RequestInitializeFireControl() {
    fireControl_ = NorwendBattleAIFireControllerBase::Make(*this);
}
void NorwendBattleAIBase::StopAI() {
    RequestIdle();
    isLocalAI_ = false;
    SetEnabled(false);
}

// ---- A frame

void NorwendBattleAIBase::OnFrame() {
    const auto battle = NorwendBattleManager::GetInstance();
    if (!isLocalAI_ || !battle || !battle->IsRoundStart() || character_->IsDead())
        return;
    if (const auto action = action_)  // which may begin another one
        action->OnUpdate();
    UpdateArrival();
    UpdateCharacterController();
    UpdateLook();
    UpdateTurn();
}
void NorwendBattleAIBase::UpdateArrival() {
    const Vector3 way = currentMovePosition_ - GetObject().Position();
    const bool isFloating = character_->BattleData->IsFloatingCharacter();
    if (isMoving_ && (isFloating ? way.Flat() : way).Length() <= arrive_check_distance)
        isMoving_ = false;
}
// As a player would with his pad.
void NorwendBattleAIBase::UpdateCharacterController() {
    constexpr float move_threshold = 0.2f;
    const auto& data = *character_->BattleData;
    if (isMoving_) {
        const Vector3 next = data.IsFloatingCharacter() ? currentMovePosition_ : agent_->NextPosition();
        const Vector3 way = (GetObject().Rotation().Inverse() * (next - GetObject().Position())).Flat();
        const auto sign = [](float value) { return (value > 0) - (value < 0); };
        if (way.Length() >= move_threshold && data.MaxSpeed() > 0 &&
            characterController_->CanHorizonalMoveByHumanInput())
            characterController_->OnAddInputForce(sign(way.z), sign(way.x), true);
    }
    fireControl_->OnUpdateSkillControll();
    if (const auto order = std::exchange(character_->RequestOrderInfo, {}))
        ExcuteOrder(*order);
}
void NorwendBattleAIBase::UpdateLook() {
    if (currentLookAtTransform_)
        currentLookAtPosition_ = currentLookAtTransform_->Position();
    if (currentLookAtPosition_)
        characterController_->LookAtTarget(*currentLookAtPosition_);
}
void NorwendBattleAIBase::UpdateTurn() {
    if (!endDegree_)
        return;
    rotationTime_ += Time::Delta();
    const auto row = character_->AICharacterData;
    const float part = row ? row->rotationLerpSpeed * rotationTime_ : 1;
    characterController_->SyncEulerRotateYaw(Maths::LerpAngle(GetObject().Angles().y, *endDegree_, part));
    if (part >= 1)
        endDegree_.reset();
}

// ---- Where he goes and looks

void NorwendBattleAIBase::SetDestination(Vector3 position) {
    isMoving_ = true;
    currentMovePosition_ = position;
    if (!character_->BattleData->IsFloatingCharacter())
        agent_->SetDestination(position);
    if (!currentLookAtTransform_ && lookFiringTarget_)
        currentLookAtPosition_ = position;
}
void NorwendBattleAIBase::MoveStop() {
    isMoving_ = false;
    FreeLookAt();
}
void NorwendBattleAIBase::LookAtFireTarget(SceneObject& target) {
    if (lookFiringTarget_)
        currentLookAtTransform_ = target;
}
void NorwendBattleAIBase::FreeLookAt() {
    currentLookAtTransform_ = nullptr;
    currentLookAtPosition_.reset();
}

void NorwendBattleAIBase::RequestChangeAction(Shared<NorwendBattleAIActionBase> action) {
    action_ = action;
    chased_ = nullptr;
}
void NorwendBattleAIBase::RequestIdle() {
    RequestChangeAction(Shared<NorwendBattleAIActionIdle>::Make(*this));
}
void NorwendBattleAIBase::RequestChasePlayer(SceneObject& target, float distance) {
    if (!canChasePlayer_ || chased_ == &target)
        return;
    RequestChangeAction(Shared<NorwendBattleAIActionChasePlayer>::Make(*this, target, distance));
    chased_ = target;
}

// ---- Orders

void NorwendBattleAIBase::ExcuteOrder(const Order& order) {
    constexpr float default_patrol_distance = 30;
    excutingOrder_ = order;
    const auto patrol = [this](Vector3 point, float distance) {
        RequestChangeAction(Shared<NorwendBattleAIActionAreaPatrol>::Make(*this, point, distance));
    };
    const auto allow = [this](bool fire, bool chase, bool looksAround) {
        CanFireToTarget = fire;
        canChasePlayer_ = chase;
        lookFiringTarget_ = looksAround;
    };
    switch (order.OrderType) {
        using enum NorwendBattleAIOrderType;
        case Free:
            allow(true, true, true);
            return patrol(GetObject().Position(), default_patrol_distance);
        case MoveOnce:
        case AttackToPoint: {
            const bool fights = order.OrderType == AttackToPoint;
            allow(fights, fights, true);
            return RequestChangeAction(
                Shared<NorwendBattleAIActionMovingOnce>::Make(*this, order.TargetPosition));
        }
        case PatrolPoint:
            allow(true, canChasePlayer_, true);
            return patrol(order.TargetPosition, order.Distance);
        case KeepPosition:
            allow(true, false, true);
            return RequestIdle();
        case ChargeFront:
            ClearHateMap();
            AnalyseTargetHate();
            return allow(true, true, true);
        case KeepConquestArea:
            allow(true, false, true);
            return RequestFindConquestAreaAndMove();
        case PatrolPointAndLookRect:
            patrol(order.TargetPosition, order.Distance);
            return Stand(order);
        case KeepPositionAndLookRect:
        case Turn:
            RequestIdle();
            return Stand(order);
        case None:
        case ReturnToDefaultPos:
            return;
    }
}
// He fires, but keeps looking where he is told to.
void NorwendBattleAIBase::Stand(const Order& order) {
    CanFireToTarget = true;
    canChasePlayer_ = lookFiringTarget_ = false;
    FreeLookAt();
    if (order.OrderType == NorwendBattleAIOrderType::Turn) {
        endDegree_ = order.EndDegree;
        rotationTime_ = 0;
    } else if (!(order.TargetPosition == Vector3()))
        characterController_->LookAtTarget(order.TargetPosition);
}
void NorwendBattleAIBase::ExcuteOrderAgain() {
    if (const auto order = excutingOrder_)
        ExcuteOrder(*order);
}
void NorwendBattleAIBase::ReceiveFireTargetCommand(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets,
                                                   Vector3 position) {
    fireControl_->OnRequestFire(skillCode, targets, position);
}
void NorwendBattleAIBase::ReceiveFireTargetCommand(std::uint64_t skillCode, std::uint32_t count) {
    fireControl_->OnRequestFireCount(skillCode, count);
}

// The one that needs him most; of two, the nearer one.
void NorwendBattleAIBase::RequestFindConquestAreaAndMove() {
    const auto battle = NorwendBattleManager::GetInstance();
    const std::uint32_t team = character_->BattleData->TeamId;
    struct Choice {
        const NorwendBattleConquestArea* area;
        float distance;
        int hate = 0;
    };
    std::vector<Choice> choices;
    for (const auto& area : battle->Areas->conquestAreas)
        if (area->El.active)
            choices.push_back({area.get(), Distance(area->Position, GetObject().Position())});
    if (choices.empty())
        return;
    std::stable_sort(choices.begin(), choices.end(),
                     [](const Choice& a, const Choice& b) { return a.distance < b.distance; });
    int nearness = static_cast<int>(choices.size());
    for (Choice& choice : choices) {
        int friends = 0, enemies = 0;
        for (const std::uint32_t id : choice.area->ObjListInArea)
            if (const auto one = battle->GetFieldCharacter(id); one && one->BattleData)
                ++(one->BattleData->TeamId == team ? friends : enemies);
        const std::uint32_t owner = choice.area->OwnerTeamId;
        const bool isLost = friends < enemies;
        choice.hate = 5 * nearness-- + (!owner ? 20 : owner != team ? 30 : 0);
        if (!choice.area->InvaderTeamId || (owner == team && !enemies))
            continue;
        if (owner == team)
            choice.hate += isLost ? 10 * enemies : 10 * friends - 15 * enemies;
        else if (isLost)
            choice.hate += 5 * enemies;
        else
            choice.hate += owner ? 15 * friends - 10 * enemies : 10 * friends - 15 * enemies;
    }
    const auto& best = *std::max_element(choices.begin(), choices.end(),
                                         [](const Choice& a, const Choice& b) { return a.hate < b.hate; })
                            ->area;
    RequestChangeAction(
        Shared<NorwendBattleAIActionAreaPatrol>::Make(*this, best.Position, best.El.scale.z));
}

// ---- Whom he hates

void NorwendBattleAIBase::UpdateTargetHate(std::uint32_t objectId, int change) {
    int& hate = hateMap_[objectId];
    hate = std::clamp(hate + change, 0, max_target_hate);
}
void NorwendBattleAIBase::UpdateHateOf(Character& other) {
    constexpr int out_of_serach_range_decrease_value = 30, in_search_range_increase_value = 5, kSteps = 10;
    if (other.IsDead() || other.BattleCharacterController->IsDisabledHate) {
        hateMap_.erase(other.ObjectId);
        return;
    }
    if (other.BattleData->TeamId == character_->BattleData->TeamId)
        return;
    const float distance = (other.BattleData->GetObject().Position() - GetObject().Position()).SquaredLength();
    const auto range = static_cast<float>(character_->AITargetSearchRangeSqr);
    if (distance > range)
        UpdateTargetHate(other.ObjectId, -out_of_serach_range_decrease_value);
    else
        UpdateTargetHate(other.ObjectId,
                         in_search_range_increase_value *
                             (kSteps - (range > 0 ? static_cast<int>(kSteps * distance / range) : 0)));
}

void NorwendBattleAIBase::AnalyseTargetHate() {
    constexpr int marked_hate_increase_value = 5;
    constexpr float fire_near_distance_scale = 0.8f;
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return;
    for (const auto& [id, one] : battle->FieldNorwendCharacters)
        UpdateHateOf(*one);
    for (const auto& [id, one] : battle->FieldAICharacters)
        UpdateHateOf(*one);
    if (!CanFireToTarget || hateMap_.empty())
        return;
    const auto worst = std::max_element(hateMap_.begin(), hateMap_.end(),
                                        [](const auto& a, const auto& b) { return a.second < b.second; });
    const auto target = fireControl_->FireTargetCharacter;
    const int markable = static_cast<int>(character_->AITargetMarkableHate);
    if (!target || target->IsDead() || target->IsDisabledHate) {
        if (worst->second > markable)
            ChooseTarget(battle->GetFieldCharacter(worst->first));
        return;
    }
    UpdateTargetHate(target->BattleData->ObjectID, marked_hate_increase_value);
    const int hate = hateMap_[target->BattleData->ObjectID];
    if (hate < worst->second)
        ChooseTarget(battle->GetFieldCharacter(worst->first));
    else if (hate > static_cast<int>(character_->AITargetChasableHate))
        RequestChasePlayer(target->GetObject(), fire_near_distance_scale * fireControl_->GetNearestFireSlotFarRange());
    else if (hate < markable)
        fireControl_->ReleaseFireTarget();
}
void NorwendBattleAIBase::ChooseTarget(Ref<Character> hated) {
    if (hated && hated->BattleCharacterController)
        fireControl_->SetupFireTarget(*hated->BattleCharacterController);
    else
        ClearHateMap();  // he has left
}

// ---- What he feels

float NorwendBattleAIBase::EffectiveAccuracy() const {
    const auto& rates = character_->ConditionInfo.CurrentConditionEffectRate;
    const auto blind = rates.find(enum_norwendbattle_condition_effect_type::blind);
    return (blind == rates.end() ? 1 : blind->second) * static_cast<float>(character_->AIAccuracy) / 1000;
}
float NorwendBattleAIBase::TargetSearchRange() const {
    return std::sqrt(static_cast<float>(character_->AITargetSearchRangeSqr));
}
void NorwendBattleAIBase::OnConditionRateUpdated(const NorwendBattleConditionInfo& info) {
    if (info.IsActingCondition(enum_norwendbattle_condition_effect_type::blind))
        ClearHateMap();
    if (!character_->IsBoss())
        fireControl_->DisableFire(info.IsActingCondition(enum_norwendbattle_condition_effect_type::stan));
}

void NorwendBattleAIBase::OnAnyBodyFired(NorwendBattleBulletBase& bullet) {
    constexpr int attacked_hate_increase_value = 100, attacked_hate_kill_value = 1000;
    constexpr float bullet_damage_range_bonus_rate = 2, straight_bullet_hit_check_deg = 15;
    constexpr Vector3 visable_check_world_offset{0, 1.5f, 0};
    if (!isLocalAI_ || character_->IsDead() || bullet.TeamId == character_->BattleData->TeamId)
        return;
    const Vector3 here = GetObject().Position();
    const auto agility = static_cast<float>(character_->AIAgility);
    if (bullet.SkillData->bulletType == NorwendData::NorwendBattleBulletType::Parabola) {
        const float range = bullet.SkillData->damageRange * agility / 1000 * bullet_damage_range_bonus_rate;
        if (Distance(bullet.targetPosition, here) >= range)
            return;
        fireControl_->UseActionSkill();
        return UpdateTargetHate(bullet.OwnerObjectId, attacked_hate_increase_value);
    }
    const Vector3 way = here + visable_check_world_offset - bullet.startPosition;
    if (Angle(way, bullet.targetPosition - bullet.startPosition) >= straight_bullet_hit_check_deg ||
        way.Length() >= bullet.bulletFireRange)
        return;
    if (Random::Range(0, 100) < static_cast<int>(character_->AIAgility))
        fireControl_->UseActionSkill();
    UpdateTargetHate(bullet.OwnerObjectId, fireControl_->FireTargetCharacter ? attacked_hate_increase_value
                                                                            : attacked_hate_kill_value);
}
