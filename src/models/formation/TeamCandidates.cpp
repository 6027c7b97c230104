/*
 * Works out sets of serials of owned characters that can't be picked for a battle, by running
 * tests over the whole inventory. The two functions for forbidden characters read the same rules
 * differently: the tower takes the first kind of rule it finds and forbids all others, while the
 * general one weighs lists, capacity and empty places. Each call fetches the rules of the battle
 * again and nothing is stored.
 */
#include "TeamCandidates.h"

#include "masterdata/CharacterData.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/lookups/Battles.h"
#include "models/formation/RegulationUtility.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

using Zoz::RegulationUtility;
using Rules = Zoz::Rows<NorwendData::RegulationTeamTableData>;
using Category = NorwendData::RegulationCategoryType;
using Codes = std::set<std::uint64_t>;

static bool IsOf(const NorwendData::RegulationTeamTableData& rule, Category category) {
    return static_cast<Category>(rule.category) == category;
}
// Gives null if no rule matches, so the result doubles as a test for whether there is such a rule.
template <class F>
static Ptr<const NorwendData::RegulationTeamTableData> FirstRule(const Rules& rules, F matches) {
    const auto found = std::find_if(rules.begin(), rules.end(), [&](const auto& rule) { return matches(*rule); });
    return found == rules.end() ? nullptr : *found;
}
static Ptr<const NorwendData::RegulationTeamTableData> FirstRule(const Rules& rules, Category category) {
    return FirstRule(rules, [=](const auto& rule) { return IsOf(rule, category); });
}
// All that the matching rules list.
template <class F>
static Codes CodesOf(const Rules& rules, F matches) {
    // Merges the lists of several rules and drops duplicates. Free entries go in with the rest.
    Codes codes;
    for (const auto& rule : rules)
        if (matches(*rule))
            codes.insert(rule->argument.begin(), rule->argument.end());
    return codes;
}

template <class F>
static TeamCandidates::Serials AllOwned(F matches) {
    TeamCandidates::Serials serials;
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (matches(*character))
            serials.insert(serial);
    return serials;
}
// With `areListed` it picks the owned characters on the list, without it those who aren't on it.
// An empty list therefore picks nobody or everybody.
static TeamCandidates::Serials AllOwnedIn(const Codes& baseCodes, bool areListed) {
    return AllOwned([&](const CharacterInventoryInfo& character) {
        return baseCodes.contains(Zoz::OrEmpty(character.Data).baseCharacterCode) == areListed;
    });
}

// Here an excluding rule names those who alone may come.
TeamCandidates::Serials TeamCandidates::ForbiddenInTower(std::uint32_t battleCode) {
    const auto rules = Zoz::RegulationTeamTableHelper::GetRegulationTeamFromBattle(battleCode);
    // The order of the three tests is a ranking: a rule on heroes or beasts settles the matter,
    // and lists of names are then not read.
    if (const auto kind = FirstRule(rules, Category::HeroOrBeast))
        return AllOwned([wantsBeasts = kind->limitedType != RegulationUtility::Include](const auto& character) {
            // Picks whoever is of the wrong kind: if beasts are wanted, those that aren't
            // monsters.
            return character.IsMonster != wantsBeasts;
        });
    // The limited type isn't looked at for this category: everyone outside the combined lists is
    // forbidden.
    if (FirstRule(rules, Category::SpecifiedOnly))
        return AllOwnedIn(CodesOf(rules, [](const auto& rule) { return IsOf(rule, Category::SpecifiedOnly); }), false);
    const auto names = [](const auto& rule) {
        return IsOf(rule, Category::CharacterBaseCode) && rule.limitedType == RegulationUtility::Exclude;
    };
    return FirstRule(rules, names) ? AllOwnedIn(CodesOf(rules, names), false) : Serials();
}

TeamCandidates::Serials TeamCandidates::ForbiddenByRegulation(std::uint32_t battleCode) {
    const auto rules = Zoz::RegulationTeamTableHelper::GetRegulationTeamFromBattle(battleCode);
    const auto names = [](const auto& rule) {
        return IsOf(rule, Category::SpecifiedOnly) || IsOf(rule, Category::CharacterBaseCode);
    };
    // Without a rule that names characters nobody is forbidden here. Past this point there is at
    // least one rule, which rules.front() below depends on.
    if (!FirstRule(rules, names))
        return {};
    Serials forbidden = AllOwnedIn(
        CodesOf(rules, [&](const auto& rule) { return names(rule) && rule.limitedType == RegulationUtility::Exclude; }),
        true);
    // Whoever breaks a rule may still fill a place that no rule speaks of.
    std::size_t wanted = 0;
    for (const auto& rule : rules)
        if (names(*rule) && rule->limitedType == RegulationUtility::Include)
            wanted += static_cast<std::size_t>(
                std::count_if(rule->argument.begin(), rule->argument.end(),
                              [](std::uint64_t code) { return code != RegulationUtility::BlankCode; }));
    const auto capacity = FirstRule(rules, Category::Capacity);
    // Falls back on the number of slots in a team if no capacity is given.
    const std::size_t places =
        capacity && !capacity->argument.empty() ? capacity->argument.front() : BattleFormationTeam::kSlots;
    // One rule that doesn't allow empty places is enough to demand a full team.
    const bool mustBeFull =
        std::any_of(rules.begin(), rules.end(), [](const auto& rule) { return !rule->allowEmptyFlag; });
    // With 5 places, 2 wanted characters and a team that must be full, 3 places are open to
    // others, so only the excluded ones are forbidden. With 5 wanted, or if places may stay empty,
    // everyone whom no rule admits is forbidden too.
    if (wanted < places && mustBeFull)
        return forbidden;
    forbidden.merge(AllOwned([id = rules.front()->regulationId](const CharacterInventoryInfo& character) {
        // The null team makes the check skip capacity and free entries, so each character is
        // judged by itself and not by who is already in the team.
        return !RegulationUtility::IsSafeRegulation(id, &character, nullptr);
    }));
    return forbidden;
}

TeamCandidates::Serials TeamCandidates::DefendersElsewhere(const std::vector<std::uint32_t>& defenders,
                                                           const BattleFormationTeam& team) {
    Serials serials;
    // A serial of 0 is an empty place. Members of the given team are left out, so that they stay
    // available to it.
    for (const std::uint32_t serial : defenders)
        if (serial && !team.IsCharacterInParty(serial))
            serials.insert(serial);
    return serials;
}

bool TeamCandidates::AdmitsEachBeastOnce(std::uint32_t battleCode) {
    // Only the presence of the rule matters, not its values. The cast is explicit because a
    // pointer is returned as a bool.
    return static_cast<bool>(
        FirstRule(Zoz::RegulationTeamTableHelper::GetRegulationTeamFromBattle(battleCode), Category::IgnoreSameBeast));
}

}  // namespace Norwend::Models
