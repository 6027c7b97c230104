/*
 * Decides whether a character passes the player's filter. IsFilteringCharacter checks the plain
 * properties from the master data first, then the wishes that need a search: conditions caused,
 * conditions resisted, passive effects and details of skills. For these the Get methods gather
 * effect types or skill codes, either from the present state of the character or, with isAll, from
 * everything the tables list for its base code. One match is enough within a wish, but every wish
 * that is set must be met. No results are kept between calls.
 */
#include "CharacterFiltering.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConditionPatternData.h"
#include "masterdata/ConditionResistDisplayData.h"
#include "masterdata/ConditionResistanceData.h"
#include "masterdata/ConditionSkillData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/GENDER.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Models {

using namespace Zoz;
using Filter = CharacterFiltering::Filter;
using EffectTypes = CharacterFiltering::EffectTypes;
using SkillCodes = CharacterFiltering::SkillCodes;

namespace {

// The first occurrence keeps its place, so results stay in the order in which they were found.
template <class T>
void AddOnce(std::vector<T>& values, T value) {
    if (!Contains(values, value))
        values.push_back(value);
}
bool ShareAny(const EffectTypes& a, const EffectTypes& b) {
    return std::any_of(a.begin(), a.end(), [&](std::uint32_t type) { return Contains(b, type); });
}
std::uint64_t BaseCodeOf(const CharacterInventoryInfo& character) {
    return OrEmpty(character.Data).baseCharacterCode;
}

// The slot holds an item code, which is looked up only among the items that this base character
// can equip. A slot beyond the end of EquipmentIds counts as code 0. Callers must expect null,
// which means that no equippable item has the code.
Ptr<const NorwendData::ItemData> WornItem(const CharacterInventoryInfo& character, std::size_t slot) {
    const std::uint64_t code = slot < character.EquipmentIds.size() ? character.EquipmentIds[slot] : 0;
    for (const auto& item : ItemTableHelper::GetCharacterEquippableItems(BaseCodeOf(character)))
        if (item->code == code)
            return item;
    return nullptr;
}

}  // namespace

bool CharacterFiltering::IsFilteringCharacter(const CharacterInventoryInfo& character, const Filter& filter) {
    using Masks = InventoryFilterModel;
    const auto& data = OrEmpty(character.Data);
    constexpr std::int32_t undecided = static_cast<std::int32_t>(NorwendData::GENDER::UNDECIDED);
    const auto gender = static_cast<std::int32_t>(data.gender);
    // A true from one of these mask tests shuts the character out, the reverse of what this method
    // returns. An undecided gender fails as soon as any gender is chosen. Otherwise the converted
    // gender is a bit number: a filter of 2 lets through only a gender that converts to 1, since 2
    // >> 1 & 1 is 1.
    if (Masks::IsFilteringAttribute(filter.AttributeFilter, data.attribute) ||
        Masks::IsFilteringRole(filter.RoleFilter, data.roll) ||
        Masks::IsFilteringRace(filter.RaceFilter, data.species) ||
        Masks::IsFilteringRarity(filter.RarityFilter, data.rarity) ||
        (filter.GenderFilter &&
         (gender == undecided || !(filter.GenderFilter >> Masks::ConvertEnumGender(gender) & 1))))
        return false;
    // The leader skill is compared as a whole code, not as a mask, so only one can be chosen at a
    // time; 0 means no choice.
    if (filter.LeaderSkillFilter &&
        OrEmpty(data.skill).leaderSkillCode != static_cast<std::uint32_t>(filter.LeaderSkillFilter))
        return false;
    // An empty wish is met without calling typesOf, which spares the table lookups. Otherwise one
    // shared type is enough: wanted {3, 7} is met by a character with {7, 9}.
    const auto passes = [&](const EffectTypes& wanted, bool isAll, auto typesOf) {
        return wanted.empty() || ShareAny(typesOf(isAll, character), wanted);
    };
    // The chain stops at the first unmet wish, so the skills and their actions are looked up last,
    // and only if some detail is chosen.
    return passes(filter.AbnormalConditionAttackFilter, filter.IsAllAbnormalConditionAttackFilter,
                  GetAbnormalConditionSkillEffectTypes) &&
           passes(filter.AbnormalConditionResistanceFilter, filter.IsAllAbnormalConditionResistanceFilter,
                  GetAbnormalConditionrResistanceEffectTypes) &&
           passes(filter.PassiveSkillFilter, filter.IsAllPassiveSkillFilter, GetPassiveSkillEffectType) &&
           (!filter.HasSkillDetails() || IsSkillDetailFiltering(filter, character));
}
bool CharacterFiltering::IsExistFilteringCharacter(Ptr<const Filter> filter) {
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // Without a filter the answer is true even if the player owns nobody; with one, an empty
    // inventory gives false.
    return !filter || std::any_of(owned.begin(), owned.end(),
                                  [&](const auto& entry) { return IsFilteringCharacter(*entry.second, *filter); });
}

