/*
 * Works out what hits do and carries shots and damage between this client and the server. The
 * Caculate functions turn a Hit into a record whose rate falls with distance;
 * RequestSendDamageMulti bounds the rates and sends the records, and RequestSendFire reports the
 * shot itself. Answers come back through the three OnRecv handlers, which replay shots, pass
 * damage to the character that was hit and raise onNumber and onSelfHit for display. Health is
 * changed in answer to these messages, not when a request is sent.
 */
#include "NorwendBattleHits.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleTuning.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "engine/Contains.h"
#include "engine/Random.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "protocol/norwendbattle_conditiondamage_notifiy_struct.h"
#include "protocol/norwendbattle_damage_notifiy_struct.h"
#include "world/objects/NorwendBattlePartsFieldData.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::DispatcherClient;
using Norwend::Models::SenderClient;

NorwendBattleHits::NorwendBattleHits(NorwendBattleManager& battle) : battle_(battle) {
    On(&DispatcherClient::T2C_norwendbattle_action_notify, &NorwendBattleHits::OnRecvActions);
    On(&DispatcherClient::T2C_norwendbattle_update_damage_notify, &NorwendBattleHits::OnRecvDamages);
    On(&DispatcherClient::T2C_norwendbattle_update_conditiondamage_notify, &NorwendBattleHits::OnRecvConditionDamages);
}

// ---- What a hit does

float NorwendBattleHits::FireRange(const NorwendData::NorwendBattleSkillData& skill,
                                   const Ptr<const NorwendData::NorwendBattlePartsData>& part) {
    return part ? part->GetSkillFireRange() : skill.baseFireRangeFar;
}
static NorwendBattleHits::Damage Describe(const NorwendBattleHits::Hit& hit, float rate) {
    return {hit.to.ObjectID, hit.from.ObjectID, hit.skill.code, NetworkManager::c3sVector4(hit.place), rate};
}

NorwendBattleHits::Damage NorwendBattleHits::CaculateStraightlyDamage(const Hit& hit) {
    return Describe(hit, 1);
}
std::optional<NorwendBattleHits::Damage> NorwendBattleHits::CaculateStraightDamage(const Hit& hit,
                                                                                   float penetrateDecayRate) {
    constexpr float bullet_over_distance_hit_rate = 0.1f;
    const auto& skill = hit.skill;
    const float reach = FireRange(skill, hit.part);
    if (hit.range < 0)
        return {};
    // Past its reach a straight shot still counts for a tenth, and the penetration rate is not
    // applied to that.
    if (hit.range > reach)
        return Describe(hit, bullet_over_distance_hit_rate);
    // Falls evenly from 1 at the start distance to decreaseMinRate at full reach. With a start of
    // 100, a reach of 300 and a least rate of 0.4, a range of 200 gives a decay of 100 * 0.6 / 200
    // = 0.3, so a rate of 0.7. The divisor is above 0 here, because the range is past the start
    // but not past the reach.
    const float decay = hit.range > skill.decreaseStartDistance
                            ? (hit.range - skill.decreaseStartDistance) * (1 - skill.decreaseMinRate) /
                                  (reach - skill.decreaseStartDistance)
                            : 0;
    return Describe(hit, (1 - decay) * penetrateDecayRate);
}
std::optional<NorwendBattleHits::Damage> NorwendBattleHits::CaculateParabolaDamage(const Hit& hit) {
    const auto& skill = hit.skill;
    // Unlike a straight shot, this one does nothing at all past its reach.
    if (hit.range < 0 || hit.range > FireRange(skill, hit.part))
        return {};
    if (hit.range <= skill.decreaseStartDistance || skill.damageRange <= 0)
        return Describe(hit, 1);
    // Here the fall is spread over damageRange instead of the reach, so it can run on too far and
    // is held at decreaseMinRate. With a start of 2, a damageRange of 10 and a least rate of 0.5,
    // a range of 6 gives 1 - 4 * 0.5 / 10 = 0.8, and from 12 on it stays 0.5.
    const float decay = (hit.range - skill.decreaseStartDistance) * (1 - skill.decreaseMinRate) / skill.damageRange;
    return Describe(hit, std::max(skill.decreaseMinRate, 1 - decay));
}

