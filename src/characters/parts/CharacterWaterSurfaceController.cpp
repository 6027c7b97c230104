#include "CharacterWaterSurfaceController.h"

#include "engine/ComponentType.h"

COMPONENT(CharacterWaterSurfaceController);
