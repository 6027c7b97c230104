/*
 * Lay puts a ring under somebody or reshapes the one he has, and OnFrame then shows it for as long
 * as the owner lives. TakeAway clears the owner, which also keeps OnFrame from switching the ring
 * on again.
 */
#include "SideRing.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "world/objects/BattleObjectData.h"

COMPONENT(SideRing);

void SideRing::Lay(BattleObjectData& one) {
    constexpr float kLeast = 0.7f, kWidth = 0.22f;
    constexpr Color kOurs{0.2f, 0.62f, 1, 0.9f}, kTheirs{1, 0.22f, 0.14f, 0.9f};
    auto& object = one.GetObject();
    auto& mark = object.Require<SideRing>();
    if (!mark.ring_)
        mark.ring_ = object.AddChild("SideRing").Add<CircularSectorMeshRenderer>();
    // A body radius of 1 gives an outer edge of 1.3 and an inner one of 1.08; 0.5 would give 0.65
    // and is raised to 0.7.
    const float radius = std::max(one.BodyRadius * 1.3f, kLeast);
    mark.owner_ = one;
    mark.ring_->shape = {.degree = 360, .nearRadius = radius - kWidth, .radius = radius};
    mark.ring_->color = one.IsEnemy() ? kTheirs : kOurs;
    mark.ring_->target = one.CollisionRootTransform();
}
void SideRing::TakeAway(const BattleObjectData& one) {
    auto* mark = one.GetObject().Find<SideRing>();
    if (!mark || !mark->ring_)
        return;
    mark->owner_ = nullptr;
    mark->ring_->GetObject().SetActive(false);
}

void SideRing::OnFrame() {
    if (owner_ && ring_)
        ring_->GetObject().SetActive(!owner_->IsDead());
}
