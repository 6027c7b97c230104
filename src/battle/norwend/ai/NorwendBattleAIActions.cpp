#include "NorwendBattleAIActions.h"

#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "world/objects/Places.h"

using Norwend::Zoz::LayerUtility::MapCollision;

NorwendBattleAIActionIdle::NorwendBattleAIActionIdle(NorwendBattleAIBase& ai) : NorwendBattleAIActionBase(ai) {
    ai.MoveStop();
}

NorwendBattleAIActionMovingOnce::NorwendBattleAIActionMovingOnce(NorwendBattleAIBase& ai, Vector3 point)
    : NorwendBattleAIActionBase(ai) {
    ai.SetDestination(point);
}
void NorwendBattleAIActionMovingOnce::OnUpdate() {
    if (!aiBase.IsAIMoving())
        aiBase.RequestIdle();
}

void NorwendBattleAIActionChasePlayer::OnUpdate() {
    constexpr float chasing_update_interval = 0.5f;
    if (!target_)
        return aiBase.ExcuteOrderAgain();
    targetUpdateInterval_ -= Time::Delta();
    if (targetUpdateInterval_ > 0)
        return;
    targetUpdateInterval_ += chasing_update_interval;
    const Vector3 here = aiBase.GetObject().Position(), there = target_->Position();
    if (Distance(here, there) > nearDistance_)
        aiBase.SetDestination(there + Places::Direction(there, here) * nearDistance_);
}

NorwendBattleAIActionAreaPatrol::NorwendBattleAIActionAreaPatrol(NorwendBattleAIBase& ai, Vector3 point,
                                                                 float distance)
    : NorwendBattleAIActionBase(ai), patrolPoint_(point), patrolDistance_(distance) {
    UpdateGuardRandomPosition();
}
void NorwendBattleAIActionAreaPatrol::OnUpdate() {
    constexpr float arrive_stop_time_max = 1.5f;
    pointStayTimeLeft_ -= Time::Delta();
    if (!hasArrived_ && (!aiBase.IsAIMoving() || pointStayTimeLeft_ <= 0)) {
        hasArrived_ = true;
        pointStayTimeLeft_ = Random::Range(0.0f, arrive_stop_time_max);
    } else if (hasArrived_ && pointStayTimeLeft_ <= 0)
        UpdateGuardRandomPosition();
}
void NorwendBattleAIActionAreaPatrol::UpdateGuardRandomPosition() {
    constexpr float abort_move_time = 8, character_radius = 5, random_search_height = 6.5f, kSky = 999;
    const bool isReturning = reverseDir_.SquaredLength() > 0;
    const Vector3 way =
        isReturning ? reverseDir_ : Vector3(Random::Range(-1.0f, 1.0f), 0, Random::Range(-1.0f, 1.0f)).Normalized();
    const Ray ray{patrolPoint_ + Vector3::Up() * random_search_height, way};
    const auto wall = Physics::SphereCast(ray, character_radius, patrolDistance_, MapCollision);
    const Vector3 place = wall ? wall->point : ray.At(patrolDistance_);
    reverseDir_ = wall && !isReturning ? -way : Vector3();
    const auto ground = Places::Below(place, kSky);
    hasArrived_ = false;
    pointStayTimeLeft_ = abort_move_time;
    aiBase.SetDestination(ground ? ground->point : place);
}
