#pragma once
#include <span>

#include "masterdata/RegulationTeamTableData.h"
#include "models/formation/PlayerPrefsFormation.h"

// Who may take part: the regulation of a battle is a list of rules in the master data. What a rule says of somebody is
// judged here. TeamRegulation finds the members that a battle demands, ColosseumRegulation has what decks are asked.

namespace Norwend::Zoz {

struct RegulationUtility {
    static constexpr std::uint64_t BlankCode = 99'999'999'999;  // a free entry of a rule
    static constexpr std::uint32_t Include = 0, Exclude = 1;

    using CategoryType = NorwendData::RegulationCategoryType;
    using Character = NorwendData::CharacterData;
    using Rule = NorwendData::RegulationTeamTableData;

    // Whether a rule admits a character, and whether one marks it as breaking the regulation: both may be false. Empty
    // places are admitted.
    static bool IsSafeRegulation(std::uint64_t regulationId, Ptr<const Models::CharacterInventoryInfo> charaInfo,
                                 Ptr<const Models::BattleFormationTeam> team);
    static bool IsUnsafeRegulation(std::uint64_t regulationId, Ptr<const Models::CharacterInventoryInfo> charaInfo,
                                   Ptr<const Models::BattleFormationTeam> team);
    // Whether a whole team keeps every rule.
    static bool IsSafeRegulation(std::uint64_t regulationId, const Rows<Character>& teamCharacters);

    static CategoryType CategoryOf(const Rule& rule) { return static_cast<CategoryType>(rule.category); }
    // What the values of a rule are compared with, all styles of a character counting as one. Nothing where a rule of
    // this category isn't about something that a character has.
    static std::optional<std::uint64_t> ValueOf(const Character& data, CategoryType category);
    // Whether any value that the rule lists is this one or, without `isSo`, another one. Costs and rarities are bounds:
    // up to them, or above.
    static bool Says(const Rule& rule, std::uint64_t value, bool isSo);

    // One rule against one character. Whoever isn't listed keeps an excluding rule.
    static bool IsSpecifiedBaseCharacter(const Rule& reg, const Character& data);
    static bool IsSpecifiedCharacter(const Rule& reg, const Character& data);
    static bool IsGender(const Rule& reg, const Character& data);
    static bool IsSpecies(const Rule& reg, const Character& data);
    static bool HasAttribute(const Rule& reg, const Character& data);
    static bool HasRoll(const Rule& reg, const Character& data);
    static bool HasColosseumCost(const Rule& reg, const Character& data);  // at most
    static bool HasRarity(const Rule& reg, const Character& data);         // at most
    static bool HasCharacterType(const Rule& reg, const Character& data);  // heroes or, excluding them, beasts
    static bool HasCapacity(const Rule& reg, const Rows<Character>& team);
    static bool HasDuplicateMember(const Rule& reg, const Character& data, const Rows<Character>& team);

    // The rules that a stored formation breaks. The values of a rule each want a member of their own.
    static std::vector<CategoryType> GetUnsafeRegulationList(Ptr<const PlayerPrefsFormationData> formationData,
                                                             std::uint64_t regulationCode);
    static std::string GetCategoryMsg(CategoryType category);                   // what a broken rule says to the player
    [[noreturn]] static void ThrowArgumentExceptionIfNeeded(const Rule& data);  // a row that can't be judged
};

}  // namespace Norwend::Zoz