// ---- To the server

void NorwendBattleHits::RequestSendDamageMulti(std::vector<Damage> damages) {
    constexpr float kLeast = 0.01f;
    for (Damage& damage : damages) {
        // A rate below 0 becomes 0.01 and one above 1 becomes 1, while 0 stays 0. The tuning rate
        // comes after this and is not bounded by it; a sender that cannot be found gets none.
        damage.damagerate = damage.damagerate < 0 ? kLeast : std::min(damage.damagerate, 1.0f);
        if (const auto from = battle_.GetFieldCharacter(damage.fromobjectid); from && from->BattleData)
            damage.damagerate *= from->BattleData->IsEnemy() ? NorwendBattleTuning::EnemyDebugDamageRate
                                                             : NorwendBattleTuning::AllyDebugDamageRate;
    }
    Send([&](SenderClient& sender) { sender.C2T_norwendbattle_damage(damages); });
}

// Needs a shot with skillData, which is read without a check. A missing part or target is sent as
// 0, and OnRecvActions reads a part of 0 as none.
void NorwendBattleHits::RequestSendFire(std::uint32_t objectId, const Shot& shot) {
    norwendbattle_action_struct action;
    action.objectid = objectId;
    action.slotid = shot.slotId;
    action.partsid = shot.partsData ? shot.partsData->norwendPartCode : 0;
    action.position_begin = NetworkManager::c3sVector4(shot.startPosition);
    action.position_direction = NetworkManager::c3sVector(shot.direction);
    action.position_end = NetworkManager::c3sVector4(shot.targetPosition);
    action.skillcode = shot.skillData->code;
    action.targetibjectid = shot.targetData ? shot.targetData->ObjectID : 0;
    Send([&](SenderClient& sender) { sender.C2T_norwendbattle_action({action}); });
}

// ---- Whom a shot may find

Ref<NorwendBattleBattleData> NorwendBattleHits::GetEnemyBattleDataNearest(
    std::uint32_t teamId, Vector3 point, float range, const std::vector<std::uint32_t>& expectIdList,
    bool isMapHit) const {
    // Gathers everyone who qualifies and then draws one at random; being nearer gives no
    // advantage.
    std::vector<Ref<BattleData>> found;
    for (const auto& one : battle_.Everybody()) {
        const auto data = one->BattleData;
        if (one->IsDead() || data->TeamId == teamId || Contains(expectIdList, one->ObjectId))
            continue;
        const Vector3 middle = data->NorwendBattleRealColliderWorldCenter();
        const float distance = Distance(point, middle);
        // The ray is cast last, and only for those in range. It is as long as the way to the
        // target's middle, so a wall behind him does not protect him.
        if (distance <= range && !(isMapHit && Physics::Raycast({point, Places::Direction(point, middle)}, distance,
                                                                LayerUtility::MapCollision)))
            found.push_back(data);
    }
    return found.empty() ? nullptr : found[static_cast<std::size_t>(Random::Range(0, static_cast<int>(found.size())))];
}

std::optional<Vector3> NorwendBattleHits::ReversParabolaLine(Vector3 start, Vector3 end, float speed, float gravity) {
    const Vector3 way = end - start, flat = way.Flat();
    const float distance = flat.Length(), square = speed * speed;
    // The usual formula for the launch angle; taking the root away picks the flatter of two
    // possible arcs. With speed 20, gravity 10 and a level distance of 20, root is 160000 - 40000
    // = 120000, the tangent is (400 - 346.4) / 200 = 0.268, and the angle is about 15 degrees.
    const float root = square * square - gravity * (gravity * distance * distance + 2 * way.y * square);
    const float angle = std::atan((square - std::sqrt(root)) / (gravity * distance));
    // Too far makes root negative, and its square root is then not a number. At a distance of 50
    // the example above would give 160000 - 250000.
    if (std::isnan(angle))
        return {};
    // The flat part is scaled by the cosine and the height is the sine, so the result has length
    // 1.
    const Vector3 heading = flat.Normalized() * std::cos(angle);
    return Vector3(heading.x, std::sin(angle), heading.z);
}

