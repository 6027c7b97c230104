/*
 * Judges the rules of a regulation against one character, a whole team or a stored formation, and
 * names the text for a broken category. The one-character checks look up the rules by regulation
 * id and run each through Judge, which reduces it to a verdict for and a verdict against. The
 * whole-team check goes through IsKeptByTeam instead, which counts how many members fit the listed
 * values. A stored formation is handed to TeamRegulation. The rules are taken in table order, and
 * several of them end the loop at once, so that order is part of the result.
 */
#include "RegulationUtility.h"

#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "models/formation/TeamRegulation.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

namespace {

using Character = RegulationUtility::Character;
using Rule = RegulationUtility::Rule;
using enum NorwendData::RegulationCategoryType;

// Leaves out the free entries. A rule that holds nothing else gives an empty list, for which
// any_of is false and all_of is true; the callers' answers for such rules follow from that.
std::vector<std::uint64_t> ValuesOf(const Rule& rule) {
    std::vector<std::uint64_t> values;
    std::copy_if(rule.argument.begin(), rule.argument.end(), std::back_inserter(values),
                 [](std::uint64_t value) { return value != RegulationUtility::BlankCode; });
    return values;
}

// A missing value reads as 0, so a capacity rule without arguments has no room for anybody.
// BoundOf throws on the same input.
std::uint64_t FirstValue(const Rule& rule) {
    return rule.argument.empty() ? 0 : rule.argument.front();
}

// All styles of a character count as one.
std::uint64_t EffectiveBaseCode(const Character& character) {
    // Zero means that no original is set. With originalBaseCode 100 and baseCharacterCode 120 the
    // result is 100; with 0 and 120 it is 120.
    return character.originalBaseCode ? character.originalBaseCode : character.baseCharacterCode;
}

// Works from the character code alone, so it also serves the team checks, which have no inventory
// entry with an IsMonster flag at hand.
bool IsBeast(const Character& character) {
    return DataUtility::ToCodeToken(character.code) == Network::mission_protocol::enum_item_code_token::monster;
}

// A rule over a list of codes with free entries admits as many others as there are of these.
enum class FreePlaces { kNone, kEnough, kTooFew };
FreePlaces FreePlacesFor(const Rule& rule, std::size_t ruleCount, Ptr<const Models::BattleFormationTeam> team) {
    const auto blanks = std::count(rule.argument.begin(), rule.argument.end(), RegulationUtility::BlankCode);
    // Free entries count only if the list is the regulation's sole rule and there is a team to
    // count in. In all other cases the callers fall back on the list itself.
    if (!team || ruleCount != 1 || !blanks)
        return FreePlaces::kNone;
    // A filled slot whose character data can't be found counts as one of the others, since it
    // can't be matched with a listed code.
    const auto others = std::count_if(team->FormationSlots.begin(), team->FormationSlots.end(), [&](const auto& slot) {
        const auto member = slot.CharacterData();
        return !slot.IsEmpty() && !(member && Contains(rule.argument, member->code));
    });
    // With the arguments {A, blank, blank} there are two free entries. A team of A, B and C has
    // two others, which is enough; adding D makes three, which is too few.
    return blanks >= others ? FreePlaces::kEnough : FreePlaces::kTooFew;
}

// The bound of a rule that has one; without it the rule can't be judged.
std::uint64_t BoundOf(const Rule& rule) {
    // The call throws and doesn't return, so front() below is never reached with an empty list.
    if (rule.argument.empty())
        RegulationUtility::ThrowArgumentExceptionIfNeeded(rule);
    return rule.argument.front();
}

}  // namespace

// Throws on every call, whatever the rule holds; the check for a bad rule is up to the caller. The
// message carries the rule's id, category, limited type and all of its arguments, free entries
// included, so that the row can be found in the master data.
void RegulationUtility::ThrowArgumentExceptionIfNeeded(const Rule& data) {
    std::string arguments;
    for (const std::uint64_t value : data.argument)
        arguments += (arguments.empty() ? "" : ", ") + std::to_string(value);
    throw std::invalid_argument(FormatText(
        "不正パラメータが設定されています。{0}regulationCode:{1}{0}category:{2}{0}limitedType:{3}{0}argments:{4}", "\n",
        data.regulationId, data.category, data.limitedType, arguments));
}

