#include "InputControl.h"

#include "KeyInputTransfer.h"

namespace Norwend::Zoz {

void InputControl::makeInstance() {
    if (!GetInstance())
        SetInstance(Shared<InputControl>::Make());
}

bool InputControl::Validate(EventType eventType, Vector2 touchPos) const {
    bool passes = !Pause;
    if (passes)
        Validator.Raise(eventType, touchPos, passes);
    return passes;
}

bool InputControl::IsInScreen(Vector2 touchPos) {
    const Vector2 size = Display::Size();
    return touchPos.x >= 0 && touchPos.x <= size.x && touchPos.y >= 0 && touchPos.y <= size.y;
}

void InputControl::OnScreenPressed(SceneObject* ui, bool pressed, Vector2 pos) {
    if (Validate(EventType::Pressed, pos) && IsInScreen(pos))
        ScreenPressed.Raise(ui, pressed, pos);
}

void InputControl::OnScreenTapped(SceneObject* ui, Vector2 pos) {
    if (Validate(EventType::Tapped, pos) && IsInScreen(pos))
        ScreenTapped.Raise(ui, pos);
}

void InputControl::OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 pos,
                                   bool isRightButton) {
    if (!Validate(EventType::Dragged, pos))
        return;
    if (!IsInScreen(pos))
        ScreenDragOut.Raise(startUi, hoverUi, pos);
    else if (isRightButton && !ScreenDraggedMouseRightButton.IsEmpty())
        ScreenDraggedMouseRightButton.Raise(startUi, hoverUi, delta, pos);
    else
        ScreenDragged.Raise(startUi, hoverUi, delta, pos);
}

void InputControl::OnScreenDraggedAnything(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 pos,
                                           const Pointer& touch) {
    if (Validate(EventType::Dragged, pos) && IsInScreen(pos))
        ScreenDraggedAnything.Raise(startUi, hoverUi, delta, pos, touch);
}

void InputControl::OnScreenDragEnd(SceneObject* startUi, SceneObject* hoverUi, Vector2 pos) {
    if (Validate(EventType::DragEnd, pos))
        ScreenDragEnd.Raise(startUi, hoverUi);
}

void InputControl::OnScreenScrolled(float delta, Vector2 pos, SceneObject* ui) {
    if (Validate(EventType::Scrolled, pos))
        ScreenScrolled.Raise(ui, delta);
}

void InputControl::OnScreenPinched(SceneObject* startUi, Vector2 pos1, Vector2 pos2) {
    if (Validate(EventType::Pinched, pos1) && Validate(EventType::Pinched, pos2) && IsInScreen(pos1) &&
        IsInScreen(pos2))
        ScreenPinched.Raise(startUi, pos1, pos2);
}

void InputControl::InputUpdate() {
    KeyInputTransfer::Update();
}

}  // namespace Norwend::Zoz
