/*
 * Looks up the vertex colour of the ground triangle that a hit has struck.
 */
#include "MapGroundAttributeSetting.h"

#include "engine/Collider.h"
#include "engine/ComponentType.h"

COMPONENT(MapGroundAttributeSetting);

std::optional<std::uint32_t> MapGroundAttributeSetting::GetHitColor(const Collider& hit, int triangleIndex) {
    const Shared<Mesh> mesh = hit.GetMesh();
    if (!mesh)
        return std::nullopt;
    // Three indices belong to a triangle, so triangle 4 begins at index 12.
    const auto corner = static_cast<std::size_t>(triangleIndex) * 3;
    if (triangleIndex < 0 || corner >= mesh->triangles.size())
        return 0;
    const auto vertex = static_cast<std::size_t>(mesh->triangles[corner]);
    return vertex < mesh->look.colors.size() ? mesh->look.colors[vertex] & 0xFFFFFF : 0;
}
