/*
 * Takes the button out of use at the end of the frame with the click, and gives it back after the
 * timeout or when this component is hidden.
 */
#include "InterruptConsecutiveInputHelper.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"

COMPONENT(InterruptConsecutiveInputHelper);

void InterruptConsecutiveInputHelper::OnShown() {
    if (!button)
        button.Set(&GetObject());
}
void InterruptConsecutiveInputHelper::OnClick() {
    if (!button || isBlocked_ || !button->IsEnabled())
        return;
    isBlocked_ = true;
    // Revert needs the state from before Block, or it would make a button clickable that wasn't.
    wasEnabled_ = button->IsClickable();
    Start(Block());
}
// The click that has come is still delivered; the button hears no more of those that follow.
Routine InterruptConsecutiveInputHelper::Block() {
    co_await EndOfFrame();
    if (isButtonDisableOnClick)
        button->SetClickable(false);
    else
        button->SetEnabled(false);
    if (timeout <= 0)
        co_return;
    co_await Seconds(timeout);
    Revert();
}
void InterruptConsecutiveInputHelper::Revert() {
    // The timeout and the hiding both lead here; the flag lets the first one act and leaves a
    // button alone that was never blocked.
    if (!std::exchange(isBlocked_, false) || !button)
        return;
    button->SetEnabled(true);
    if (isButtonDisableOnClick)
        button->SetClickable(wasEnabled_);
}
