#include "NavAgent.h"

#include <algorithm>

#include "ComponentType.h"
#include "NavMesh.h"
#include "Scene.h"

static constexpr double kPlanAgain = 0.5;  // seconds: others may push it off its way
static constexpr float kNear = 0.3f;       // a corner that near has been reached

void NavAgent::OnWake() {
    destination_ = GetObject().Position();
}

void NavAgent::SetDestination(Vector3 destination) {
    if (destination == destination_ && !corners_.empty())
        return;
    destination_ = destination;
    Plan();
}

void NavAgent::Plan() {
    plannedAt_ = GetScene().GetClock().now;
    const Vector3 start = GetObject().Position();
    corners_.clear();
    if (start == destination_)
        return;
    if (const Shared<NavMesh>& mesh = NavMesh::Active(GetScene()))
        corners_ = mesh->FindWay(start, destination_);
    else
        corners_ = {destination_};
    std::reverse(corners_.begin(), corners_.end());
}

Vector3 NavAgent::NextPosition() {
    if (!corners_.empty() && GetScene().GetClock().now - plannedAt_ >= kPlanAgain)
        Plan();
    const Vector3 position = GetObject().Position();
    while (corners_.size() > 1 && Distance(corners_.back().Flat(), position.Flat()) < kNear)
        corners_.pop_back();
    return corners_.empty() ? position : corners_.back();
}

bool NavAgent::HasArrived() const {
    return corners_.empty() || (corners_.size() == 1 && Distance(corners_[0], GetObject().Position()) <=
                                                            std::max<float>(stoppingDistance, 0.001f));
}

void NavAgent::Warp(Vector3 position) {
    GetObject().SetPosition(position);
    destination_ = position;
    corners_.clear();
}

void NavAgent::OnFrame() {
    if (onlyPlans || isStopped || HasArrived())
        return;
    SceneObject& object = GetObject();
    const Vector3 next = NextPosition(), way = (next - object.Position()).Flat();
    object.SetPosition(MoveTowards(object.Position(), next, speed * Time::Delta()));
    if (way.SquaredLength() > 0)
        object.SetRotation(Quaternion::Look(way));
}

COMPONENT(NavAgent);
