/*
 * Judges characters and teams by the rules of a regulation and counts what they cost. The rules
 * are fetched by id and put to the character's data through ValueOf: Admits decides whether he may
 * enter, Strengthens whether he gains from it. For costs, AdditionalCost counts his doubles,
 * CostOf adds them and caps the sum, and CalculateAverageCost takes the mean. The deck cost is a
 * separate sum that knows neither doubles nor cap.
 */
#include "ColosseumRegulation.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/formation/RegulationUtility.h"

namespace Norwend::Zoz {

namespace {

using Rule = NorwendData::RegulationTeamTableData;
using Data = NorwendData::CharacterData;
using enum NorwendData::RegulationCategoryType;

// None for what no character can be asked. Here each style is a character of its own.
std::optional<std::uint64_t> ValueOf(const Data& data, const Rule& rule) {
    const auto category = RegulationUtility::CategoryOf(rule);
    if (category == CharacterBaseCode)
        return data.baseCharacterCode;
    // The comparison relies on the order of the enum: a category that stands after Rarity has no
    // value to compare.
    return category > Rarity ? std::nullopt : RegulationUtility::ValueOf(data, category);
}

bool Admits(const Rule& rule, const Data& data) {
    const auto value = ValueOf(data, rule);
    // No value and the blank code both count as not listed. With the arguments 3 and 5, an
    // including rule admits a 3 and refuses a 4, an excluding one does the reverse, and a
    // character without a value passes just the excluding one.
    const bool isListed = value && value != RegulationUtility::BlankCode && Contains(rule.argument, *value);
    return isListed == (rule.limitedType == RegulationUtility::Include);
}

bool Strengthens(const Rule& rule, const Data& data) {
    const auto value = ValueOf(data, rule);
    // A rule strengthens by a rate above 1 or by a condition code; a rate of 1 alone does nothing.
    // Unlike in Admits, an empty argument list rules it out, even if the rule excludes.
    return value && !rule.argument.empty() && (rule.parameterRate > 1 || rule.conditionCode) &&
           RegulationUtility::Says(rule, *value, rule.limitedType == RegulationUtility::Include);
}

}  // namespace

// ---- Rules

bool ColosseumRegulationUtility::IsSafeRegulation(const Rules& rules, const Data& data) {
    const auto isAboutLevels = [](const auto& rule) {
        const auto category = RegulationUtility::CategoryOf(*rule);
        return category == SpecifiedLevel || category == LimitParam;
    };
    // Rules about levels say nothing of who may enter, so a regulation made of them alone admits
    // everybody. So does one without rules, because all_of holds for an empty list where any_of
    // would refuse everybody.
    return std::all_of(rules.begin(), rules.end(), isAboutLevels) ||
           std::any_of(rules.begin(), rules.end(), [&](const auto& rule) { return Admits(*rule, data); });
}
bool ColosseumRegulationUtility::IsSafeRegulation(std::uint64_t regulationId, Ptr<const Character> character) {
    return !character || !character->Data ||
           IsSafeRegulation(ColosseumRegulationTeamTableHelper::GetRegulationTeamData(regulationId), *character->Data);
}
bool ColosseumRegulationUtility::IsSafeRegulation(std::uint64_t regulationId, const Team& team) {
    // Empty slots pass, and so does a team without slots.
    return std::all_of(team.FormationSlots.begin(), team.FormationSlots.end(),
                       [=](const auto& slot) { return IsSafeRegulation(regulationId, slot.InventoryInfo.get()); });
}
bool ColosseumRegulationUtility::IsBuffTake(std::uint64_t regulationId, Ptr<const Character> character) {
    const auto rules = ColosseumRegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    return character && character->Data && std::any_of(rules.begin(), rules.end(), [&](const auto& rule) {
               return Strengthens(*rule, *character->Data);
           });
}
bool ColosseumRegulationUtility::IsLimitParam(std::uint64_t regulationId) {
    const auto rules = ColosseumRegulationTeamTableHelper::GetRegulationTeamData(regulationId);
    // This reads the rule's own flag, not the LimitParam category that IsSafeRegulation looks at.
    return std::any_of(rules.begin(), rules.end(), [](const auto& rule) { return rule->isLimitParam; });
}

// ---- Costs

bool ColosseumRegulationUtility::AreDoubles(const Data& one, const Data& other) {
    // Two legends are doubles even with different base codes; for other pairs the base code must
    // be the same.
    return (one.isLegendCharacter && other.isLegendCharacter) || one.baseCharacterCode == other.baseCharacterCode;
}
std::uint32_t ColosseumRegulationUtility::AdditionalCost(Ptr<const Character> character, const Team& team) {
    if (!character || !character->Data)
        return 0;
    return static_cast<std::uint32_t>(
        std::count_if(team.FormationSlots.begin(), team.FormationSlots.end(), [&](const auto& slot) {
            const auto& other = slot.InventoryInfo;
            // Without this check a member of the team would be his own double. Serial and item
            // code must both match. Three legends in one team cost 2 more each, and a character
            // from outside is compared with the whole team.
            const bool isHimself =
                other && other->Serial == character->Serial && other->ItemCode == character->ItemCode;
            return other && other->Data && !isHimself && AreDoubles(*character->Data, *other->Data);
        }));
}
std::uint32_t ColosseumRegulationUtility::CostOf(const Data& data, std::uint32_t additionalCost) {
    // The cap applies after the addition: with a setting of 5, a cost of 4 and two doubles come to
    // 5, not 6.
    return std::min(data.colosseumCost + additionalCost,
                    GameSettings::Get<std::uint32_t>("COLOSSEUM_ELIXIR_MAX", 0, "0"));
}

std::uint32_t ColosseumRegulationUtility::CalculateAverageCost(const Team& team) {
    std::uint32_t sum = 0, count = 0;
    for (const auto& slot : team.FormationSlots)
        if (const auto& character = slot.InventoryInfo; character && character->Data) {
            sum += CostOf(*character->Data, AdditionalCost(character.get(), team));
            ++count;
        }
    // Empty slots don't count, and the division rounds down: costs of 3, 4 and 4 give 11 / 3 = 3.
    // A team without characters gives 0 instead of dividing by it.
    return count ? sum / count : 0;
}
std::uint64_t ColosseumRegulationUtility::CalculateTeamDeckCost(const Team& team) {
    std::uint64_t sum = 0;
    for (const auto& slot : team.FormationSlots)
        if (slot.InventoryInfo)
            sum += OrEmpty(slot.InventoryInfo->Data).deckCost;
    return sum;
}

}  // namespace Norwend::Zoz
