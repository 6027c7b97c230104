#include "Mesh.h"

#include <algorithm>
#include <stdexcept>

Mesh::Mesh(std::vector<Vector3> vertexList, std::vector<int> triangleList, Look seen)
    : vertices(std::move(vertexList)), triangles(std::move(triangleList)), look(std::move(seen)) {
    const int count = static_cast<int>(vertices.size());
    if (triangles.size() % 3 != 0 ||
        std::any_of(triangles.begin(), triangles.end(), [count](int vertex) { return vertex < 0 || vertex >= count; }))
        throw std::invalid_argument("a mesh with triangles that have no vertices");
    const auto fits = [&](const auto& list) { return list.empty() || list.size() == vertices.size(); };
    // Two blend shapes may draw the same vertices: then each has its own round of pulls.
    const bool isPulledTwice = look.pulls.size() == 2 * vertices.size();
    if (!fits(look.colors) || !fits(look.bones) || !(fits(look.pulls) || isPulledTwice) || !fits(look.joins) ||
        !fits(look.texturePlaces))
        throw std::invalid_argument("a mesh that tells the look of some vertices only");
}

bool ParseSetting(Shared<Mesh>& value, std::string_view path) {
    value = std::dynamic_pointer_cast<Mesh>(Assets::Load(path));
    return value != nullptr;
}
