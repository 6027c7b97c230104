#include "PhysicsWorld.h"

#include <btBulletCollisionCommon.h>

#include <algorithm>
#include <cmath>

#include "CharacterController.h"
#include "ComponentType.h"
#include "RayInto.h"
#include "SceneGuard.h"
#include "Stillness.h"

struct PhysicsBody {
    Collider* collider;
    std::int64_t number;  // grows with each body: equal distances keep this order
    int place = 0;        // in the watch
    ColliderForm form{};  // seen from the object
    ColliderForm inWorld{};
    Shared<Mesh> mesh;
    std::unique_ptr<btTriangleIndexVertexArray> triangles;
    std::unique_ptr<btCollisionShape> shape;
    btCollisionObject object;
};

struct PhysicsWorld::Library {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btCollisionWorld world{&dispatcher, &broadphase, &configuration};
};

namespace {

btVector3 ToLibrary(Vector3 v) {
    return {v.x, v.y, v.z};
}
btQuaternion ToLibrary(const Quaternion& q) {
    return {q.x, q.y, q.z, q.w};
}
btTransform ToLibrary(Vector3 position, const Quaternion& rotation) {
    return btTransform(ToLibrary(rotation), ToLibrary(position));
}
Vector3 FromLibrary(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}

bool IsFinite(Vector3 v) {
    return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z);
}

PhysicsBody& BodyOf(const btCollisionObject& object) {
    return *static_cast<PhysicsBody*>(object.getUserPointer());
}

bool Accepts(const ColliderFilter& filter, const btBroadphaseProxy& proxy) {
    return filter.Accepts(*BodyOf(*static_cast<btCollisionObject*>(proxy.m_clientObject)).collider);
}

std::unique_ptr<btConvexShape> MakeConvex(const ColliderForm& form) {
    constexpr float kRounding = 0.001f;  // of a box's edges
    switch (form.kind) {
        case ColliderForm::kSphere:
            return std::make_unique<btSphereShape>(form.size.x);
        case ColliderForm::kCapsule:
            return std::make_unique<btCapsuleShape>(form.size.x, form.size.y * 2);
        default: {
            auto box = std::make_unique<btBoxShape>(ToLibrary(form.size));
            box->setMargin(std::min({kRounding, form.size.x, form.size.y, form.size.z}));
            return box;
        }
    }
}

// Gathers hits: the nearest of each collider, or of all.
class Hits {
public:
    Hits(const ColliderFilter& filter, bool onlyFirst) : filter(filter), onlyFirst_(onlyFirst) {}

    void Keep(const btCollisionObject& object, const RaycastHit& hit) {
        const PhysicsBody* body = &BodyOf(object);
        const auto old =
            std::find_if(found_.begin(), found_.end(), [&](const Found& f) { return onlyFirst_ || f.body == body; });
        if (old == found_.end())
            found_.push_back({body, hit});
        else if (hit.distance < old->hit.distance)
            *old = {body, hit};
    }

    std::vector<RaycastHit> Sorted() {
        std::sort(found_.begin(), found_.end(), [](const Found& a, const Found& b) {
            return a.hit.distance != b.hit.distance ? a.hit.distance < b.hit.distance : a.body->number < b.body->number;
        });
        std::vector<RaycastHit> hits;
        for (const Found& found : found_) {
            hits.push_back(found.hit);
            hits.back().collider = found.body->collider;
        }
        return hits;
    }

    const ColliderFilter& filter;

private:
    struct Found {
        const PhysicsBody* body;
        RaycastHit hit;
    };
    const bool onlyFirst_;
    std::vector<Found> found_;
};

class RayHits : public btCollisionWorld::RayResultCallback {
public:
    RayHits(Hits& hits, const Ray& ray, float length, bool onlyFirst)
        : hits_(hits), ray_(ray), length_(length), onlyFirst_(onlyFirst) {}

    // The library is asked about each body that lies near the ray, and left with the meshes among them.
    bool needsCollision(btBroadphaseProxy* proxy) const override {
        const PhysicsBody& body = BodyOf(*static_cast<btCollisionObject*>(proxy->m_clientObject));
        if (!hits_.filter.Accepts(*body.collider))
            return false;
        if (body.form.kind != ColliderForm::kMesh)
            MeetExactly(body);
        return body.form.kind == ColliderForm::kMesh;
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool normalInWorldSpace) override {
        const btCollisionObject& object = *result.m_collisionObject;
        const btVector3 normal = normalInWorldSpace ? result.m_hitNormalLocal
                                                    : object.getWorldTransform().getBasis() * result.m_hitNormalLocal;
        const float distance = result.m_hitFraction * length_;
        hits_.Keep(object, {ray_.At(distance),
                            FromLibrary(normal).Normalized(),
                            distance,
                            {},
                            result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : -1});
        if (onlyFirst_)
            m_closestHitFraction = result.m_hitFraction;
        return m_closestHitFraction;
    }

private:
    void MeetExactly(const PhysicsBody& body) const {
        if (const auto hit = RayInto(body.inWorld, ray_); hit && hit->distance <= length_)
            hits_.Keep(body.object, *hit);
    }

