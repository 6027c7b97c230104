/*
 * Works out what two ways of growing an accessory would give and cost: feeding it several
 * materials for experience, or merging it with one material of similar rarity. Each model fixes
 * its base and its list of possible materials when it is built, while the chosen materials are
 * public fields that the caller fills in. Levels, costs and checks are computed from those fields
 * on each call, so they follow the choice at once. Gold is tested apart from the other conditions,
 * so that a caller can tell which of them failed. Nothing here spends gold or alters an accessory.
 */
#include "AccessoryEnhanceModel.h"

#include "core/Sequences.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/AccessoryRarityData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/lookups/Accessories.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

using AbilityList = AccessoryInventoryAbilityModel::List;
using Accessories = AccessoryEnhanceModel::Accessories;

// The list is a snapshot of the inventory: the base itself and favorites are left out, and an
// accessory gained or marked as favorite later doesn't change it.
template <class F>
static Accessories Candidates(const AccessoryInventoryInfo& base, F isSuitable) {
    Accessories candidates;
    for (const auto& [slot, accessory] : ItemInventoryModel::Get().AccessoryInventoryDic)
        if (accessory->Serial != base.Serial && !accessory->favorite && isSuitable(*accessory))
            candidates.push_back(accessory);
    return candidates;
}
static const NorwendData::AccessoryRarityData& CostsOf(const AccessoryInventoryInfo& accessory) {
    return Zoz::OrEmpty(Zoz::Tables().PartialData->AccessoryRarityTable.Find(accessory.Rarity()));
}

// ---- Enhancement

AccessoryEnhanceModel::AccessoryEnhanceModel(Shared<AccessoryInventoryInfo> baseAccessory)
    : BaseAccessory(std::move(baseAccessory)),
      MaterialCandidates(Candidates(*BaseAccessory, [](const auto&) { return true; })) {}

// Comes from experience alone, without the maxLevel cap that EnhancedLevel applies.
std::uint32_t AccessoryEnhanceModel::BaseLevel() const {
    return AccessoryLevelHelper::GetLevel(BaseExp());
}
// Only the enhanceExp of a material's master data counts; the experience that the material has
// gathered itself adds nothing.
std::uint32_t AccessoryEnhanceModel::MaterialsExp() const {
    std::uint32_t total = 0;
    for (const auto& material : Materials)
        total += Zoz::OrEmpty(material->Data()).enhanceExp;
    return total;
}
// Experience beyond the cap is lost to the level: if the total is enough for level 12 but maxLevel
// is 10, this gives 10.
std::uint32_t AccessoryEnhanceModel::EnhancedLevel() const {
    return std::min(AccessoryLevelHelper::GetLevel(EnhancedTotalExp()), Zoz::OrEmpty(BaseAccessory->Data()).maxLevel);
}
bool AccessoryEnhanceModel::IsMaxLevel() const {
    return EnhancedLevel() >= Zoz::OrEmpty(BaseAccessory->Data()).maxLevel;
}
float AccessoryEnhanceModel::EnhancedExpProgressRate() const {
    // At the cap the bar is shown full, because the surplus experience would otherwise give the
    // progress towards a level that can't be reached.
    return IsMaxLevel() ? 1 : AccessoryLevelHelper::GetExpProgressRate(EnhancedTotalExp());
}

std::uint64_t AccessoryEnhanceModel::CostGold() const {
    // The price per material depends on the rarity of the base, not of the material: at 1000 gold,
    // three materials cost 3000. The factor is widened first so that the product is formed in 64
    // bits.
    return std::uint64_t{CostsOf(*BaseAccessory).enhanceCostGold} * Materials.size();
}
bool AccessoryEnhanceModel::HasCostGold() const {
    return ItemInventoryModel::Get().GetGoldCount() >= CostGold();
}
bool AccessoryEnhanceModel::IsEnhanceableIgnoreGold() const {
    // Asks the base for its level as it is now. This class's own IsMaxLevel looks at the level
    // after feeding, and using it here would forbid the very step that reaches the cap.
    return !BaseAccessory->IsMaxLevel() && !Materials.empty() &&
           AccessoryHelper::IsSatisfiedFacilityLevel(BaseAccessory->Rarity());
}
bool AccessoryEnhanceModel::ShouldMaterialRarityWarning() const {
    return std::any_of(Materials.begin(), Materials.end(),
                       [](const auto& material) { return AccessoryHelper::ShouldRarityWarning(material->Rarity()); });
}

