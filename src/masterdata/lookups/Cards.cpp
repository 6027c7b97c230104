/*
 * Looks up card rows, works out levels from experience, and judges whether a blessing's trigger is
 * met and whom it helps. Level functions share two searches over a level table: one for the row
 * that caps the climb and one for the first row still out of reach. Blessing functions turn a
 * trigger or target row into a checklist, then compare it with a character's species, attribute
 * and role. The variants that take codes only fetch the rows and pass them on to IsMetBy or Helps.
 */
#include "Cards.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/CardAttribute.h"
#include "masterdata/CardAttributeBonusData.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardBlessingTargetData.h"
#include "masterdata/CardBlessingTriggerData.h"
#include "masterdata/CardData.h"
#include "masterdata/CardGlowData.h"
#include "masterdata/CardLevelData.h"
#include "masterdata/CardLimitBreakCostData.h"
#include "masterdata/CardParameterData.h"
#include "masterdata/CardRefinePointData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Dereferences PartialData2, so that part of the database has to be present before a lookup here.
static const NorwendDatabasePartial2& Cards() {
    return *Tables().PartialData2;
}

Ptr<const CardData> CardTableHelper::GetCardData(std::uint64_t code) {
    return code ? FirstRowBy<&CardData::code>(Cards().CardTable, code) : nullptr;
}
Ptr<const CardLevelData> CardTableHelper::GetCardLevelData(std::uint32_t levelCode, std::uint32_t level) {
    // The code selects a whole level table, and the level then selects one row in it.
    return levelCode && level ? FirstRow(Cards().CardLevelTable.Find(levelCode), &CardLevelData::level, level)
                              : nullptr;
}
Ptr<const CardParameterData> CardTableHelper::GetCardParameterData(std::uint32_t paramCode) {
    return paramCode ? FirstRowBy<&CardParameterData::cardParameterCode>(Cards().CardParameterTable, paramCode)
                     : nullptr;
}
Ptr<const CardParameterBonusData> CardTableHelper::GetCardParameterBonusData(std::uint32_t code) {
    return Cards().CardParameterBonusTable.Find(code);
}
Ptr<const CardAttributeBonusData> CardTableHelper::GetCardAttributeBonusData(CardAttribute attribute) {
    return attribute != CardAttribute::None
               ? FirstRow(Cards().CardAttributeBonusTable, &CardAttributeBonusData::attribute, attribute)
               : nullptr;
}
Ptr<const CardRefinePointData> CardTableHelper::GetCardRefinePointData(std::uint32_t refineCode) {
    return FirstRow(Cards().CardRefinePointTable, &CardRefinePointData::refinePointCode, refineCode);
}
Rows<CardLimitBreakCostData> CardTableHelper::GetNextLimitBreakCost(std::uint32_t costCode,
                                                                    std::uint32_t limitbreakCount) {
    // One step can have several cost rows, and they are returned together.
    return AllRows(Cards().CardLimitBreakCostTable.Find(costCode), &CardLimitBreakCostData::limitbreakCount,
                   limitbreakCount);
}
List<CardGlowData> CardTableHelper::GetCardGlowDataList(std::uint32_t glowCode) {
    return Cards().CardGlowTable.Find(glowCode);
}
float CardTableHelper::GetGlowMagnification(std::uint32_t glowCode, std::uint32_t level) {
    const auto glow = FirstRow(GetCardGlowDataList(glowCode), &CardGlowData::level, level);
    // Without a row for the level the factor is 1, which changes nothing in a product.
    return glow ? glow->magnification : 1;
}

// ---- Levels

// The row that ends the climb, when the experience has reached it.
static Ptr<const CardLevelData> ReachedLimit(const List<CardLevelData>& levels, std::uint32_t exp,
                                             std::uint32_t limitLevel) {
    // Limit 0 takes the last row of the table. A limit level without a row gives null, the same as
    // a limit that isn't reached yet.
    const auto limit = limitLevel       ? FirstRow(levels, &CardLevelData::level, limitLevel)
                       : levels.empty() ? nullptr
                                        : Ptr(&levels.back());
    return limit && exp >= limit->needExp ? limit : nullptr;
}
// The first row that needs more experience than there is, or the end. This relies on the rows
// being in rising order of needExp, as callers take the row before it for the level reached.
static const CardLevelData* NextLevel(const List<CardLevelData>& levels, std::uint32_t exp) {
    return std::find_if(levels.begin(), levels.end(), [&](const CardLevelData& row) { return row.needExp > exp; });
}

