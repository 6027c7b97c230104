/*
 * Decides what the player's filters hide. A number from the tables is first turned into the
 * filters' own numbering, and IsHidden then looks up its bit in the mask. Functions named
 * IsFiltering with a value to judge answer true when it is to be hidden, while IsFiltering of a
 * record tells whether any condition is set. Accessories pass through all of their conditions in
 * FilterAccessoryAbility; conditions of different kinds must all hold, while within one kind a
 * single match is enough.
 */
#include "InventoryFilterModel.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/GENDER.h"
#include "masterdata/TextOf.h"
#include "models/equipment/EquipmentFilterModel.h"
#include "models/synthesis/SynthesisModel.h"

namespace Norwend::Models {

using Filters = InventoryFilterModel;

InventoryFilterModel::InventoryFilterModel() {
    // The tables can be replaced while the model lives, and the material filter has to start
    // afresh when they are.
    Zoz::DatabaseAsset::OnDatabaseUpdated().Add(this, &InventoryFilterModel::OnDatabaseUpdated);
}

Ptr<IFilter> InventoryFilterModel::GetFilterByType(FilterType inventoryTab) {
    switch (inventoryTab) {
        case FilterType::NorwendParts:
            return &Parts;
        case FilterType::Equipment:
            return &Equipment;
        case FilterType::Materials:
            return &Material;
        case FilterType::Anima:
            return &Anima;
        case FilterType::Accessory:
            return &Accessory;
        case FilterType::PremiumShop:
            return &PremiumShop;
        case FilterType::EquipmentShop:
            return &EquipmentShop;
        case FilterType::VotingItemShop:
            return &VotingItemShop;
        case FilterType::Synthesis:
            // This record belongs to the synthesis model; the others are members of this one.
            return &SynthesisModel::Get().Filter;
        default:
            // Card ends here too, although IsFilterTargetType accepts its number, so callers must
            // be ready for null.
            return nullptr;
    }
}
bool InventoryFilterModel::IsFilterTargetType(std::uint32_t filterType) {
    // The number comes in raw, so it is checked before anyone casts it: 0 is None, and Synthesis
    // has to stay the last kind.
    return filterType >= 1 && filterType <= static_cast<std::uint32_t>(FilterType::Synthesis);
}

// ---- The records

void InventoryFilterModel::CharacterFilter::Release(std::int32_t& mask, int value) {
    // Value v owns bit v - 1: releasing Wind (3) clears bit 2 and turns 0b111 into 0b011. The
    // lower limit keeps value 0 from shifting by a negative number.
    mask &= ~(1 << std::max(value - 1, 0));
    IsChange = true;
}
void InventoryFilterModel::CharacterFilter::SetConditions(const CharacterConditions& conditions) {
    // The cast assigns the conditions alone; the icon display, the "all" switches and the saved
    // copy keep their values.
    static_cast<CharacterConditions&>(*this) = conditions;
    IsChange = true;
}
void InventoryFilterModel::CharacterFilter::ClearFilter() {
    IconDisp = eIconDisp::Attribute;
    ClearFilterOnly();
}
void InventoryFilterModel::CharacterFilter::QuickSaveAll() {
    savedIconDisp_ = IconDisp;
    QuickSaveFilter();
}
void InventoryFilterModel::CharacterFilter::LoadQuickSaved() {
    IconDisp = savedIconDisp_;
    LoadQuickSavedFilter();
}

Shared<IFilter> InventoryFilterModel::CardFilter::Duplicate() const {
    auto copy = std::make_shared<CardFilter>(*this);
    copy->NameFilter.clear();
    return copy;
}

bool InventoryFilterModel::AccessoryFilter::IsFiltering() const {
    // The ranges are left out because they count only when ParameterFilter picks one of them.
    return MarkFilter || !EquipmentFilter.empty() || !EffectTypeFilter.empty() || ParameterFilter || RarityFilter;
}
bool Filters::AccessoryFilter::operator==(const AccessoryFilter& other) const {
    return MarkFilter == other.MarkFilter && EquipmentFilter == other.EquipmentFilter &&
           RarityFilter == other.RarityFilter && ParameterFilter == other.ParameterFilter &&
           ParameterNumFilters == other.ParameterNumFilters &&
           std::is_permutation(EffectTypeFilter.begin(), EffectTypeFilter.end(), other.EffectTypeFilter.begin(),
                               other.EffectTypeFilter.end());
}

bool InventoryFilterModel::LibraryEquipmentFilter::IsFilteringLibData(const NorwendData::ItemData& item,
                                                                      LibraryDataStatus status) const {
    // The two helpers answer in opposite senses: the first is true for what passes, the second for
    // what is hidden.
    return EquipmentFilterModel::FilterLibraryDatas(item, BaseEquipmentFilter) &&
           !EquipmentFilterModel::IsFilteringAcquisitionType(AcquisitionFilter, status);
}

// What has no value (0) lies behind the last bit, which no button sets.
static bool IsHidden(std::int32_t flag, std::int32_t value) {
    // For mask 0b101, values 1 and 3 stay and 2 is hidden. Value 0 gives -1 & 31 = 31, the top
    // bit, so it is hidden as soon as any condition is set. The cast to unsigned keeps the shift
    // from dragging in the sign.
    return flag && !(static_cast<std::uint32_t>(flag) >> ((value - 1) & 31) & 1);
}

// ---- Characters

Filters::eAttributeFilter InventoryFilterModel::ConvertEnumAttribute(std::int32_t attribute) {
    // The index is the tables' number, the entry the filters' own: 3 in the tables is Fire, which
    // is 1 here and so bit 0. Unknown numbers become AttributeNone.
    static constexpr eAttributeFilter values[] = {AttributeNone, Ground, Water, Fire, Wind, Light, Dark, Origin};
    return attribute >= 0 && attribute < std::ssize(values) ? values[attribute] : AttributeNone;
}
Filters::eRaceFilter InventoryFilterModel::ConvertEnumRace(std::int32_t race) {
    static constexpr eRaceFilter values[] = {RaceNone, Human, Elf, Dwarf, Ork, Lizard, Gassy, Ancient, Wajin};
    constexpr std::int32_t firstBeast = 20;
    // All numbers from 20 up are one race to the filter. Those from 9 to 19 fall through to
    // RaceNone.
    if (race >= firstBeast)
        return Beast;
    return race >= 0 && race < std::ssize(values) ? values[race] : RaceNone;
}
Filters::eRoleFilter InventoryFilterModel::ConvertEnumRole(std::uint32_t role) {
    // The tables count roles from 0, so 0 is Attacker and not a missing role; only numbers past
    // the end give RoleNone.
    static constexpr eRoleFilter values[] = {Attacker, MKnight, Shooter, Magic, Tank, Healer, Buffer, Jammer, Trick};
    return role < std::size(values) ? values[role] : RoleNone;
}
std::int32_t InventoryFilterModel::ConvertEnumGender(std::int32_t gender) {
    using enum NorwendData::GENDER;
    // Here 0 is a real result, given for whatever is neither unknown nor female, so these numbers
    // do not follow the scheme of the other conversions.
    if (gender == static_cast<std::int32_t>(UNKNOWN))
        return 2;
    return gender == static_cast<std::int32_t>(FEMALE) ? 1 : 0;
}

bool InventoryFilterModel::IsFilteringAttribute(std::int32_t flag, std::int32_t attribute) {
    return IsHidden(flag, ConvertEnumAttribute(attribute));
}
bool InventoryFilterModel::IsFilteringRace(std::int32_t flag, std::int32_t race) {
    return IsHidden(flag, ConvertEnumRace(race));
}
bool InventoryFilterModel::IsFilteringRole(std::int32_t flag, std::uint32_t role) {
    return IsHidden(flag, ConvertEnumRole(role));
}
bool InventoryFilterModel::IsFilteringRarity(std::int32_t flag, std::int32_t rarity) {
    return IsHidden(flag, rarity);
}
bool InventoryFilterModel::IsFilteringPartsCategory(std::int32_t flag, std::int32_t category) {
    constexpr std::int32_t lastCategory = 5;
    // Categories outside 1 to 5 are treated as having no value, so any chosen category hides them.
    return IsHidden(flag, category >= 1 && category <= lastCategory ? category : 0);
}

// ---- Accessories

bool InventoryFilterModel::IsFilteringAccessoryMark(std::int32_t filter, std::uint32_t sourceMark) {
    constexpr std::uint32_t marks = 0b111111;
    if (!filter)
        return false;
    // Bit 0 of the filter stands for accessories without a mark, which have no bit of their own to
    // compare.
    if (!sourceMark)
        return !(filter & 1);
    // The marks of an accessory are a mask themselves, starting at bit 0, while the filter has
    // them one bit higher. Filter 0b100 becomes 0b10 and lets through every accessory whose marks
    // include 0b10.
    return !(static_cast<std::uint32_t>(filter) >> 1 & sourceMark & marks);
}
bool InventoryFilterModel::IsFilteringEquipment(const std::string& filter, bool isEquiped, const std::string& haveStr,
                                                const std::string& houseStr) {
    if (filter == haveStr)
        return !isEquiped;
    // Any text other than these two, the empty one included, hides nothing.
    return filter == houseStr && isEquiped;
}
bool InventoryFilterModel::IsFilteringAbilityType(const std::vector<std::int32_t>& filter,
                                                  const AccessoryInventoryAbilityModel::List& abilityies) {
    // One ability of a chosen type is enough to stay; an accessory without abilities is hidden
    // once a type is chosen.
    return !filter.empty() && std::none_of(abilityies.begin(), abilityies.end(), [&](const auto& ability) {
        return Contains(filter, static_cast<std::int32_t>(ability->EffectType()));
    });
}
bool InventoryFilterModel::IsFilteringAccessoryParameter(std::int32_t flag, const std::array<float, 4>& parameters,
                                                         const AccessoryInventoryAbilityModel::List& abilityies) {
    return flag && std::none_of(abilityies.begin(), abilityies.end(), [&](const auto& ability) {
               const std::uint32_t kind = Zoz::OrEmpty(ability->Data()).filterParameter;  // 1 a value, 2 a rate
               // Other kinds must drop out here, before they are used to shift the mask and to
               // index the ranges.
               if (kind < 1 || kind > 2 || !(flag >> (kind - 1) & 1))
                   return false;
               // Abilities of the same type are judged by their sum: with 30 and 40 and a range of
               // 50 to 100, the accessory stays because of 70, though neither would do alone.
               float sum = 0;
               for (const auto& other : abilityies)
                   if (other->EffectType() == ability->EffectType())
                       sum += other->EffectValue;
               // Kind 1 reads entries 0 and 1, kind 2 entries 2 and 3; both ends belong to the
               // range.
               return parameters[2 * kind - 2] <= sum && sum <= parameters[2 * kind - 1];
           });
}

std::vector<Shared<AccessoryInventoryInfo>> InventoryFilterModel::FilterAccessoryAbility(
    const AccessoryFilter& filter, const std::vector<Shared<AccessoryInventoryInfo>>& source) {
    // The player's choice is stored as the text shown, so it is compared with the same texts. They
    // are looked up once, not for each accessory.
    const std::string have = Zoz::TextOf("DIC_ACCESSORIES_FILTER_EQUIP_HAVE");
    const std::string house = Zoz::TextOf("DIC_ACCESSORIES_FILTER_EQUIP_HOUSE");
    std::vector<Shared<AccessoryInventoryInfo>> passing;
    for (const auto& accessory : source)
        if (!IsFilteringRarity(filter.RarityFilter, accessory->Rarity()) &&
            !IsFilteringAccessoryMark(filter.MarkFilter, accessory->mark) &&
            !IsFilteringAbilityType(filter.EffectTypeFilter, accessory->Abilities) &&
            !IsFilteringAccessoryParameter(filter.ParameterFilter, filter.ParameterNumFilters, accessory->Abilities) &&
            !IsFilteringEquipment(filter.EquipmentFilter, accessory->IsEquiped(), have, house))
            passing.push_back(accessory);
    return passing;
}

}  // namespace Norwend::Models
