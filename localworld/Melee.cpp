#include "Melee.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_move_struct.h"
#include "protocol/battle_skill_retarget_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "protocol/enum_damage_type.h"
#include "protocol/enum_reaction.h"
#include "protocol/eunm_battle_ai_mode.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr float kReach = 1.7f, kFarReach = 4.5f;  // from one to the other

void Melee::Send(std::span<const std::uint8_t> frame) {
    for (Player* player : players_)
        player->Send(frame);
}
void Melee::Later(double seconds, std::function<void()> action) {
    after_(seconds, [me = Ref<Melee>(*this), action = std::move(action)] {
        if (me && me->isHeld_)
            me->held_.push_back(action);
        else if (me)
            action();
    });
}
void Melee::Hold(bool isOn) {
    isHeld_ = isOn;
    if (!isOn)
        for (const auto& action : std::exchange(held_, {}))
            action();
}

Melee::Fighter* Melee::Living(std::uint32_t id) {
    const auto found = fighters_.find(id);
    return found != fighters_.end() && found->second.hp > 0 ? &found->second : nullptr;
}
Melee::Fighter* Melee::NearestEnemy(const Fighter& one) {
    Fighter* nearest = nullptr;
    float least = 0;
    for (auto& [id, other] : fighters_) {
        const float distance = std::hypot(other.x - one.x, other.z - one.z);
        if (other.team != one.team && other.hp > 0 && (!nearest || distance < least)) {
            nearest = &other;
            least = distance;
        }
    }
    return nearest;
}

Melee::Fighter& Melee::WorstHurt(const Fighter& one) {
    const auto health = [](const Fighter& who) { return static_cast<float>(who.hp) / static_cast<float>(who.most); };
    Fighter* worst = &fighters_.at(one.id);
    for (auto& [id, other] : fighters_)
        if (other.team == one.team && other.hp > 0 && health(other) < health(*worst))
            worst = &other;
    return *worst;
}

void Melee::Step() {
    if (isOver_)
        return;
    constexpr double kApart = 0.23;  // nobody acts in step with the others
    if (!isDecided_)
        Suffer();
    for (auto& [id, one] : fighters_)
        Later(kApart * (id % 8), [this, id = id] {
            Fighter* fighter = Living(id);
            if (!fighter || isDecided_ || isOver_)
                return;
            fighter->ahead += fighter->isBoss ? 0 : Pace(*fighter) - 1;  // nothing keeps a boss from striking
            if (fighter->ahead <= -1)
                fighter->ahead += 1;  // too slow this time
            else
                ActIfReady(*fighter);
            if (fighter->ahead < 1)
                return;
            fighter->ahead -= 1;
            Later(kRound / 2, [this, id] {
                if (Fighter* still = Living(id))
                    ActIfReady(*still);
            });
        });
    Later(kRound, [this] { Step(); });
}
// Whoever is held does it as soon as he can.
void Melee::ActIfReady(Fighter& one) {
    if (!one.skill || one.isPaused || isDecided_ || isOver_ || Now() < one.busyUntil)
        return;
    if (const std::uint64_t end = HeldUntil(one); end > Now())
        Later(static_cast<double>(end - Now()) / 1000, [this, id = one.id] {
            if (Fighter* still = Living(id))
                ActIfReady(*still);
        });
    else
        Act(one);
}
bool Melee::Helps(const Skill& skill) {
    return skill.selectTargetType == kFriends;
}
// Of his health, or less.
bool Melee::HasAnybodyLeft(std::int64_t percent, std::uint32_t team) const {
    return std::ranges::any_of(fighters_, [&](const auto& entry) {
        const Fighter& one = entry.second;
        return one.team == team && one.hp > 0 && std::int64_t{one.hp} * 100 <= std::int64_t{one.most} * percent;
    });
}
// A player's people who can heal do so at once when somebody's face blinks, before all else, and keep it for later
// while hardly anybody is hurt.
std::uint64_t Melee::ChooseSkill(const Fighter& one) const {
    constexpr std::int64_t kDanger = 40, kHurt = 85;
    using Mode = eunm_battle_ai_mode;
    const auto owner =
        std::find_if(players_.begin(), players_.end(), [&](auto* player) { return player->id == one.owner; });
    const std::uint32_t mode = owner == players_.end() ? std::uint32_t{Mode::use_skill} : (*owner)->aiMode;
    if (mode != Mode::use_skill && mode != Mode::haste_skill)
        return one.skill;
    const bool isPlayers = owner != players_.end(), isUrgent = isPlayers && HasAnybodyLeft(kDanger, one.team),
               savesHealing = isPlayers && !HasAnybodyLeft(kHurt, one.team);
    std::uint64_t chosen = 0;
    for (const auto& known : one.record.activeskill) {
        const auto skill = WorldTables().SkillTable.Find(known.skillcode);
        const bool heals = skill && isUrgent && Helps(*skill);
        if (!skill || known.availabletime + (heals ? 0 : Hesitation(*skill, mode)) > Now() ||
            (savesHealing && OnlyHeals(*skill)))
            continue;
        if (heals)
            return known.skillcode;
        if (!chosen)
            chosen = known.skillcode;
    }
    return chosen ? chosen : one.skill;
}
bool Melee::Strikes(const Fighter& one) {
    const auto skill = WorldTables().SkillTable.Find(one.skill);
    return skill && !Helps(*skill);
}
bool Melee::CanStrike(std::uint32_t team) const {
    return std::ranges::any_of(fighters_, [&](const auto& entry) {
        const Fighter& one = entry.second;
        return one.team == team && one.hp > 0 && Strikes(one);
    });
}
void Melee::Act(Fighter& one) {
    Fighter* target = Living(one.target);
    if (!target || target->team == one.team)
        target = ChooseEnemy(one);
    if (!target)
        return;
    const std::uint64_t code = ChooseSkill(one);
    const auto skill = WorldTables().SkillTable.Find(code);
    // Who only knows how to help strikes all the same once nobody else does.
    if (skill && Helps(*skill) && (code != one.skill || CanStrike(one.team))) {
        if (!Follows(one))
            UseSkill(one.id, code, WorstHurt(one).id, {one.x, 0, one.z});
        return;
    }
    if (!Approach(one, *target))
        UseSkill(one.id, code, target->id, {target->x, 0, target->z});
}

