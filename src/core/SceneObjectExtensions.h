#pragma once
#include "engine/OrNull.h"

namespace SceneObjectExtensions {

void SetLayerRecursively(SceneObject& self, int layer);
void SetLayerRecursively(SceneObject& self, int layer,
                         int ignoreLayer);                        // what is on that one stays, with all below it
void SetCharacterLayerRecursively(SceneObject& self, int layer);  // what is hidden stays hidden
void SetActiveForChildren(ObjectOrNull self, bool isActive);      // the direct ones
bool IsActiveInHierarchy(ObjectOrNull self);
void SetActiveIncludingDescenedents(SceneObject& self, bool active);  // the own flag of each one
// Keeps the place in the world, or begins at the parent's place, upright and unscaled.
void SetParent(SceneObject& self, SceneObject& parent, bool isReset);

}  // namespace SceneObjectExtensions
