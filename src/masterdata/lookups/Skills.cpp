/*
 * Answers questions about skills, passive skills and conditions by reading the tables behind
 * Tables(). A skill leads to its actions, an action to the conditions it names, and a condition to
 * an effect type, so the larger lookups are chains of the smaller ones. Passive skills join the
 * chain through their effect value, which can hold a skill or condition code. The last part runs
 * these chains for a whole character to list what it inflicts or resists. A missing link mostly
 * shortens the result or gives null or an empty list, so callers must expect both.
 */
#include "Skills.h"

#include <algorithm>
#include <limits>
#include <set>

#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConditionAttackData.h"
#include "masterdata/ConditionData.h"
#include "masterdata/ConditionExtendData.h"
#include "masterdata/ConditionResistanceData.h"
#include "masterdata/ConditionSkillData.h"
#include "masterdata/ConditionStackData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillActionSummonsData.h"
#include "masterdata/SkillData.h"
#include "protocol/enum_effecttype.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// The two vectors must be different objects: inserting a vector's own range into itself is
// undefined.
template <class T>
static void Append(std::vector<T>& to, const std::vector<T>& more) {
    to.insert(to.end(), more.begin(), more.end());
}

// Some effects of passive skills name a skill or a condition in their value: its whole part, if that can be a code.
template <class Code>
static Code CodeIn(double effectValue) {
    // One past the largest code. For 32 bits this is 4294967296 exactly; for 64 bits the maximum
    // already rounds up to 2^64 as a double, and adding 1 leaves it there. The test below must
    // therefore be a strict less-than.
    constexpr double kEnd = static_cast<double>(std::numeric_limits<Code>::max()) + 1;
    // The range is checked before the cast because converting a double that doesn't fit is
    // undefined. 70001.9 gives 70001, while 0.5, negative values and NaN give 0, which callers
    // treat as no code.
    return effectValue >= 1 && effectValue < kEnd ? static_cast<Code>(effectValue) : 0;
}

// ---- Skills

Ptr<const SkillData> SkillTableHelper::GetSkillData(std::uint64_t id) {
    return Tables().SkillTable.Find(id);
}
// Follows evolutionCode one row per enhancement. With A leading to B and B to C, two times gives
// C. Zero or a negative count gives the starting row, and stepping to a code without a row gives
// null, not the last row found.
Ptr<const SkillData> SkillTableHelper::GetEnhancedSkillData(std::uint64_t id, int enhancedTimes) {
    auto skill = GetSkillData(id);
    std::set<std::uint64_t> seen;  // an evolution that leads back ends there
    // The current code is recorded before the step. If A leads to B and B back to A, a count of 5
    // stops on the second visit to A and returns A.
    for (; skill && enhancedTimes > 0 && seen.insert(skill->code).second; --enhancedTimes)
        skill = GetSkillData(skill->evolutionCode);
    return skill;
}
std::int32_t SkillTableHelper::GetSkillLevel(const Data& skill) {
    return skill.level;
}
int SkillTableHelper::GetSkillActionIndex(const Data& skill, Ptr<const SkillActionData> action) {
    // Testing action in the loop condition makes a null action return -1, even if an entry of the
    // skill has no action data itself. With repeated actions the first index wins.
    for (std::size_t i = 0; action && i < skill.skillActions.size(); ++i)
        if (skill.skillActions[i].skillActionData == action)
            return static_cast<int>(i);
    return -1;
}
std::uint64_t SkillTableHelper::ConvertSkillLevel(std::uint64_t skillCode, std::uint32_t level) {
    // Replaces the last digit: 120341 with level 3 becomes 12034 * 10 + 3 = 120343. The level must
    // be 0 to 9, because a larger one would carry into the digits that identify the skill.
    const std::uint64_t wanted = skillCode / 10 * 10 + level;
    return Tables().SkillTable.Contains(wanted) ? wanted : skillCode;
}
std::int32_t SkillTableHelper::GetSkillMaxLevel(const Data& skill) {
    std::int32_t level = skill.level;
    // Walks upward from the code after this one and stops at the first gap. From 120343, with rows
    // up to 120345, it reads 120344 and 120345, finds no 120346 and returns the level of 120345.
    // With no next row the skill's own level stands.
    for (std::uint64_t code = skill.code + 1; const auto next = GetSkillData(code); ++code)
        level = next->level;
    return level;
}

