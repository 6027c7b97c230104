#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "Assets.h"
#include "Maths.h"

// Triangles: the ground and walls of a map.
class Mesh : public Asset {
public:
    // Three numbers of vertices a triangle. Throws std::invalid_argument when one names a vertex that isn't there.
    Mesh(std::vector<Vector3> vertices, std::vector<int> triangles, std::vector<std::uint32_t> colors = {});

    const std::vector<Vector3> vertices;
    const std::vector<int> triangles;
    const std::vector<std::uint32_t> colors;  // 0xAARRGGBB of each vertex, or none
};

bool ParseSetting(Shared<Mesh>& value, std::string_view path);  // in a layout: the path of an asset