// ---- One character

std::optional<std::uint64_t> RegulationUtility::ValueOf(const Character& character, CategoryType category) {
    // Whether there is a value depends on the category alone, not on the character. IsKeptByTeam
    // and TeamRegulation rely on this when they probe a category with an arbitrary character, so a
    // case added here also changes which rules they judge.
    switch (category) {
        case CharacterBaseCode:
        case SpecifiedOnly:
            return EffectiveBaseCode(character);
        case CharacterCode:
            return character.code;
        case Gender:
            return static_cast<std::uint64_t>(character.gender);
        case Species:
            return static_cast<std::uint64_t>(character.species);
        case Attribute:
            return static_cast<std::uint64_t>(character.attribute);
        case Roll:
            return character.roll;
        case ColosseumCost:
            return character.colosseumCost;
        case Rarity:
            return static_cast<std::uint64_t>(character.rarity);
        default:
            return std::nullopt;
    }
}

bool RegulationUtility::Says(const Rule& rule, std::uint64_t value, bool isSo) {
    const auto values = ValuesOf(rule);
    switch (CategoryOf(rule)) {
        case ColosseumCost:
            // For a bound the two directions are exact opposites: with a bound of 10, a cost of 10
            // is within it and 11 is above. Only the first argument is read, and a rule without
            // one throws.
            return (value <= BoundOf(rule)) == isSo;
        case Rarity:
            return (static_cast<std::int32_t>(value) <= static_cast<std::int32_t>(BoundOf(rule))) == isSo;
        default:
            // For a list the directions aren't opposites. With {3, 5} and the value 3, the answer
            // is true for `isSo` because of the 3, and also true without it because of the 5. An
            // empty list gives false both ways.
            return std::any_of(values.begin(), values.end(),
                               [=](std::uint64_t listed) { return (listed == value) == isSo; });
    }
}

namespace {

// What a rule says of one character: both or neither may be true.
struct Verdict {
    bool isFor = false, isAgainst = false;
};
// Reads info.Data without a check, so callers must have made sure that it is there. Categories
// that aren't about one character, such as Capacity or LimitParam, come out as neither for nor
// against.
Verdict Judge(const Rule& rule, const Models::CharacterInventoryInfo& info) {
    const auto category = RegulationUtility::CategoryOf(rule);
    const bool include = rule.limitedType == RegulationUtility::Include;
    // Sets only isFor; isAgainst stays false. Whoever isn't on a list of codes may still come in
    // through a free entry, which the callers work out with FreePlacesFor.
    if (category == CharacterCode)  // free entries are no others
        return {Contains(rule.argument, info.Data->code) == include};
    // An including rule is for heroes and against monsters, an excluding one the reverse. The
    // values themselves aren't compared, but without any the rule falls through to the empty
    // verdict.
    if (category == HeroOrBeast && !ValuesOf(rule).empty())
        return {info.IsMonster != include, info.IsMonster == include};
    const auto value = RegulationUtility::ValueOf(*info.Data, category);
    return value ? Verdict{RegulationUtility::Says(rule, *value, include),
                           RegulationUtility::Says(rule, *value, !include)}
                 : Verdict();
}

// Looks only at the base codes that the rule lists, and asks whether one of them stands in more
// than one slot.
bool HasSameBeast(const Rule& rule, const Models::BattleFormationTeam& team) {
    const auto values = ValuesOf(rule);
    return std::any_of(values.begin(), values.end(), [&](std::uint64_t value) {
        return std::count_if(team.FormationSlots.begin(), team.FormationSlots.end(), [&](const auto& slot) {
                   const auto member = slot.CharacterData();
                   return member && member->baseCharacterCode == value;
               }) > 1;
    });
}

}  // namespace

