/*
 * Lets a colour tween change at most once per WaitTime, and not at all while its widget is off,
 * except for the last step.
 */
#include "UINorwendTweenColor.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(UINorwendTweenColor);

void UINorwendTweenColor::OnUpdate(float factor, bool isFinished) {
    // The last step skips these checks, so the end colour is reached.
    if (!isFinished) {
        if (WaitTime > 0) {
            _waitTime -= Time::Delta();
            if (_waitTime > 0)
                return;
            _waitTime = WaitTime;
        }
        const auto* widget = GetObject().Find<Widget>();
        if (!widget || !widget->IsEnabled())
            return;
    }
    TweenColor::OnUpdate(factor, isFinished);
}
