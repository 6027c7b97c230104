/*
 * Holds the ways in which a computer-driven character moves: going to a point, chasing,
 * patrolling, fleeing and following a route. The AI calls OnUpdate of its current action each
 * frame; the action answers by setting a destination and learns from IsAIMoving whether the walk
 * is over. Chase and Escape give the fire target back when their object is gone. The classes are
 * hidden in this file, so others make them through the static functions at the end.
 */
#include "NorwendBattleAIActions.h"

#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/ai/NorwendBattleAIFireControl.h"
#include "core/LayerUtility.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"

namespace Layers = Norwend::Zoz::LayerUtility;

static constexpr float kArrived = NorwendBattleAIBase::arrive_check_distance;

namespace {

class MoveOnce : public NorwendBattleAIActionBase {
public:
    explicit MoveOnce(Vector3 point) : point_(point) {}
    void OnUpdate(NorwendBattleAIBase& ai) override {
        // The first call only sets out. Asking IsAIMoving at once could find him still standing
        // and end the action before it began.
        if (!std::exchange(hasBegun_, true))
            ai.SetDestination(point_, kArrived);
        else if (!ai.IsAIMoving())
            ai.RequestIdle();  // the last thing that this action does
    }

private:
    const Vector3 point_;
    bool hasBegun_ = false;
};

// He keeps his weapons' distance.
class Chase : public NorwendBattleAIActionBase {
public:
    Chase(SceneObject& target, float distance) : target_(target), distance_(distance) {}
    // Lets the AI see that it is already chasing this object, so that it doesn't start the same
    // chase again.
    const SceneObject* Chased() const override { return target_.Get(); }
    void OnUpdate(NorwendBattleAIBase& ai) override {
        constexpr float chasing_update_interval = 0.5f;
        if (!target_)
            return ai.FireControl()->ReleaseFireTarget();
        untilNextLook_ -= Time::Delta();
        if (untilNextLook_ > 0)
            return;
        // The path is renewed twice a second and not each frame. The timer starts at 0, so the
        // first look comes at once.
        untilNextLook_ = chasing_update_interval;
        const Vector3 place = target_->Position(), way = ai.GetObject().Position() - place;
        // The goal lies on the line between both, at the wanted distance from the target. If he is
        // 50 away and the distance is 20, he walks to the point 20 from it. When he is nearer, he
        // gets no new goal and doesn't back away.
        if (way.Length() > distance_)
            ai.SetDestination(place + way.Normalized() * distance_, kArrived);
    }

private:
    const Ref<SceneObject> target_;
    const float distance_;
    float untilNextLook_ = 0;
};

// From one point about the middle to the next, with short rests. Whoever met a wall goes the other way.
class Patrol : public NorwendBattleAIActionBase {
public:
    Patrol(Vector3 center, float range) : center_(center), range_(range) {}
    void OnUpdate(NorwendBattleAIBase& ai) override {
        constexpr float arrive_stop_time_max = 1.5f;
        timeLeft_ -= Time::Delta();
        // timeLeft_ has two uses: on the way it is the limit after which a walk is given up, and
        // at rest it is the pause. Both start values let him set out on the first frame.
        if (isUnderWay_ && (!ai.IsAIMoving() || timeLeft_ <= 0)) {
            isUnderWay_ = false;
            timeLeft_ = Random::Range(0.0f, arrive_stop_time_max);
        } else if (!isUnderWay_ && timeLeft_ <= 0) {
            GoOn(ai);
        }
    }

private:
    void GoOn(NorwendBattleAIBase& ai) {
        constexpr float abort_move_time = 8, character_radius = 5, random_search_height = 6.5f, kSky = 999;
        // A zero vector stands for no way back to take, and then the direction is drawn by chance.
        if (reverse_ == Vector3())
            way_ = Vector3(Random::Range(-1.0f, 1.0f), 0, Random::Range(-1.0f, 1.0f)).Normalized();
        else
            way_ = reverse_;
        // The ray starts above the middle of the area and not where he stands, so his goals stay
        // within the range of the center however far he was pushed.
        const Ray ahead{center_ + Vector3(0, random_search_height, 0), way_};
        const auto wall = Physics::SphereCast(ahead, character_radius, range_, Layers::MapCollision);
        const Vector3 end = wall ? wall->point : ahead.origin + way_ * range_;
        // He turns back only after a way that was drawn by chance. If the way back meets a wall
        // too, the next one is drawn anew, so he isn't caught between two walls.
        reverse_ = wall && reverse_ == Vector3() ? -way_ : Vector3();
        // The end point hangs at the height of the search ray. A ray from far above finds the
        // ground under it; where there is none, the point itself is used.
        const auto ground =
            Physics::Raycast({end + Vector3(0, kSky, 0), {0, -1, 0}}, Physics::kEndless, Layers::MapCollision);
        ai.SetDestination(ground ? ground->point : end, kArrived);
        timeLeft_ = abort_move_time;
        isUnderWay_ = true;
    }