Ptr<const SkillActionData> SkillActionTableHelper::GetSkillActionData(std::uint64_t id) {
    return Tables().SkillActionTable.Find(id);
}
bool SkillActionTableHelper::IsNeedTargetSkill(const Data& action) {
    return action.actionType == 1;
}
// The same test as IsNeedTargetSkill, so for now the two answers are equal for any action.
bool SkillActionTableHelper::IsTargetOnly(const Data& action) {
    return action.actionType == 1;
}
bool SkillActionTableHelper::IsTrackingTarget(const Data& action) {
    return action.trackingTarget != 0;
}
// Lists the actions in the order the skill invokes them, each followed directly by the actions it
// sets off. Repeats are kept, and a null skill gives an empty list.
Rows<SkillActionData> SkillActionTableHelper::GetAllSkillActionData(Ptr<const SkillData> skill) {
    Rows<Data> actions;
    if (!skill)
        return actions;
    for (const auto& invocation : skill->skillActions) {
        const auto action = GetSkillActionData(invocation.skillActionCode);
        // Without its row an invoked action has no followers to read either, so the whole entry is
        // skipped.
        if (!action)
            continue;
        actions.push_back(action);
        // Goes one step deep: followers of a follower aren't added, so the loop can't run in
        // circles. A code of 0 means no follower and is never looked up.
        for (const std::uint64_t next :
             {action->hitAsyncActionCode, action->hitAsyncActionDelayCode, action->deadAsyncActionCode})
            if (const auto follower = next ? GetSkillActionData(next) : nullptr)
                actions.push_back(follower);
    }
    return actions;
}
bool SkillActionTableHelper::IsMovingSkill(std::uint64_t actionCode) {
    const auto action = GetSkillActionData(actionCode);
    // A speed of 0 or below isn't moving. An unknown action code gives false, since the row is
    // tested before its speed is read.
    return action && action->moveSpeed > std::numeric_limits<float>::denorm_min();
}
// One moving action is enough. Only actions the skill invokes directly are asked, not those that
// follow a hit or a death.
bool SkillActionTableHelper::IsMovingSkill(Ptr<const SkillData> skill) {
    return skill && std::any_of(skill->skillActions.begin(), skill->skillActions.end(),
                                [](const auto& invocation) { return IsMovingSkill(invocation.skillActionCode); });
}

// The rows for one action come keyed by side, which lets the caller choose whose summons it wants.
Map<std::uint32_t, Ptr<const SkillActionSummonsData>> SkillActionSummonsTableHelper::GetSkillActionSummonsData(
    std::uint64_t id) {
    return Tables().SkillActionSummonsTable.Find(id);
}
// Takes at most one row per action. An action with rows for sides 0 and 2 gives the one for 0; an
// action without rows adds nothing, so positions in the result needn't match those in the input.
Rows<SkillActionSummonsData> SkillActionSummonsTableHelper::GetPlayerSkillActionSummonsDataList(
    const Rows<SkillActionData>& actions) {
    Rows<Data> summons;
    for (const auto& action : actions) {
        const auto bySide = GetSkillActionSummonsData(action->code);
        for (const std::uint32_t side : {1, 0, 2})  // the players' own, else what there is
            if (const auto row = bySide.Find(side)) {
                summons.push_back(row);
                // Leaves the sides loop only; without it an action would add a row for each side
                // it has.
                break;
            }
    }
    return summons;
}
// The first summons found across the actions, in their order, which needn't come from the first
// action.
Ptr<const SkillActionSummonsData> SkillActionSummonsTableHelper::GetPlayerSkillActionSummonsData(
    const Rows<SkillActionData>& actions) {
    const auto all = GetPlayerSkillActionSummonsDataList(actions);
    return all.empty() ? nullptr : all.front();
}
// Takes the largest limit, not the sum: rows with limits 2 and 3 give 3. With no summons the limit
// is 0.
std::uint32_t SkillActionSummonsTableHelper::GetSummonTotalLimit(const Rows<SkillActionData>& actions) {
    std::uint32_t limit = 0;
    for (const auto& row : GetPlayerSkillActionSummonsDataList(actions))
        limit = std::max(limit, row->totalLimit);
    return limit;
}

// ---- Passive skills

