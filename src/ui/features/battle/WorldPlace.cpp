/*
 * Projects a world point once, on construction, and answers later questions from that stored
 * result, so a mark that follows something needs a new object whenever the camera or the point
 * moves. Marks get their coordinates through ToInterface, while Way gives the direction that
 * AtBorder and Angle share.
 */
#include "WorldPlace.h"

#include <algorithm>
#include <cmath>

#include "engine/Camera.h"
#include "engine/Interface.h"

// Without a main camera the default with z -1 stays: the point counts as behind the eye, and
// neither IsSeen nor IsIn accepts it.
WorldPlace::WorldPlace(Vector3 point) {
    if (const auto* camera = Camera::Main())
        viewport_ = camera->WorldToViewportPoint(point);
}

bool WorldPlace::IsSeen(float margin) const {
    const auto isWithin = [margin](float part) { return part >= -margin && part <= 1 + margin; };
    return viewport_.z >= 0 && isWithin(viewport_.x) && isWithin(viewport_.y);
}
bool WorldPlace::IsIn(const Rect& view) const {
    return viewport_.z > 0 && view.Contains({viewport_.x, viewport_.y});
}

// Never zero, because AtBorder divides by its longer part.
Vector2 WorldPlace::Way() const {
    const Vector2 way = Vector2{viewport_.x, viewport_.y} - Vector2{0.5f, 0.5f};
    return way == Vector2() ? Vector2{0, -0.5f} : way;  // right behind the eye
}

float WorldPlace::Angle() const {
    return std::atan2(Way().y, Way().x) * Maths::kRadiansToDegrees;
}

Vector2 WorldPlace::ToInterface(const SceneObject& mark, Vector2 part) {
    const Vector2 screen = Display::Size();
    const auto* root = InterfaceRoot::Above(mark);
    return root ? root->FromScreen({part.x * screen.x, part.y * screen.y}) : Vector2();
}

Vector2 WorldPlace::Inside(const SceneObject& mark, const Room& room) const {
    const auto* root = InterfaceRoot::Above(mark);
    const Vector2 at = At(mark), half = root ? root->Size() / 2 : Vector2();
    return {Maths::Clamp(at.x, room.beside - half.x, half.x - room.beside),
            Maths::Clamp(at.y, room.below - half.y, half.y - room.above)};
}

Vector2 WorldPlace::AtBorder(const SceneObject& mark, float inset) const {
    const auto* root = InterfaceRoot::Above(mark);
    const Vector2 way = Way();
    const float longest = std::max(std::abs(way.x), std::abs(way.y));
    if (!root)
        return {};
    const Vector2 half = root->Size() / 2 - Vector2{inset, inset};
    // In front of the eye, a point at (0.75, 0.5) gets min(2, 1) = 1 and stays inside, while one
    // at (1.5, 0.5) gets 0.5 and lands on the border. Behind the eye the cap is left out, so even
    // a point near the middle is pushed outwards.
    const float factor = viewport_.z < 0 ? 0.5f / longest : std::min(0.5f / longest, 1.0f);
    constexpr float kButtons = 170;  // are as high
    return {way.x * factor * 2 * half.x, std::max(way.y * factor * 2 * half.y, kButtons - half.y)};
}
