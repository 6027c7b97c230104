#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "NorwendFight.h"
#include "battle/norwend/characters/WagonBody.h"
#include "localworld/Ground.h"
#include "masterdata/NorwendBattleGameData.h"
#include "protocol/enum_norwendbattle_object_update_type.h"

// Where wagons have room, and how those drive and shoot whom nobody plays.

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr float kAboveGround = 1, kCircle = 8;  // the latter is what strangers drive round

float NorwendFight::GroundAt(const Place& place) const {
    return Ground::HeightAt(game_.areaCode, game_.blockCode, place.x, place.z, place.y - kAboveGround);
}
// How far the ground under all of a wagon is from that height. Where it was measured, rocks and houses count, too.
float NorwendFight::RiseAt(const Place& place, float usual) const {
    constexpr std::array kPoints{Vector3(0, 0, 0), Vector3(0, 0, 3.5f), Vector3(1.5f, 0, 1), Vector3(-1.5f, 0, 1),
                                 Vector3(0, 0, -2)};
    float most = 0;
    for (const Vector3 point : kPoints) {
        const Vector3 there = Vector3(place.x, 0, place.z) + Quaternion::Euler(0, place.w, 0) * point;
        most = std::max(most, std::abs(GroundAt({there.x, place.y, there.z, 0}) - usual));
    }
    return most;
}
// Nobody comes inside another wagon or a hill: beside the others, on ground as high as that of his place.
void NorwendFight::StepAside(Object& comer) const {
    constexpr float kRoom = 7.5f, kStep = 2.5f;
    auto& place = comer.base.position;
    const float height = GroundAt(place);
    const auto isFree = [&](const Place& there) {
        return RiseAt(there, height) <= kStep && std::ranges::none_of(objects_, [&](const auto& one) {
                   const auto& other = one.second.base;
                   return &one.second != &comer && other.hp &&
                          std::hypot(other.position.x - there.x, other.position.z - there.z) < kRoom;
               });
    };
    const float inwards = std::copysign(kRoom, -place.x), forwards = std::copysign(kRoom, -place.z);
    for (const float ahead : {0.0f, forwards, -forwards, 2 * forwards})
        for (const float aside : {0.0f, inwards, -inwards, 2 * inwards, -2 * inwards}) {
            const Place there{place.x + aside, place.y, place.z + ahead, place.w};
            if (!isFree(there))
                continue;
            place = {there.x, GroundAt(there) + kAboveGround, there.z, there.w};
            return;
        }
}

// ---- Those whom nobody plays

