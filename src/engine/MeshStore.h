#pragma once
// Only for WorldPainter: meshes on the graphics card, as long as somebody has them.
#include <map>
#include <vector>

#include "Mesh.h"

class MeshStore {
public:
    struct Shape {
        unsigned array = 0, buffers[4] = {};  // corners, where blend shapes draw them, further places, outline
        std::vector<int> parts;               // where the corners of each material begin, and the end of all
        Vector3 middle, extents;              // of a box around it
        bool hasColors = false, isJoined = false, hasTexture = false;
    };

    const Shape& Find(const Mesh& mesh);
    void AddOutline(const Mesh& mesh);  // before it is drawn for the first time: few shapes ever need one
    void DropUnused();

private:
    std::map<std::pair<std::uint32_t, std::uint32_t>, Shape> shapes_;  // by the life of the mesh
};
