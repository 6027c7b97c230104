#include "UIEffectPlayer.h"

#include "core/settings/PlatformConfigs.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

COMPONENT(UIEffectPlayer);
COMPONENT(UIPartsEffectPlayer);
COMPONENT(UIEffectRoot);

Routine EffectPlayerBase::CreateEffect() {
    if (startDelayTime > 0)
        co_await Seconds(startDelayTime);
    Create();
}

// ---- Over the interface

void UIEffectPlayer::OnHidden() {
    EffectPlayerBase::OnHidden();
    ++use_;
    ctrl.End();
}
void UIEffectPlayer::Create() {
    const auto effects = EffectRootController::FindEffectRoot();
    if (!effects)
        return;
    const int use = ++use_;
    const EffectLoadNotification onResult(this, [this, use](Ref<EffectController> effect) {
        if (!effect)
            return;
        if (use != use_)
            return effect->OnDormancy();
        const auto& place = root ? *root : GetObject();
        effect->GetObject().SetPosition(place.Position());
        UIUtility::SetLayer(effect->GetObject(), place.layer);
        ctrl.Hold(*effect);
    });
    effects->CreateOneShotUIEffect(effectID, isLoop, triggerInvocationTime, triggerNumber, playSpeed, onResult);
}

// ---- Part of an element

void UIPartsEffectPlayer::SetActive(bool active) {
    if (!active)
        ctrl.End();
    UIUtility::SetActive(GetObject(), active);
}
void UIPartsEffectPlayer::Create() {
    if (!ctrl)
        ctrl.Play({.id = effectID,
                   .loop = isLoop,
                   .triggerInvocationTime = triggerInvocationTime,
                   .triggerNumber = triggerNumber,
                   .playSpeed = playSpeed},
                  {this, &UIPartsEffectPlayer::Attach});
}
void UIPartsEffectPlayer::Attach(EffectController& effect) {
    auto& object = effect.GetObject();
    object.SetParent(GetObject(), false);
    object.SetLocalPose({{}, Quaternion::Euler({0, 180, 0}), Vector3::One() * GlobalConstants::UI_EFFECT_SCALE_RATE});
    UIUtility::SetLayer(object, GetObject().layer);
    effect.isSelfDestruct = true;
}
