/*
 * Raises the action after each interval of a press, in time that ignores the game's time scale.
 * What ends a hold is the movement of the object itself, as in a scrolled list, not that of the
 * pointer.
 */
#include "HoldPressButton.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/PointerRouter.h"
#include "engine/Time.h"

COMPONENT(HoldPressButton);

Button* HoldPressButton::UiButton() const {
    return GetObject().Find<Button>();
}
void HoldPressButton::OnPress(bool isPressed) {
    startPosition_ = GetObject().Position();
    pressed = isPressed;
    nextTime_ = Time::UnscaledNow() + intervalAction;
    if (isPressed && callActionFirstPress)
        actionHoldPress.Raise();
}
void HoldPressButton::OnDrag(Vector2 /*delta*/) {
    if ((GetObject().Position() - startPosition_).Length() > toleranceLength)
        pressed = false;
}
void HoldPressButton::OnFrame() {
    if (!pressed || nextTime_ >= Time::UnscaledNow())
        return;
    // Counting from now, not from the moment that was due, makes a long frame give one action and
    // not several.
    nextTime_ = Time::UnscaledNow() + intervalAction;
    PointerRouter::SpendTouch(GetObject());
    actionHoldPress.Raise();
}