std::uint32_t CardTableHelper::GetCardLevel(std::uint32_t levelCode, std::uint32_t exp, std::uint32_t limitLevel) {
    // Code 0 or experience 0 leaves the list empty. Its begin and end are then equal, and the
    // result is INIT_LEVEL.
    const auto levels = levelCode && exp ? Cards().CardLevelTable.Find(levelCode) : List<CardLevelData>();
    // Has to come first: the search below knows no limit and would climb past it.
    if (const auto limit = ReachedLimit(levels, exp, limitLevel))
        return limit->level;
    const auto* next = NextLevel(levels, exp);
    // With levels 1, 2 and 3 needing 0, 100 and 300, experience 150 stops at the row for 300, and
    // the row before it gives level 2. If even the first row is out of reach, there is no row
    // before it to read.
    return next == levels.begin() || next == levels.end() ? INIT_LEVEL : next[-1].level;
}
float CardTableHelper::GetNextLevelUpExpGauge(std::uint32_t levelCode, std::uint32_t exp, std::uint32_t limitLevel) {
    if (!levelCode || !exp)
        return 0;
    const auto levels = Cards().CardLevelTable.Find(levelCode);
    const auto* next = NextLevel(levels, exp);
    // The gauge is full at the limit or past the last row. The test for the end also protects the
    // reads of next below.
    if (next == levels.end() || ReachedLimit(levels, exp, limitLevel))
        return 1;
    // Before the first row the gauge counts from 0. Otherwise the row before next needs no more
    // than exp, so neither difference below can wrap and the divisor is above 0.
    const std::uint32_t reached = next == levels.begin() ? 0 : next[-1].needExp;
    // With rows at 100 and 300, experience 150 gives 50 / 200, a quarter.
    return static_cast<float>(exp - reached) / static_cast<float>(next->needExp - reached);
}
std::uint32_t CardTableHelper::CanGetExp(std::uint32_t levelCode, std::uint32_t currentExp, std::uint32_t maxLevel) {
    const auto last = GetCardLevelData(levelCode, maxLevel);
    // Experience still missing up to maxLevel: with 300 needed and 150 held, 150. If the row's
    // needExp were already reached, GetCardLevel would return maxLevel, so the unsigned
    // subtraction can't wrap.
    return last && GetCardLevel(levelCode, currentExp, maxLevel) < maxLevel ? last->needExp - currentExp : 0;
}

// ---- Blessings

Ptr<const CardBlessingData> CardTableHelper::GetCardBlessingData(std::uint32_t blessingCode) {
    return blessingCode ? FirstRow(Cards().CardBlessingTable, &CardBlessingData::blessingCode, blessingCode) : nullptr;
}
Ptr<const CardBlessingTriggerData> CardTableHelper::GetCardBlessingTriggerData(std::uint64_t triggerCode) {
    return triggerCode
               ? FirstRow(Cards().CardBlessingTriggerTable, &CardBlessingTriggerData::blessingTriggerCode, triggerCode)
               : nullptr;
}
Ptr<const CardBlessingTargetData> CardTableHelper::GetCardBlessingTargetData(std::uint64_t targetCode) {
    return targetCode
               ? FirstRow(Cards().CardBlessingTargetTable, &CardBlessingTargetData::blessingTargetCode, targetCode)
               : nullptr;
}

// Triggers and targets have the same four numbered sets of columns, so one template gathers them,
// and the judging code needn't know which table a row came from.
template <class T>
static BlessingChecklist Checklist(const T& row) {
    BlessingChecklist checks;
    checks.Add(row.type1, row.value1, row.reverse1);
    checks.Add(row.type2, row.value2, row.reverse2);
    checks.Add(row.type3, row.value3, row.reverse3);
    checks.Add(row.type4, row.value4, row.reverse4);
    return checks;
}
BlessingChecklist CardTableHelper::CreateBlessingTriggerCheckList(std::uint32_t triggerCode) {
    return Checklist(OrEmpty(GetCardBlessingTriggerData(triggerCode)));
}
BlessingChecklist CardTableHelper::CreateBlessingTargetCheckList(std::uint32_t targetCode) {
    return Checklist(OrEmpty(GetCardBlessingTargetData(targetCode)));
}

