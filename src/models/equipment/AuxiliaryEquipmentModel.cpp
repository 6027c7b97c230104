/*
 * Models the extra equipment places behind each worn piece, and what it costs to unlock them. A
 * character's equipment is turned into slot models once, on construction; from these the locked
 * places are worked out, and one unlock option is made for each cost pattern of the character. An
 * option prices its places from the tables and can send the unlock request itself. Requests leave
 * the slot models as they are, so a new state needs a new model. Places are counted from 0 as
 * indexes but from 1 as levels.
 */
#include "AuxiliaryEquipmentModel.h"

#include <algorithm>

#include "masterdata/AddCounted.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/AuxiliaryEquipmentCostData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/OwnedEquipment.h"
#include "protocol/aux_levelup_struct.h"
#include "protocol/aux_unlock_struct.h"

namespace Norwend::Models {

using Network::mission_protocol::aux_unlock_struct;
using Unlock = AuxiliaryEquipmentUnlockIndexModel;

// ---- Places

Ptr<const NorwendData::ItemData> AuxiliaryEquipmentIndexModel::ItemData() const {
    // IsEmpty is also true for a locked place, so the code is dereferenced only when it is present
    // and not 0.
    return IsEmpty() ? nullptr : Zoz::Tables().ItemTable.Find(*ItemCode);
}
std::optional<NorwendData::ArmorParam> AuxiliaryEquipmentIndexModel::AuxiliaryArmorParam() const {
    const auto item = ItemData();
    return item ? std::optional(Zoz::ItemTableHelper::GetAuxiliaryArmorParam(*item)) : std::nullopt;
}

// The limit sets how many places there are, and all start locked. The length of the received list
// tells how many are unlocked: with a limit of 5 and the codes {900, 0}, place 0 holds item 900,
// place 1 is unlocked but empty, and places 2 to 4 stay locked.
AuxiliaryEquipmentSlotModel::AuxiliaryEquipmentSlotModel(const Network::mission_protocol::equip_item_struct& equipment)
    : Indexes(IndexLimit()) {
    const auto& unlocked = equipment.aux_equipment;
    // Bounded by both sizes, so entries beyond the limit are ignored and a short list leaves the
    // rest locked.
    for (std::size_t i = 0; i < std::min(Indexes.size(), unlocked.size()); ++i)
        Indexes[i].ItemCode = unlocked[i].itemcode;
}
std::uint32_t AuxiliaryEquipmentSlotModel::IndexLimit() {
    return Zoz::GameSettingsHelper::AuxiliaryEquipmentIndexLimit();
}
// The result counts from 0, unlike the levels in an unlock option, and is nullopt once no place is
// locked.
std::optional<std::uint32_t> AuxiliaryEquipmentSlotModel::ShouldUnlockIndex() const {
    const auto locked = std::find_if(Indexes.begin(), Indexes.end(), [](const auto& index) { return index.IsLock(); });
    return locked == Indexes.end() ? std::nullopt : std::optional(static_cast<std::uint32_t>(locked - Indexes.begin()));
}
std::uint32_t AuxiliaryEquipmentSlotModel::UnlockedSlotsTotalNum() const {
    return static_cast<std::uint32_t>(
        std::count_if(Indexes.begin(), Indexes.end(), [](const auto& index) { return !index.IsLock(); }));
}

// ---- Prices

// The cost of gold among others; none is a cost of 0.
static NorwendData::ItemCountData GoldOf(const std::vector<NorwendData::ItemCountData>& prices) {
    for (const auto& price : prices)
        if (Zoz::DataUtility::IsGold(price.code))
            return price;
    constexpr std::int32_t goldToken = 10;
    // CostGold is not optional, so even a price without gold needs an item code to be built from.
    return {Zoz::DataUtility::TokenToCode(goldToken), 0};
}

// CostGold is computed by Prices, which reads the members patternCode and levelsFromUnlocked.
// Members are initialised in the order of their declaration, so CostGold must stay declared after
// those two.
AuxiliaryEquipmentUnlockIndexModel::AuxiliaryEquipmentUnlockIndexModel(std::uint32_t characterSerial,
                                                                       std::uint32_t slot, std::uint32_t patternCode,
                                                                       std::vector<std::uint32_t> levelsFromUnlocked)
    : characterSerial(characterSerial),
      slot(slot),
      patternCode(patternCode),
      levelsFromUnlocked(std::move(levelsFromUnlocked)),
      CostGold(GoldOf(Prices())) {}

// Gathers the costs of all the levels into one list, with the item code as the key for AddCounted.
// Each level is looked up separately, as the pattern may price it differently.
std::vector<NorwendData::ItemCountData> AuxiliaryEquipmentUnlockIndexModel::Prices() const {
    std::vector<NorwendData::ItemCountData> prices;
    for (const std::uint32_t level : levelsFromUnlocked) {
        const auto code = Zoz::AuxEquipmentCostPatternTableHelper::GetCostCode(patternCode, level);
        // A level without a cost code or a table row adds nothing to the price.
        const auto row =
            code ? Zoz::OrEmpty(Zoz::Tables().PartialData).AuxiliaryEquipmentCostTable.Find(*code) : nullptr;
        for (const auto& cost : Zoz::OrEmpty(row).costs)
            Zoz::AddCounted(prices, cost, &NorwendData::ItemCountData::code);
    }
    return prices;
}
// Builds the requirements anew on each call, whereas CostGold is kept and has to be refreshed
// through UpdateCosts.
Unlock::Costs AuxiliaryEquipmentUnlockIndexModel::costs() const {
    Costs costs;
    for (const auto& price : Prices())
        costs.emplace_back(price);
    return costs;
}
Unlock::Costs AuxiliaryEquipmentUnlockIndexModel::CostItems() const {
    Costs costs;
    for (const auto& price : Prices())
        if (!Zoz::DataUtility::IsGold(price.code))
            costs.emplace_back(price);
    return costs;
}

// An empty list counts as met. A pattern that asks for nothing but gold therefore passes
// IsUnlockableIgnoreGold whatever gold the player has.
static bool AreMet(const Unlock::Costs& costs) {
    return std::all_of(costs.begin(), costs.end(), [](const auto& cost) { return cost.IsAchived(); });
}
bool AuxiliaryEquipmentUnlockIndexModel::IsUnlockable() const {
    return AreMet(costs());
}
bool AuxiliaryEquipmentUnlockIndexModel::IsUnlockableIgnoreGold() const {
    return AreMet(CostItems());
}

// Sends all levels in one request, with the slot and pattern repeated in each entry. Prices are
// not compared here; IsUnlockable answers that separately.
Answer AuxiliaryEquipmentUnlockIndexModel::Request() const {
    std::vector<aux_unlock_struct> unlocks;
    for (const std::uint32_t level : levelsFromUnlocked)
        unlocks.push_back({slot, level, patternCode});
    return InventoryRequests::SendMultiUnlockAuxiliaryEquipmentIndexRequest(characterSerial, unlocks);
}

// ---- The character

AuxiliaryEquipmentModel::AuxiliaryEquipmentModel(Shared<CharacterInventoryInfo> character)
    : character(std::move(character)),
      SlotModels(this->character->Equipments.begin(), this->character->Equipments.end()) {}

// Includes endIndex, which counts from 0, and returns levels, which count from 1. If places 0 and
// 1 are unlocked and 2 to 4 locked, an endIndex of 3 gives {3, 4}. An endIndex past the last place
// is cut off by the size, but a slot out of range throws.
std::vector<std::uint32_t> AuxiliaryEquipmentModel::LockedLevels(std::uint32_t slot, std::uint32_t endIndex) const {
    const auto& indexes = SlotModels.at(slot).Indexes;
    std::vector<std::uint32_t> levels;
    for (std::uint32_t i = 0; i < indexes.size() && i <= endIndex; ++i)
        if (indexes[i].IsLock())
            levels.push_back(i + 1);
    return levels;
}
std::uint32_t AuxiliaryEquipmentModel::GetUnlockIndexCount(std::uint32_t slot, std::uint32_t endIndex) const {
    return static_cast<std::uint32_t>(LockedLevels(slot, endIndex).size());
}
std::vector<Unlock> AuxiliaryEquipmentModel::CreateUnlockIndexModels(std::uint32_t slot, std::uint32_t endIndex) const {
    std::vector<Unlock> options;
    const auto levels = LockedLevels(slot, endIndex);
    // Without this test, a range with nothing locked would still yield one option for each
    // pattern, each with no levels and no cost.
    if (!levels.empty())
        for (const std::uint32_t pattern : Zoz::OrEmpty(character->Data).auxEquipmentCostPatternCodes)
            options.emplace_back(character->Serial, slot, pattern, levels);
    return options;
}

std::optional<NorwendData::ArmorParam> AuxiliaryEquipmentModel::GetCurrentEquipmentAuxiliaryArmorParam(
    std::uint32_t slot, std::uint32_t index) const {
    // Either position out of range throws, while a locked or empty place gives nullopt.
    return SlotModels.at(slot).Indexes.at(index).AuxiliaryArmorParam();
}
AuxiliaryEquipmentModel::Equipments AuxiliaryEquipmentModel::GetSelectableEquipment(
    std::optional<std::uint8_t> slot) const {
    return OwnedEquipment::GetCharacterSelectableAuxiliaryEquipment(*character, slot);
}

AuxiliaryEquipmentModel::RequestChangeEquipmentResult AuxiliaryEquipmentModel::RequestChangeEquipment(
    std::uint32_t slot, std::uint32_t index, Ptr<const EquipmentInventoryInfo> info) const {
    // Code 0 stands for no item, the same value that marks an empty place in the slot models.
    return InventoryRequests::SendAuxiliaryEquipmentRequest(character->Serial, slot, index, info ? info->ItemCode : 0);
}

}  // namespace Norwend::Models
