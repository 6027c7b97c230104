#pragma once
// Only for the engine: the colliders of a scene as the collision library has them.
#include <memory>
#include <vector>

#include "Physics.h"
#include "PoseWatch.h"

struct PhysicsBody;

// Which colliders a question is about.
struct ColliderFilter {
    int layers = Physics::kAllLayers;
    bool triggersToo = true;
    bool touchedToo = false;              // by a sweep at its very start, when it moves further in
    const SceneObject* except = nullptr;  // with all below it

    bool Accepts(const Collider& collider) const;
};

struct Contact {
    Collider* collider;
    Vector3 normal;  // away from the collider
    float depth;
};

// A part of the scene's top object, made when it is first needed.
class PhysicsWorld : public Component {
public:
    static PhysicsWorld& Of(Scene& scene);
    static PhysicsWorld& Now(Scene& scene);  // with every collider where its object stands: before questions
    PhysicsWorld();
    ~PhysicsWorld() override;
    bool isStill = false;  // where they stood at the last question

    void Add(Collider& collider);
    void Remove(Collider& collider);

    std::vector<RaycastHit> Raycast(const Ray& ray, float length, const ColliderFilter& filter, bool onlyFirst);
    std::vector<RaycastHit> Sweep(const ColliderForm& form, Vector3 direction, float length,
                                  const ColliderFilter& filter, bool onlyFirst);
    std::vector<Contact> Overlaps(const ColliderForm& form, const ColliderFilter& filter);

private:
    struct Library;
    struct Touching {
        Ref<Collider> trigger, other;
    };

    void OnWake() override;
    void FollowObjects();
    void Place(PhysicsBody& body);
    void GiveShape(PhysicsBody& body, const ColliderForm& form);
    float Reach(const Ray& ray, float length) const;
    void TellTriggers();
    std::vector<Touching> FindTouching();

    std::unique_ptr<Library> library_;
    std::vector<std::unique_ptr<PhysicsBody>> bodies_;  // in the order that they came
    PoseWatch watch_;
    bool watchIsOld_ = true;
    std::vector<Touching> touching_;
};
