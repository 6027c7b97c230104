#pragma once
#include "engine/SceneObject.h"

namespace SceneObjectExtensions {

void SetLayerRecursively(SceneObject& self, int layer);
void SetActiveIncludingDescenedents(SceneObject& self, bool active);  // the own flag of each one
// Keeps the place in the world, or begins at the parent's place, upright and unscaled.
void SetParent(SceneObject& self, SceneObject& parent, bool isReset);

}  // namespace SceneObjectExtensions
