/*
 * Plays an effect on the screen with its own object as target.
 */
#include "UIEffectPlace.h"

#include "engine/ComponentType.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIEffectPlace);

void UIEffectPlace::Play(int id) {
    effect_.PlayOnScreen({.id = id, .target = GetObject()});
}