Ptr<const PassiveSkillData> PassiveSkillTableHelper::GetPassiveSkillData(std::uint32_t code) {
    const auto rows = GetPassiveSkillAllData(code);
    return rows.empty() ? nullptr : Ptr<const Data>(rows.begin());
}
// Reads the level from the last digit of the code, not from the skillLevel field of the row.
std::uint32_t PassiveSkillTableHelper::GetSkillLevel(const Data& skill) {
    return GetSkillLevel(skill.code);
}
List<PassiveSkillData> PassiveSkillTableHelper::GetPassiveSkillAllData(std::uint32_t code) {
    return Tables().PassiveSkillTable.Find(code);
}
// Walks evolutionCode like GetEnhancedSkillData, with the same stop on a loop and the same null
// when a step finds no row.
Ptr<const PassiveSkillData> PassiveSkillTableHelper::GetEnhancedPassiveSkillData(std::uint32_t code,
                                                                                 int enhancedTimes) {
    auto skill = GetPassiveSkillData(code);
    std::set<std::uint32_t> seen;
    for (; skill && enhancedTimes > 0 && seen.insert(skill->code).second; --enhancedTimes)
        skill = GetPassiveSkillData(skill->evolutionCode);
    return skill;
}
// The reference comes from the lookup by base code, so nothing is copied here; several rows may
// share one code, one for each effect.
const Rows<PassiveSkillData>& PassiveSkillTableHelper::GetSameBaseCodePassiveSkillList(
    std::uint32_t basePassiveSkillCode) {
    return RowsBy<&Data::basePassiveSkillCode>(Tables().PassiveSkillTable, basePassiveSkillCode);
}
// Takes the raw number from the table and compares it with the protocol's enum. A new kind of
// counter must be added here, or it falls to the default and isn't counted as one.
bool PassiveSkillTableHelper::IsCounterSkill(std::uint32_t effectType) {
    using Effect = Network::mission_protocol::enum_effecttype;
    switch (effectType) {
        case Effect::sp_counter:
        case Effect::sp_dead_counter:
        case Effect::sp_dead_counter_safe:
        case Effect::sp_dead_counter_live:
        case Effect::sp_dead_counter_safelive:
        case Effect::sp_friend_takendamage_counter:
            return true;
        default:
            return false;
    }
}
std::uint64_t PassiveSkillTableHelper::CodeInValue(const Data& skill) {
    return CodeIn<std::uint64_t>(skill.effectValue);
}
Ptr<const PassiveSkillData> PassiveSkillTableHelper::GetPassiveSkillDataByLevel(std::uint32_t basePassiveSkillCode,
                                                                                std::uint32_t level) {
    std::set<std::uint32_t> seen;  // the first row of each code counts
    // The insert must stay left of the level test, so that a code is marked as seen even if its
    // first row doesn't match. If the first row of a code has level 1 and a later one level 2,
    // asking for 2 passes over that code.
    for (const auto& row : GetSameBaseCodePassiveSkillList(basePassiveSkillCode))
        if (seen.insert(row->code).second && row->skillLevel == level)
            return row;
    return nullptr;
}
// Carries the level of the base skill over to the skill that replaces it. A base row of level 3
// and an override of 50017 give 50010 + 3 = 50013. With no override, or no row for the base, the
// base code comes back unchanged. The new code isn't checked against the table.
std::uint32_t PassiveSkillTableHelper::OverrideSkillCode(std::uint32_t baseSkillCode, std::uint32_t overrideSkillCode) {
    const auto base = GetPassiveSkillData(baseSkillCode);
    return overrideSkillCode && base ? overrideSkillCode / 10 * 10 + base->skillLevel : baseSkillCode;
}
Ptr<const LeaderSkillData> LeaderSkillTableHelper::GetLeaderSkillData(std::uint32_t code) {
    return Tables().LeaderSkillTable.Find(code);
}

// ---- Conditions

const Rows<ConditionData>& ConditionTableHelper::FindAllConditions(std::uint32_t code) {
    // The function returns a reference, so the empty answer needs an object that outlives the
    // call; one shared empty list serves for code 0.
    static const Rows<Data> none;
    return code ? RowsBy<&Data::code>(Tables().ConditionTable, code) : none;
}
// Rows named by the extension come before the condition's own, so code that takes the first row
// can get a different one than from FindAllConditions.
Rows<ConditionData> ConditionTableHelper::FindAllConditionsEx(std::uint32_t code) {
    const auto& own = FindAllConditions(code);
    const auto extension = GetConditionExtendData(code);
    if (!extension)
        return own;
    Rows<Data> all;
    // Adds just the first row of each further code, and passes over codes that have none.
    for (const std::uint32_t further : extension->conditionCodeList)
        if (const auto row = GetConditionData(further))
            all.push_back(row);
    Append(all, own);
    // A condition may be named by its own extension. The first place of each row is kept: B, A, A
    // becomes B, A.
    Rows<Data> once;
    for (const auto& row : all)
        if (!Contains(once, row))
            once.push_back(row);
    return once;
}
Ptr<const ConditionExtendData> ConditionTableHelper::GetConditionExtendData(std::uint32_t code) {
    return Tables().PartialData2->ConditionExtendTable.Find(code);
}
// The first of the rows that share the code; code 0 gives null through the empty list.
Ptr<const ConditionData> ConditionTableHelper::GetConditionData(std::uint32_t code) {
    const auto& rows = FindAllConditions(code);
    return rows.empty() ? nullptr : rows.front();
}
Ptr<const ConditionEffectData> ConditionTableHelper::GetConditionEffectData(std::uint32_t effectType) {
    return Tables().ConditionEffectTable.Find(effectType);
}