    Hits& hits_;
    const Ray& ray_;
    const float length_;
    const bool onlyFirst_;
};

class SweepHits : public btCollisionWorld::ConvexResultCallback {
public:
    SweepHits(Hits& hits, float length, bool onlyFirst) : hits_(hits), length_(length), onlyFirst_(onlyFirst) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override { return Accepts(hits_.filter, *proxy); }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
        if (result.m_hitFraction <= 0 && !hits_.filter.touchedToo)
            return m_closestHitFraction;
        hits_.Keep(*result.m_hitCollisionObject,
                   {FromLibrary(result.m_hitPointLocal),
                    FromLibrary(result.m_hitNormalLocal).Normalized(),
                    result.m_hitFraction * length_,
                    {},
                    result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : -1});
        if (onlyFirst_)
            m_closestHitFraction = result.m_hitFraction;
        return m_closestHitFraction;
    }

private:
    Hits& hits_;
    const float length_;
    const bool onlyFirst_;
};

// The deepest contact with each collider.
class Contacts : public btCollisionWorld::ContactResultCallback {
public:
    Contacts(const btCollisionObject& probe, const ColliderFilter& filter) : probe_(probe), filter_(filter) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override { return Accepts(filter_, *proxy); }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int,
                             const btCollisionObjectWrapper* b, int, int) override {
        if (point.getDistance() > 0)
            return 0;
        const bool probeIsFirst = a->getCollisionObject() == &probe_;
        Collider* other = BodyOf(*(probeIsFirst ? b : a)->getCollisionObject()).collider;
        const Vector3 normal = FromLibrary(point.m_normalWorldOnB) * (probeIsFirst ? 1.0f : -1.0f);
        const Contact contact{other, normal, -point.getDistance()};
        const auto old =
            std::find_if(found.begin(), found.end(), [&](const Contact& c) { return c.collider == other; });
        if (old == found.end())
            found.push_back(contact);
        else if (contact.depth > old->depth)
            *old = contact;
        return 0;
    }

    std::vector<Contact> found;

private:
    const btCollisionObject& probe_;
    const ColliderFilter& filter_;
};

bool TellsOfTriggers(const Collider& collider) {
    return dynamic_cast<const CharacterController*>(&collider) || collider.GetObject().FindAbove<RigidBody>();
}

}  // namespace

bool ColliderFilter::Accepts(const Collider& collider) const {
    return (layers >> (collider.GetObject().layer & 31) & 1) && (triggersToo || !collider.isTrigger) &&
           (!except || !collider.GetObject().IsBelow(*except));
}

PhysicsWorld& PhysicsWorld::Of(Scene& scene) {
    return scene.Root().Require<PhysicsWorld>();
}

PhysicsWorld& PhysicsWorld::Now(Scene& scene) {
    PhysicsWorld& world = Of(scene);
    if (!world.isStill || world.watchIsOld_)
        world.FollowObjects();
    return world;
}

Physics::Stillness::Stillness() : world_(PhysicsWorld::Now(*currentScene)) {
    world_->isStill = true;
}
Physics::Stillness::~Stillness() {
    if (world_)
        world_->isStill = false;
}

PhysicsWorld::PhysicsWorld() : library_(std::make_unique<Library>()) {}

PhysicsWorld::~PhysicsWorld() {
    for (const auto& body : bodies_)
        library_->world.removeCollisionObject(&body->object);
}

void PhysicsWorld::OnWake() {
    GetScene().onPhysics.Add(this, &PhysicsWorld::TellTriggers);
}

void PhysicsWorld::Add(Collider& collider) {
    static std::int64_t lastNumber = 0;
    bodies_.push_back(std::make_unique<PhysicsBody>());
    collider.body_ = bodies_.back().get();
    collider.body_->collider = &collider;
    collider.body_->number = ++lastNumber;
    watchIsOld_ = true;
}

