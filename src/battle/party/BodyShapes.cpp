/*
 * Builds the meshes of a box and a capsule and keeps them on their target. The mesh and material
 * are made once on the first frame; later frames only refresh colour, place and turn.
 */
#include "BodyShapes.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/ShapeBuilder.h"

// BodyShape itself isn't named here: its MakeShape is pure, so no object of it can exist.
COMPONENT(BoxController);
COMPONENT(CapsuleController);

static constexpr std::uint32_t kWhite = 0xFFFFFFFF;

Shared<Mesh> BoxController::MakeShape() const {
    ShapeBuilder builder;
    builder.unevenness = 0;
    builder.Box({0, 0.5f, 0}, Vector3::One(), kWhite);
    return builder.Make();
}

Shared<Mesh> CapsuleController::MakeShape() const {
    constexpr float kEnd = 0.25f;  // how high its round ends are
    constexpr int kRings = 4;
    std::vector<ShapeBuilder::Ring> rings;
    // Rings run from the bottom pole to the top one. i = -4 gives radius 0 at height 0, and i = 4
    // gives radius 0 at height 1. i = 0 adds two rings of radius 0.5, at 0.25 and 0.75, and the
    // straight wall lies between them.
    for (int i = -kRings; i <= kRings; ++i) {
        const float angle = static_cast<float>(i) / kRings * Maths::kPi / 2, radius = std::cos(angle) / 2;
        const float height = kEnd * std::sin(angle);
        if (i <= 0)
            rings.push_back({{0, kEnd + height, 0}, radius, radius, kWhite});
        if (i >= 0)
            rings.push_back({{0, 1 - kEnd + height, 0}, radius, radius, kWhite});
    }
    ShapeBuilder builder;
    builder.unevenness = 0;
    builder.Hull(rings, 12);
    return builder.Make();
}

void BodyShape::OnFirstFrame() {
    auto& renderer = GetObject().Require<MeshRenderer>();
    renderer.mesh = MakeShape();
    renderer.sharedMaterials = std::vector{Material::FromText("shader Marks")};
    renderer.castsShadows = false;
}

void BodyShape::OnFrame() {
    // Without a living, active target the shape removes itself, and must return before the target
    // is used below.
    if (!target || !target->IsActiveInHierarchy())
        return GetObject().Destroy();
    GetObject().Get<MeshRenderer>().GetMaterial()->Set("_Color", color);
    GetObject().SetPosition(target->Position() + target->WorldPose().rotation * offset);
    GetObject().SetRotation(target->WorldPose().rotation);
}