// On ground as high as that of its own place, and in nobody else; it may always leave whom it stands in.
bool NorwendFight::HasRoom(const Object& wagon, const Place& next) const {
    constexpr float kStep = 2.5f, kGap = 0.5f, kSame = 0.001f;
    const auto bodyAt = [](const Place& place) { return WagonBody({place.x, 0, place.z}, place.w); };
    const float usual = GroundAt(wagon.home);
    if (RiseAt(next, usual) > std::max(kStep, RiseAt(wagon.base.position, usual)))
        return false;
    const WagonBody now = bodyAt(wagon.base.position), then = bodyAt(next);
    return std::ranges::all_of(objects_, [&](const auto& one) {
        const Object& other = one.second;
        if (&other == &wagon || !other.base.hp || !other.norwend.rolecode)
            return true;
        const WagonBody body = bodyAt(other.base.position);
        const float depth = then.WayOutOf(body, kGap).Length();
        return depth <= now.WayOutOf(body, kGap).Length() + kSame;
    });
}
// Round its home. Where somebody stands in its way it backs off, and goes round the other way; its speed is returned.
vector4_struct NorwendFight::Drive(Object& wagon, float seconds) const {
    constexpr float kSpeed = 6, kBackwards = -3, kTurn = 70;
    constexpr std::uint64_t kBacks = 1500;
    auto& place = wagon.base.position;
    const Vector3 out{place.x - wagon.home.x, 0, place.z - wagon.home.z};
    const Vector3 round = wagon.isLeftward ? Vector3(-out.z, 0, out.x) : Vector3(out.z, 0, -out.x);
    const Vector3 wanted = round.Normalized() + out.Normalized() * (1 - out.Length() / kCircle);
    const float heading = std::atan2(wanted.x, wanted.z) * Maths::kRadiansToDegrees;
    const bool isBack = Now() < wagon.backsUntil;
    for (const float turn : {kTurn, 0.0f}) {
        Place next = place;
        next.w = wanted == Vector3() ? place.w : Maths::MoveTowardsAngle(place.w, heading, turn * seconds);
        const Vector3 speed = Quaternion::Euler(0, next.w, 0) * Vector3(0, 0, isBack ? kBackwards : kSpeed);
        next.x += speed.x * seconds;
        next.z += speed.z * seconds;
        next.y = GroundAt(next) + kAboveGround;
        if (!HasRoom(wagon, next))
            continue;
        place = next;
        return {speed.x, 0, speed.z, 0};
    }
    wagon.backsUntil = isBack ? 0 : Now() + kBacks;
    wagon.isLeftward ^= !isBack;
    return {};
}
static float Distance(const vector4_struct& a, const vector4_struct& b) {
    return std::hypot(b.x - a.x, b.z - a.z);
}
// Seen from whom it hits: on the side of who has shot.
static vector4_struct PlaceOfHit(const vector4_struct& target, const vector4_struct& from) {
    constexpr float kAside = 2;
    const float way = std::max(Distance(from, target), kAside);
    return {target.x + (from.x - target.x) * kAside / way, target.y, target.z + (from.z - target.z) * kAside / way, 0};
}
void NorwendFight::DriveStrangers() {
    constexpr std::uint64_t kStep = 100, kShot = 2000;
    const std::uint64_t now = Now();
    if (now >= nextMove_) {
        nextMove_ = now + kStep;
        MoveStrangers(kStep / 1000.0f);
    }
    if (now >= nextShot_) {
        nextShot_ = now + kShot;
        FireStrangers();
    }
}
void NorwendFight::MoveStrangers(float seconds) {
    std::vector<norwendbattle_object_position_sturct> steps;
    for (auto& [id, object] : objects_)
        if (object.isStranger && object.base.hp) {
            const auto speed = Drive(object, seconds);
            steps.push_back({id, object.base.position, speed, enum_norwendbattle_object_update_type::move, 0});
        }
    if (!steps.empty())
        everybody.T2C_norwendbattle_update_position(steps);
}
const NorwendFight::Object* NorwendFight::NearestEnemy(const Object& one) const {
    const Object* nearest = nullptr;
    const auto distance = [&](const Object& other) { return Distance(one.base.position, other.base.position); };
    for (const auto& [id, other] : objects_)
        if (other.base.teamid != one.base.teamid && other.base.hp && (!nearest || distance(other) < distance(*nearest)))
            nearest = &other;
    return nearest;
}
void NorwendFight::FireStrangers() {
    std::vector<std::pair<std::uint32_t, std::uint32_t>> hits;
    for (auto& [id, object] : objects_) {
        const Object* target = object.isStranger && object.base.hp ? NearestEnemy(object) : nullptr;
        if (!target)
            continue;
        const auto &place = object.base.position, &aim = target->base.position;
        const float way = std::max(Distance(place, aim), 0.1f);
        everybody.T2C_norwendbattle_action_notify(
            {{.objectid = id,
              .partsid = 21000000001,
              .position_begin = {place.x, place.y + 1.5f, place.z, 0},
              .position_direction = {(aim.x - place.x) / way, 0, (aim.z - place.z) / way},
              .position_end = {aim.x, aim.y + 1.5f, aim.z, 0},
              .skillcode = 1,
              .targetibjectid = target->base.objectid}});
        if (++object.shots % target->shotsAHit == 0)
            hits.emplace_back(target->base.objectid, id);
    }
    for (const auto& [target, from] : hits)
        if (Object* one = Living(target))
            Damage(*one, objects_[from], 1, 1, PlaceOfHit(one->base.position, objects_[from].base.position));
}

}  // namespace LocalWorld
