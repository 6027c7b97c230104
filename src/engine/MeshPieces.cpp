#include "MeshPieces.h"

#include <cmath>

#include "Rendering.h"
#include "SceneObject.h"

MeshJoiner::MeshJoiner(SceneObject& top, float metres) : top_(top), metres_(metres) {
    for (auto* renderer : top.FindAllBelow<MeshRenderer>())
        if (renderer->ShownMesh() && renderer->sharedMaterials->empty())
            renderers_.emplace_back(renderer);
}

bool MeshJoiner::Step() {
    if (!top_)
        return false;
    if (taken_ < renderers_.size()) {
        if (const auto renderer = renderers_[taken_++])
            Take(*renderer);
        return true;
    }
    if (!pieces_.empty()) {
        const auto first = pieces_.extract(pieces_.begin());
        auto& piece = first.mapped();
        auto& renderer = top_->AddChild("Piece").Add<MeshRenderer>();
        renderer.mesh =
            Shared<Mesh>::Make(std::move(piece.vertices), std::move(piece.triangles), std::move(piece.look));
        renderer.castsShadows = std::get<bool>(first.key());
        return true;
    }
    for (const auto& renderer : renderers_)
        if (renderer)
            renderer->SetEnabled(false);
    return false;
}

void MeshJoiner::Take(const MeshRenderer& renderer) {
    const Mesh* mesh = renderer.ShownMesh();
    if (!mesh)
        return;
    const Pose pose = renderer.GetObject().WorldPose();
    for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
        Vector3 corners[3], middle;
        std::size_t vertices[3];
        for (std::size_t k = 0; k < 3; ++k) {
            vertices[k] = static_cast<std::size_t>(mesh->triangles[i + k]);
            corners[k] = pose.position + pose.rotation * Scale(mesh->vertices[vertices[k]], pose.scale);
            middle += corners[k] / 3;
        }
        auto& piece =
            pieces_[{std::lround(middle.x / metres_), std::lround(middle.z / metres_), renderer.castsShadows.Get()}];
        for (std::size_t k = 0; k < 3; ++k) {
            piece.triangles.push_back(static_cast<int>(piece.vertices.size()));
            piece.vertices.push_back(top_->ToLocal(corners[k]));
            piece.look.colors.push_back(mesh->look.colors.empty() ? 0xFFB0A890 : mesh->look.colors[vertices[k]]);
        }
    }
}

void JoinMeshes(SceneObject& top) {
    MeshJoiner joiner(top);
    while (joiner.Step()) {
    }
}