// ---- From the server

void NorwendBattleHits::OnRecvActions(const std::vector<norwendbattle_action_struct>& actions) {
    for (const auto& action : actions) {
        const auto who = battle_.GetFieldCharacter(action.objectid);
        if (!who || !who->BattleCharacterController)
            continue;
        const auto part = action.partsid ? NorwendBattleTableHelper::GetNorwendBattlePartData(action.partsid) : nullptr;
        auto* parts = who->BattleData->FieldPartsController.get();
        auto* place = part && parts && !who->IsDead()
                          ? parts->GetPartCharacter(static_cast<NorwendBattleFieldPartsController::Slot>(action.slotid))
                          : nullptr;
        // Comes before the check for local characters, so the part reacts to its own shot for them
        // as well.
        if (place && place->fieldPartData)
            place->fieldPartData->OnPartFired();
        const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(action.skillcode);
        // The shots of local characters are reported from here, so they are not fired again when
        // the server sends them round. Skills that do no damage are not replayed either.
        if (who->IsLocalCharacter || !skill || skill->skillType != enum_norwendbattle_skill_type::damage)
            continue;
        const auto target = battle_.GetFieldCharacter(action.targetibjectid);
        Shot shot{.skillData = skill, .partsData = part, .slotId = action.slotid};
        shot.startPosition = NetworkManager::s4cVector3(action.position_begin);
        shot.direction = NetworkManager::s3cVector(action.position_direction);
        shot.targetPosition = NetworkManager::s4cVector3(action.position_end);
        shot.targetData = target ? target->BattleData : nullptr;
        // A shot with a vector that is not a number is dropped whole, before it can reach the
        // controller.
        if (Places::IsNumber(shot.startPosition) && Places::IsNumber(shot.direction) &&
            Places::IsNumber(shot.targetPosition))
            who->BattleCharacterController->RequestFire(shot);
    }
}

void NorwendBattleHits::OnRecvDamages(const std::vector<norwendbattle_damage_notifiy_struct>& damages) {
    for (const auto& damage : damages) {
        const auto to = battle_.GetFieldCharacter(damage.objectid),
                   from = battle_.GetFieldCharacter(damage.fromobjectid);
        const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(damage.skillcode);
        // Nobody with this id is there yet or any more, so the last health is handed to Fighters
        // under the id instead of being lost.
        if (!to)
            battle_.Fighters->KeepHealth(damage.objectid, damage.lasthp);
        if (!to || to->IsDead() || !skill)
            continue;
        to->OnRecvDamage(damage, *skill);
        // The amount arrives unsigned. Without the limit, 3000000000 would turn negative in the
        // cast and be shown as healing; the limit also leaves a value that can be negated.
        const auto amount = static_cast<std::int32_t>(std::min<std::uint32_t>(damage.damage, INT32_MAX));
        // The sign carries the meaning: a recovery of 250 is raised as -250.
        onNumber.Raise(*to->BattleData, from ? from->BattleData : nullptr,
                       skill->skillType == enum_norwendbattle_skill_type::recover ? -amount : amount);
        if (from && from->IsSelfNorwend && battle_.IsRoundStart())
            onSelfHit.Raise();
    }
}

void NorwendBattleHits::OnRecvConditionDamages(
    const std::vector<norwendbattle_conditiondamage_notifiy_struct>& damages) {
    for (const auto& damage : damages) {
        const auto to = battle_.GetFieldCharacter(damage.objectid);
        if (!to)
            battle_.Fighters->KeepHealth(damage.objectid, damage.lasthp);
        if (!to || to->IsDead() || !NorwendBattleTableHelper::GetConditionData(damage.conditioncode))
            continue;
        to->OnRecvConditionDamage(damage);
        // The sign is the other way round in these messages: -30 is raised as 30, a loss, and 30
        // as -30, a gain. The lower bound is there because the smallest 32-bit number has no
        // positive counterpart. No source is passed on, so listeners get null for it.
        onNumber.Raise(*to->BattleData, nullptr, -std::max(damage.damage, -INT32_MAX));
    }
}
