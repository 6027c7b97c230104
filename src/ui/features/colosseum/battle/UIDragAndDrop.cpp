/*
 * Passes presses and drags on as events, but for one finger on one widget at a time. The static
 * holder_ and finger_ are shared by all of these widgets, so IsMine can turn the others away.
 * isDragging_ ties the drag events together: OnDrag needs a start before it, and the end is raised
 * once for each start.
 */
#include "UIDragAndDrop.h"

#include "core/LayerUtility.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Physics.h"

COMPONENT(UIDragAndDrop);

// The first finger on one of them is the only one until it is lifted.
bool UIDragAndDrop::IsMine() const {
    return holder_ == this && Interface::pointer.finger == finger_;
}

void UIDragAndDrop::OnPress(bool down) {
    if (down && !holder_) {
        holder_ = this;
        finger_ = Interface::pointer.finger;
        OnPressDownExecute.Raise();
    } else if (!down && IsMine()) {
        holder_ = nullptr;
        OnPressUpExecute.Raise();
    }
}
void UIDragAndDrop::OnHidden() {
    // Without this, a widget hidden under the finger could keep holder_, and no other would take a
    // press.
    if (holder_ == this)
        holder_ = nullptr;
    isDragging_ = false;
}
void UIDragAndDrop::OnDragStart() {
    if (!IsMine())
        return;
    isDragging_ = true;
    OnDragStartExecute.Raise();
}
void UIDragAndDrop::OnDrag(Vector2) {
    if (!IsMine() || !isDragging_)
        return;
    Follow();
    OnDragExecute.Raise();
}
void UIDragAndDrop::OnDragEnd() {
    // The flag is cleared as it is read, so an end that follows a pause isn't raised again. IsMine
    // comes first, so another finger leaves the flag alone.
    if (IsMine() && std::exchange(isDragging_, false))
        OnDragEndExecute.Raise();
}
// A call comes in: what is dragged stays where it was last.
void UIDragAndDrop::OnAppPause(bool paused) {
    if (paused && std::exchange(isDragging_, false))
        OnDragEndExecute.Raise();
}

void UIDragAndDrop::SetTracking(bool isTracking) {
    isTracking_ = isTracking;
    // Moves the picture at once, without waiting for the next drag.
    if (isTracking)
        Follow();
    else if (attachObject)
        attachObject->SetLocalPosition({});
}
void UIDragAndDrop::Follow() {
    if (isTracking_ && attachObject)
        attachObject->SetLocalPosition(Vector3(Vector2(Interface::TouchIn(GetObject()))));
}

std::optional<Vector3> UIDragAndDrop::TouchPosition3D() {
    constexpr float kFar = 100;
    const auto* camera = Camera::Main();
    if (!camera)
        return std::nullopt;
    const Ray ray = camera->ScreenPointToRay(Interface::touchPosition);
    // Looks up to 100 units along the ray and passes over objects with hit_water in their name.
    for (const RaycastHit& hit : Physics::RaycastAll(ray, kFar, Norwend::Zoz::LayerUtility::MapCollision))
        if (hit.GetObject().name.find("hit_water") == std::string::npos)
            return hit.point;
    return std::nullopt;
}
