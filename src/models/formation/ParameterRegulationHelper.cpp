/*
 * Works out how far a battle changes a character's parameters and skill levels. The battle's row
 * leads to a regulation code and that to a list of rules, which then pass one by one through a
 * test of category and comparison. Among the rules that pass, those with the highest priority
 * decide: their rates are multiplied onto 100 percent, and whatever was gathered at a lower
 * priority is dropped.
 */
#include "ParameterRegulationHelper.h"

#include "masterdata/BattleRegulationParameterData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"

namespace Norwend::Helper {

namespace {

using Rule = NorwendData::BattleRegulationParameterData;

enum Category : std::uint32_t { kEverybody = 0, kSpecies = 1, kAttribute = 2, kBaseCharacter = 3, kHeroOrBeast = 101 };
enum Comparison : std::uint32_t { kEqual = 0, kDifferent = 1 };

std::uint32_t ValueOf(const NorwendData::CharacterData& character, std::uint32_t category) {
    switch (category) {
        case kSpecies:
            return static_cast<std::uint32_t>(character.species);
        case kAttribute:
            return static_cast<std::uint32_t>(character.attribute);
        case kBaseCharacter:
            return static_cast<std::uint32_t>(character.baseCharacterCode);
        case kHeroOrBeast:
            return Zoz::CharacterTableHelper::IsMonster(&character);
        default:
            return 0;
    }
}

// Active skills are compared by code, and only the highest code has its level looked up; the
// default skill and the passives are compared by level. Somebody with no skills at all gets 0.
std::uint32_t HighestSkillLevel(const Models::CharacterInventoryInfo& character) {
    std::uint64_t level = 0;
    if (character.Skill) {
        level = Zoz::SkillTableHelper::GetSkillLevel(character.Skill->defaultSkillCode);
        const auto& active = character.Skill->activeSkillCodeList;
        // On an empty list max_element gives end(), which mustn't be read.
        if (!active.empty())
            level =
                std::max(level, Zoz::SkillTableHelper::GetSkillLevel(*std::max_element(active.begin(), active.end())));
    }
    for (const auto& skill : character.GetPassiveSkillDataListAfterAnimaEnhance())
        level = std::max<std::uint64_t>(level, skill->skillLevel);
    return static_cast<std::uint32_t>(level);
}

// The rates of the applying rules with the highest priority, multiplied.
template <class Applies>
float RatioOf(const ParameterRegulationHelper::Rules& rules, Applies applies) {
    float ratio = ParameterRegulationHelper::DefaultRatio;
    std::uint32_t priority = 0;
    for (const Rule& rule : rules) {
        if (!applies(rule) || rule.priority < priority)
            continue;
        // A higher priority starts over from 100: rates of 1.5 at priority 1 and 0.8 at priority 2
        // give 80, while at the same priority they give 120.
        if (rule.priority > priority)
            ratio = ParameterRegulationHelper::DefaultRatio;
        priority = rule.priority;
        ratio *= rule.parameterRate;
    }
    return ratio;
}

// Rules with another comparison hold for everybody.
bool Applies(const Rule& rule, std::uint32_t value) {
    return rule.categoryTarget == value ? rule.compareType != kDifferent : rule.compareType != kEqual;
}
bool AppliesTo(const NorwendData::CharacterData& character, const Rule& rule) {
    // kDifferent turns the outcome round: species 3 against target 5 fails with kEqual and passes
    // with kDifferent. A rule for everybody passes whatever its comparison says.
    const bool isEqual = ValueOf(character, rule.categoryType) == rule.categoryTarget;
    return rule.categoryType == kEverybody || isEqual != (rule.compareType == kDifferent);
}

}  // namespace

ParameterRegulationHelper::Rules ParameterRegulationHelper::GetRegulationList(std::uint32_t battleCode) {
    const auto battle = Zoz::Tables().BattleTable.Find(battleCode);
    // An unknown battle is treated like one with code 0: it has no rules, which leaves every ratio
    // at 100.
    const std::uint32_t code = battle ? battle->parameterRegulationCode : 0;
    return code ? Zoz::OrEmpty(Zoz::Tables().PartialData).BattleRegulationParameterTable.Find(code) : Rules();
}

ParameterRegulationHelper::RegulationInfo ParameterRegulationHelper::GetRegulationInfo(
    Ptr<const Models::CharacterInventoryInfo> character, const Rules& regulationList) {
    if (!character || !character->Data || regulationList.empty())
        return {};
    const std::uint32_t highest = HighestSkillLevel(*character);
    // The limit starts at the character's own highest level and can only fall: with a highest
    // level of 7, a rule for 10 leaves it at 7 and a rule for 5 lowers it to 5.
    RegulationInfo info{DefaultRatio, highest, highest};
    std::uint32_t priority = 0;
    for (const Rule& rule : regulationList) {
        if (!AppliesTo(*character->Data, rule) || rule.priority < priority)
            continue;
        if (rule.priority > priority)
            info = {DefaultRatio, highest, highest};
        priority = rule.priority;
        info.ParameterRatio *= rule.parameterRate;
        info.SkillLevelLimit = std::min(info.SkillLevelLimit, rule.skillLevel);
    }
    return info;
}

float ParameterRegulationHelper::GetParameterRatio(const NorwendData::CharacterData& character, const Rules& rules) {
    return RatioOf(rules, [&](const Rule& rule) { return AppliesTo(character, rule); });
}

bool ParameterRegulationHelper::IsSkillLimited(std::uint32_t battleCode) {
    const Rules rules = GetRegulationList(battleCode);
    // One rule with a level is enough, whomever it concerns and whatever its priority.
    return std::any_of(rules.begin(), rules.end(), [](const Rule& rule) { return rule.skillLevel != 0; });
}

// No character is at hand, so only attribute rules count; a rule for everybody is passed over, and
// its priority with it.
float ParameterRegulationHelper::GetParameterRatioByAttribute(std::uint32_t battleCode, std::uint32_t attribute) {
    return RatioOf(GetRegulationList(battleCode),
                   [=](const Rule& rule) { return rule.categoryType == kAttribute && Applies(rule, attribute); });
}

float ParameterRegulationHelper::GetParameterRatioBySpecies(std::uint32_t battlecode, std::uint32_t species) {
    constexpr std::uint32_t lastHero = 19;
    return RatioOf(GetRegulationList(battlecode), [=](const Rule& rule) {
        // Only a species is known here, so its number tells hero from beast: 19 gives 0 and 20
        // gives 1, which is matched with the target as the monster flag of a character is in
        // ValueOf.
        return (rule.categoryType == kSpecies && Applies(rule, species)) ||
               (rule.categoryType == kHeroOrBeast && Applies(rule, species > lastHero));
    });
}

}  // namespace Norwend::Helper
