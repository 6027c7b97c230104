#pragma once
#include <string>

#include "engine/Callback.h"
#include "masterdata/Rows.h"

namespace Norwend::Models {

// One ability of an owned accessory. It works from a level of the accessory on; how much of it counts depends on the
// other abilities that work together with it, which its owner knows.
class AccessoryInventoryAbilityModel {
public:
    using OverLimitPredicator = Func<bool, const AccessoryInventoryAbilityModel&>;
    using AvailableEffectValueCalculator = Func<float, const AccessoryInventoryAbilityModel&>;

    AccessoryInventoryAbilityModel(std::uint32_t code, float effectValue, std::uint32_t index,
                                   std::uint32_t accessoryLevel, OverLimitPredicator overLimitPredicate,
                                   AvailableEffectValueCalculator availableEffectValueCalculator);

    const std::uint32_t Code;
    const float EffectValue;    // as rolled
    const std::uint32_t Index;  // among the abilities of the accessory

    Ptr<const NorwendData::AccessoryAbilityData> Data() const;
    std::uint32_t EffectType() const;
    std::uint32_t UnlockLevel() const { return UnlockLevel(Index); }
    bool IsUnlocked() const { return accessoryLevel_ >= UnlockLevel(); }
    bool IsEmphasisAbility() const;
    bool IsEmphasisValue() const;
    float AvailableEffectValue() const { return availableEffectValueCalculator_(*this); }
    bool IsOverLimit() const { return overLimitPredicate_(*this); }
    // With a percent sign where the effect is a rate.
    std::string AddSuffixValueLabel(const std::string& value) const;

    // The level of an accessory at which its ability at a position begins to work: never, where the table has none.
    static std::uint32_t UnlockLevel(std::uint32_t index);
    // The same ability may be in several lists, and its place in them counts: they hold it, not its copy.
    using List = std::vector<Shared<const AccessoryInventoryAbilityModel>>;
    static bool IsOverLimit(const List& abilities, std::uint32_t targetEffectType);

private:
    std::uint32_t accessoryLevel_;
    OverLimitPredicator overLimitPredicate_;
    AvailableEffectValueCalculator availableEffectValueCalculator_;
};

// What all abilities with one effect give together.
struct AccessoryAbilityTotalEffectModel {
    std::uint32_t Type = 0;  // enum_effecttype
    float Value = 0;

    std::string AbilityName() const;
    float LimitValue() const;
    bool IsOverLimit() const { return Value > LimitValue(); }
};

struct AccessoryAbilityTotalEffectCalculationModel {
    // One for every effect that accessories can have.
    static std::vector<AccessoryAbilityTotalEffectModel> GetAbilityTotalEffectModels(
        const AccessoryInventoryAbilityModel::List& abilities);
    // What is left of the limit after the abilities in front of this one, each with its full value.
    static float GetAvailableEffectValue(const AccessoryInventoryAbilityModel::List& populationAbilities,
                                         const AccessoryInventoryAbilityModel& targetAbility);
};

}  // namespace Norwend::Models
