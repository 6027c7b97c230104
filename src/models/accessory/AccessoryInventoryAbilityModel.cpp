/*
 * Describes single abilities of an accessory through their master data, and adds up abilities of
 * one effect against the limit for that effect. An ability doesn't know its neighbours: whether it
 * is over the limit and how much of it counts are asked through two callbacks given by its owner,
 * which usually end in the static functions here. These work on whatever list they get, so the
 * owner decides which abilities count together.
 */
#include "AccessoryInventoryAbilityModel.h"

#include <algorithm>
#include <limits>

#include "engine/TextFormat.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Accessories.h"
#include "protocol/enum_effecttype.h"

namespace Norwend::Models {

using Ability = AccessoryInventoryAbilityModel;
using Effect = Network::mission_protocol::enum_effecttype;

// The level is copied in, so an ability doesn't notice when its accessory's experience changes
// afterwards; it has to be built anew.
AccessoryInventoryAbilityModel::AccessoryInventoryAbilityModel(
    std::uint32_t code, float effectValue, std::uint32_t index, std::uint32_t accessoryLevel,
    OverLimitPredicator overLimitPredicate, AvailableEffectValueCalculator availableEffectValueCalculator)
    : Code(code),
      EffectValue(effectValue),
      Index(index),
      accessoryLevel_(accessoryLevel),
      overLimitPredicate_(std::move(overLimitPredicate)),
      availableEffectValueCalculator_(std::move(availableEffectValueCalculator)) {}

Ptr<const NorwendData::AccessoryAbilityData> AccessoryInventoryAbilityModel::Data() const {
    return Zoz::OrEmpty(Zoz::Tables().PartialData).AccessoryAbilityTable.Find(Code);
}
std::uint32_t AccessoryInventoryAbilityModel::EffectType() const {
    return Zoz::OrEmpty(Data()).effectType;
}
std::uint32_t AccessoryInventoryAbilityModel::UnlockLevel(std::uint32_t index) {
    return Zoz::OrEmpty(Zoz::Tables().PartialData)
        .AccessorySlotUnlockTable.Get(index, std::numeric_limits<std::uint32_t>::max());
}
bool AccessoryInventoryAbilityModel::IsEmphasisAbility() const {
    return Zoz::OrEmpty(Data()).isEmphasis;
}
// A value exactly at the minimum is emphasized too.
bool AccessoryInventoryAbilityModel::IsEmphasisValue() const {
    return Zoz::OrEmpty(Data()).emphasisValueMin <= static_cast<double>(EffectValue);
}

// Both ends of each range belong to it. The resistances lie between two marker values, which the
// +1 and -1 leave out.
static bool IsRate(std::uint32_t effectType) {
    static constexpr std::pair<std::int32_t, std::int32_t> kRates[] = {
        {Effect::rate_hp, Effect::rate_summon_boost_all},
        {Effect::enhance_attribute_attack_none, Effect::enhance_attribute_attack_magic},
        {Effect::enhance_attribute_defense_none, Effect::enhance_attribute_defense_magic},
        {Effect::condition_regist + 1, Effect::condition_regist_end - 1}};
    const auto type = static_cast<std::int32_t>(effectType);
    return std::any_of(std::begin(kRates), std::end(kRates),
                       [=](const auto& rates) { return type >= rates.first && type <= rates.second; });
}
std::string AccessoryInventoryAbilityModel::AddSuffixValueLabel(const std::string& value) const {
    return IsRate(EffectType()) ? FormatText(Zoz::TextOf("DIC_CMN_FORMAT_PERCENTAGE"), value) : value;
}

// Sums the full rolled values, locked abilities included, so callers that care pass a list of
// unlocked ones. A total equal to the limit isn't over it.
bool AccessoryInventoryAbilityModel::IsOverLimit(const List& abilities, std::uint32_t targetEffectType) {
    float total = 0;
    for (const auto& ability : abilities)
        if (ability->EffectType() == targetEffectType)
            total += ability->EffectValue;
    return AccessoryAbilityTotalEffectModel{targetEffectType, total}.IsOverLimit();
}

// ---- Totals

std::string AccessoryAbilityTotalEffectModel::AbilityName() const {
    return Zoz::AccessoryAbilityTableHelper::GetAbilityName(Type);
}
float AccessoryAbilityTotalEffectModel::LimitValue() const {
    return AccessoryAbilityLimitTableHelper::GetLimitValue(Type);
}

// The result follows the order of the available effect types and keeps those with a total of 0; an
// ability whose effect isn't among them is dropped. Totals aren't cut to the limit.
std::vector<AccessoryAbilityTotalEffectModel> AccessoryAbilityTotalEffectCalculationModel::GetAbilityTotalEffectModels(
    const Ability::List& abilities) {
    std::vector<AccessoryAbilityTotalEffectModel> totals;
    for (const std::uint32_t type : Zoz::AccessoryAbilityTableHelper::GetAvailableEffectTypes()) {
        // This reference holds only until the next emplace_back, which may move the elements.
        auto& total = totals.emplace_back(AccessoryAbilityTotalEffectModel{type});
        for (const auto& ability : abilities)
            if (ability->EffectType() == type)
                total.Value += ability->EffectValue;
    }
    return totals;
}

// Abilities use up the limit in list order. With a limit of 10 and values 6, 3 and 4 of one
// effect, they count 6, 3 and 1, and a fourth would count 0.
float AccessoryAbilityTotalEffectCalculationModel::GetAvailableEffectValue(const Ability::List& populationAbilities,
                                                                           const Ability& targetAbility) {
    if (!targetAbility.IsUnlocked())
        return 0;
    const std::uint32_t type = targetAbility.EffectType();
    float used = 0;
    for (const auto& ability : populationAbilities) {
        // The target is found by address, so the list must hold this very object. An equal copy
        // wouldn't stop the loop, and its own value would be counted as used.
        if (ability.get() == &targetAbility)
            break;
        // Entries may be null here, unlike in the sums above.
        if (ability && ability->EffectType() == type)
            used += ability->EffectValue;
    }
    const float limit = AccessoryAbilityLimitTableHelper::GetLimitValue(type);
    // The limit is tested first because std::clamp requires its upper bound not to be below the
    // lower one, and limit - used could be negative. A negative effect value counts as 0.
    return used >= limit ? 0 : std::clamp(targetAbility.EffectValue, 0.0f, limit - used);
}

}  // namespace Norwend::Models
