#pragma once
#include "Maths.h"

class SceneObject;

// What the widgets of an object and below it cover, as seen from another one. A clipping panel counts as its region.
// Empty, with negative extents, when there are none.
Bounds WidgetBounds(const SceneObject& seenFrom, const SceneObject& object, bool inactiveToo = false,
                    bool childrenToo = true);
bool IsEmpty(const Bounds& bounds);
