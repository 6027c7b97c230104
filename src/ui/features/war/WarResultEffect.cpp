/*
 * Plays an effect and hangs it under a place of the window, at that place's origin; id 0 plays
 * nothing.
 */
#include "WarResultEffect.h"

#include "engine/SceneObject.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

void WarResultEffect::PlayIn(SceneObject& place, int id) {
    const auto settle = [&place](EffectController& effect) {
        // Read before SetParent, which can change the local pose; everything but the position is
        // then put back.
        Pose pose = effect.GetObject().LocalPose();
        pose.position = {};
        effect.GetObject().SetParent(place);
        effect.GetObject().SetLocalPose(pose);
    };
    if (id)
        PlayOnScreen({.id = id, .loop = true}, {&place, settle});
}