// Takes the levels above beforeLevel up to and including afterLevel. With unlock levels 1, 3 and
// 6, going from 3 to 6 gives only the third ability, as the second worked already. The position in
// the list picks the unlock level, so pass the accessory's abilities in their own order with none
// left out.
AbilityList AccessoryEnhanceModel::GetActivateAbilities(const AbilityList& abilities, std::uint32_t beforeLevel,
                                                        std::uint32_t afterLevel) {
    AbilityList activated;
    for (std::size_t i = 0; i < abilities.size(); ++i) {
        const std::uint32_t level = AccessoryInventoryAbilityModel::UnlockLevel(static_cast<std::uint32_t>(i));
        if (level > beforeLevel && level <= afterLevel)
            activated.push_back(abilities[i]);
    }
    return activated;
}

// ---- Composition

AccessoryCompositionModel::AccessoryCompositionModel(Shared<AccessoryInventoryInfo> baseAccessory)
    : BaseAccessory(std::move(baseAccessory)),
      MaterialCandidates(Candidates(
          *BaseAccessory, [this](const auto& accessory) { return IsSelectableMaterialRarity(accessory.Rarity()); })) {}

// The constructor calls this while MaterialCandidates is still being built, so it may read only
// BaseAccessory, which is declared and therefore initialized before it. A base of rarity 4 takes
// materials of rarity 4 or 3, but not 5 or 2.
bool AccessoryCompositionModel::IsSelectableMaterialRarity(std::int32_t materialRarity) const {
    const std::int32_t rarity = BaseAccessory->Rarity();
    return rarity == materialRarity || rarity == materialRarity + 1;
}
std::uint64_t AccessoryCompositionModel::CostGold() const {
    return CostsOf(*BaseAccessory).compositionCostGold;
}
bool AccessoryCompositionModel::HasCostGold() const {
    return ItemInventoryModel::Get().GetGoldCount() >= CostGold();
}
bool AccessoryCompositionModel::IsComposableIgnoreGold() const {
    // MaterialAccessory can be set to something outside the candidates, so its rarity is tested
    // again; the null test must stay in front.
    return MaterialAccessory && IsSelectableMaterialRarity(MaterialAccessory->Rarity()) &&
           AccessoryHelper::IsSatisfiedFacilityLevel(BaseAccessory->Rarity());
}

bool AccessoryCompositionModel::ContainsOverLimitPossibility() const {
    return MaterialAccessory && ContainsOverLimitCombination(BaseAccessory->Abilities, MaterialAccessory->Abilities);
}
// Asks whether some choice from both lists, as large as the base's own list, exceeds a limit. With
// a limit of 10, a base with 6 of an effect and a material with 5 of it are each within it, yet a
// choice with both totals 11. Unlock levels play no part.
bool AccessoryCompositionModel::ContainsOverLimitCombination(const AbilityList& baseAccessoryAbilities,
                                                             const AbilityList& materialAccessoryAbilities) {
    AbilityList all = baseAccessoryAbilities;
    all.insert(all.end(), materialAccessoryAbilities.begin(), materialAccessoryAbilities.end());
    const auto isOverLimit = [](const AbilityList& chosen) {
        return std::any_of(chosen.begin(), chosen.end(), [&](const auto& ability) {
            return AccessoryInventoryAbilityModel::IsOverLimit(chosen, ability->EffectType());
        });
    };
    return Zoz::IEnumerableExtensions::Combination(all, baseAccessoryAbilities.size(), false, isOverLimit);
}

}  // namespace Norwend::Models