void PhysicsWorld::Remove(Collider& collider) {
    const PhysicsBody* body = std::exchange(collider.body_, nullptr);
    const auto found =
        std::find_if(bodies_.begin(), bodies_.end(), [&](const auto& each) { return each.get() == body; });
    if ((*found)->shape)
        library_->world.removeCollisionObject(&(*found)->object);
    bodies_.erase(found);
    watchIsOld_ = true;
}

// ---- Following the objects

void PhysicsWorld::FollowObjects() {
    if (watchIsOld_ || !watch_.Look()) {
        std::vector<SceneObject*> objects;
        for (const auto& body : bodies_)
            objects.push_back(&body->collider->GetObject());
        const std::vector<int> places = watch_.Start(objects);
        for (std::size_t i = 0; i < places.size(); ++i)
            bodies_[i]->place = places[i];
        watchIsOld_ = false;
    }
    for (const auto& body : bodies_)
        Place(*body);
}

// To the last bit: this is asked of each body before each question.
static bool IsSame(const ColliderForm& a, const ColliderForm& b) {
    const auto same = [](const auto& c, const auto& d) { return c.x == d.x && c.y == d.y && c.z == d.z; };
    return same(a.size, b.size) && same(a.position, b.position) && same(a.rotation, b.rotation) &&
           a.rotation.w == b.rotation.w && a.mesh == b.mesh && a.kind == b.kind;
}

void PhysicsWorld::Place(PhysicsBody& body) {
    const Pose& pose = watch_.WorldPose(body.place);
    const ColliderForm form = body.collider->FormOf(pose.scale);
    if (body.shape && !watch_.HasMoved(body.place) && IsSame(form, body.form))
        return;
    const ColliderForm inWorld = body.collider->FormAt(pose);
    if (!IsFinite(inWorld.position) || !IsFinite(inWorld.size))
        return;  // stays where it was last
    body.inWorld = inWorld;
    body.object.setWorldTransform(ToLibrary(inWorld.position, inWorld.rotation));
    if (!body.shape || form.size != body.form.size || form.mesh != body.form.mesh)
        GiveShape(body, form);
    else
        library_->world.updateSingleAabb(&body.object);
    body.form = form;
}

void PhysicsWorld::GiveShape(PhysicsBody& body, const ColliderForm& form) {
    if (body.shape)
        library_->world.removeCollisionObject(&body.object);
    body.shape = nullptr;
    body.mesh = body.collider->GetMesh();
    if (form.kind != ColliderForm::kMesh) {
        body.shape = MakeConvex(form);
    } else if (body.mesh && !body.mesh->triangles.empty()) {
        const Mesh& mesh = *body.mesh;
        body.triangles = std::make_unique<btTriangleIndexVertexArray>(
            static_cast<int>(mesh.triangles.size() / 3), const_cast<int*>(mesh.triangles.data()),
            static_cast<int>(3 * sizeof(int)), static_cast<int>(mesh.vertices.size()),
            const_cast<float*>(&mesh.vertices[0].x), static_cast<int>(sizeof(Vector3)));
        body.triangles->setScaling(ToLibrary(form.size));
        body.shape = std::make_unique<btBvhTriangleMeshShape>(body.triangles.get(), true);
        body.shape->setMargin(0);
    } else {
        body.shape = std::make_unique<btEmptyShape>();
    }
    body.object.setCollisionShape(body.shape.get());
    body.object.setUserPointer(&body);
    library_->world.addCollisionObject(&body.object, btBroadphaseProxy::DefaultFilter, 0);  // no pairs by itself
}

// ---- Questions

// No further than to the end of the world: a long way costs precision.
float PhysicsWorld::Reach(const Ray& ray, float length) const {
    btVector3 low, high;
    library_->broadphase.getBroadphaseAabb(low, high);
    const Vector3 from = FromLibrary(low) - ray.origin, to = FromLibrary(high) - ray.origin;
    const auto furthest = [](float a, float b, float direction) { return std::max(a * direction, b * direction); };
    const float reach = furthest(from.x, to.x, ray.direction.x) + furthest(from.y, to.y, ray.direction.y) +
                        furthest(from.z, to.z, ray.direction.z);
    return std::min(length, std::max(reach, 0.0f) + 1.0f);
}

