#include "CharacterController.h"

#include <algorithm>

#include "ComponentType.h"
#include "PhysicsWorld.h"

namespace {

constexpr float kGap = 0.01f;  // kept to everything, so that the next move starts free
constexpr int kMostTurns = 4;  // of one move, along one wall and the next

// One move of a capsule through the world.
class Walk {
public:
    Walk(PhysicsWorld& world, const CharacterController& walker, const ColliderForm& form)
        : form(form),
          world_(world),
          filter_{.triggersToo = false, .touchedToo = true, .except = &walker.GetObject()},
          steepest_(std::cos(walker.slopeLimit * Maths::kDegreesToRadians)) {}

    bool IsWalkable(Vector3 normal) const { return normal.y >= steepest_; }

    void LeaveOthers() {
        for (int i = 0; i < kMostTurns; ++i) {
            const auto contacts = world_.Overlaps(form, filter_);
            const auto deepest = std::max_element(contacts.begin(), contacts.end(),
                                                  [](const Contact& a, const Contact& b) { return a.depth < b.depth; });
            if (deepest == contacts.end())
                return;
            form.position += deepest->normal * (deepest->depth + kGap);
        }
    }

    // As far as there is room; what stopped it, if anything did. Along something round the gap wears off, and what the
    // capsule touches would hold it wherever it goes.
    std::optional<RaycastHit> Advance(Vector3 way) {
        const float length = way.Length();
        if (length < 1e-6f)
            return std::nullopt;
        const auto hits = world_.Sweep(form, way, length + kGap, filter_, true);
        const float room = hits.empty() ? length : std::clamp(hits[0].distance - kGap, 0.0f, length);
        form.position += way * (room / length);
        if (!hits.empty() && hits[0].distance < kGap / 10)
            form.position += hits[0].normal * kGap;
        return hits.empty() ? std::nullopt : std::optional(hits[0]);
    }

    void SlideAlong(Vector3 way) {
        const Vector3 wanted = way;
        for (int i = 0; i < kMostTurns; ++i) {
            const Vector3 before = form.position;
            const auto hit = Advance(way);
            if (!hit)
                return;
            way -= form.position - before;
            // Nobody is pushed up or down a wall.
            const Vector3 wall = IsWalkable(hit->normal) ? hit->normal : hit->normal.Flat().Normalized();
            way = ProjectOnPlane(way, wall);
            if (Dot(way, wanted) <= 0)
                return;  // a corner
        }
    }

    // What it stands on then, if anything.
    Ref<Collider> Fall(float distance) {
        Vector3 way{0, -distance, 0};
        for (int i = 0; i < kMostTurns; ++i) {
            const Vector3 before = form.position;
            const auto hit = Advance(way);
            if (!hit)
                return nullptr;
            if (IsWalkable(hit->normal))
                return hit->collider;
            way = ProjectOnPlane(way - (form.position - before), hit->normal);
        }
        return nullptr;
    }

    Ref<Collider> GroundWithin(float distance) const {
        const auto hits = world_.Sweep(form, {0, -1, 0}, distance + kGap, filter_, true);
        return !hits.empty() && IsWalkable(hits[0].normal) ? hits[0].collider : nullptr;
    }

    ColliderForm form;

private:
    PhysicsWorld& world_;
    const ColliderFilter filter_;
    const float steepest_;
};

}  // namespace

ColliderForm CharacterController::FormOf(Vector3 scale) const {
    const float thickness = std::max(radius * std::max(std::fabs(scale.x), std::fabs(scale.z)), 0.001f);
    return {ColliderForm::kCapsule,
            Scale(center, scale),
            {},
            {thickness, std::max(height * std::fabs(scale.y) * 0.5f - thickness, 0.0f)}};
}

ColliderForm CharacterController::FormAt(const Pose& world) const {
    ColliderForm form = Collider::FormAt(world);
    form.rotation = {};
    return form;
}

void CharacterController::Move(Vector3 motion) {
    if (!IsShown())
        return;
    const ColliderForm start = FormAt(GetObject().WorldPose());
    Walk walk(PhysicsWorld::Now(GetScene()), *this, start);
    walk.LeaveOthers();

    const Vector3 along = motion.Flat();
    const float up = std::max(motion.y, 0.0f), down = std::max(-motion.y, 0.0f);
    const ColliderForm free = walk.form;
    const auto step = [&](float lift) {
        walk.form = free;
        walk.Advance({0, up + lift, 0});
        const float risen = walk.form.position.y - free.position.y;
        walk.SlideAlong(along);
        return walk.Fall(std::max(risen - up, 0.0f) + down);
    };
    const bool canClimb = ground_ && up == 0 && along.SquaredLength() > 0;
    ground_ = step(canClimb ? stepOffset : 0.0f);
    if (canClimb && !ground_ && walk.form.position.y > free.position.y)
        ground_ = step(0);  // what it climbed was no step
    if (!ground_ && up == 0 && (ground_ = walk.GroundWithin(skinWidth)))
        walk.Fall(skinWidth);  // nobody stands a little above it
    GetObject().SetPosition(GetObject().Position() + walk.form.position - start.position);
    restsAt_ = GetObject().Position();
    if (ground_)
        groundForm_ = ground_->FormAt(ground_->GetObject().WorldPose());
}

bool CharacterController::IsResting() const {
    return ground_ && ground_->IsShown() && ground_->FormAt(ground_->GetObject().WorldPose()) == groundForm_ &&
           GetObject().Position() == restsAt_;
}

COMPONENT(CharacterController);
