/*
 * Moves an object along a fixed way, measured from where it stood at construction.
 */
#include "Push.h"

#include "world/objects/Places.h"

static constexpr float kShortest = 0.01f;  // seconds

Push::Push(SceneObject& object, Vector3 way, float time)
    : object_(object), from_(object.Position()), way_(Places::IsNumber(way) ? way : Vector3()) {
    way_.y = std::max(way_.y, 0.0f);
    // Kept above zero because Part and Slide divide by time_.
    time_ = left_ = std::isfinite(time) ? std::max(time, kShortest) : kShortest;
}

void Push::Move(float part, float height) {
    object_.SetPosition(from_ + way_ * part + Vector3(0, height, 0));
}
