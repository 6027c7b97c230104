/*
 * Follows a pinch from its start to its end and applies it to the target. StartPinch remembers the
 * fingers and the target's size and rotation; ApplyPinch compares the fingers of now with those
 * and hands scale and angle to ApplyResult, which also raises OnPinched. The wheel goes the same
 * way with two made-up points and ends after a short rest. OnFrame begins and ends pinches that no
 * press has told of.
 */
#include "UIPinchScaler.h"

#include <algorithm>
#include <optional>

#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Interface.h"

COMPONENT(UIPinchScaler);

// The first two that are on the screen.
static std::optional<std::array<Vector2, 2>> TwoFingers() {
    std::vector<Vector2> places;
    // Phases from Ended on are fingers that have left the screen.
    for (const Touch& touch : Input::Touches())
        if (touch.phase < TouchPhase::Ended)
            places.push_back(touch.position);
    if (places.size() < 2)
        return std::nullopt;
    return std::array{places[0], places[1]};
}

void UIPinchScaler::OnWake() {
    if (!thisCollider)
        thisCollider.Set(&GetObject());
}

// Hidden in the middle of a pinch, it begins the next one from the start.
void UIPinchScaler::OnHidden() {
    isDragging_ = isScrolling_ = false;
    SetIsPinching(false);
}

void UIPinchScaler::ClearEvent() {
    OnPinchStart.Clear();
    OnPinched.Clear();
    OnPinchEnd.Clear();
}

void UIPinchScaler::SetIsPinching(bool pinching) {
    // Only a change raises an event, so OnFrame can call this each time.
    if (std::exchange(isPinching_, pinching) != pinching)
        (pinching ? OnPinchStart : OnPinchEnd).Raise();
}

// ---- Fingers

void UIPinchScaler::OnPress(bool down) {
    const auto fingers = TwoFingers();
    if (!fingers)
        SetIsPinching(false);
    else if (down)
        StartPinch(*fingers);
}

void UIPinchScaler::StartPinch(const Fingers& fingers) {
    lastPinched_ = fingers;
    if (target) {
        lastTargetScale_ = target->LocalScale();
        lastRotation_ = target->LocalRotation();
    }
    SetIsPinching(true);
}

void UIPinchScaler::OnFrame() {
    const auto fingers = TwoFingers();
    if (fingers && !isPinching_)
        StartPinch(*fingers);  // the second finger came down elsewhere
    SetIsPinching(fingers || isScrolling_);
    // During a drag OnDrag applies the pinch instead.
    if (!isDragging_)
        ApplyPinch();
}

void UIPinchScaler::OnDrag(Vector2) {
    ApplyPinch();
}

void UIPinchScaler::ApplyPinch() {
    const auto fingers = TwoFingers();
    if (!fingers)
        return;
    const auto [a, b] = *fingers;
    // Fingers 100 apart at the start and 150 now give a scale of 1.5.
    const Vector2 now = a - b, before = lastPinched_[0] - lastPinched_[1];
    const float lengths = std::sqrt(now.SquaredLength() * before.SquaredLength());
    // Fingers that began at one point have no distance to compare with.
    const float scale = before.SquaredLength() > 0 ? std::sqrt(now.SquaredLength() / before.SquaredLength()) : 1;
    const float angle = lengths < 1e-15f
                            ? 0
                            : std::acos(std::clamp(Dot(now, before) / lengths, -1.0f, 1.0f)) / Maths::kDegreesToRadians;
    ApplyResult(scale, angle, a + (b - a) * 0.5f);
}

void UIPinchScaler::ApplyResult(float scale, float angle, Vector2 center) {
    if (target && EnableScale)
        target->SetLocalScale(lastTargetScale_ * scale);
    if (target && EnableRotate)
        target->SetLocalRotation(Quaternion::AngleAxis(angle, Vector3::Forward()) * lastRotation_);
    OnPinched.Raise(scale, angle, center);
}

// ---- The wheel

void UIPinchScaler::OnScroll(float delta) {
    constexpr float kScaleOfStep = 0.1f;
    const Vector2 pointer = Input::MousePosition(), screen = Display::Size();
    if (pointer.x < 0 || pointer.x > screen.x || pointer.y < 0 || pointer.y > screen.y)
        return;
    // A step before EndScroll is through goes on with the same pinch, so its sum is kept: three
    // steps of 1 give a scale of 1.3.
    if (scrollEndAction_.IsRunning()) {
        scrollEndAction_.Stop();
    } else {
        StartPinch({pointer - Vector2{1, 1}, pointer + Vector2{1, 1}});
        scrollSum_ = 0;
    }
    scrollSum_ += delta;
    // Without this OnFrame would end the pinch at once, as there are no fingers on the screen.
    isScrolling_ = true;
    ApplyResult(scrollSum_ * kScaleOfStep + 1, 0, pointer);
    scrollEndAction_ = Start(EndScroll());
}

Routine UIPinchScaler::EndScroll() {
    co_await Seconds(0.2f);
    isScrolling_ = false;
    SetIsPinching(false);
}
