/*
 * Each press or release restarts the timer; a frame that finds the press held past the threshold
 * reports it.
 */
#include "UILongTapComponent.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(UILongTapComponent);

void UILongTapComponent::OnPress(bool isPressed) {
    longTapTimer_ = 0;
    isPressing_ = isPressed;
    Pressed.Raise(isPressed);
}
void UILongTapComponent::OnFrame() {
    // Counts without a press too, since OnPress starts it afresh.
    longTapTimer_ += Time::Delta();
    if (isPressing_ && longTapTimer_ > longTapThreshold) {
        isPressing_ = false;
        LongTapped.Raise();
    }
}
