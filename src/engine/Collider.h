#pragma once
#include "Component.h"
#include "Mesh.h"

class PhysicsWorld;
struct PhysicsBody;

// What a collider is, with the scale of its object applied: seen from the object, or in the world.
struct ColliderForm {
    enum Kind { kBox, kSphere, kCapsule, kMesh };
    Kind kind;
    Vector3 position;
    Quaternion rotation;
    Vector3 size;  // box: half its edges; sphere: radius; capsule: radius and half the way between its ends' centres,
                   // which lie along y; mesh: scale
    const Mesh* mesh = nullptr;

    friend bool operator==(const ColliderForm&, const ColliderForm&) = default;
};

// A shape that rays, sweeps and character capsules meet, on the layer of its object. A trigger stops nobody; components
// beside it hear who comes and goes, provided that one of the two belongs to a RigidBody or is a CharacterController.
class Collider : public Component {
public:
    Setting<bool> isTrigger{"isTrigger"};

    Bounds GetBounds() const;
    Vector3 ClosestPoint(Vector3 worldPoint) const;  // the point itself when it lies inside; of a mesh: of its bounds
    virtual ColliderForm FormOf(Vector3 scale) const = 0;  // seen from the object
    virtual ColliderForm FormAt(const Pose& world) const;  // in the world
    virtual Shared<Mesh> GetMesh() const { return {}; }

protected:
    void OnShown() override;
    void OnHidden() override;

private:
    friend class PhysicsWorld;
    PhysicsBody* body_ = nullptr;  // while it is in the world
};

class BoxCollider : public Collider {
public:
    Setting<Vector3> center{"center"}, size{"size", Vector3::One()};
    ColliderForm FormOf(Vector3 scale) const override;
};

class SphereCollider : public Collider {
public:
    Setting<Vector3> center{"center"};
    Setting<float> radius{"radius", 0.5f};
    ColliderForm FormOf(Vector3 scale) const override;
};

class CapsuleCollider : public Collider {
public:
    enum class Axis { X, Y, Z };
    Setting<Vector3> center{"center"};
    Setting<float> radius{"radius", 0.5f}, height{"height", 1.0f};  // the height holds both round ends
    Setting<Axis> direction{"direction", Axis::Y};
    ColliderForm FormOf(Vector3 scale) const override;
};

class MeshCollider : public Collider {
public:
    Setting<Shared<Mesh>> mesh{"mesh"};
    ColliderForm FormOf(Vector3 scale) const override;
    Shared<Mesh> GetMesh() const override { return mesh; }
};

// Makes the colliders of its object, and of those below, tell what they touch. Only code moves it.
class RigidBody : public Component {};