// ---- Conditions

EffectTypes CharacterFiltering::GetAbnormalConditionSkillEffectTypes(bool isAll,
                                                                     const CharacterInventoryInfo& character) {
    // What is worn matters only for the present state, where slot 0 is the main item and slot 1
    // the sub item.
    return isAll ? AbnormalConditionTableHelper::GetAllSkillEffectTypeList(BaseCodeOf(character))
                 : AbnormalConditionTableHelper::GetSkillEffectTypeList(character.Data, WornItem(character, 0),
                                                                        WornItem(character, 1));
}

EffectTypes CharacterFiltering::GetAbnormalConditionrResistanceEffectTypes(bool isAll,
                                                                           const CharacterInventoryInfo& character) {
    EffectTypes types;
    const auto own = isAll ? AbnormalConditionTableHelper::GetAllResistanceEffectTypeList(BaseCodeOf(character))
                           : AbnormalConditionTableHelper::GetResistanceEffectTypeList(OrEmpty(character.Data));
    // The character's own resistances come first, then those of its costumes; a type given by both
    // is listed once.
    for (const auto& resisted : {own, GetPossenssionCostumeEffectType(isAll, character)})
        for (const std::uint32_t type : resisted)
            AddOnce(types, type);
    return types;
}

EffectTypes CharacterFiltering::GetPossenssionCostumeEffectType(bool isAll, const CharacterInventoryInfo& character) {
    auto costumes = CostumeTableHelper::GetDataListFromBaseCode(BaseCodeOf(character));
    // With isAll the costumes that the player lacks stay in the list. Otherwise ownership is
    // looked up by the costume's flag index and bit count, not by its code.
    if (!isAll)
        std::erase_if(costumes, [](const auto& costume) {
            return !ItemInventoryModel::Get().IsPossenssion(Network::mission_protocol::enum_item_code_token::costume,
                                                            costume->flagIndex, costume->flagBitCount);
        });
    return GetCostumeEffectType(costumes);
}

// A registered value decides alone, even when it is 0, and the scale is then not looked at.
// Without one, a scale below 1 counts as resistance; a type found in neither dictionary falls back
// to 1 and is not resisted.
static bool Resists(const NorwendData::ConditionPatternData& pattern, std::uint32_t type) {
    return pattern.registValueDic.Contains(type) ? pattern.registValueDic.Find(type) != 0
                                                 : pattern.scaleValueDic.Find(type, 1) < 1;
}
// Checks each costume's pattern against the display rows, then translates the condition type found
// there into the effect type that is compared with the filter.
EffectTypes CharacterFiltering::GetCostumeEffectType(const Rows<NorwendData::CostumeTableData>& costumes) {
    EffectTypes types;
    const auto& tables = OrEmpty(Tables().PartialData);
    for (const auto& costume : costumes) {
        const auto pattern = ConditionPatternTableHelper::GetConditionPatternData(costume->conditionPatternCode);
        for (const auto& shown : AllRows(tables.ConditionResistDisplayTable)) {
            // The category is a set of bits: 3 contains the bit 2 and is kept, 1 is skipped. The
            // null test must stand before Resists, which gets the pattern dereferenced.
            if (!pattern || !(shown->displayCategory & AbnormalConditionResistanceEffectTypeBit) ||
                !Resists(*pattern, shown->effectType) || !shown->effectType)
                continue;
            // A condition type without a row in this table adds nothing.
            if (const auto row =
                    FirstRow(tables.ConditionResistanceTable,
                             &NorwendData::ConditionResistanceData::conditionEffectType, shown->effectType))
                AddOnce(types, row->effectType);
        }
    }
    return types;
}

