#include "PointerRouter.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "Camera.h"
#include "ComponentType.h"
#include "FirstSight.h"
#include "Input.h"
#include "InputField.h"
#include "Interface.h"
#include "Physics.h"
#include "SceneGuard.h"
#include "ScreenOrder.h"

// Stands on what is tapped many times in a row: the last tap may find it gone.
class TappedInARow : public Component {};

COMPONENT(PointerRouter);
COMPONENT(DragsPassThrough);
COMPONENT(TappedInARow);

template <class... Args>
static void Tell(const Ref<SceneObject>& object, const char* name, void (Component::*callback)(Args...),
                 std::type_identity_t<Args>... args) {
    GuardAll(name, object, [&](Component& component) { (component.*callback)(args...); });
}

SceneObject* PointerRouter::ObjectAt(Vector2 pixels) {
    const Vector3 place = Interface::FromScreen(currentScene->Root(), pixels);
    if (auto* box = HitBoxAt(currentScene->Root(), currentScene->Root().ToWorld(place)))
        return &box->GetObject();
    if (auto* camera = Camera::Main())
        if (const auto hit = Physics::Raycast(camera->ScreenPointToRay(pixels), camera->farPlane,
                                              camera->layers & Physics::kDefaultLayers))
            return &hit->GetObject();
    return nullptr;
}

void PointerRouter::OnWake() {
    GetScene().onInput.Add(this, &PointerRouter::Route);
}

// The right button of the mouse touches too, but not as a finger.
static std::optional<Touch> RightButton() {
    Touch touch{Pointer::kRightButton, Input::MousePosition()};
    if (Input::WentDown(KeyCode::Mouse1))
        return touch;
    if (!Input::IsHeld(KeyCode::Mouse1) && !Input::WentUp(KeyCode::Mouse1))
        return std::nullopt;
    touch.delta = {Input::Axis("Mouse X"), Input::Axis("Mouse Y")};
    touch.phase = Input::WentUp(KeyCode::Mouse1) ? TouchPhase::Ended : TouchPhase::Moved;
    return touch;
}

void PointerRouter::Route() {
    NoteRow();
    const auto touches = Input::Touches();
    const bool isMouse = Input::IsHeld(KeyCode::Mouse0) || Input::WentUp(KeyCode::Mouse0);
    for (const Touch& touch : touches)
        Follow(touch, isMouse);
    const auto right = RightButton();
    if (right)
        Follow(*right, true);
    if (touches.empty() && !right)
        FollowMouse();
    for (const auto typed = Input::Typed(); const std::string& text : typed)
        if (InputField::selection)
            InputField::selection->Type(text);
}

void PointerRouter::Follow(const Touch& touch, bool isMouse) {
    if (touch.phase == TouchPhase::Began && IsMeantForOther(touch.position))
        lost_.insert(touch.finger);
    else if (touch.phase == TouchPhase::Began)
        lost_.erase(touch.finger);
    if (lost_.contains(touch.finger))
        return;
    Interface::touchPosition = touch.position;
    const bool isNew = !contacts_.contains(touch.finger);
    Pointer& contact = contacts_[touch.finger];
    if (isNew) {
        contact.finger = touch.finger;
        contact.isMouse = isMouse;
        Begin(contact);
    }
    if (touch.delta != Vector2())
        Move(contact, touch.delta);
    if (touch.phase >= TouchPhase::Ended) {
        End(contact, touch.phase == TouchPhase::Cancelled);
        contacts_.erase(touch.finger);
    }
}

bool PointerRouter::IsSecondClick() const {
    return clickedAt_ >= 0 && GetScene().GetClock().unscaledNow - clickedAt_ < kDoubleClickSeconds;
}

bool PointerRouter::IsMeantForOther(Vector2 place) const {
    const float way = (place - clickedPlace_).Length();
    const auto* there = ObjectAt(place);
    const bool isSame = clicked_ && there == clicked_.Get();
    if (isSame && isRowThere_)
        return false;
    if (there && way < kFingerSlip && FirstSight::IsOf(*there))
        return true;
    const bool isNext = clicked_ && clicked_->Find<TappedInARow>() ? IsInARow(GetScene().GetClock().unscaledNow, way)
                                                                   : IsSecondClick() && way < kFingerSlip;
    return hasClickedInterface_ && isNext && !isSame;
}
// Whoever taps on and on aims less, and sees late that there is nothing more to tap at.
bool PointerRouter::IsInARow(double now, float way) const {
    constexpr double kSecondsInARow = 0.8, kSecondsToSee = 0.5;
    const float slip = isRowThere_ ? kFingerSlip : 5 * kFingerSlip;  // else answers lie in front of it
    return way < slip && (now - clickedAt_ < kSecondsInARow || (!isRowThere_ && now - rowSeenAt_ < kSecondsToSee));
}
// It was on the screen until the first frame without it, however long that one has taken.
void PointerRouter::NoteRow() {
    const bool isThere = clicked_ && clicked_->Find<TappedInARow>() && clicked_->IsActiveInHierarchy();
    if (std::exchange(isRowThere_, isThere) || isThere)
        rowSeenAt_ = GetScene().GetClock().unscaledNow;
}

