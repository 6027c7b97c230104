#include "ScreenInputController.h"

#include <algorithm>

#include "InputControl.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Input.h"
#include "engine/PointerRouter.h"
#include "engine/Scene.h"

using Norwend::Zoz::InputControl;

COMPONENT(ScreenInputController);
COMPONENT(TapEffectController);

void ScreenInputController::OnWake() {
    InputControl::makeInstance();
}

void ScreenInputController::OnShown() {
    Follow(Interface::onPress, &ScreenInputController::OnPressAnywhere);
    Follow(Interface::onTap, &ScreenInputController::OnTapAnywhere);
    Follow(Interface::onDrag, &ScreenInputController::OnDragAnywhere);
    Follow(Interface::onDragEnd, &ScreenInputController::OnDragEndAnywhere);
    Follow(Interface::onScroll, &ScreenInputController::OnScrollAnywhere);
}

void ScreenInputController::OnPressAnywhere(SceneObject* object, bool pressed) {
    InputControl::GetInstance()->OnScreenPressed(object, pressed, Interface::touchPosition);
}

void ScreenInputController::OnTapAnywhere(SceneObject* object) {
    InputControl::GetInstance()->OnScreenTapped(object, Interface::touchPosition);
}

void ScreenInputController::OnDragAnywhere(SceneObject* object, Vector2 delta) {
    const auto control = InputControl::GetInstance();
    const Vector2 position = Interface::touchPosition;
    SceneObject* over = Interface::HoveredObject();
    if (!Interface::pointer.isMouse && GetScene().Root().Get<PointerRouter>().DragCount() >= TOUCH_COUNT) {
        auto touches = Input::Touches();
        std::sort(touches.begin(), touches.end(), [](const Touch& a, const Touch& b) { return a.finger < b.finger; });
        for (std::size_t i = 0; i < std::min(touches.size(), cachePosies_.size()); ++i)
            cachePosies_[i] = touches[i].position;
        control->OnScreenPinched(object, cachePosies_[0], cachePosies_[1]);
    } else {
        control->OnScreenDragged(object, over, delta, position, Interface::pointer.finger == Pointer::kRightButton);
    }
    control->OnScreenDraggedAnything(object, over, delta, position, Interface::pointer);
}

void ScreenInputController::OnDragEndAnywhere(SceneObject* object) {
    InputControl::GetInstance()->OnScreenDragEnd(object, Interface::HoveredObject(), Interface::touchPosition);
}

void ScreenInputController::OnScrollAnywhere(SceneObject* object, float delta) {
    const Vector2 position = Input::MousePosition();
    if (InputControl::IsInScreen(position))
        InputControl::GetInstance()->OnScreenScrolled(delta, position, object);
}

// ---- Sparks

void TapEffectController::OnFrame() {
    emitTime_ += Time::Delta();
    if (emitTime_ < kEmitSeconds)
        return;
    emitTime_ = 0;
    if (!Input::Touches().empty())
        Emit();
}

void TapEffectController::Emit() {
    if (!targetCamera_)
        targetCamera_ = cameraTemplate_.Copy(GetObject());
    if (!particle_)
        particle_ = tapEffectTemplate_.Copy(GetObject());
    constexpr float kDistance = 10;
    const Vector2 place = Input::Touches()[0].position;
    particle_->GetObject().SetPosition(targetCamera_->ScreenToWorldPoint({place.x, place.y, kDistance}));
    particle_->Stop();
    particle_->Play();
}
