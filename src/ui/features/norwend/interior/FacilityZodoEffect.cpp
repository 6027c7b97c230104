/*
 * Keeps a looping effect at a parent object and remembers the parent, scale and trigger last asked
 * for. Show requests the effect and Place sets it up once it is there, from those remembered
 * values. Hide and Finish both let go of it and forget the trigger.
 */
#include "FacilityZodoEffect.h"

#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

void FacilityZodoEffect::Show(SceneObject& parent, float scale) {
    if (effect_ && parent_ == &parent && scale_ == scale)
        return;
    parent_ = parent;
    scale_ = scale;
    effect_.Play({.id = effectId_, .loop = true}, {this, &FacilityZodoEffect::Place});
}

void FacilityZodoEffect::Place(EffectController& effect) {
    // The parent may have been destroyed while the effect was loading.
    if (!parent_)
        return effect.Dormancy();
    SceneObject& object = effect.GetObject();
    object.SetParent(*parent_, false);
    object.SetLocalPose({EffectOffset, {}, Vector3::One() * scale_});
    UIUtility::SetLayer(object, parent_->layer);
    if (trigger_)
        effect.KickTrigger(*trigger_);
}

void FacilityZodoEffect::Hide() {
    trigger_.reset();
    if (auto* effect = effect_.Get())
        effect->Dormancy();
    effect_.End();
}

void FacilityZodoEffect::SetEffectID(int effectId) {
    // The new number is stored even while nothing is shown, for the next Show.
    if (std::exchange(effectId_, effectId) == effectId || !effect_)
        return;
    effect_.End();
    if (parent_)
        Show(*parent_, scale_);
}

void FacilityZodoEffect::KickTrigger(int trigger) {
    trigger_ = trigger;
    if (auto* effect = effect_.Get())
        effect->KickTrigger(trigger);
}

void FacilityZodoEffect::Finish(int trigger) {
    // The ending trigger has to be handed over before End lets go of the effect.
    if (auto* effect = effect_.Get())
        effect->SetFinishKickTrigger(trigger);
    trigger_.reset();
    effect_.End();
}
