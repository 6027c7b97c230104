#include "EffectOver.h"

#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

void PlayEffectOver(int effectId, ObjectOrNull widget) {
    const auto root = EffectRootController::FindEffectRoot();
    const Ref<SceneObject> place = widget.Get();
    const auto put = [place](const Ref<EffectController>& effect) {
        if (effect && place)
            effect->GetObject().SetPosition(place->Position());
    };
    if (root && place)
        root->CreateOneShotUIEffect(effectId, false, 0, 0, 1, {root.Get(), put});
}
