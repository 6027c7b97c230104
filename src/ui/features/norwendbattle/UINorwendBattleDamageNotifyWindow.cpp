/*
 * Makes the damage warning window known to the engine as a component.
 */
#include "UINorwendBattleDamageNotifyWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UINorwendBattleDamageNotifyWindow);