bool RegulationUtility::IsSafeRegulation(std::uint64_t regulationId,
                                         Ptr<const Models::CharacterInventoryInfo> charaInfo,
                                         Ptr<const Models::BattleFormationTeam> team) {
    const auto rules = RegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    // Without a character or without rules there is nothing to object to. The overload for a whole
    // team answers false when there are no rules.
    if (!charaInfo || !charaInfo->Data || rules.empty())
        return true;
    bool safe = false;
    for (const auto& rule : rules) {
        const auto category = CategoryOf(*rule);
        if (category == Capacity && !team)
            continue;  // it says nothing of one character
        // Ends the loop, so rules further down the table aren't asked once a team is given. The
        // comparison allows a full team: 5 filled slots under a capacity of 5 pass.
        if (category == Capacity)
            return FirstValue(*rule) >= team->FilledSlotCount();
        // One rule in favour is enough here, and a LimitParam rule admits everybody.
        if (category == LimitParam || Judge(*rule, *charaInfo).isFor)
            return true;
        // Reached only if the character's code didn't satisfy the list. The answer is provisional,
        // because a later rule may still be in favour or replace it.
        if (category == CharacterCode)
            safe = rule->limitedType == Include && FreePlacesFor(*rule, rules.size(), team) == FreePlaces::kEnough;
    }
    return safe;
}

bool RegulationUtility::IsUnsafeRegulation(std::uint64_t regulationId,
                                           Ptr<const Models::CharacterInventoryInfo> charaInfo,
                                           Ptr<const Models::BattleFormationTeam> team) {
    if (!charaInfo || !charaInfo->Data)
        return false;
    const auto rules = RegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    bool isUnsafe = false;
    for (const auto& rule : rules) {
        const auto category = CategoryOf(*rule);
        // Rules that name characters work together: missing one of them isn't final, because a
        // later one may name the character. Rules on other traits are final as soon as they speak
        // against.
        const bool isByName = category == CharacterBaseCode || category == SpecifiedOnly || category == CharacterCode;
        if (category == Capacity && !team)
            continue;
        if (category == Capacity)
            return FirstValue(*rule) < team->FilledSlotCount();
        // A LimitParam rule passes through Judge without effect, as it has no value to compare,
        // and the next test then ends the loop.
        const Verdict verdict = Judge(*rule, *charaInfo);
        if (category == LimitParam || (isByName && verdict.isFor))
            return false;
        // Being absent from a list of base codes marks the character for now. Being absent from a
        // list of full codes does so only if the rule includes and the team already has more
        // others than free entries. Each further naming rule that doesn't fit overwrites the mark.
        if (isByName)
            isUnsafe = category != CharacterCode || (rule->limitedType == Include &&
                                                     FreePlacesFor(*rule, rules.size(), team) == FreePlaces::kTooFew);
        else if (verdict.isAgainst || (category == IgnoreSameBeast && team && HasSameBeast(*rule, *team)))
            return true;
    }
    return isUnsafe;
}

// ---- One rule

// Whether any value that the rule lists is right, or none where it excludes them.
template <class F>
static bool Keeps(const Rule& rule, F isRight) {
    // Unlike Says, an excluding rule is kept only if no listed value fits: with {3, 5} excluded, 3
    // breaks the rule and 4 keeps it. An empty list keeps an excluding rule and breaks an
    // including one, and a limited type above Exclude is never kept.
    const auto values = ValuesOf(rule);
    return rule.limitedType <= RegulationUtility::Exclude &&
           std::any_of(values.begin(), values.end(), isRight) == (rule.limitedType == RegulationUtility::Include);
}
static bool Lists(const Rule& rule, std::uint64_t value) {
    return Keeps(rule, [=](std::uint64_t listed) { return listed == value; });
}