// Duplicates may stay in the result, because ShareAny only looks for a match. Without isAll, a
// character that has no skill set gives an empty list.
EffectTypes CharacterFiltering::GetPassiveSkillEffectType(bool isAll, const CharacterInventoryInfo& character) {
    EffectTypes types;
    if (isAll) {
        const auto skills = AbnormalConditionTableHelper::GetAbnormalConditionSkillData(BaseCodeOf(character));
        for (const auto& skill : OrEmpty(skills).acquisitionPassiveSkillList)
            types.push_back(skill.effectType);
    } else if (character.Skill) {
        for (const std::uint32_t code : character.Skill->passiveSkillCodeList)
            for (const std::uint32_t type : OrEmpty(PassiveSkillTableHelper::GetPassiveSkillData(code)).effectTypeList)
                types.push_back(type);
    }
    return types;
}

// ---- Details of skills

static void AddCounterSkill(SkillCodes& codes, const NorwendData::PassiveSkillData& skill) {
    // For a counter skill the effect value is itself the code of another skill. Values below 1 are
    // stopped here, before the conversion to an unsigned code.
    if (PassiveSkillTableHelper::IsCounterSkill(skill.effectType) && skill.effectValue >= 1)
        AddOnce(codes, static_cast<std::uint64_t>(skill.effectValue));
}

// Worn items replace skills here: the main item's active skill takes the place of the character's
// own, and the sub item's normal skill that of the default one. Counter skills are added to these.
SkillCodes CharacterFiltering::GetCurrentCharacterSkillActionCodes(const CharacterInventoryInfo& character) {
    SkillCodes codes;
    const CharacterInventoryInfo::SkillSet none;
    const auto& skills = character.Skill ? *character.Skill : none;
    const auto mainItem = WornItem(character, 0), subItem = WornItem(character, 1);
    const auto active = std::find_if(skills.activeSkillCodeList.begin(), skills.activeSkillCodeList.end(),
                                     [](std::uint64_t code) { return code != 0; });
    const std::uint64_t ownActive = active == skills.activeSkillCodeList.end() ? 0 : *active;
    // Dereferencing mainItem is fine in this branch, since a null item yields 0 through OrEmpty
    // and takes the other one. With no active skill at all a 0 is stored.
    codes.push_back(OrEmpty(mainItem).equipActiveSkillId ? mainItem->equipActiveSkillId : ownActive);
    AddOnce(codes, OrEmpty(subItem).equipNormalSkillId ? subItem->equipNormalSkillId : skills.defaultSkillCode);
    for (const std::uint32_t code : skills.passiveSkillCodeList)
        if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(code))
            AddCounterSkill(codes, *skill);
    return codes;
}

// Here the skills of items are added to the character's own instead of replacing them, since any
// equippable item might be worn. An unknown base code gives an empty list.
SkillCodes CharacterFiltering::GetAllCharacterSkillActionCodes(std::uint64_t baseCharacterCode) {
    SkillCodes codes;
    const auto character = CharacterTableHelper::GetBaseCharacterData(baseCharacterCode);
    if (!character)
        return codes;
    const auto& initial = OrEmpty(character->skill);
    AddOnce(codes, initial.defaultSkillCode);
    for (const std::uint64_t code : initial.activeSkillCodeList)
        AddOnce(codes, code);
    const auto skills = AbnormalConditionTableHelper::GetAbnormalConditionSkillData(baseCharacterCode);
    for (const auto& skill : OrEmpty(skills).acquisitionPassiveSkillList)
        AddCounterSkill(codes, skill);
    for (const auto& item : ItemTableHelper::GetCharacterEquippableItems(baseCharacterCode))
        for (const std::uint64_t code : {item->equipNormalSkillId, item->equipActiveSkillId})
            if (code)
                AddOnce(codes, code);
    return codes;
}