// Conditions from the start are named in the value of the effect.
static Rows<ConditionData> StartTimeConditions(List<PassiveSkillData> effects) {
    Rows<ConditionData> conditions;
    for (const auto& effect : effects)
        if (effect.effectType == AbnormalConditionTableHelper::StartTimeConditionType)
            Append(conditions, ConditionTableHelper::FindAllConditions(CodeIn<std::uint32_t>(effect.effectValue)));
    return conditions;
}

// Just the code of the given row is used. All effect rows of the skill are read again, so any of
// its rows gives the same result.
Rows<ConditionData> ConditionTableHelper::GetAllConditionData(const PassiveSkillData& skill) {
    return StartTimeConditions(PassiveSkillTableHelper::GetPassiveSkillAllData(skill.code));
}
// For each action come first the conditions under conditionCode, then those under
// selfConditionCode. Repeats stay in.
Rows<ConditionData> ConditionTableHelper::GetAllConditionData(const Rows<SkillActionData>& actions) {
    Rows<Data> conditions;
    for (const auto& action : actions) {
        Append(conditions, FindAllConditions(action->conditionCode));
        Append(conditions, FindAllConditions(action->selfConditionCode));
    }
    return conditions;
}
// Conditions without an effect row are left out, so the result can be shorter than the input and
// must not be matched to it by index.
Rows<ConditionEffectData> ConditionTableHelper::GetConditionEffects(const Rows<Data>& conditions) {
    Rows<Effect> effects;
    for (const auto& condition : conditions)
        if (const auto effect = GetConditionEffectData(condition->effectType))
            effects.push_back(effect);
    return effects;
}
// Searches by the type field and takes the first match, so later rows of the same type are never
// returned.
Ptr<const ConditionStackData> ConditionTableHelper::GetConditionStackData(std::uint32_t type) {
    return FirstRow(Tables().PartialData2->ConditionStackTable, &ConditionStackData::type, type);
}
Ptr<const ConditionPatternData> ConditionPatternTableHelper::GetConditionPatternData(std::uint32_t code) {
    // Stands in for code 0, so callers may pass on an unset pattern code as it is. Other unknown
    // codes don't fall back to it.
    constexpr std::uint32_t kDefaultPattern = 10'000'000;
    return Tables().PartialData->ConditionPatternTable.Find(code ? code : kDefaultPattern);
}
Ptr<const ConditionResistDisplayData> ConditionResistDisplayTableHelper::GetConditionResistDisplayData(
    std::uint32_t effectType) {
    return Tables().PartialData->ConditionResistDisplayTable.Find(effectType);
}

// ---- What a character inflicts and resists

namespace {

using EffectTypes = AbnormalConditionTableHelper::EffectTypes;

// Keeps order and repeats; callers that need each type once pass the result through Once.
EffectTypes TypesOf(const Rows<ConditionData>& conditions) {
    EffectTypes types;
    for (const auto& condition : conditions)
        types.push_back(condition->effectType);
    return types;
}

// Keeps the first place of each type: 5, 3, 5 becomes 5, 3. A sort would be shorter but would lose
// the order of the skills.
EffectTypes Once(const EffectTypes& types) {
    EffectTypes once;
    for (const std::uint32_t type : types)
        if (!Contains(once, type))
            once.push_back(type);
    return once;
}

// The conditions of a character's own skills, or of those that `wanted` picks.
template <class F>
EffectTypes OwnSkillTypes(const ConditionSkillData& skills, F wanted) {
    // Active skills come before normal ones, and within each kind the self conditions come second.
    // Each map goes from a skill code to its conditions, so the filter is asked once per skill and
    // map.
    EffectTypes types;
    for (const auto& map : {skills.activeSkillConditionData, skills.activeSkillSelfConditionData,
                            skills.normalSkillConditionData, skills.normalSkillSelfConditionData})
        for (const auto& [skillCode, conditions] : map)
            if (wanted(skillCode))
                for (const ConditionData& condition : conditions)
                    types.push_back(condition.effectType);
    return types;
}

}  // namespace

