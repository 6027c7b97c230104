#include "MeshPieces.h"

#include <cmath>
#include <map>
#include <tuple>

#include "Rendering.h"
#include "SceneObject.h"

void JoinMeshes(SceneObject& top, float metres) {
    struct Piece {
        std::vector<Vector3> vertices;
        std::vector<int> triangles;
        Mesh::Look look;
    };
    std::map<std::tuple<long, long, bool>, Piece> pieces;
    for (auto* renderer : top.FindAllBelow<MeshRenderer>()) {
        const Mesh* mesh = renderer->ShownMesh();
        if (!mesh || !renderer->sharedMaterials->empty())
            continue;
        const Pose pose = renderer->GetObject().WorldPose();
        for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
            Vector3 corners[3], middle;
            std::size_t vertices[3];
            for (std::size_t k = 0; k < 3; ++k) {
                vertices[k] = static_cast<std::size_t>(mesh->triangles[i + k]);
                corners[k] = pose.position + pose.rotation * Scale(mesh->vertices[vertices[k]], pose.scale);
                middle += corners[k] / 3;
            }
            auto& piece =
                pieces[{std::lround(middle.x / metres), std::lround(middle.z / metres), renderer->castsShadows.Get()}];
            for (std::size_t k = 0; k < 3; ++k) {
                piece.triangles.push_back(static_cast<int>(piece.vertices.size()));
                piece.vertices.push_back(top.ToLocal(corners[k]));
                piece.look.colors.push_back(mesh->look.colors.empty() ? 0xFFB0A890 : mesh->look.colors[vertices[k]]);
            }
        }
        renderer->SetEnabled(false);
    }
    for (auto& [place, piece] : pieces) {
        auto& renderer = top.AddChild("Piece").Add<MeshRenderer>();
        renderer.mesh =
            Shared<Mesh>::Make(std::move(piece.vertices), std::move(piece.triangles), std::move(piece.look));
        renderer.castsShadows = std::get<bool>(place);
    }
}
