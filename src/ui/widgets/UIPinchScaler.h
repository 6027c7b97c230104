#pragma once
#include <array>

#include "engine/Event.h"
#include "engine/SceneObject.h"

class HitBox;

// Turns two fingers, or the wheel, into a size and an angle for its target, and tells how they change. Each pinch is
// measured from its own start.
class UIPinchScaler : public Component {
public:
    Bound<HitBox> thisCollider{"thisCollider", Absent};  // else the one beside it
    Bound<SceneObject> target{"target", Absent};
    Setting<bool> EnableRotate{"EnableRotate", true}, EnableScale{"EnableScale", true};

    Event<> OnPinchStart, OnPinchEnd;
    Event<float, float, Vector2> OnPinched;  // scale, degrees, and the middle in pixels of the screen
    void ClearEvent();

    SceneObject* Target() const { return target.Get(); }
    void SetTarget(SceneObject* object) { target.Set(object); }
    bool IsPinching() const { return isPinching_; }
    void SetIsPinching(bool pinching);

    void OnPress(bool down) override;
    void OnDragStart() override { isDragging_ = true; }
    void OnDrag(Vector2 delta) override;
    void OnDragEnd() override { isDragging_ = false; }
    void OnScroll(float delta) override;

private:
    using Fingers = std::array<Vector2, 2>;
    void OnWake() override;
    void OnHidden() override;
    void OnFrame() override;
    void StartPinch(const Fingers& fingers);
    void ApplyPinch();
    void ApplyResult(float scale, float angle, Vector2 center);
    Routine EndScroll();

    Fingers lastPinched_{};
    Vector3 lastTargetScale_ = Vector3::One();
    Quaternion lastRotation_;
    bool isDragging_ = false, isScrolling_ = false, isPinching_ = false;
    float scrollSum_ = 0;
    RoutineHandle scrollEndAction_;
};
