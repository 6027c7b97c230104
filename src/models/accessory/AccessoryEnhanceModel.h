#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"

namespace Norwend::Models {

// An accessory that shall grow by eating others, while the player still chooses which.
class AccessoryEnhanceModel {
public:
    using Accessories = std::vector<Shared<AccessoryInventoryInfo>>;
    explicit AccessoryEnhanceModel(Shared<AccessoryInventoryInfo> baseAccessory);

    const Shared<AccessoryInventoryInfo> BaseAccessory;
    const Accessories MaterialCandidates;
    Accessories Materials;

    std::uint32_t BaseExp() const { return BaseAccessory->Exp; }
    std::uint32_t BaseLevel() const;
    std::uint32_t MaterialsExp() const;
    std::uint32_t EnhancedTotalExp() const { return BaseExp() + MaterialsExp(); }
    std::uint32_t EnhancedLevel() const;
    bool IsMaxLevel() const;  // afterwards
    float EnhancedExpProgressRate() const;

    std::uint64_t CostGold() const;
    bool HasCostGold() const;
    bool IsEnhanceableIgnoreGold() const;
    bool IsEnhanceable() const { return HasCostGold() && IsEnhanceableIgnoreGold(); }
    bool ShouldMaterialRarityWarning() const;

    // Those that begin to work on the way from one level to another.
    static AccessoryInventoryAbilityModel::List GetActivateAbilities(
        const AccessoryInventoryAbilityModel::List& abilities, std::uint32_t beforeLevel, std::uint32_t afterLevel);
};

// Two accessories that shall become one, with abilities drawn from both.
class AccessoryCompositionModel {
public:
    explicit AccessoryCompositionModel(Shared<AccessoryInventoryInfo> baseAccessory);

    const Shared<AccessoryInventoryInfo> BaseAccessory;
    const AccessoryEnhanceModel::Accessories MaterialCandidates;
    Shared<AccessoryInventoryInfo> MaterialAccessory;  // null until one is chosen

    bool IsSelectableMaterialRarity(std::int32_t materialRarity) const;
    std::uint64_t CostGold() const;
    bool HasCostGold() const;
    bool IsComposableIgnoreGold() const;
    bool IsComposable() const { return HasCostGold() && IsComposableIgnoreGold(); }

    // Whether some of the abilities that it may get are worth less than they say.
    bool ContainsOverLimitPossibility() const;
    static bool ContainsOverLimitCombination(const AccessoryInventoryAbilityModel::List& baseAccessoryAbilities,
                                             const AccessoryInventoryAbilityModel::List& materialAccessoryAbilities);
};

}  // namespace Norwend::Models