Ptr<const ConditionSkillData> AbnormalConditionTableHelper::GetAbnormalConditionSkillData(
    std::uint64_t baseCharacterCode) {
    return Tables().PartialData->ConditionAttackSkillTable.Find(baseCharacterCode);
}
// Finds the members of a group by the group's effect type. With a type other than 0, these are
// rows that GetSortedDisplayAttackConditionDatas leaves out.
Rows<ConditionAttackData> AbnormalConditionTableHelper::GetGroupConditions(std::uint32_t effectType) {
    return AllRows(Tables().PartialData->ConditionAttackTable, &ConditionAttackData::effectGroup, effectType);
}

// Runs the chain from skill to actions to conditions, including actions that follow a hit or a
// death. A code of 0 becomes a null skill, which ends as an empty list.
Rows<ConditionData> AbnormalConditionTableHelper::GetConditionDatas(std::uint64_t skillCode) {
    return ConditionTableHelper::GetAllConditionData(
        SkillActionTableHelper::GetAllSkillActionData(skillCode ? SkillTableHelper::GetSkillData(skillCode) : nullptr));
}
// Passive skills contribute just the conditions that hold from the start; skills named by counter
// effects are handled elsewhere.
Rows<ConditionData> AbnormalConditionTableHelper::GetConditionDatas(List<std::uint32_t> passiveSkillCodes) {
    Rows<ConditionData> conditions;
    for (const std::uint32_t code : passiveSkillCodes)
        Append(conditions, StartTimeConditions(PassiveSkillTableHelper::GetPassiveSkillAllData(code)));
    return conditions;
}
Rows<ConditionData> AbnormalConditionTableHelper::GetCharacteristicConditionDatas(List<std::uint64_t> codes) {
    Rows<ConditionData> conditions;
    // The narrowing cast needs codes that fit in 32 bits; a higher one would point to a different
    // skill.
    for (const std::uint64_t code : codes)  // characteristics are passive skills, written wider
        Append(conditions,
               StartTimeConditions(PassiveSkillTableHelper::GetPassiveSkillAllData(static_cast<std::uint32_t>(code))));
    return conditions;
}

// Here the effect value names a skill, not a condition, so the lookup goes through that skill's
// actions. A passive skill counts by the effect type of its first row.
EffectTypes AbnormalConditionTableHelper::GetCrossCounterConditionEffectTypes(const CharacterData& character) {
    EffectTypes types;
    if (character.skill)
        for (const std::uint32_t code : character.skill->passiveSkillCodeList)
            if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(code);
                skill && skill->effectType == FriendTakenDamageCounterEffectType)
                Append(types, TypesOf(GetConditionDatas(CodeIn<std::uint64_t>(skill->effectValue))));
    return types;
}

EffectTypes AbnormalConditionTableHelper::GetSpecificSkillsConditionEffectType(std::uint64_t baseCharacterCode,
                                                                               std::uint32_t specificSkillType) {
    // The type decides how the value is read. For 515 it is a condition code, found through the
    // rows of the passive skill; for the other types used here it is the code of a skill whose
    // actions hold the conditions.
    EffectTypes types;
    if (const auto skills = GetAbnormalConditionSkillData(baseCharacterCode))
        for (const auto& skill : skills->acquisitionPassiveSkillList)
            if (skill.effectType == specificSkillType)
                Append(types, TypesOf(specificSkillType == StartTimeConditionType
                                          ? ConditionTableHelper::GetAllConditionData(skill)
                                          : GetConditionDatas(CodeIn<std::uint64_t>(skill.effectValue))));
    return types;
}

// Covers everything the character can have, whatever it has equipped: its own active and normal
// skills first, then counters and start conditions. Types met more than once are listed once.
EffectTypes AbnormalConditionTableHelper::GetAllSkillEffectTypeList(std::uint64_t baseCharacterCode) {
    const auto skills = GetAbnormalConditionSkillData(baseCharacterCode);
    if (!skills)
        return {};
    EffectTypes types = OwnSkillTypes(*skills, [](std::uint64_t) { return true; });
    // These are the passive effect types that lead to conditions. A new one must be added here to
    // show up in the result.
    for (const std::uint32_t kind :
         {CounterSkillEffectType, FriendTakenDamageCounterEffectType, DeadCounterSkillEffectType,
          DeadCounterSafeSkillEffectType, DeadCounterLiveSkillEffectType, DeadCounterSafeLiveSkillEffectType,
          StartTimeConditionType})
        Append(types, GetSpecificSkillsConditionEffectType(baseCharacterCode, kind));
    return Once(types);
}

