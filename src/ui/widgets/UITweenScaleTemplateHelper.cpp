/*
 * Copies the template's scales and settings to its own tween on the first frame, then plays that
 * tween from the start on request.
 */
#include "UITweenScaleTemplateHelper.h"

#include "engine/ComponentType.h"
#include "engine/Tween.h"

COMPONENT(UITweenScaleTemplateHelper);

void UITweenScaleTemplateHelper::OnFirstFrame() {
    if (!tween)
        tween.Set(&GetObject());
    tween->from = tweenScaleTemplate->from;
    tween->to = tweenScaleTemplate->to;
    tween->CopySettings(*tweenScaleTemplate);
}
void UITweenScaleTemplateHelper::PlayForward() {
    tween->PlayForward();
    tween->ResetToBeginning();
}
