/*
 * Starts a one-shot effect and hands over a callback that puts it in place.
 */
#include "EffectOver.h"

#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

void PlayEffectOver(int effectId, ObjectOrNull widget, ObjectOrNull within) {
    const auto root = EffectRootController::FindEffectRoot();
    // Kept as Refs and tested in the callback, which doesn't count on both still being there.
    const Ref<SceneObject> place = widget.Get(), holder = within.Get();
    const auto put = [place, holder](const Ref<EffectController>& effect) {
        if (effect && place)
            effect->GetObject().SetPosition(place->Position());
        if (effect && holder) {
            auto& object = effect->GetObject();
            object.SetParent(*holder);
            // The holder's x scale serves for all axes: an effect of 2 in a holder of 0.5 gets 1.
            object.SetLocalScale(object.LocalScale() * holder->LocalScale().x);
        }
    };
    if (root && place)
        root->CreateOneShotUIEffect(effectId, false, 0, 0, 1, {root.Get(), put});
}
