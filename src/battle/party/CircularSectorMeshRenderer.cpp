/*
 * Builds a flat mesh for a sector, ring part or strip and rebuilds it when the shape changes.
 * Colour and place are refreshed each frame without touching the mesh.
 */
#include "CircularSectorMeshRenderer.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/ComponentType.h"
#include "engine/Rendering.h"

COMPONENT(CircularSectorMeshRenderer);

std::vector<Vector3> CircularSectorMeshRenderer::Corners(const Shape& shape) {
    std::vector<Vector3> corners;
    const auto addSquare = [&](Vector3 nearLeft, Vector3 nearRight, Vector3 farLeft, Vector3 farRight) {
        // Two triangles that share the diagonal from near left to far right. Keep this order of
        // corners: the reverse would turn the faces to the ground.
        corners.insert(corners.end(), {nearLeft, farLeft, farRight, nearLeft, farRight, nearRight});
    };
    if (shape.type == Shape::Box) {
        const float side = shape.boxWidth / 2;
        addSquare({-side, 0, shape.nearRadius}, {side, 0, shape.nearRadius}, {-side, 0, shape.radius},
                  {side, 0, shape.radius});
        return corners;
    }
    constexpr float kStep = 10;  // degrees
    const float whole = std::min(std::abs(shape.degree), 360.0f);
    // Rounded up, so a last narrow slice covers the rest. 25 degrees give 3 slices with borders at
    // -12.5, -2.5, 7.5 and 12.5; 0 degrees give no corners.
    const int count = static_cast<int>(std::ceil(whole / kStep));
    const auto at = [&](int border, float radius) {
        const float angle = std::min(static_cast<float>(border) * kStep, whole) - whole / 2;
        return Quaternion::Euler(0, angle, 0) * Vector3(0, 0, radius);
    };
    for (int i = 0; i < count; ++i)
        addSquare(at(i, shape.nearRadius), at(i + 1, shape.nearRadius), at(i, shape.radius), at(i + 1, shape.radius));
    return corners;
}

void CircularSectorMeshRenderer::OnFrame() {
    auto& renderer = GetObject().Require<MeshRenderer>();
    if (built_ != shape) {
        built_ = shape;
        const auto corners = Corners(shape);
        // Corners aren't shared between triangles, so the indices simply count up.
        std::vector<int> order(corners.size());
        std::iota(order.begin(), order.end(), 0);
        renderer.mesh = Shared<Mesh>::Make(corners, order);
        renderer.castsShadows = false;
        // A material that was set beforehand is kept.
        if (renderer.sharedMaterials->empty())
            renderer.sharedMaterials = std::vector{Material::FromText("shader Marks")};
    }
    renderer.GetMaterial()->Set("_Color", color);
    if (target)
        GetObject().SetPosition(target->Position() + target->Rotation() * targetOffset);
}
