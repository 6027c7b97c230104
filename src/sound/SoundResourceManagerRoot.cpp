/*
 * Makes SoundResourceManagerRoot known to the engine as a component.
 */
#include "SoundResourceManagerRoot.h"

#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::SoundResourceManagerRoot);
