#include "PointerRouter.h"

#include "Camera.h"
#include "ComponentType.h"
#include "Input.h"
#include "InputField.h"
#include "Interface.h"
#include "Physics.h"
#include "Scene.h"
#include "ScreenOrder.h"

COMPONENT(PointerRouter);

// Every component of an object hears the pointer, until one of them takes the object away.
template <class... Args>
static void Tell(const Ref<SceneObject>& object, void (Component::*callback)(Args...),
                 std::type_identity_t<Args>... args) {
    if (!object)
        return;
    std::vector<Ref<Component>> components;
    for (auto* component : object->Components())
        components.emplace_back(component);
    for (const auto& component : components)
        if (object && component && component->IsShown())
            try {
                (component.Get()->*callback)(args...);
            } catch (...) {
                Log::Caught("pointer");
            }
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

void PointerRouter::Route() {
    const auto touches = Input::Touches();
    for (const Touch& touch : touches) {
        Interface::touchPosition = touch.position;
        if (!contacts_.contains(touch.finger))
            Begin(touch.finger, touch.position);
        auto& contact = contacts_[touch.finger];
        if (touch.delta != Vector2())
            Move(contact, touch.delta, Input::IsHeld(KeyCode::Mouse0) ? kMouseSlip : kFingerSlip);
        if (touch.phase >= TouchPhase::Ended) {
            End(contact, touch.phase == TouchPhase::Cancelled);
            contacts_.erase(touch.finger);
        }
    }
    if (touches.empty())
        FollowMouse();
}

void PointerRouter::Begin(int finger, Vector2 position) {
    auto* object = ObjectAt(position);
    contacts_[finger] = {object, object, {}, false};
    if (InputField::selection && (!object || !object->Find<InputField>()))
        InputField::selection->SetSelected(false);
    Tell(object, &Component::OnPress, true);
    Interface::onPress.Raise(object, true);
}

void PointerRouter::Move(Contact& contact, Vector2 delta, float slip) {
    contact.moved += delta;
    if (!contact.isDragging) {
        if (contact.moved.Length() < slip)
            return;
        contact.isDragging = true;
        Tell(contact.pressed, &Component::OnDragStart);
        delta = contact.moved;
    }
    Tell(contact.pressed, &Component::OnDrag, delta);
    Interface::onDrag.Raise(contact.pressed.Get(), delta);
    auto* under = ObjectAt(Interface::touchPosition);
    if (contact.over == under || !contact.pressed)
        return;
    Tell(contact.over, &Component::OnDragOut, *contact.pressed);
    contact.over = under;
    if (contact.pressed)
        Tell(contact.over, &Component::OnDragOver, *contact.pressed);
}

void PointerRouter::End(Contact& contact, bool cancelled) {
    if (contact.isDragging) {
        Tell(contact.pressed, &Component::OnDragEnd);
        Interface::onDragEnd.Raise(contact.pressed.Get());
    }
    Tell(contact.pressed, &Component::OnPress, false);
    Interface::onPress.Raise(contact.pressed.Get(), false);
    if (cancelled || contact.isDragging)
        return;
    auto* under = ObjectAt(Interface::touchPosition);
    if (contact.pressed && contact.pressed == under)
        Click(*under);
    if (contact.pressed == under)
        Interface::onTap.Raise(contact.pressed.Get());
}

void PointerRouter::Click(SceneObject& object) {
    const Ref<SceneObject> clicked = object;
    if (auto* field = object.Find<InputField>())
        field->SetSelected(true);
    Tell(clicked, &Component::OnClick);
    const double now = GetScene().GetClock().unscaledNow;
    if (clicked_ == clicked && now - clickedAt_ < kDoubleClickSeconds) {
        clicked_ = nullptr;
        Tell(clicked, &Component::OnDoubleClick);
        return;
    }
    clicked_ = clicked;
    clickedAt_ = now;
}

void PointerRouter::FollowMouse() {
    auto* under = ObjectAt(Input::MousePosition());
    if (hovered_ != under) {
        Tell(hovered_, &Component::OnHover, false);
        hovered_ = under;
        Tell(hovered_, &Component::OnHover, true);
    }
    if (const float steps = Input::Axis("Mouse ScrollWheel"); steps != 0) {
        Tell(hovered_, &Component::OnScroll, steps);
        Interface::onScroll.Raise(hovered_.Get(), steps);
    }
}
