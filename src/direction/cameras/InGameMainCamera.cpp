#include "InGameMainCamera.h"

#include "engine/ComponentType.h"

COMPONENT(InGameMainCamera);
