/*
 * Works out what a character, its level and its skills become under a growth effect, and which
 * lottery items for individual values fit a character. The growth methods start from
 * GetEffectDict, which turns an effect row into values by target, and take the greater of the
 * current and the promised value. Characters are then swapped for a row of the new rarity, and
 * skills are followed along their evolution chain by AtLevel. When no fitting row exists, the
 * original is returned, so callers can use the result directly.
 */
#include "Growth.h"

#include <algorithm>
#include <set>

#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/IndividualStatusLotteryData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/ZuzeRevovaEffectData.h"
#include "masterdata/ZuzeRevovaGroupData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/enum_zuzerevova_effect_target.h"

using namespace NorwendData;
using namespace Norwend::Zoz;
using Target = Norwend::Network::mission_protocol::enum_zuzerevova_effect_target;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

Ptr<const ZuzeRevovaEffectData> ZuzeRevovaTableHelper::GetEffectData(std::uint32_t code) {
    return Tables2().ZuzeRevovaEffectTable.Find(code);
}
std::map<std::int32_t, std::uint32_t> ZuzeRevovaTableHelper::GetEffectDict(std::uint32_t code) {
    std::map<std::int32_t, std::uint32_t> values;
    // OrEmpty lets an unknown code run through the loop without a null check. If a target came
    // twice, the later value would win.
    for (const auto& [target, value] : OrEmpty(GetEffectData(code)).effectDict)
        values[static_cast<std::int32_t>(target)] = value;
    return values;
}
bool ZuzeRevovaTableHelper::IsMatchZuzeRevovaGroup(std::uint32_t groupCode, std::uint32_t zuzeRevovaCode) {
    return OrEmpty(Tables2().ZuzeRevovaGroupTable.Find(groupCode)).codeList.Contains(zuzeRevovaCode);
}

// Only the code of the effect is used; its values are looked up again. A value of 40 becomes 60
// under an effect of 60, but stays 40 under one of 30 or when the effect lacks this type.
std::uint32_t ZuzeRevovaTableHelper::GetGrowData(std::uint32_t value, std::int32_t type, const Effect& effect) {
    const auto values = GetEffectDict(effect.code);
    const auto found = values.find(type);
    return found == values.end() ? value : std::max(value, found->second);
}
std::uint32_t ZuzeRevovaTableHelper::GetGrowLevelData(const Effect& effect) {
    // Starting from 0 makes the result the effect's own level, or 0 when it sets none.
    return GetGrowData(0, Target::level, effect);
}

Ptr<const CharacterData> ZuzeRevovaTableHelper::GetGrowCharacterData(Ptr<const CharacterData> data,
                                                                     const Effect& effect) {
    if (!data)
        return data;
    const auto values = GetEffectDict(effect.code);
    const auto found = values.find(Target::rarity);
    // Both sides are widened to 64 bits so that the signed rarity and the unsigned effect value
    // compare without wrapping.
    const std::int64_t rarity = std::max<std::int64_t>(data->rarity, found == values.end() ? 0 : found->second);
    const auto grown = CharacterTableHelper::GetBaseCharacterDataByRarity(
        data->baseCharacterCode, static_cast<std::int32_t>(rarity), data->gender);
    // Not every character need have a row of the wanted rarity; then the character stays as it
    // was.
    return grown ? grown : data;
}

// The stronger form of a skill that has this level; the skill itself when there is none. Each row names the next one; a
// chain that leads back into itself ends there.
template <class T, class Level, class Find>
static Ptr<const T> AtLevel(Ptr<const T> skill, Level T::*level, std::int64_t wanted, Find find) {
    std::set<const T*> seen;
    // The walk begins with the skill itself, so a level it already has returns it at once. It
    // follows evolutionCode forward only, and stops at a missing row or at one whose address was
    // seen before.
    for (auto row = skill; row && seen.insert(row.Get()).second; row = find(row->evolutionCode))
        if (static_cast<std::int64_t>((*row).*level) == wanted)
            return row;
    return skill;
}

ZuzeRevovaTableHelper::Skills ZuzeRevovaTableHelper::GetGrowPassiveSkillList(const Skills& skillList,
                                                                             const Effect& effect) {
    Skills skills = skillList;
    for (const auto& [target, value] : GetEffectDict(effect.code)) {
        // A target below the first passive wraps round to a huge index here. That is harmless
        // because the range tests come first in the condition below, before skills[slot] is read;
        // keep that order.
        const auto slot = static_cast<std::size_t>(target - Target::skilllevel_passive_1);
        if (target < Target::skilllevel_passive_1 || target > Target::skilllevel_passive_5 || slot >= skills.size() ||
            !skills[slot])
            continue;
        const auto& skill = skills[slot];
        // The effect is capped at the skill's maximum, then kept from falling below the current
        // level. At level 3 of 5, an effect of 10 gives 5 and one of 2 leaves 3. The reference
        // skill names the slot being overwritten, which works because the right side is finished
        // before the assignment.
        skills[slot] =
            AtLevel(skill, &PassiveSkillData::skillLevel, std::max(skill->skillLevel, std::min(value, skill->maxLevel)),
                    &PassiveSkillTableHelper::GetPassiveSkillData);
    }
    return skills;
}

Ptr<const SkillData> ZuzeRevovaTableHelper::GetGrowSkillData(Ptr<const SkillData> skillData, std::int32_t type,
                                                             const Effect& effect) {
    const auto values = GetEffectDict(effect.code);
    const auto found = values.find(type);
    if (!skillData || found == values.end())
        return skillData;
    // Here the level isn't capped by a maximum. If a level 2 skill should reach 4 but its chain
    // ends at 3, the level 2 skill comes back, not the level 3 one.
    return AtLevel(skillData, &SkillData::level, std::max<std::int64_t>(skillData->level, found->second),
                   &SkillTableHelper::GetSkillData);
}

// ---- Individual values

Rows<IndividualStatusLotteryData> IndividualStatusTableHelper::GetAvailableDataFromBaseCode(
    std::uint64_t baseCharacterCode) {
    // Asking CanUseItem for each row lets entries that cover a whole kind of character count as
    // well as exact ones.
    return AllRows(Tables2().IndividualStatusLotteryTable,
                   [&](const IndividualStatusLotteryData& row) { return CanUseItem(row.code, baseCharacterCode); });
}
Rows<StackItem> IndividualStatusTableHelper::GetItems() {
    return StackedItemTableHelper::GetStackItemsByEffectType(
        Norwend::Network::mission_protocol::enum_stackeditem_effect_type::beast_iv_lottery);
}
bool IndividualStatusTableHelper::CanUseItem(std::uint64_t itemCode, std::uint64_t baseCharacterCode) {
    const auto characters = OrEmpty(Tables2().IndividualStatusLotteryTable.Find(itemCode)).baseCharacterCodeList;
    if (characters.Contains(baseCharacterCode))
        return true;
    // One entry may stand for all heroes, or for all beasts.
    const std::int32_t kind = DataUtility::ToCodeToken(DataUtility::BaseCodeToCode(baseCharacterCode));
    // The kind is turned into a base code of its own and looked for in the same list. Other kinds
    // than these two have no such general entry and need an exact match.
    return (kind == Token::character || kind == Token::monster) &&
           characters.Contains(DataUtility::CodeToBaseCode(DataUtility::TokenToCode(kind)));
}
