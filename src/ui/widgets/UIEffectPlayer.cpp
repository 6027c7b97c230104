/*
 * Starts an effect on the screen when its object is shown, after an optional delay. The shared
 * routine waits and then calls Create, which each player fills in its own way.
 */
#include "UIEffectPlayer.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIEffectPlayer);
COMPONENT(UIPartsEffectPlayer);
COMPONENT(UIEffectRoot);

Routine EffectPlayerBase::CreateEffect() {
    if (startDelayTime > 0)
        co_await Seconds(startDelayTime);
    Create();
}

void EffectPlayerBase::PlayIn(SceneObject& place) {
    ctrl.PlayOnScreen({.id = effectID,
                       .loop = isLoop,
                       .triggerInvocationTime = triggerInvocationTime,
                       .triggerNumber = triggerNumber,
                       .playSpeed = playSpeed,
                       .target = place});
}

void UIEffectPlayer::OnHidden() {
    // Also stops a creation that is still waiting, which would otherwise start an effect on a
    // hidden object.
    EffectPlayerBase::OnHidden();
    ctrl.End();
}
void UIEffectPlayer::Create() {
    PlayIn(GetObject());
}

void UIPartsEffectPlayer::SetActive(bool active) {
    if (!active)
        ctrl.End();
    UIUtility::SetActive(GetObject(), active);
}
void UIPartsEffectPlayer::Create() {
    // Hiding doesn't end this effect, so the next showing may find it still held and must not
    // start it anew.
    if (!ctrl)
        PlayIn(GetObject());
}