// With the active and the normal skill that the equipment chooses.
EffectTypes AbnormalConditionTableHelper::GetSkillEffectTypeList(Ptr<const CharacterData> character,
                                                                 Ptr<const ItemData> mainEquipment,
                                                                 Ptr<const ItemData> subEquipment) {
    // Both pieces of equipment are required, even if neither brings a skill. An absent skill list
    // ends here, while one that is present but empty goes on.
    if (!character || !character->skill || character->skill->activeSkillCodeList.IsAbsent() || !mainEquipment ||
        !subEquipment)
        return {};
    const auto skills = GetAbnormalConditionSkillData(character->baseCharacterCode);
    if (!skills || skills->activeSkillConditionData.IsAbsent())
        return {};
    const auto& own = *character->skill;
    // The main equipment has the first say. If its id is 0, the first code other than 0 in the
    // character's list is taken: 0, 0, 120341 gives 120341.
    std::uint64_t active = mainEquipment->equipActiveSkillId;
    for (std::size_t i = 0; !active && i < own.activeSkillCodeList.size(); ++i)
        active = own.activeSkillCodeList[i];
    const std::uint64_t normal =
        subEquipment->equipNormalSkillId ? subEquipment->equipNormalSkillId : own.defaultSkillCode;

    // Narrows the stored conditions to the two chosen skills; the lines after it add what doesn't
    // depend on equipment.
    EffectTypes types = OwnSkillTypes(*skills, [&](std::uint64_t code) { return code == active || code == normal; });
    Append(types, TypesOf(GetConditionDatas(own.counterSkill)));
    Append(types, GetCrossCounterConditionEffectTypes(*character));
    Append(types, TypesOf(GetConditionDatas(own.deadSkill)));
    Append(types, TypesOf(GetConditionDatas(own.passiveSkillCodeList)));
    Append(types, TypesOf(GetCharacteristicConditionDatas(character->characteristicCodeList)));
    return Once(types);
}

// Collects the effectTypeList of the first row of each passive skill. Repeats stay in, so the
// length isn't a count of different resistances.
EffectTypes AbnormalConditionTableHelper::GetResistanceEffectTypeList(const CharacterData& character) {
    EffectTypes types;
    if (character.skill)
        for (const std::uint32_t code : character.skill->passiveSkillCodeList)
            if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(code))
                types.insert(types.end(), skill->effectTypeList.begin(), skill->effectTypeList.end());
    return types;
}
EffectTypes AbnormalConditionTableHelper::GetAllResistanceEffectTypeList(std::uint64_t baseCharacterCode) {
    EffectTypes types;
    // Keeps an effect type only if the resistance table has a row for it, which filters out
    // passive skills that do something else. Repeats aren't removed.
    if (const auto skills = Tables().PartialData->ConditionResistanceSkillTable.Find(baseCharacterCode))
        for (const auto& skill : skills->acquisitionPassiveSkillList)
            if (FirstRow(Tables().PartialData->ConditionResistanceTable, &ConditionResistanceData::effectType,
                         skill.effectType))
                types.push_back(skill.effectType);
    return types;
}

// Takes the rows by value and sorts that copy. Rows with the same orderIndex stay in table order,
// which keeps displayed lists steady from call to call.
template <class Row>
static Rows<Row> InOrder(Rows<Row> rows) {
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& a, const auto& b) { return a->orderIndex < b->orderIndex; });
    return rows;
}
// Shows rows without a group; the members of a group are reached through GetGroupConditions.
Rows<ConditionAttackData> AbnormalConditionTableHelper::GetSortedDisplayAttackConditionDatas() {
    return InOrder(AllRows(Tables().PartialData->ConditionAttackTable,
                           [](const ConditionAttackData& row) { return row.isDisplay && !row.effectGroup; }));
}
Rows<ConditionResistanceData> AbnormalConditionTableHelper::GetSortedDisplayResistanceConditionDatas() {
    return InOrder(AllRows(Tables().PartialData->ConditionResistanceTable, &ConditionResistanceData::isDisplay, true));
}

}  // namespace Norwend::Zoz