    const Vector3 center_;
    const float range_;
    Vector3 way_, reverse_;
    float timeLeft_ = 0;
    bool isUnderWay_ = false;
};

// Away from him, until he is far enough.
class Escape : public NorwendBattleAIActionBase {
public:
    Escape(SceneObject& target, float safeDistance) : target_(target), safeDistance_(safeDistance) {}
    void OnUpdate(NorwendBattleAIBase& ai) override {
        constexpr float kStep = 12;  // metres at a time
        if (!target_)
            return ai.FireControl()->ReleaseFireTarget();
        const Vector3 here = ai.GetObject().Position(), way = (here - target_->Position()).Flat();
        // Height is left out, so he flees on the level. Standing exactly on the target gives no
        // direction, hence the fixed one. While he is too near, the goal is moved ahead of him
        // each frame; once far enough, he just finishes the last step.
        if (way.Length() <= safeDistance_)
            ai.SetDestination(here + (way == Vector3() ? Vector3::Forward() : way.Normalized()) * kStep, 0);
    }

private:
    const Ref<SceneObject> target_;
    const float safeDistance_;
};

// From one point to the next, and from the last one to the first.
class Route : public NorwendBattleAIActionBase {
public:
    explicit Route(std::vector<Vector3> points) : points_(std::move(points)) {}
    void OnUpdate(NorwendBattleAIBase& ai) override {
        // This also keeps the remainder below from dividing by zero.
        if (points_.empty())
            return ai.RequestIdle();  // the last thing that this action does
        if (std::exchange(isUnderWay_, true) && ai.IsAIMoving())
            return;
        // The remainder closes the round: with three points, index 2 is followed by 0. A single
        // point is simply set again.
        next_ = (next_ + 1) % points_.size();
        ai.SetDestination(points_[next_], kArrived);
    }

private:
    const std::vector<Vector3> points_;
    std::size_t next_ = 0;
    bool isUnderWay_ = false;
};

}  // namespace

std::unique_ptr<NorwendBattleAIActionBase> NorwendBattleAIActionBase::MovingOnce(Vector3 point) {
    return std::make_unique<MoveOnce>(point);
}
std::unique_ptr<NorwendBattleAIActionBase> NorwendBattleAIActionBase::ChasePlayer(SceneObject& target, float distance) {
    return std::make_unique<Chase>(target, distance);
}
std::unique_ptr<NorwendBattleAIActionBase> NorwendBattleAIActionBase::AreaPatrol(Vector3 center, float range) {
    return std::make_unique<Patrol>(center, range);
}
std::unique_ptr<NorwendBattleAIActionBase> NorwendBattleAIActionBase::EscapeFromTarget(SceneObject& target,
                                                                                       float safeDistance) {
    return std::make_unique<Escape>(target, safeDistance);
}
std::unique_ptr<NorwendBattleAIActionBase> NorwendBattleAIActionBase::RoutePatrol(std::vector<Vector3> points) {
    return std::make_unique<Route>(std::move(points));
}
