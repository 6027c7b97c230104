/*
 * Drives one fighter frame by frame: nothing happens while his card is closed or he waits, Search
 * walks him towards an enemy, and Attack strikes at a fixed interval until the target is gone.
 * BornInitialize has to come after the object is placed, because its position decides the bridge.
 * Fighters find each other through their common parent, and a blow is a direct call of the other's
 * ReceiveDamage.
 */
#include "ColosseumOfflineAI.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "engine/Time.h"

COMPONENT(ColosseumOfflineAI);

static float WayTo(const ColosseumOfflineAI& one, Vector3 place) {
    return (place - one.GetObject().Position()).Flat().Length();
}

void ColosseumOfflineAI::BornInitialize(bool isUser, DynamicallyState state) {
    constexpr float kBridge = 7;
    isUser_ = isUser;
    state_ = state;
    myData = {.hp = Random::Range(20, 30),
              .damage = Random::Range(1, 15),
              .block = Random::Range(1, 10),
              .moveSpeed = static_cast<float>(Random::Range(1, 5)),
              .attackSpeed = static_cast<float>(Random::Range(1, 3)),
              .flies = Random::Range(0, 2) == 0};
    // An x of 3 gives the bridge at 7; an x of -3, or of exactly 0, the one at -7.
    bridge_ = {GetObject().Position().x > 0 ? kBridge : -kBridge, 0, 0};
}

void ColosseumOfflineAI::OnFrame() {
    if (!isCardOpen_ || state_ == DynamicallyState::Wait)
        return;
    if (state_ == DynamicallyState::Search)
        return Search();
    attackTimer_ -= Time::Delta();
    if (attackTimer_ > 0)
        return;
    attackTimer_ = myData.attackSpeed;
    Attack();
}

std::vector<ColosseumOfflineAI*> ColosseumOfflineAI::Enemies() const {
    auto all = GetObject().GetParent()->FindAllBelow<ColosseumOfflineAI>();
    // He is on his own side too, so this also takes him out of the list.
    std::erase_if(all, [this](const auto* one) { return one->isUser_ == isUser_; });
    return all;
}

// He sets out for the farthest one, and stops for whoever is in the way.
void ColosseumOfflineAI::Search() {
    constexpr float kNear = 0.5f, kReach = 1.2f;
    if (!isOverBridge_ && !myData.flies) {
        isOverBridge_ = WayTo(*this, bridge_) < kNear;
        return Walk(bridge_);
    }
    const auto enemies = Enemies();
    const auto isNearer = [this](const auto* a, const auto* b) {
        return WayTo(*this, a->GetObject().Position()) < WayTo(*this, b->GetObject().Position());
    };
    // For an empty list both are the end iterator, so neither may be read before the check below.
    const auto [nearest, farthest] = std::minmax_element(enemies.begin(), enemies.end(), isNearer);
    if (enemies.empty())
        return;
    // Chosen once and kept while the reference holds, so he doesn't turn round whenever another
    // one becomes the farthest.
    if (!goal_)
        goal_ = *farthest;
    if (WayTo(*this, (*nearest)->GetObject().Position()) > kReach)
        return Walk(goal_->GetObject().Position());
    enemy_ = *nearest;
    // The first blow falls on the next frame instead of after attackSpeed seconds.
    attackTimer_ = 0;
    state_ = DynamicallyState::Attack;
}

void ColosseumOfflineAI::Walk(Vector3 to) {
    constexpr float kMetres = 1.2f;  // a second, for each point of speed
    auto& object = GetObject();
    const Vector3 place = object.Position(), way = (to - place).Flat();
    // Never past the target: speed 3 and a frame of 0.02 s give 3 * 1.2 * 0.02 = 0.072, or what is
    // left of the way if that is less.
    const float step = std::min(way.Length(), myData.moveSpeed * kMetres * Time::Delta());
    object.LookAt(place + way);
    object.SetPosition(place + way.Normalized() * step);
}

void ColosseumOfflineAI::Attack() {
    if (enemy_)
        enemy_->ReceiveDamage(myData.damage);
    else
        state_ = DynamicallyState::Search;
}
void ColosseumOfflineAI::ReceiveDamage(int damage) {
    // Damage 5 against block 8 counts as 0; the bare difference of -3 would heal him.
    const int taken = std::max(damage - myData.block, 0);
    myData.hp -= taken;
    // Raised before Destroy, so that listeners still find him, with his hp already lowered.
    OnReceiveDamage.Raise(*this, taken);
    if (myData.hp < 1)
        GetObject().Destroy();
}
