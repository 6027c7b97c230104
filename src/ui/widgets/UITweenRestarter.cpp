/*
 * Runs its tween from the start each time it's shown.
 */
#include "UITweenRestarter.h"

#include "engine/ComponentType.h"
#include "engine/Tween.h"

COMPONENT(UITweenRestarter);

void UITweenRestarter::OnShown() {
    tween->PlayForward();
    tween->ResetToBeginning();
}