std::vector<RaycastHit> PhysicsWorld::Raycast(const Ray& given, float length, const ColliderFilter& filter,
                                              bool onlyFirst) {
    const Ray ray{given.origin, given.direction.Normalized()};
    if (!IsFinite(ray.origin) || ray.direction.SquaredLength() == 0.0f || !(length > 0))
        return {};
    length = Reach(ray, length);
    Hits hits(filter, onlyFirst);
    RayHits callback(hits, ray, length, onlyFirst);
    library_->world.rayTest(ToLibrary(ray.origin), ToLibrary(ray.At(length)), callback);
    return hits.Sorted();
}

std::vector<RaycastHit> PhysicsWorld::Sweep(const ColliderForm& form, Vector3 direction, float length,
                                            const ColliderFilter& filter, bool onlyFirst) {
    const Ray ray{form.position, direction.Normalized()};
    if (!IsFinite(ray.origin) || ray.direction.SquaredLength() == 0.0f || !(length > 0))
        return {};
    length = Reach(ray, length);
    Hits hits(filter, onlyFirst);
    SweepHits callback(hits, length, onlyFirst);
    library_->world.convexSweepTest(MakeConvex(form).get(), ToLibrary(form.position, form.rotation),
                                    ToLibrary(ray.At(length), form.rotation), callback);
    return hits.Sorted();
}

std::vector<Contact> PhysicsWorld::Overlaps(const ColliderForm& form, const ColliderFilter& filter) {
    if (!IsFinite(form.position))
        return {};
    const auto shape = MakeConvex(form);
    btCollisionObject probe;
    probe.setCollisionShape(shape.get());
    probe.setWorldTransform(ToLibrary(form.position, form.rotation));
    Contacts contacts(probe, filter);
    library_->world.contactTest(&probe, contacts);
    std::sort(contacts.found.begin(), contacts.found.end(),
              [](const Contact& a, const Contact& b) { return a.collider->body_->number < b.collider->body_->number; });
    return std::move(contacts.found);
}

// ---- Triggers

namespace {

// Only with those that somebody is told of: most triggers lie in the ground, where the exact look would take longest.
class TriggerContacts : public Contacts {
public:
    explicit TriggerContacts(const PhysicsBody& trigger)
        : Contacts(trigger.object, kEverything), trigger_(trigger), tells_(TellsOfTriggers(*trigger.collider)) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override {
        const PhysicsBody& other = BodyOf(*static_cast<btCollisionObject*>(proxy->m_clientObject));
        const bool isFoundByOther = other.collider->isTrigger && other.number < trigger_.number;
        return !isFoundByOther && &other.collider->GetObject() != &trigger_.collider->GetObject() &&
               (tells_ || TellsOfTriggers(*other.collider));
    }

private:
    static constexpr ColliderFilter kEverything{};
    const PhysicsBody& trigger_;
    const bool tells_;
};

}  // namespace

std::vector<PhysicsWorld::Touching> PhysicsWorld::FindTouching() {
    std::vector<Touching> result;
    for (const auto& body : bodies_) {
        if (!body->collider->isTrigger || !body->shape)
            continue;
        TriggerContacts contacts(*body);
        library_->world.contactTest(&body->object, contacts);
        for (const Contact& contact : contacts.found)
            result.push_back({body->collider, contact.collider});
    }
    return result;
}

// Tells the components beside `receiver`; they may destroy each other meanwhile.
static void Tell(const char* name, void (Component::*callback)(Collider&), Ref<Collider> receiver,
                 Ref<Collider> other) {
    if (receiver)
        GuardAll(name, receiver->GetObject(), [&](Component& component) {
            if (other)
                (component.*callback)(*other);
        });
}

void PhysicsWorld::TellTriggers() {
    FollowObjects();
    const std::vector<Touching> before = std::exchange(touching_, FindTouching()), now = touching_;
    const auto contains = [](const std::vector<Touching>& list, const Touching& wanted) {
        return std::any_of(list.begin(), list.end(), [&](const Touching& each) {
            return each.trigger == wanted.trigger && each.other == wanted.other;
        });
    };
    const auto tellBoth = [](const char* callback, void (Component::*call)(Collider&), const Touching& pair) {
        Tell(callback, call, pair.trigger, pair.other);
        Tell(callback, call, pair.other, pair.trigger);
    };
    for (const Touching& pair : before)
        if (!contains(now, pair))
            tellBoth("OnTriggerEnd", &Component::OnTriggerEnd, pair);
    for (const Touching& pair : now)
        if (contains(before, pair))
            tellBoth("OnTriggerStay", &Component::OnTriggerStay, pair);
        else
            tellBoth("OnTriggerBegin", &Component::OnTriggerBegin, pair);
}

COMPONENT(PhysicsWorld);