// Checks on one property are alternatives, so a single one that holds is enough. A property
// without checks takes the neutral answer: met when every property must fit, not met when one
// fitting property suffices.
bool CardTableHelper::CheckBlessingSingle(const std::vector<BlessingCheck>& list, std::uint32_t value,
                                          bool isAndJudge) {
    return list.empty()
               ? isAndJudge
               : std::any_of(list.begin(), list.end(), [&](const BlessingCheck& check) { return check.Holds(value); });
}

// How many of the three properties meet their checks.
static int Matches(const BlessingChecklist& checks, const CharacterData& character, bool isAndJudge) {
    // The three bools add up to 0 to 3. With a check on the role only, a character of that role
    // scores 3 under the and rule and 1 under the or rule; one of another role scores 2 and 0.
    const auto single = CardTableHelper::CheckBlessingSingle;
    return single(checks.SpeciesList, static_cast<std::uint32_t>(character.species), isAndJudge) +
           single(checks.AttributeList, static_cast<std::uint32_t>(character.attribute), isAndJudge) +
           single(checks.RoleList, character.roll, isAndJudge);
}

bool CardTableHelper::IsMetBy(const CardBlessingTriggerData& trigger, const Rows<CharacterData>& team) {
    const auto checks = Checklist(trigger);
    // A trigger without checks is met by an empty team too, whatever its count says.
    if (checks.IsNotNeedCheck())
        return true;
    // Counts members that fit all three properties. For a trigger count of 2, three such members
    // meet the normal rule but not the reversed one, two meet both, and none meets neither.
    const auto count = static_cast<std::uint32_t>(
        std::ranges::count_if(team, [&](const auto& character) { return Matches(checks, *character, true) == 3; }));
    // Reversed: somebody, but not more than these.
    return count && (trigger.countReverse ? count <= trigger.count : count >= trigger.count);
}
bool CardTableHelper::Helps(const CardBlessingTargetData& target, Ptr<const CharacterData> character) {
    enum JudgeType : std::uint32_t { JUDGE_TYPE_OR, JUDGE_TYPE_AND };
    const auto checks = Checklist(target);
    // A target without checks helps even a null character, so that test comes before the pointer
    // is used. For the rest, the or rule needs one fitting property and the and rule all three;
    // another judgeType helps nobody.
    return checks.IsNotNeedCheck() ||
           (character && ((target.judgeType == JUDGE_TYPE_OR && Matches(checks, *character, false) > 0) ||
                          (target.judgeType == JUDGE_TYPE_AND && Matches(checks, *character, true) == 3)));
}
bool CardTableHelper::CheckBlessingTrigger(std::uint32_t triggerCode,
                                           const std::vector<std::uint64_t>& characterCodes) {
    const auto trigger = GetCardBlessingTriggerData(triggerCode);
    // Character codes without a row are left out of the team, while a code listed twice is counted
    // twice.
    Rows<CharacterData> team;
    for (const std::uint64_t code : characterCodes)
        if (const auto character = CharacterTableHelper::GetCharacterData(code))
            team.push_back(character);
    return trigger && IsMetBy(*trigger, team);
}
bool CardTableHelper::CheckCardBlessingTarget(std::uint32_t targetCode, std::uint64_t characterCode) {
    const auto target = GetCardBlessingTargetData(targetCode);
    // A character that isn't found is passed on as null, which Helps allows for. A missing target
    // row gives false.
    return target && Helps(*target, CharacterTableHelper::GetCharacterData(characterCode));
}

Rows<CardBlessingData> CardTableHelper::GetBlessingVariations(std::uint64_t libraryCode) {
    Rows<CardBlessingData> blessings;
    // Cards with the same library code can share a main blessing, so each is added once, in the
    // order of the cards. Cards without a blessing row are skipped.
    for (const auto& card : AllRows(Cards().CardTable, &CardData::libraryCode, libraryCode))
        if (const auto blessing = GetCardBlessingData(card->mainBlessingCode);
            blessing && !Contains(blessings, blessing))
            blessings.push_back(blessing);
    return blessings;
}

}  // namespace Norwend::Zoz
