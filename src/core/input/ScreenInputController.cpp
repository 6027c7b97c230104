/*
 * Passes the interface's pointer events on to the InputControl singleton and, apart from that,
 * plays a burst of particles where the screen is touched. OnWake makes the singleton and OnShown
 * connects the handlers, which fetch it again on each call and keep no pointer to it. A drag goes
 * out as a pinch or as a drag of one pointer, and then a second time as a plain report. The sparks
 * don't depend on these events: they poll the touches in each frame and take turns with a small
 * pool of particle systems.
 */
#include "ScreenInputController.h"

#include <algorithm>

#include "InputControl.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Input.h"
#include "engine/Interface.h"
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
    // A mouse is never a pinch. With touches it takes two running drags, so a second finger that
    // merely rests on the screen doesn't start one.
    if (!Interface::pointer.isMouse && GetScene().Root().Get<PointerRouter>().DragCount() >= TOUCH_COUNT) {
        auto touches = Input::Touches();
        // Sorted by finger, a finger keeps its slot from call to call whatever order the touches
        // come in. With three fingers the two lowest numbers count.
        std::sort(touches.begin(), touches.end(), [](const Touch& a, const Touch& b) { return a.finger < b.finger; });
        // There may be fewer touches than slots: a slot without one keeps its position from the
        // last pinch.
        for (std::size_t i = 0; i < std::min(touches.size(), cachePosies_.size()); ++i)
            cachePosies_[i] = touches[i].position;
        control->OnScreenPinched(object, cachePosies_[0], cachePosies_[1]);
    } else {
        control->OnScreenDragged(object, over, delta, position, Interface::pointer.finger == Pointer::kRightButton);
    }
    // Follows a pinch as well as a drag, so the receiver sees both kinds.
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
    // Unscaled, so that the sparks keep their pace when game time is slowed or stopped.
    emitTime_ += Time::UnscaledDelta();
    const auto touches = Input::Touches();
    const auto fresh = std::find_if(touches.begin(), touches.end(),
                                    [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    // A new touch gets its burst at once, a held one when the time is up. At 40 ms a frame a
    // resting finger sparks in every third frame, after 120 ms; Emit drops the 20 ms left over.
    if (fresh != touches.end())
        Emit(fresh->position);
    else if (!touches.empty() && emitTime_ >= kEmitSeconds)
        Emit(touches[0].position);
}

void TapEffectController::Emit(Vector2 place) {
    constexpr float kScale = 260, kSeconds = 0.35f;
    emitTime_ = 0;
    // The four places are used in turn and filled on first use. A held finger comes back to the
    // same one after 0.4 s at the earliest, when its 0.35 s are over.
    auto& burst = bursts_[next_++ % bursts_.size()];
    if (!burst) {
        burst = tapEffectTemplate_.Copy(GetObject());
        burst->duration = kSeconds;
        burst->GetObject().SetLocalScale(Vector3::One() * kScale);
    }
    burst->GetObject().SetLocalPosition(Interface::FromScreen(GetObject(), place));
    // Quick taps can come round to a burst that is still playing, so it is stopped before it
    // starts again.
    burst->Stop();
    burst->Play();
}
