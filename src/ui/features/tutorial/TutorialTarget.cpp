/*
 * Keeps a touch area and a finger over a place that is asked for anew on every late frame, so they
 * follow a control that scrolls or moves. PointAt() lets the area take the tap, while Show()
 * leaves it off and can run the finger along a line to a second place. Positions are those of the
 * parent, with y upwards. A press is remembered until the next PointAt() or Show().
 */
#include "TutorialTarget.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "engine/Widget.h"
#include "engine/WidgetBounds.h"
#include "ui/widgets/UIFingerNavigation.h"

COMPONENT(TutorialTarget);

void TutorialTarget::OnWake() {
    constexpr int kDepth = 10;
    UIFingerNavigation::LoadNavigation(kDepth, GetObject(), {});
}

// The function holds this target by a plain pointer and must not outlive it. The control may go at
// any time, which gives no place.
TutorialTarget::Place TutorialTarget::PlaceOf(Ref<SceneObject> control) const {
    return [this, control]() -> std::optional<Rect> {
        if (!control || !control->IsActiveInHierarchy())
            return std::nullopt;
        return RectOf(*control);
    };
}

void TutorialTarget::PointAt(Place place) {
    Show(std::move(place));
    onlyShows_ = false;
    // Show() has already moved it with the hit box off. This second pass turns the box on without
    // waiting for the next frame.
    Move();
}
void TutorialTarget::Show(Place from, Place to) {
    place_ = std::move(from);
    to_ = std::move(to);
    isPressed_ = false;
    onlyShows_ = true;
    GetObject().SetActive(true);
    Move();
}
Rect TutorialTarget::RectOf(const SceneObject& control) const {
    const Bounds seen = WidgetBounds(*GetObject().GetParent(), control);
    return {seen.Min().x, seen.Min().y, seen.Size().x, seen.Size().y};
}
void TutorialTarget::PointAt(SceneObject& control, const SceneObject& lit) {
    PointAt(PlaceOf(control));
    lit_ = lit;
}
// The press is kept, because callers ask for it after leaving. What is lit is forgotten only here,
// so leave before pointing at a bare place.
void TutorialTarget::Leave() {
    place_ = to_ = nullptr;
    lit_ = nullptr;
    isThere_ = false;
    GetObject().SetActive(false);
}

// Out of sight there is nothing to tap, but it goes on looking.
void TutorialTarget::Move() {
    const auto place = place_ ? place_() : std::nullopt;
    const auto end = to_ ? to_() : std::nullopt;
    end_ = end ? std::optional(Vector2{end->x + end->width / 2, end->y + end->height / 2}) : std::nullopt;
    // If a second place was given, both must be in sight.
    isThere_ = place && (end_ || !to_);
    GetObject().Get<HitBox>().SetEnabled(isThere_ && !onlyShows_);
    for (auto* child : GetObject().Children())
        child->SetActive(isThere_ && (end_ || !line || child != &line->GetObject()));
    if (!isThere_)
        return;
    rect_ = *place;
    GetObject().SetLocalPosition({rect_.x + rect_.width / 2, rect_.y + rect_.height / 2, 0});
    GetObject().Get<Widget>().SetSize(static_cast<int>(rect_.width), static_cast<int>(rect_.height));
    // The control can be read: its tip touches the end of a long one, where the hand hides least of what is below, and
    // the lower edge of others, or the right one where the hand were off the screen.
    constexpr float kHand = 100, kInside = 12, kLong = 300, kFromEnd = 60;
    // A control of 400 by 80 is long: its tip lies 140 to the right of the middle, 60 short of the
    // end.
    const bool isLong = rect_.width > kLong && rect_.width > 3 * rect_.height;
    const Vector2 edge = InterfaceRoot::Above(GetObject())->Size() / 2;
    const bool hasRoomBelow = rect_.y - kHand > -edge.y, hasRoomBeside = rect_.x + rect_.width + kHand < edge.x;
    // A control of 200 by 80 gets its tip 28 below the middle, 12 inside the lower edge. For one
    // lower than 24 the limit of 0 keeps the tip at the middle.
    tip_ = end_            ? Vector2()
           : isLong        ? Vector2{rect_.width / 2 - kFromEnd, 0}
           : hasRoomBelow  ? Vector2{0, std::min(kInside - rect_.height / 2, 0.0f)}
           : hasRoomBeside ? Vector2{std::max(rect_.width / 2 - kInside, 0.0f), 0}
                           : Vector2();
    MoveFinger(tip_);
}

void TutorialTarget::MoveFinger(Vector2 tip) {
    constexpr double kSeconds = 1.6;
    const Vector2 way = end_ ? *end_ - Vector2(GetObject().LocalPosition()) : Vector2();
    // The finger arrives after about 1.2 of the 1.6 seconds and rests at the end for the
    // remainder. Unscaled time keeps it moving when the game's time is stopped.
    const auto part = static_cast<float>(std::min(std::fmod(Time::UnscaledNow(), kSeconds) / kSeconds * 1.3, 1.0));
    for (auto* child : GetObject().Children())
        if (!line || child != &line->GetObject())
            child->SetLocalPosition(tip + way * part);
    if (!line || !end_)
        return;
    line->SetWidth(static_cast<int>(way.Length()));
    line->GetObject().SetLocalPosition(way / 2);
    line->GetObject().SetLocalAngles({0, 0, std::atan2(way.y, way.x) * Maths::kRadiansToDegrees});
}

std::vector<Vector2> TutorialTarget::Way() const {
    if (!isThere_ || !GetObject().IsActiveInHierarchy())
        return {};
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 screen = Display::Size(), from(GetObject().LocalPosition());
    const auto part = [&](Vector2 place) {
        const Vector2 pixels = root->ToScreen(place);
        return Vector2{pixels.x / screen.x, pixels.y / screen.y};
    };
    // Without a second place both points are the same.
    return {part(from), part(end_.value_or(from))};
}

std::optional<Rect> TutorialTarget::Covered() const {
    if (!isThere_ || !GetObject().IsActiveInHierarchy())
        return std::nullopt;
    constexpr float kLeft = 50, kUp = 50, kRight = 90, kDown = 100;  // of the finger, from its tip
    const Vector2 tip = Vector2{rect_.x + rect_.width / 2, rect_.y + rect_.height / 2} + tip_;
    const Rect lit = lit_ ? RectOf(*lit_) : rect_;
    // The box around control, lit part and finger: a control from 0 to 100 both ways with its tip
    // at (50, 12) gives left 0, low -88, width 140 and height 188.
    const float left = std::min({rect_.x, lit.x, tip.x - kLeft}), low = std::min({rect_.y, lit.y, tip.y - kDown});
    return Rect{left, low, std::max({rect_.x + rect_.width, lit.x + lit.width, tip.x + kRight}) - left,
                std::max({rect_.y + rect_.height, lit.y + lit.height, tip.y + kUp}) - low};
}
