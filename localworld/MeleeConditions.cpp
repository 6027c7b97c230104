#include <algorithm>
#include <utility>

#include "Melee.h"
#include "core/constants/ConditionOverlap.h"
#include "localworld/WorldTables.h"
#include "masterdata/ConditionData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/ConditionStackData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_cancel_skill_struct.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_object_skill_struct.h"
#include "protocol/battle_stack_fluctuation_struct.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_damage_type.h"

// What skills put on those who fight, by the ConditionTable, and what it makes of them.

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::ConditionOverlap;
using Norwend::Zoz::OrEmpty;
using Type = enum_battle_condition_type;

static const NorwendData::ConditionEffectData& EffectOf(std::uint32_t type) {
    return OrEmpty(WorldTables().ConditionEffectTable.Find(type));
}
static bool Holds(std::uint32_t type) {
    return OrEmpty(EffectOf(type).actionEffectDetail).immobilized;
}
// In percent, by how often it lies on somebody.
static const auto& RatesOf(std::uint32_t type) {
    return OrEmpty(Norwend::Zoz::FirstRow(WorldTables().PartialData2->ConditionStackTable,
                                          &NorwendData::ConditionStackData::type, type))
        .rates;
}
static bool IsBarrier(std::uint32_t type) {
    return type >= Type::barrier_none && type <= Type::barrier_origin;
}

// ---- What they do

std::uint64_t Melee::HeldUntil(const Fighter& one) {
    std::uint64_t end = 0;
    for (const Condition& each : one.conditions)
        if (Holds(each.type))
            end = std::max(end, each.end);
    return end;
}
float Melee::PercentOf(const Fighter& one, std::uint32_t type) {
    std::size_t stacks = 0;
    for (const Condition& each : one.conditions)
        stacks += each.type == type && each.end > Now() ? each.stack : 0;
    const auto& rates = RatesOf(type);
    return stacks == 0     ? 0
           : rates.empty() ? EffectOf(type).value1
                           : static_cast<float>(rates[std::min(stacks, rates.size()) - 1]);
}
float Melee::Pace(const Fighter& one) {
    return one.pace + (PercentOf(one, Type::quick) - PercentOf(one, Type::slow)) / 100;
}
float Melee::ForceOfBlows(const Fighter& one) {
    return 1 + PercentOf(one, Type::physics_attack_up) / 100;
}
// Every second time.
bool Melee::Misses(Fighter& one) {
    one.hasMissed = !one.hasMissed && PercentOf(one, Type::dark) > 0;
    return one.hasMissed;
}

// A shield takes its part and wears off; a barrier keeps away a quarter of the rest until it breaks.
std::int32_t Melee::Endure(Fighter& one, std::int32_t blow) {
    TakeAway(one, Type::sleep);
    if (const float shield = PercentOf(one, Type::tough); shield > 0) {
        blow -= static_cast<std::int32_t>(static_cast<float>(blow) * shield / 100);
        WearOff(one, Type::tough);
    }
    if (auto& barrier = one.barrier; barrier.active && blow > 0) {
        const std::uint32_t caught = std::min(static_cast<std::uint32_t>(blow) / 4 + 1, barrier.value);
        blow -= static_cast<std::int32_t>(caught);
        barrier.value -= caught;
        if (barrier.value)
            everybody_.A2C_battle_update_barrier({{one.id, barrier}});
        else
            TakeAway(one, Type::barrier_none + barrier.attribute);
    }
    return blow;
}

// None of the players' people falls by it.
void Melee::Suffer() {
    std::vector<battle_condition_damage_struct> damages;
    for (auto& [id, one] : fighters_) {
        std::erase_if(one.conditions, [](const Condition& each) { return each.end <= Now(); });
        for (const Condition& each : one.conditions) {
            const bool heals = Type::regenerating == each.type;
            if (one.hp <= 0 || (!heals && Type::burn != each.type && Type::poison != each.type))
                continue;
            const float part = static_cast<float>(each.blow) * EffectOf(each.type).value1 / 100;
            const std::int32_t amount = static_cast<std::int32_t>(part) + 1;
            const std::int32_t least = std::min(std::max(one.least, one.owner ? 1 : 0), one.hp);
            one.hp = std::clamp(one.hp + (heals ? amount : -amount), least, one.most);
            if (!heals)
                one.blows.push_back(amount);
            const std::uint32_t kind = heals ? enum_damage_type::condition_recover : enum_damage_type::condition;
            damages.push_back({Now(), kind, amount, each.type, id, static_cast<std::uint32_t>(one.hp)});
        }
    }
    if (damages.empty())
        return;
    everybody_.A2C_battle_condition_damage(damages);
    OnHit();
}

// For whoever comes later.
std::vector<battle_baseinformation_condition_struct> Melee::ConditionsOf(const Fighter& one) {
    std::vector<battle_baseinformation_condition_struct> records;
    for (const Condition& each : one.conditions)
        if (each.end > Now())
            records.push_back(
                {each.code, each.type, each.begin, each.end, each.from, {{each.stack, each.begin, each.end}}});
    return records;
}

// ---- They come

