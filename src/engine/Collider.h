#pragma once
#include "Component.h"
#include "Mesh.h"

class PhysicsWorld;
struct PhysicsBody;

// What a collider is in the world, with the scale of its object applied.
struct ColliderForm {
    enum Kind { kBox, kSphere, kCapsule, kMesh };
    Kind kind;
    Vector3 position;
    Quaternion rotation;
    Vector3 size;  // box: half its edges; sphere: radius; capsule: radius and half the way between its ends' centres,
                   // which lie along y; mesh: scale
};

// A shape that rays, sweeps and character capsules meet, on the layer of its object. A trigger stops nobody; components
// beside it hear who comes and goes, provided that one of the two belongs to a RigidBody or is a CharacterController.
class Collider : public Component {
public:
    Setting<bool> isTrigger{"isTrigger"};

    Bounds GetBounds() const;
    Vector3 ClosestPoint(Vector3 worldPoint) const;  // the point itself when it lies inside; of a mesh: of its bounds
    virtual ColliderForm FormAt(const Pose& world) const = 0;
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
    ColliderForm FormAt(const Pose& world) const override;
};

class SphereCollider : public Collider {
public:
    Setting<Vector3> center{"center"};
    Setting<float> radius{"radius", 0.5f};
    ColliderForm FormAt(const Pose& world) const override;
};

class CapsuleCollider : public Collider {
public:
    enum class Axis { X, Y, Z };
    Setting<Vector3> center{"center"};
    Setting<float> radius{"radius", 0.5f}, height{"height", 1.0f};  // the height holds both round ends
    Setting<Axis> direction{"direction", Axis::Y};
    ColliderForm FormAt(const Pose& world) const override;
};

class MeshCollider : public Collider {
public:
    Setting<Shared<Mesh>> mesh{"mesh"};
    ColliderForm FormAt(const Pose& world) const override;
    Shared<Mesh> GetMesh() const override { return mesh; }
};

// Makes the colliders of its object, and of those below, tell what they touch. Only code moves it.
class RigidBody : public Component {};
