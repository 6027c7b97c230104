/*
 * Makes QuestWindowTween known to the engine as a component type.
 */
#include "QuestWindowTween.h"

#include "engine/ComponentType.h"

COMPONENT(QuestWindowTween);
