/*
 * Plays the effects of a list in turn at random places around the origin, one per interval, and
 * ages those already shown until they are removed.
 */
#include "VFXTest.h"

#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(VFXTest);

void VFXTest::OnFrame() {
    constexpr float kNextPart = 5, kEnd = 6;
    for (VFXTestInstance& one : shown_) {
        one.CurrentTime += Time::Delta();
        if (one.Phase == 0 && one.CurrentTime >= kNextPart) {
            one.Phase = 1;
            if (auto* effect = one.effect.Get())
                effect->KickTrigger(1);
        }
    }
    std::erase_if(shown_, [](const VFXTestInstance& one) { return one.CurrentTime >= kEnd; });
    CurrentTime += Time::Delta();
    if (CurrentTime < IntervalTime || VFX.empty())
        return;
    CurrentTime = 0;
    // Brings Index back into range after the last effect, or when the list has become shorter: 3 %
    // 3 is 0. The check for an empty list above prevents a division by zero.
    Index %= VFX.size();
    const Vector3 place(Random::Range(-5.0f, 5.0f), GetObject().Position().y, Random::Range(-5.0f, 5.0f));
    shown_.emplace_back().effect.Play({.id = VFX[Index], .position = place});
    onBegin.Raise(VFX[Index++]);
}
