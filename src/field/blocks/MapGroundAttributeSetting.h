#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"

// Stands on the ground of a map, whose colours tell what it is made of.
class MapGroundAttributeSetting : public NorwendBehaviour {
public:
    // 0xRRGGBB of a triangle's first corner, black where nothing is painted; none for what is no mesh.
    static std::optional<std::uint32_t> GetHitColor(const Collider& hit, int triangleIndex);
};
