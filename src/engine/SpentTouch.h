#pragma once
#include "SceneObject.h"

// A touch that has done something while it was held is no click any more: whoever acts so names the object below it.
namespace SpentTouch {

inline Ref<const SceneObject> pressed;

}  // namespace SpentTouch
