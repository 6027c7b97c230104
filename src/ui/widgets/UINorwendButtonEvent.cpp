/*
 * Plays a button's sound and effect. The effect arrives through OnEffect, which holds it so that
 * later plays restart it instead of creating another. An AllWay effect starts when the button
 * appears, a Click effect with the click.
 */
#include "UINorwendButtonEvent.h"

#include "engine/ComponentType.h"
#include "masterdata/DatabaseAsset.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UINorwendButtonEvent);

using Norwend::Zoz::SoundManager;

void UINorwendButtonEvent::OnClick() {
    PlaySE();
    if (effectPlayPoint == EffectPlayPoint::Click)
        PlayEffect(false);
}
void UINorwendButtonEvent::PlaySE() const {
    if (const int sound = SoundManager::SEID(SeID))
        SoundManager::OneShotSE(sound, GetObject().Position(), GetObject().name, seVolume);
}
void UINorwendButtonEvent::SetEffect(int effectId, EffectPlayPoint point) {
    // Ends the old effect first, or PlayEffect would restart it in place of the new one.
    effect_.End();
    effectID = effectId;
    effectPlayPoint = point;
    if (point == EffectPlayPoint::AllWay)
        PlayEffect(true);
}
void UINorwendButtonEvent::PlayEffect(bool loop) {
    if (effectID == 0 || !Norwend::Zoz::DatabaseAsset::Initialized())
        return;
    if (auto* playing = effect_.Get())
        return playing->Restart();
    if (const auto root = EffectRootController::FindEffectRoot())
        root->CreateOneShotUIEffect(effectID, loop, 0, 0, 1, {this, &UINorwendButtonEvent::OnEffect});
}
void UINorwendButtonEvent::OnEffect(Ref<EffectController> effect) {
    if (!effect)
        return;
    // The button may be hidden by the time the effect comes; then it isn't held.
    if (!GetObject().IsActiveInHierarchy())
        return effect->OnDormancy();
    effect_.Hold(*effect);
    effect->GetObject().SetParent(GetObject());
    effect->GetObject().SetLocalPosition(effectPosition);
}
void UINorwendButtonEvent::OnShown() {
    if (effectPlayPoint == EffectPlayPoint::AllWay)
        PlayEffect(true);
}
void UINorwendButtonEvent::OnHidden() {
    // A looping effect is only paused, since OnShown restarts it.
    if (effectPlayPoint == EffectPlayPoint::Click)
        effect_.End();
    else if (auto* playing = effect_.Get())
        playing->Pause();
}
