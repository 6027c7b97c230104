/*
 * Deactivates a component's object before destroying it, and registers the base component.
 */
#include "NorwendBehaviour.h"

#include "engine/ComponentType.h"

void NorwendBehaviour::DeleteThisObject() {
    GetObject().SetActive(false);
    GetObject().Destroy();
}

COMPONENT(NorwendBehaviour);