// Those who come from one side stand around him, each on ground of his own.
Vector2 Melee::PlaceBeside(const Fighter& one, const Fighter& target, float reach) const {
    constexpr float kRoom = 1.4f;
    constexpr int kPlaces = 8;
    const float straight = std::atan2(one.x - target.x, one.z - target.z), step = kRoom / reach;
    float x = 0, z = 0;
    const auto isFree = [&] {
        return std::none_of(fighters_.begin(), fighters_.end(), [&](const auto& entry) {
            const Fighter& other = entry.second;
            return &other != &one && other.hp > 0 && std::hypot(other.x - x, other.z - z) < kRoom * 0.9f;
        });
    };
    for (int i = 1; i <= kPlaces; ++i) {  // straight ahead, then further and further to both sides
        const float angle = straight + static_cast<float>(i % 2 ? -(i / 2) : i / 2) * step;
        x = target.x + std::sin(angle) * reach;
        z = target.z + std::cos(angle) * reach;
        if (isFree())
            break;
    }
    return {x, z};
}
bool Melee::Approach(Fighter& one, const Fighter& target) {
    const auto usual = WorldTables().SkillTable.Find(one.skill);  // whoever bites goes close for all that he does
    const float reach = (usual && usual->targetRange >= kFarReach ? kFarReach : kReach) + target.radius;
    if (std::hypot(target.x - one.x, target.z - one.z) <= reach * 1.1f)
        return false;
    const Vector2 place = PlaceBeside(one, target, reach);
    Walk(one, place.x, place.y);
    return true;
}

void Melee::Walk(Fighter& one, float x, float z) {
    const double seconds = std::max(std::hypot(x - one.x, z - one.z) / (one.speed * Pace(one)), 0.1f);
    battle_move_struct move{.objectid = one.id, .time = Now() + static_cast<std::uint64_t>(seconds * 1000)};
    move.positions = {{one.x, 0, one.z}, {x, 0, z}};
    move.states = {0};
    one.way = {one.x, one.z, Now()};
    one.x = x;
    one.z = z;
    one.busyUntil = move.time;
    everybody_.A2C_battle_move_notfiy({move});
}

// Some skills carry whoever uses them towards his enemy.
void Melee::Leap(Fighter& one, const Fighter& target, float range) {
    constexpr std::uint64_t kMilliseconds = 250;
    const float reach = kReach + target.radius;
    if (range <= 0 || std::hypot(target.x - one.x, target.z - one.z) <= reach)
        return;
    const Vector2 from{one.x, one.z}, way = PlaceBeside(one, target, reach) - from;
    const Vector2 place = from + way * std::min(range / way.Length(), 1.0f);
    battle_move_struct move{.objectid = one.id, .time = Now() + kMilliseconds};
    move.positions.push_back({one.x, 0, one.z});
    one.x = place.x;
    one.z = place.y;
    move.positions.push_back({one.x, 0, one.z});
    everybody_.A2C_battle_skillmove({move});
}

