#pragma once
#include "engine/OrNull.h"

// Plays an effect of the interface once, in the place of a widget.
void PlayEffectOver(int effectId, ObjectOrNull widget);