bool RegulationUtility::IsSpecifiedBaseCharacter(const Rule& reg, const Character& data) {
    return Lists(reg, EffectiveBaseCode(data));
}
bool RegulationUtility::IsSpecifiedCharacter(const Rule& reg, const Character& data) {
    return Lists(reg, data.code);
}
bool RegulationUtility::IsGender(const Rule& reg, const Character& data) {
    return Lists(reg, static_cast<std::uint64_t>(data.gender));
}
bool RegulationUtility::IsSpecies(const Rule& reg, const Character& data) {
    return Lists(reg, static_cast<std::uint64_t>(data.species));
}
bool RegulationUtility::HasAttribute(const Rule& reg, const Character& data) {
    return Lists(reg, static_cast<std::uint64_t>(data.attribute));
}
bool RegulationUtility::HasRoll(const Rule& reg, const Character& data) {
    return Lists(reg, data.roll);
}
bool RegulationUtility::HasColosseumCost(const Rule& reg, const Character& data) {
    // With several bounds the loosest one counts for an including rule. For {10, 20} a cost of 15
    // is within 20 and keeps it; an excluding rule wants a cost above both.
    return Keeps(reg, [&](std::uint64_t most) { return most >= data.colosseumCost; });
}
bool RegulationUtility::HasRarity(const Rule& reg, const Character& data) {
    // The bound is made signed before it is compared with the rarity.
    return Keeps(reg, [&](std::uint64_t most) { return static_cast<std::int64_t>(most) >= data.rarity; });
}
bool RegulationUtility::HasCharacterType(const Rule& reg, const Character& data) {
    return IsBeast(data) == (reg.limitedType != Include);
}
bool RegulationUtility::HasCapacity(const Rule& reg, const Rows<Character>& team) {
    // Strictly less, so this asks whether there is room for one more: with a value of 4, a team of
    // 3 passes and a team of 4 doesn't.
    return static_cast<std::int32_t>(team.size()) < static_cast<std::int32_t>(FirstValue(reg));
}
bool RegulationUtility::HasDuplicateMember(const Rule& reg, const Character& data, const Rows<Character>& team) {
    // More than one, because the character is expected to be in the team already and so counts
    // once by itself. Full codes are compared here, not base codes.
    return reg.limitedType == Include &&
           std::count_if(team.begin(), team.end(), [&](const auto& member) { return member->code == data.code; }) > 1;
}

// ---- A whole team

namespace {

bool HasRightSize(const Rule& rule, std::int32_t count) {
    // The limited type has a meaning of its own for sizes: 0 is exactly, 1 at least and 2 at most.
    // For a value of 4, a team of 5 passes only under type 1. The checks of a single character
    // treat the value as a maximum whatever the type.
    const auto size = static_cast<std::int32_t>(FirstValue(rule));
    switch (rule.limitedType) {
        case 0:
            return count == size;
        case 1:
            return count >= size;
        case 2:
            return count <= size;
        default:
            return true;
    }
}

// Nothing for a rule of an unknown category.
std::optional<bool> IsKeptByTeam(const Rule& rule, const Rows<Character>& team) {
    const auto category = RegulationUtility::CategoryOf(rule);
    const auto count = [&](auto condition) {
        return std::count_if(team.begin(), team.end(), [&](const auto& member) { return condition(*member); });
    };
    // A value listed twice wants two members. The arguments {1, 1, 2} of an Attribute rule give
    // {1: 2, 2: 1}, so two members of attribute 1 and one of attribute 2 are needed.
    std::map<std::uint64_t, std::ptrdiff_t> wanted;  // how many members each value wants
    for (const std::uint64_t value : ValuesOf(rule))
        ++wanted[value];
    const auto hasAll = [&](auto matches) {
        return std::all_of(wanted.begin(), wanted.end(), [&](const auto& entry) {
            return count([&](const Character& member) { return matches(member, entry.first); }) >= entry.second;
        });
    };
    switch (category) {
        case CharacterBaseCode:
        case SpecifiedOnly:
        case CharacterCode:
            // For named characters one match per value is enough, however often it is listed: the
            // count is turned into a truth value and entry.second isn't used.
            return std::all_of(wanted.begin(), wanted.end(), [&](const auto& entry) {
                return count([&](const Character& member) {
                    return entry.first == (category == CharacterCode ? member.code : member.baseCharacterCode);
                });
            });
        case ColosseumCost:
            return !count([&](const Character& member) { return !RegulationUtility::HasColosseumCost(rule, member); });
        case Capacity:
            return HasRightSize(rule, static_cast<std::int32_t>(team.size()));
        case SpecifiedLevel:
        case LimitParam:
            // Everybody matches, so all that is asked is that the team has as many members as the
            // most repeated value has entries.
            return hasAll([](const Character&, auto) { return true; });
        case HeroOrBeast:
            return hasAll(
                [&](const Character& member, auto) { return RegulationUtility::HasCharacterType(rule, member); });
        case IgnoreSameBeast:
            return hasAll([&](const Character& member, auto) {
                return RegulationUtility::HasDuplicateMember(rule, member, team);
            });
        default:
            // Probes the category with the first member, which stands for the others since only
            // the category decides. This needs a team that isn't empty; IsSafeRegulation sees to
            // that before it calls.
            if (!RegulationUtility::ValueOf(*team.front(), category))
                return std::nullopt;
            return hasAll([=](const Character& member, auto value) {
                return RegulationUtility::ValueOf(member, category) == value;
            });
    }
}

}  // namespace

