#pragma once
#include "engine/OrNull.h"

// Plays an effect of the interface once, in the place of a widget. `within` holds it: it moves and grows with that, and
// isn't seen outside of its clip region.
void PlayEffectOver(int effectId, ObjectOrNull widget, ObjectOrNull within = nullptr);