int PointerRouter::DragCount() const {
    return static_cast<int>(std::count_if(contacts_.begin(), contacts_.end(),
                                          [](const auto& contact) { return contact.second.isDragging; }));
}

// What everybody hears of: the things of the world belong to whoever asks the world.
static SceneObject* OfInterface(const Ref<SceneObject>& object) {
    return object && object->Find<HitBox>() ? object.Get() : nullptr;
}

SceneObject* Interface::HoveredObject() {
    return OfInterface(pointer.over);
}

void PointerRouter::Begin(Pointer& contact) {
    auto* object = ObjectAt(Interface::touchPosition);
    contact.pressed = contact.over = object;
    if (object && spent_ == object)
        spent_ = nullptr;
    Interface::pointer = contact;
    if (InputField::selection && (!object || !object->Find<InputField>()))
        InputField::selection->SetSelected(false);
    Tell(object, "OnPress", &Component::OnPress, true);
    Interface::onPress.Raise(OfInterface(contact.pressed), true);
}

// As if the finger had come down on what lies behind.
void PointerRouter::LeaveToWorld(Pointer& contact) {
    if (!contact.pressed || !contact.pressed->Find<DragsPassThrough>())
        return;
    const Vector2 place = Interface::touchPosition;
    Interface::touchPosition = place - contact.moved;
    Interface::pointer = contact;
    Tell(contact.pressed, "OnPress", &Component::OnPress, false);
    Interface::onPress.Raise(OfInterface(contact.pressed), false);
    contact.pressed = Interface::pointer.pressed = {};
    Interface::onPress.Raise(nullptr, true);
    Interface::touchPosition = place;
}

void PointerRouter::Move(Pointer& contact, Vector2 delta) {
    contact.moved += delta;
    const bool starts = !contact.isDragging;
    if (starts) {
        if (contact.moved.Length() < (contact.isMouse ? kMouseSlip : kFingerSlip))
            return;
        LeaveToWorld(contact);
        contact.isDragging = true;
        delta = contact.moved;
    }
    const Ref<SceneObject> before = contact.over;
    contact.over = ObjectAt(Interface::touchPosition);
    Interface::pointer = contact;
    if (starts)
        Tell(contact.pressed, "OnDragStart", &Component::OnDragStart);
    Tell(contact.pressed, "OnDrag", &Component::OnDrag, delta);
    Interface::onDrag.Raise(OfInterface(contact.pressed), delta);
    if (before == contact.over || !contact.pressed)
        return;
    Tell(before, "OnDragOut", &Component::OnDragOut, *contact.pressed);
    if (contact.pressed)
        Tell(contact.over, "OnDragOver", &Component::OnDragOver, *contact.pressed);
}

void PointerRouter::End(Pointer& contact, bool cancelled) {
    auto* under = ObjectAt(Interface::touchPosition);
    contact.over = under;
    Interface::pointer = contact;
    if (contact.isDragging) {
        Tell(contact.pressed, "OnDragEnd", &Component::OnDragEnd);
        Interface::onDragEnd.Raise(OfInterface(contact.pressed));
    }
    Tell(contact.pressed, "OnPress", &Component::OnPress, false);
    Interface::onPress.Raise(OfInterface(contact.pressed), false);
    const bool isSpent = contact.pressed && spent_ == contact.pressed.Get();
    const bool hasGone = !contact.pressed && !contact.pressed.WasNeverSet();
    const bool isElsewhere = OfInterface(contact.pressed) != OfInterface(under);  // the world may move below a finger
    if (cancelled || contact.isDragging || isElsewhere || isSpent || hasGone)
        return;
    if (contact.pressed)
        Click(*contact.pressed);
    Interface::onTap.Raise(OfInterface(contact.pressed));
}

void PointerRouter::Click(SceneObject& object) {
    const Ref<SceneObject> clicked = object;
    const bool isDouble = clicked_ == clicked && !wasDoubleClick_ && IsSecondClick();
    clicked_ = clicked;
    clickedPlace_ = Interface::touchPosition;
    clickedAt_ = GetScene().GetClock().unscaledNow;
    hasClickedInterface_ = object.Find<HitBox>();
    wasDoubleClick_ = isDouble;
    isRowThere_ = object.Find<TappedInARow>();
    if (auto* field = object.Find<InputField>())
        field->SetSelected(true);
    Tell(clicked, "OnClick", &Component::OnClick);
    if (isDouble)
        Tell(clicked, "OnDoubleClick", &Component::OnDoubleClick);
}

// Under a mouse that rests, little changes.
void PointerRouter::FollowMouse() {
    constexpr int kFrames = 5;
    const Vector2 mouse = Input::MousePosition();
    const float steps = Input::Axis("Mouse ScrollWheel") * wheelSpeed;
    if (mouse == mouse_ && steps == 0 && ++framesAtRest_ < kFrames)
        return;
    mouse_ = mouse;
    framesAtRest_ = 0;
    auto* under = ObjectAt(mouse);
    if (hovered_ != under) {
        Tell(hovered_, "OnHover", &Component::OnHover, false);
        hovered_ = under;
        Tell(hovered_, "OnHover", &Component::OnHover, true);
    }
    if (steps != 0) {
        Tell(hovered_, "OnScroll", &Component::OnScroll, steps);
        Interface::onScroll.Raise(OfInterface(hovered_), steps);
    }
}
