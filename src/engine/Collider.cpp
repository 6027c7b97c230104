#include "Collider.h"

#include <algorithm>

#include "ComponentType.h"
#include "PhysicsWorld.h"

namespace {

constexpr float kSmallest = 0.001f;  // a flat or vanished shape keeps this much

Vector3 Absolute(Vector3 v) {
    return {std::fabs(v.x), std::fabs(v.y), std::fabs(v.z)};
}

float Largest(Vector3 v) {
    return std::max({v.x, v.y, v.z});
}

Vector3 ClosestInBox(const ColliderForm& box, Vector3 local) {
    return {Maths::Clamp(local.x, -box.size.x, box.size.x), Maths::Clamp(local.y, -box.size.y, box.size.y),
            Maths::Clamp(local.z, -box.size.z, box.size.z)};
}

Vector3 ClosestInBall(Vector3 center, float radius, Vector3 local) {
    const Vector3 away = local - center;
    return away.Length() <= radius ? local : center + away.Normalized() * radius;
}

}  // namespace

void Collider::OnShown() {
    PhysicsWorld::Of(GetScene()).Add(*this);
}

void Collider::OnHidden() {
    if (body_)
        PhysicsWorld::Of(GetScene()).Remove(*this);
}

Vector3 Collider::ClosestPoint(Vector3 worldPoint) const {
    const ColliderForm form = FormAt(GetObject().WorldPose());
    const Vector3 local = form.rotation.Inverse() * (worldPoint - form.position);
    Vector3 closest = local;
    switch (form.kind) {
        case ColliderForm::kBox:
            closest = ClosestInBox(form, local);
            break;
        case ColliderForm::kSphere:
            closest = ClosestInBall({}, form.size.x, local);
            break;
        case ColliderForm::kCapsule:
            closest = ClosestInBall({0, Maths::Clamp(local.y, -form.size.y, form.size.y), 0}, form.size.x, local);
            break;
        case ColliderForm::kMesh:
            return GetBounds().ClosestPoint(worldPoint);
    }
    return closest == local ? worldPoint : form.position + form.rotation * closest;
}

Bounds Collider::GetBounds() const {
    const ColliderForm form = FormAt(GetObject().WorldPose());
    if (form.kind == ColliderForm::kMesh) {
        const Shared<Mesh> mesh = GetMesh();
        if (!mesh || mesh->vertices.empty())
            return {form.position, {}};
        const auto place = [&](Vector3 vertex) { return form.position + form.rotation * Scale(form.size, vertex); };
        Bounds bounds{place(mesh->vertices[0]), {}};
        for (const Vector3 vertex : mesh->vertices)
            bounds.Include(place(vertex));
        return bounds;
    }
    if (form.kind == ColliderForm::kSphere)
        return {form.position, Vector3::One() * form.size.x};
    if (form.kind == ColliderForm::kCapsule)
        return {form.position, Absolute(form.rotation * Vector3{0, form.size.y, 0}) + Vector3::One() * form.size.x};
    return {form.position, Absolute(form.rotation * Vector3{form.size.x, 0, 0}) +
                               Absolute(form.rotation * Vector3{0, form.size.y, 0}) +
                               Absolute(form.rotation * Vector3{0, 0, form.size.z})};
}

ColliderForm Collider::FormAt(const Pose& world) const {
    ColliderForm form = FormOf(world.scale);
    form.position = world.position + world.rotation * form.position;
    form.rotation = world.rotation * form.rotation;
    return form;
}

ColliderForm BoxCollider::FormOf(Vector3 scale) const {
    const Vector3 half = Absolute(Scale(size, scale)) * 0.5f;
    return {ColliderForm::kBox,
            Scale(center, scale),
            {},
            {std::max(half.x, kSmallest), std::max(half.y, kSmallest), std::max(half.z, kSmallest)}};
}

ColliderForm SphereCollider::FormOf(Vector3 scale) const {
    return {
        ColliderForm::kSphere, Scale(center, scale), {}, {std::max(radius * Largest(Absolute(scale)), kSmallest), 0}};
}

ColliderForm CapsuleCollider::FormOf(Vector3 scale) const {
    static const Quaternion kTurns[] = {
        Quaternion::AngleAxis(90, Vector3::Forward()), {}, Quaternion::AngleAxis(90, Vector3::Right())};
    const Vector3 s = Absolute(scale);
    const Axis axis = direction;
    const float along = axis == Axis::X ? s.x : axis == Axis::Y ? s.y : s.z;
    const float across = axis == Axis::X   ? std::max(s.y, s.z)
                         : axis == Axis::Y ? std::max(s.x, s.z)
                                           : std::max(s.x, s.y);
    const float thickness = std::max(radius * across, kSmallest);
    return {ColliderForm::kCapsule,
            Scale(center, scale),
            kTurns[static_cast<int>(axis)],
            {thickness, std::max(height * along * 0.5f - thickness, 0.0f)}};
}

ColliderForm MeshCollider::FormOf(Vector3 scale) const {
    return {ColliderForm::kMesh, {}, {}, scale, mesh.Get().get()};
}

COMPONENT(Collider);
COMPONENT(BoxCollider);
COMPONENT(SphereCollider);
COMPONENT(CapsuleCollider);
COMPONENT(MeshCollider);
COMPONENT(RigidBody);