bool Melee::OnlyHeals(const Skill& skill) {
    using Norwend::Zoz::AllRows;
    const auto heals = [](const auto& row) { return Type::regenerating == row->effectType; };
    return Helps(skill) && std::ranges::all_of(skill.skillActions, [&](const auto& step) {
               const auto& action = OrEmpty(WorldTables().SkillActionTable.Find(step.skillActionCode));
               const auto& conditions = WorldTables().ConditionTable;
               return !action.selfConditionCode &&
                      std::ranges::all_of(AllRows(conditions, &NorwendData::ConditionData::code, action.conditionCode),
                                          heals);
           });
}

void Melee::Put(Fighter& one, std::uint32_t code, const Fighter& from) {
    using Norwend::Zoz::AllRows;
    battle_condition_notify_struct told{.objectid = one.id};
    for (const auto& row : AllRows(WorldTables().ConditionTable, &NorwendData::ConditionData::code, code)) {
        const std::uint32_t type = row->effectType;
        if (one.hp <= 0 || (one.isBoss && Holds(type)))
            continue;
        if (Type::cooltime_down == type) {
            Refresh(one, row->value);
            continue;
        }
        const auto lasts = static_cast<std::uint64_t>(static_cast<float>(row->effectTime) * from.wits);
        const Condition condition{.code = code,
                                  .begin = Now(),
                                  .end = Now() + lasts,
                                  .type = type,
                                  .stack = std::max(row->effectStack, 1u),
                                  .from = from.id,
                                  .blow = from.attack};
        const std::uint32_t overlap = EffectOf(type).overlapType;
        if (overlap == ConditionOverlap::Keep && PercentOf(one, type) > 0)
            continue;
        if (overlap == ConditionOverlap::Replace)
            std::erase_if(one.conditions, [=](const Condition& each) { return each.type == type; });
        if (Holds(type))
            Interrupt(one);
        one.conditions.push_back(condition);
        battle_condition_struct& record = told.update_conditions.emplace_back();
        record = {.code = code, .type = type, .started_at = condition.begin, .expired_at = condition.end};
        record.from_battleobjectid = from.id;
        record.stack = condition.stack;
        if (const auto& rates = RatesOf(type); !rates.empty())
            record.param = {0, static_cast<float>(rates.size())};
        if (IsBarrier(type)) {
            const auto strength = static_cast<std::uint32_t>(static_cast<float>(from.attack) * row->value);
            one.barrier = {true, type - Type::barrier_none, strength, strength};
            everybody_.A2C_battle_update_barrier({{one.id, one.barrier}});
            Later(static_cast<double>(lasts) / 1000, [this, id = one.id, type, end = condition.end] {
                const auto found = fighters_.find(id);
                if (found != fighters_.end() &&
                    std::ranges::any_of(found->second.conditions,
                                        [&](const Condition& each) { return each.type == type && each.end == end; }))
                    TakeAway(found->second, type);
            });
        }
    }
    if (!told.update_conditions.empty())
        everybody_.A2C_battle_update_condition({told});
}

// What he was about to do comes to nothing, and he stands where he is.
void Melee::Interrupt(Fighter& one) {
    ++one.interrupts;
    if (std::exchange(one.isPaused, false))  // his player was aiming for him
        everybody_.A2C_battle_cancel_pause_ai(one.id);
    const std::uint64_t now = Now();
    if (now >= one.busyUntil)
        return;
    if (one.way) {
        const float part =
            static_cast<float>(now - one.way->begin) / static_cast<float>(one.busyUntil - one.way->begin);
        one.x = one.way->x + (one.x - one.way->x) * part;
        one.z = one.way->z + (one.z - one.way->z) * part;
        everybody_.A2C_battle_move_cancel_notfiy({{one.id, {one.x, 0, one.z, 0}}});
    } else {
        everybody_.A2C_battle_cancel_skill({{one.id}});
    }
    one.busyUntil = now;
}

// His skills are ready so many seconds sooner.
void Melee::Refresh(Fighter& one, float seconds) {
    for (auto& skill : one.record.activeskill)
        if (skill.availabletime > Now())
            skill.availabletime -= std::min(static_cast<std::uint64_t>(seconds * 1000), skill.availabletime - Now());
    everybody_.A2C_battle_update_skill({{one.id, one.record.activeskill}});
}

// ---- They go. Whose time is over goes without a word: clients know it.

void Melee::TakeAway(Fighter& one, std::uint32_t type) {
    if (!std::erase_if(one.conditions, [=](const Condition& each) { return each.type == type && each.end > Now(); }))
        return;
    everybody_.A2C_battle_update_condition({{one.id, {}, {type}}});
    if (IsBarrier(type)) {
        one.barrier.active = false;
        everybody_.A2C_battle_update_barrier({{one.id, one.barrier}});
    }
}
void Melee::WearOff(Fighter& one, std::uint32_t type) {
    const auto found = std::ranges::find(one.conditions, type, &Condition::type);
    if (found == one.conditions.end())
        return;
    if (--found->stack == 0)
        return TakeAway(one, type);
    everybody_.A2C_battle_stack_fluctuation({{one.id, type, -1}});
}

}  // namespace LocalWorld
