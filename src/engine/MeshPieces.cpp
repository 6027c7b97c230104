#include "MeshPieces.h"

#include <algorithm>
#include <cmath>

#include "ComponentType.h"
#include "Rendering.h"
#include "SceneObject.h"

COMPONENT(JoinedMeshes);

MeshJoiner::MeshJoiner(SceneObject& top, float metres) : top_(top), metres_(metres) {
    for (auto* renderer : top.FindAllBelow<MeshRenderer>())
        if (renderer->ShownMesh() && renderer->sharedMaterials->empty())
            renderers_.emplace_back(renderer);
    top.Require<JoinedMeshes>();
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
        const auto whole =
            Shared<Mesh>::Make(std::move(piece.vertices), std::move(piece.triangles), std::move(piece.look));
        renderer.mesh = whole;
        top_->Get<JoinedMeshes>().pieces_.push_back({renderer, whole, std::move(piece.shares)});
        renderer.castsShadows = std::get<bool>(first.key());
        return true;
    }
    for (const auto& renderer : renderers_)
        if (renderer)
            renderer->SetEnabled(false);
    auto& joined = top_->Get<JoinedMeshes>();
    joined.isDone_ = true;
    for (const auto& one : joined.apart_)
        if (one)
            joined.Show(*one);
    return false;
}

void MeshJoiner::Take(MeshRenderer& renderer) {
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
        if (piece.shares.empty() || piece.shares.back().owner != &renderer)
            piece.shares.push_back({renderer, piece.triangles.size()});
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

void JoinedMeshes::SetApart(MeshRenderer& one, bool isApart) {
    const auto wish = std::ranges::find(apart_, &one, [](const auto& other) { return other.Get(); });
    if (isApart)
        apart_.emplace_back(one);
    else if (wish != apart_.end())
        apart_.erase(wish);
    Show(one);
}
void JoinedMeshes::Show(MeshRenderer& one) {
    const auto isOwn = [&](const Share& share) { return share.owner == &one; };
    const auto isPart = [&](const Piece& piece) { return piece.renderer && std::ranges::any_of(piece.shares, isOwn); };
    if (!isDone_ || std::ranges::none_of(pieces_, isPart))
        return;  // it is always drawn by itself, such as what has a material of its own
    const bool isWanted = std::ranges::any_of(apart_, [&](const auto& other) { return other == &one; });
    if (one.IsEnabled() == isWanted)
        return;
    one.SetEnabled(isWanted);
    for (const Piece& piece : pieces_) {
        if (!isPart(piece))
            continue;
        std::vector<int> triangles;
        for (std::size_t i = 0; i < piece.shares.size(); ++i) {
            const auto& all = piece.whole->triangles;
            const std::size_t end = i + 1 < piece.shares.size() ? piece.shares[i + 1].first : all.size();
            if (const auto& owner = piece.shares[i].owner; !owner || !owner->IsEnabled())
                triangles.insert(triangles.end(), all.begin() + static_cast<std::ptrdiff_t>(piece.shares[i].first),
                                 all.begin() + static_cast<std::ptrdiff_t>(end));
        }
        const bool isWhole = triangles.size() == piece.whole->triangles.size();
        piece.renderer->mesh =
            isWhole ? piece.whole : Shared<Mesh>::Make(piece.whole->vertices, std::move(triangles), piece.whole->look);
    }
}

std::optional<float> WayInto(const Mesh& mesh, const Ray& ray) {
    std::optional<float> nearest;
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const auto corner = [&](std::size_t k) {
            return mesh.vertices[static_cast<std::size_t>(mesh.triangles[i + k])];
        };
        const Vector3 a = corner(0), ab = corner(1) - a, ac = corner(2) - a, side = Cross(ray.direction, ac);
        const float area = Dot(ab, side);
        if (std::abs(area) < 1e-9f)
            continue;
        const Vector3 offset = ray.origin - a, turned = Cross(offset, ab);
        const float u = Dot(offset, side) / area, v = Dot(ray.direction, turned) / area, way = Dot(ac, turned) / area;
        if (u >= 0 && v >= 0 && u + v <= 1 && way >= 0)
            nearest = std::min(way, nearest.value_or(way));
    }
    return nearest;
}
