#pragma once
#include "Component.h"

// Finds the way of its object over the scene's navigation mesh; without one, the way is straight. It walks by itself,
// or only plans for whoever steers the object.
class NavAgent : public Component {
public:
    Setting<float> speed{"speed", 3.5f}, radius{"radius", 0.5f};
    Setting<float> stoppingDistance{"stoppingDistance"};
    Setting<bool> onlyPlans{"onlyPlans"};
    bool isStopped = false;

    void SetDestination(Vector3 destination);
    Vector3 Destination() const { return destination_; }
    Vector3 NextPosition();  // the next corner of the way; its own place when there is none
    bool HasArrived() const;
    void Warp(Vector3 position);  // and forgets where it was going

    void OnFrame() override;

private:
    void OnWake() override;
    void Plan();

    Vector3 destination_;
    std::vector<Vector3> corners_;  // still ahead, the last one first
    double plannedAt_ = 0;
};
