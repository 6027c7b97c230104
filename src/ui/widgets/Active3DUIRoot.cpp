#include "Active3DUIRoot.h"

#include "engine/ComponentType.h"

COMPONENT(Active3DUIRoot);
