#include "Mesh.h"

#include <algorithm>
#include <stdexcept>

Mesh::Mesh(std::vector<Vector3> vertexList, std::vector<int> triangleList, std::vector<std::uint32_t> colorList)
    : vertices(std::move(vertexList)), triangles(std::move(triangleList)), colors(std::move(colorList)) {
    const int count = static_cast<int>(vertices.size());
    if (triangles.size() % 3 != 0 ||
        std::any_of(triangles.begin(), triangles.end(), [count](int vertex) { return vertex < 0 || vertex >= count; }))
        throw std::invalid_argument("a mesh with triangles that have no vertices");
}

bool ParseSetting(Shared<Mesh>& value, std::string_view path) {
    value = std::dynamic_pointer_cast<Mesh>(Assets::Load(path));
    return value != nullptr;
}
