#include "WorldShapes.h"

#include <algorithm>
#include <array>

#include "Camera.h"
#include "Collider.h"
#include "Rendering.h"
#include "Scene.h"

namespace {

constexpr float kBoneWidth = 0.05f;  // metres
constexpr Vector3 kLight{0.4f, 0.8f, -0.45f};

// Every kind of thing has a colour of its own, and keeps it.
Color ColorOf(const SceneObject& object) {
    const auto hash = std::hash<std::string>()(object.name);
    const auto part = [hash](int shift) { return 0.4f + static_cast<float>(hash >> shift & 63) / 160; };
    return {part(0), part(6), part(12), 1};
}

// That of its material, where it has one.
Color ColorOf(const SkinnedRenderer& skin) {
    for (const auto& material : skin.sharedMaterials.Get())
        if (material && material->Has("_Color"))
            return material->Get<Color>("_Color");
    return ColorOf(*skin.GetObject().GetParent());
}

class Eye {
public:
    Eye(const Camera& camera, Vector2 size, float fullSize)
        : camera_(camera), world_(camera.GetObject().WorldPose()), center_(size / 2) {
        zoom_ = center_.y / std::tan(camera.fieldOfView * Maths::kDegreesToRadians / 2) / std::max(fullSize, 0.01f);
    }
    bool Sees(const SceneObject& object) const { return camera_.layers >> object.layer & 1; }

    void AddFace(const std::vector<Vector3>& corners, const Color& color, bool isGround = false) {
        std::vector<Vector3> seen;
        for (const Vector3 corner : corners)
            seen.push_back(world_.rotation.Inverse() * (corner - world_.position));
        const float light =
            0.6f + 0.4f * std::abs(Dot(Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized(), kLight));
        AddSeen(Cut(std::move(seen)), {color.r * light, color.g * light, color.b * light, color.a}, isGround);
    }
    void AddLine(Vector3 from, Vector3 to, const Color& color) {  // always turned towards the eye
        const Vector3 side = Cross(to - from, (from + to) * 0.5f - world_.position).Normalized() * (kBoneWidth / 2);
        if (side.SquaredLength() > 0)
            AddFace({from - side, from + side, to + side, to - side}, color);
    }
    std::vector<WorldShape> TakeShapes() {
        std::stable_sort(shapes_.begin(), shapes_.end(),
                         [](const WorldShape& a, const WorldShape& b) { return a.distance > b.distance; });
        return std::move(shapes_);
    }

private:
    // What lies in front of the eye and within the picture.
    std::vector<Vector3> Cut(std::vector<Vector3> corners) const {
        const std::pair<Vector3, float> planes[] = {{{0, 0, 1}, camera_.nearPlane},
                                                    {{zoom_, 0, center_.x}, 0.0f},
                                                    {{-zoom_, 0, center_.x}, 0.0f},
                                                    {{0, zoom_, center_.y}, 0.0f},
                                                    {{0, -zoom_, center_.y}, 0.0f}};
        for (const auto& plane : planes) {
            const auto inside = [&](Vector3 corner) { return Dot(plane.first, corner) - plane.second; };
            std::vector<Vector3> cut;
            for (std::size_t i = 0; i < corners.size(); ++i) {
                const Vector3 here = corners[i], next = corners[(i + 1) % corners.size()];
                const float from = inside(here), to = inside(next);
                if (from >= 0)
                    cut.push_back(here);
                if ((from >= 0) != (to >= 0))
                    cut.push_back(here + (next - here) * (from / (from - to)));
            }
            corners = std::move(cut);
        }
        return corners;
    }
    void AddSeen(const std::vector<Vector3>& corners, const Color& color, bool isGround) {
        if (corners.size() < 3)
            return;
        WorldShape shape{{}, color, 0};
        for (const Vector3 corner : corners) {
            shape.outline.push_back(center_ + Vector2{corner.x, corner.y} * (zoom_ / corner.z));
            shape.distance += corner.z / static_cast<float>(corners.size());
        }
        if (shape.distance > camera_.farPlane)
            return;
        if (isGround)
            shape.distance += camera_.farPlane;  // its pieces are too large to be ordered among the things on it
        shapes_.push_back(std::move(shape));
    }

    const Camera& camera_;
    const Pose world_;
    Vector2 center_;
    float zoom_;
    std::vector<WorldShape> shapes_;
};

void AddMesh(Eye& eye, const Mesh& mesh, const Pose& pose, const Color& color) {
    const auto corner = [&](std::size_t i) {
        const Vector3 vertex = mesh.vertices[static_cast<std::size_t>(mesh.triangles[i])];
        return pose.position + pose.rotation * Scale(vertex, pose.scale);
    };
    for (std::size_t i = 0; i < mesh.triangles.size(); i += 3)
        eye.AddFace({corner(i), corner(i + 1), corner(i + 2)}, color, true);
}

void AddBox(Eye& eye, const ColliderForm& form, const Color& color) {
    // Balls and capsules are drawn as the boxes around them.
    const Vector3 size = form.kind == ColliderForm::kSphere ? Vector3::One() * form.size.x
                         : form.kind == ColliderForm::kCapsule
                             ? Vector3{form.size.x, form.size.x + form.size.y, form.size.x}
                             : form.size;
    static constexpr int kFaces[6][4] = {{0, 1, 3, 2}, {4, 5, 7, 6}, {0, 1, 5, 4},
                                         {2, 3, 7, 6}, {0, 2, 6, 4}, {1, 3, 7, 5}};
    std::array<Vector3, 8> corners;
    for (unsigned i = 0; i < corners.size(); ++i)
        corners[i] = form.position +
                     form.rotation * Scale(size, {i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : -1.0f});
    for (const auto& face : kFaces)
        eye.AddFace({corners[static_cast<std::size_t>(face[0])], corners[static_cast<std::size_t>(face[1])],
                     corners[static_cast<std::size_t>(face[2])], corners[static_cast<std::size_t>(face[3])]},
                    color);
}

}  // namespace

std::vector<WorldShape> SeenShapes(const Scene& scene, const Camera& camera, Vector2 size, float fullSize) {
    Eye eye(camera, size, fullSize);
    for (const auto* collider : scene.FindAll<Collider>()) {
        const auto& object = collider->GetObject();
        if (!collider->IsEnabled() || collider->isTrigger || !eye.Sees(object))
            continue;
        const Pose pose = object.WorldPose();
        if (const auto mesh = collider->GetMesh())
            AddMesh(eye, *mesh, pose, ColorOf(object));
        else
            AddBox(eye, collider->FormAt(pose), ColorOf(object));
    }
    for (const auto* skin : scene.FindAll<SkinnedRenderer>())
        if (skin->IsEnabled() && eye.Sees(skin->GetObject()) && skin->GetObject().GetParent())
            for (std::size_t i = 0; i < skin->bones.size(); ++i)
                if (const auto* bone = skin->bones.Get(i); bone && bone != skin->rootBone.Get() && bone->GetParent())
                    eye.AddLine(bone->GetParent()->Position(), bone->Position(), ColorOf(*skin));
    return eye.TakeShapes();
}
