/*
 * Draws rings and parts of rings as one mesh. In each late frame the renderer takes a snapshot of
 * its rings, compares it with the one drawn last and builds a new mesh only if they differ. The
 * mesh hangs on an object of its own under the scene's root, which OnWake makes and which is
 * shown, hidden and destroyed along with the renderer.
 */
#include "RingRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Scene.h"

COMPONENT(RingObject);
COMPONENT(RingRenderer);

RingObject::Ring RingObject::GetCreateRing() const {
    const auto& object = GetObject();
    return {object.Position(), object.Rotation(), object.LocalScale(), m_InnerPercentage, m_FanAngle, m_Color};
}

// From the highest byte down: alpha, red, green, blue. Alpha is fixed at 255, so pure red gives
// 0xFFFF0000.
static std::uint32_t Packed(const Color& color) {
    const auto part = [](float value, int shift) {
        return static_cast<std::uint32_t>(std::lround(Maths::Clamp01(value) * 255)) << shift;
    };
    return part(1, 24) | part(color.r, 16) | part(color.g, 8) | part(color.b, 0);
}

static Shared<Mesh> MeshOf(const std::vector<RingObject::Ring>& rings) {
    constexpr int kSteps = 32;  // from one end to the other
    std::vector<Vector3> vertices;
    std::vector<int> triangles;
    Mesh::Look look;
    for (const auto& ring : rings)
        for (int step = 0; step <= kSteps; ++step) {
            // Half of the fan lies on each side of forward: 1.5 radians run from -0.75 to 0.75.
            const float angle = ring.fanAngle * (static_cast<float>(step) / kSteps - 0.5f);
            // The outer vertex comes before the inner one; the corners below count on this order.
            for (const float radius : {1.0f, ring.innerPercentage}) {
                const Vector3 place(std::sin(angle) * radius * ring.scale.x, 0,
                                    std::cos(angle) * radius * ring.scale.z);
                vertices.push_back(ring.position + ring.rotation * place);
                look.colors.push_back(Packed(ring.color));
            }
            const int next = static_cast<int>(vertices.size());  // outer and inner of the next step
            // The last step has no next one to join. The first step gives the triangles 0, 2, 1
            // and 1, 2, 3.
            if (step < kSteps)
                for (const int corner : {next - 2, next, next - 1, next - 1, next, next + 1})
                    triangles.push_back(corner);
        }
    return Shared<Mesh>::Make(std::move(vertices), std::move(triangles), std::move(look));
}

void RingRenderer::OnWake() {
    picture_ = GetScene().Root().AddChild("Rings").Add<MeshRenderer>();  // in the world's own places
    picture_->sharedMaterials = {Material::FromText("shader Marks")};
    picture_->castsShadows = false;
}

void RingRenderer::OnShown() {
    picture_->GetObject().SetActive(true);
}
void RingRenderer::OnHidden() {
    if (picture_)  // else the scene goes
        picture_->GetObject().SetActive(false);
}
void RingRenderer::OnRemoved() {
    if (picture_)
        picture_->GetObject().Destroy();
}

void RingRenderer::OnLateFrame() {
    std::vector<RingObject::Ring> rings;
    for (const auto& ring : RingObjectList)
        rings.push_back(ring.GetCreateRing());
    if (!RingObjectList.size())
        for (const auto* ring : GetObject().FindAllBelow<RingObject>())
            rings.push_back(ring->GetCreateRing());
    // Place, rotation and scale are compared too, so a ring that only moves also leads to a new
    // mesh.
    if (rings == drawn_)
        return;
    picture_->mesh = rings.empty() ? nullptr : MeshOf(rings);
    drawn_ = std::move(rings);
}