void Melee::UseSkill(std::uint32_t user, std::uint64_t code, std::uint32_t targetId, const Place& place) {
    Fighter* one = Living(user);
    const auto skill = WorldTables().SkillTable.Find(code);
    if (!one || !skill || isDecided_ || HeldUntil(*one) > Now())
        return;
    const bool helps = Helps(*skill);
    Fighter* target = Living(targetId);
    if (!target)
        target = helps ? &WorstHurt(*one) : NearestEnemy(*one);
    if (!target)
        return;
    const std::uint64_t now = Now(), cool = static_cast<std::uint64_t>(skill->coolTime * 1000);
    const std::uint32_t direction =
        static_cast<std::uint32_t>(std::atan2(target->x - one->x, target->z - one->z) * 57.2958f + 360) % 360;
    const vector3_direction_struct here{one->x, 0, one->z, direction};
    one->busyUntil = now + 1000;
    one->way.reset();
    for (auto& known : one->record.activeskill)
        if (known.skillcode == code)
            known.availabletime = now + cool;
    everybody_.A2C_battle_skill_use(
        {{now, now, user, here, code, {code, cool, now, cool ? now + cool : 0}, target->id, place}});
    if (!helps)
        Leap(*one, *target, skill->moveRange);
    for (std::size_t i = 0; i < skill->skillActions.size(); ++i)
        Later(skill->skillActions[i].invocationTime, [=, this, id = target->id, before = one->interrupts] {
            if (const Fighter* still = Living(user); still && still->interrupts == before)
                Hit(user, id, code, i);
        });
}

// Whoever flies is only grazed by what is meant for those on the ground.
static float ReachInTheAir(const NorwendData::SkillData& skill, std::uint64_t monster, std::uint64_t hero) {
    constexpr std::uint32_t kGround = 0, kFlies = 1;
    constexpr float kGrazed = 0.85f;
    const auto mob = hero ? nullptr : WorldTables().MobTable.Find(monster);
    const auto character = WorldTables().CharacterTable.Find(hero);
    const std::uint32_t height = mob ? mob->heightType : character ? character->heightType : 0;
    return skill.rangeType == kGround && height == kFlies ? kGrazed : 1;
}

void Melee::Hit(std::uint32_t user, std::uint32_t targetId, std::uint64_t code, std::size_t index) {
    Fighter* one = Living(user);
    Fighter* target = Living(targetId);
    if (!one || isDecided_)
        return;
    const auto skill = WorldTables().SkillTable.Find(code);
    const bool isLate = !target && !Helps(*skill) && skill->coolTime > 0;  // somebody else has felled him
    if (isLate)
        target = NearestEnemy(*one);
    if (!target || (isLate && std::hypot(target->x - one->x, target->z - one->z) > kFarReach + target->radius))
        return;
    const std::uint64_t actionCode = skill->skillActions[index].skillActionCode;
    const auto action = WorldTables().SkillActionTable.Find(actionCode);
    const battle_skillaction_struct told{user,
                                         code,
                                         static_cast<std::uint32_t>(index),
                                         actionCode,
                                         target->id,
                                         {target->x, 0, target->z},
                                         {one->x, 0, one->z, 0}};
    if (isLate)
        everybody_.A2C_battle_skill_retarget({{told, Now()}});
    everybody_.A2C_battle_skillaction({told});
    const float power =
        action && !action->damageParams.empty() ? action->damageParams[0] * Weight(*one, *target, *skill, *action) : 1;
    const float whole = static_cast<float>(one->attack) * power * ForceOfBlows(*one);
    const bool helps = target->team == one->team, misses = !helps && Misses(*one);
    const std::vector<Fighter*> reached = action ? Reached(*target, *action) : std::vector{target};
    std::vector<battle_damage_struct> damages;
    for (Fighter* other : reached) {
        const float height = helps ? 1 : ReachInTheAir(*skill, other->code, other->record.characterinfo.code);
        const auto amount = misses  ? 0
                            : helps ? static_cast<std::int32_t>(whole)
                                    : Endure(*other, static_cast<std::int32_t>(whole * height / other->defence));
        if (!helps) {
            other->beyond += std::max(amount - other->hp, 0);
            other->blows.push_back(amount);
            other->struck[one->owner] += static_cast<std::uint64_t>(amount);
        }
        other->hp = std::clamp(other->hp + (helps ? amount : -amount), std::min(other->least, other->hp), other->most);
        auto& damage = damages.emplace_back();
        damage.time = Now();
        damage.skillcode = code;
        damage.skillactioncode = actionCode;
        damage.fromobjectid = user;
        damage.damagetype = helps ? enum_damage_type::recover : enum_damage_type::physics;
        damage.damage = {.value = amount, .height_coe = height, .resist_coe = 1, .attr_coe = 1, .skill_coe = 1};
        damage.damage.condition_coe = misses ? 0 : 1;
        damage.targetobjectid = other->id;
        damage.targetobjecthp = static_cast<std::uint32_t>(other->hp);
        damage.targetobjectpostion = {other->x, 0, other->z, 0};
        damage.reaction.id = other->hp ? enum_reaction::none : enum_reaction::dead;
    }
    everybody_.A2C_battle_damage(damages);
    for (const Fighter* other : reached)
        if (!other->hp)
            OnFelled(*one, *other);
    if (action && !misses && (one->owner || Now() >= one->isPlainUntil)) {
        one->isPlainUntil = Now() + static_cast<std::uint64_t>(skill->coolTime * 1000);
        for (Fighter* other : reached)
            Put(*other, action->conditionCode, *one);
        Put(*one, action->selfConditionCode, *one);
        Call(*one, actionCode);
    }
    OnHit();
}

}  // namespace LocalWorld
