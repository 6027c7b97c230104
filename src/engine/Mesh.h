#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "Assets.h"
#include "Maths.h"

// Triangles: the ground and walls of a map, or whatever else is seen. Those that turn clockwise face the eye.
class Mesh : public Asset {
public:
    // How its vertices are drawn, one entry for each; lists may be empty.
    struct Look {
        std::vector<std::uint32_t> colors;  // 0xAARRGGBB; the lower alpha, the more it shines by itself
        std::vector<std::uint8_t> bones;    // that it hangs on
        struct Pull {
            Vector3 way;
            int blendShape = 0;
        };
        std::vector<Pull> pulls;          // where a blend shape draws it; behind all, where a second one does
        std::vector<Vector3> bonePlaces;  // of all bones, when the mesh was made
        struct Join {
            std::uint8_t bone = 0;
            float part = 0;  // 0 to 1
        };
        std::vector<Join> joins;             // a second bone, and how much of each vertex hangs on it
        std::vector<Vector2> texturePlaces;  // in the picture of its material, from the bottom left
        std::vector<int> parts;  // where the triangles of the second and each further material begin, among all
    };

    // Three numbers of vertices a triangle. Throws std::invalid_argument when one names a vertex that isn't there.
    Mesh(std::vector<Vector3> vertices, std::vector<int> triangles, Look look = {});

    const std::vector<Vector3> vertices;
    const std::vector<int> triangles;
    const Look look;
};

bool ParseSetting(Shared<Mesh>& value, std::string_view path);  // in a layout: the path of an asset
