#include "Stall.h"

#include "engine/ComponentType.h"

COMPONENT(Stall);