bool RegulationUtility::IsSafeRegulation(std::uint64_t regulationId, const Rows<Character>& teamCharacters) {
    const auto rules = RegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    if (teamCharacters.empty() || rules.empty())
        return false;
    for (const auto& rule : rules) {
        const auto isKept = IsKeptByTeam(*rule, teamCharacters);
        // A broken rule gives false and an unknown category gives true, both at once. A rule that
        // would be broken but stands after an unknown one therefore has no effect.
        if (!isKept || !*isKept)
            return !isKept;  // nothing is asked after a rule that this client doesn't know
    }
    return true;
}

// ---- A stored formation

std::vector<RegulationUtility::CategoryType> RegulationUtility::GetUnsafeRegulationList(
    Ptr<const PlayerPrefsFormationData> formationData, std::uint64_t regulationCode) {
    // Without a formation the result still has to be a non-empty list, or it would read as no
    // broken rule.
    if (!formationData)
        return {CharacterBaseCode};
    TeamRegulation::Team team;
    for (const PlayerPrefsFormationSlot& slot : formationData->Slots) {
        const auto info = slot.InventoryInfo();
        team.members.push_back(info ? info->Data : nullptr);
        // Counted from the slot and not from the character found for it, so a filled slot without
        // an inventory entry still uses up capacity.
        team.filled += !slot.IsEmpty();
    }
    // The constructor turns the rules into demands and Judge matches the members against them.
    return TeamRegulation(RegulationTeamTableHelper::GetRegulationTeamData(regulationCode)).Judge(team);
}

std::string RegulationUtility::GetCategoryMsg(CategoryType category) {
    static const std::map<CategoryType, const char*> keys = {
        {CharacterBaseCode, "DIC_REGULATION_CHARA_BASE_CODE"},
        {CharacterCode, "DIC_REGULATION_CHARA_CODE"},
        {Gender, "DIC_REGULATION_GENDER"},
        {Species, "DIC_REGULATION_SPECIES"},
        {Attribute, "DIC_REGULATION_ATTRIBUTE"},
        {Roll, "DIC_REGULATION_ROLL"},
        {Rarity, "DIC_REGULATION_RARITY"},
        {Capacity, "DIC_REGULATION_CAPACITY"},
        {HeroOrBeast, "DIC_REGULATION_HERO_OR_BEAST"},
        {IgnoreSameBeast, "DIC_REGULATION_IGNORE_SAME_BEAST"},
        {SpecifiedOnly, "DIC_REGULATION_SPECIFIED_ONLY"},
        {LimitParam, "DIC_REGULATION_LMIIT_PARAM"},
    };
    const auto key = keys.find(category);
    // Categories without a key, such as ColosseumCost and SpecifiedLevel, give an empty text.
    return key == keys.end() ? "" : TextOf(key->second);
}

}  // namespace Norwend::Zoz