namespace {

using Actions = Rows<NorwendData::SkillActionData>;
using Test = bool (*)(std::int32_t mask, const NorwendData::SkillData& skill, const Actions& actions);

// Only the low five bits of the number count, so 33 is read as bit 1. With mask 5, bits 0 and 2
// are set and bit 1 is not.
bool HasBit(std::int32_t mask, std::uint32_t bit) {
    constexpr std::uint32_t sign = 31;  // it never counts
    return (bit & 31) != sign && mask >> (bit & 31) & 1;
}

// A non-zero rangeTypeText takes precedence and counts from 1, so 3 tests bit 2; rangeType counts
// from 0 and is used as it is.
bool IsOfRange(std::int32_t mask, const NorwendData::SkillData& skill, const Actions&) {
    return HasBit(mask, skill.rangeTypeText ? skill.rangeTypeText - 1 : skill.rangeType);
}
// Bit 0 of the mask stands for a single hit and bit 1 for several. A non-zero hitTypeText
// overrules the actions, yet a skill without actions matches neither.
bool IsOfHitType(std::int32_t mask, const NorwendData::SkillData& skill, const Actions& actions) {
    const bool isMultiple =
        skill.hitTypeText ? skill.hitTypeText != 1
                          : std::any_of(actions.begin(), actions.end(), [](const auto& a) { return a->hitType == 1; });
    return !actions.empty() && HasBit(mask, isMultiple);
}
bool IsOfDamageType(std::int32_t mask, const NorwendData::SkillData&, const Actions& actions) {
    return std::any_of(actions.begin(), actions.end(), [=](const auto& a) { return HasBit(mask, a->damageType); });
}
// The first chosen attribute counts alone.
bool IsOfHitAttribute(std::int32_t mask, const NorwendData::SkillData&, const Actions& actions) {
    using Action = NorwendData::SkillActionData;
    // The place in this array is the bit number in the mask, so the order must not change. Mask 6
    // has bits 1 and 2, hence only hitBlow is tested; mask 8 reaches the end and gives false.
    constexpr std::uint32_t Action::*attributes[] = {&Action::hitSlash, &Action::hitBlow, &Action::hitStab};
    for (std::uint32_t i = 0; i < std::size(attributes); ++i)
        if (HasBit(mask, i))
            return std::any_of(actions.begin(), actions.end(),
                               [&](const auto& action) { return (*action).*attributes[i] == 1; });
    return false;
}

// Ties a mask of the filter to the test that reads it, so a further detail needs only another row
// in kDetails.
struct Detail {
    std::int32_t Filter::*mask;
    Test test;
};
constexpr Detail kDetails[] = {{&Filter::RangeTypeFilter, IsOfRange},
                               {&Filter::SkillHitTypeFilter, IsOfHitType},
                               {&Filter::DamageTypeFilter, IsOfDamageType},
                               {&Filter::HitAttributeTypeFilter, IsOfHitAttribute}};

}  // namespace

// The details are alternatives: with a range and a kind of damage chosen, a skill that matches the
// range alone is enough. A mask of 0 is skipped and so cannot match.
bool CharacterFiltering::IsSkillDetailFiltering(const Filter& filter, const CharacterInventoryInfo& character) {
    const SkillCodes codes = filter.IsAllSkillDetailFilter ? GetAllCharacterSkillActionCodes(BaseCodeOf(character))
                                                           : GetCurrentCharacterSkillActionCodes(character);
    for (const std::uint64_t code : codes) {
        // Codes that lead to no skill are passed over, so the lists may hold such entries.
        const auto skill = SkillTableHelper::GetSkillData(code);
        if (!skill)
            continue;
        const Actions actions = SkillActionTableHelper::GetAllSkillActionData(skill);
        for (const auto& [mask, test] : kDetails)
            if (filter.*mask && test(filter.*mask, *skill, actions))
                return true;
    }
    return false;
}

}  // namespace Norwend::Models
