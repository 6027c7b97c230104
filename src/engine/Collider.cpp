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

ColliderForm BoxCollider::FormAt(const Pose& world) const {
    const Vector3 half = Absolute(Scale(size, world.scale)) * 0.5f;
    return {ColliderForm::kBox,
            world.position + world.rotation * Scale(center, world.scale),
            world.rotation,
            {std::max(half.x, kSmallest), std::max(half.y, kSmallest), std::max(half.z, kSmallest)}};
}

ColliderForm SphereCollider::FormAt(const Pose& world) const {
    return {ColliderForm::kSphere,
            world.position + world.rotation * Scale(center, world.scale),
            {},
            {std::max(radius * Largest(Absolute(world.scale)), kSmallest), 0, 0}};
}

ColliderForm CapsuleCollider::FormAt(const Pose& world) const {
    const Vector3 scale = Absolute(world.scale);
    const bool alongX = direction == Axis::X, alongY = direction == Axis::Y;
    const float length = height * (alongX ? scale.x : alongY ? scale.y : scale.z);
    const float thickness = radius * (alongX   ? std::max(scale.y, scale.z)
                                      : alongY ? std::max(scale.x, scale.z)
                                               : std::max(scale.x, scale.y));
    const Quaternion turn = alongX   ? Quaternion::AngleAxis(90, Vector3::Forward())
                            : alongY ? Quaternion{}
                                     : Quaternion::AngleAxis(90, Vector3::Right());
    return {ColliderForm::kCapsule,
            world.position + world.rotation * Scale(center, world.scale),
            world.rotation * turn,
            {std::max(thickness, kSmallest), std::max(length * 0.5f - thickness, 0.0f), 0}};
}

ColliderForm MeshCollider::FormAt(const Pose& world) const {
    return {ColliderForm::kMesh, world.position, world.rotation, world.scale};
}

COMPONENT(Collider);
COMPONENT(BoxCollider);
COMPONENT(SphereCollider);
COMPONENT(CapsuleCollider);
COMPONENT(MeshCollider);
COMPONENT(RigidBody);
