#pragma once
#include <optional>

#include "Physics.h"

// Where a ray enters a box, a ball or a capsule; none for one that begins in there. The collision library comes only
// near to that, and also finds what lies beside its way.
std::optional<RaycastHit> RayInto(const ColliderForm& form, const Ray& ray);
