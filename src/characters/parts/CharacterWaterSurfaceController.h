#pragma once
#include "core/NorwendBehaviour.h"

// The splash and the ripples of whoever wades.
class CharacterWaterSurfaceController : public NorwendBehaviour {};
