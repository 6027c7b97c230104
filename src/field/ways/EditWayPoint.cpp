/*
 * Registers both behaviours as components; they hold only data.
 */
#include "EditWayPoint.h"

#include "engine/ComponentType.h"

COMPONENT(EditWayPoint);
COMPONENT(EditWayLine);
