/*
 * Builds the tree of slots of an equipment board from table rows and the saved bits, and adds up
 * what the open slots give. The constructor places the root, then the base board, then the extra
 * board, and last computes the totals. Later openings change the slots and totals but not the
 * saved bits, so the two can differ until a new board is made. The search for available slots
 * walks the same tree, and can test each choice against the player's gold and items together with
 * the choices before it.
 */
#include "EquipmentBoardInfo.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "engine/Contains.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_effecttype.h"

namespace Norwend::Models {

using NorwendData::ArmorParam;
using Effect = Network::mission_protocol::enum_effecttype;

// ---- Materials

void MaterialItemDict::Append(std::uint64_t code, std::uint32_t count) {
    // A linear search over a vector keeps the order in which items were first named, which a map
    // would lose.
    for (auto& [itemCode, total] : itemCountDict)
        if (itemCode == code) {
            total += count;
            return;
        }
    itemCountDict.emplace_back(code, count);
}
void MaterialItemDict::Subtract(const MaterialItemDict& other) {
    // Taking the smaller number keeps the unsigned count from wrapping: 3 less 5 gives 0. Items
    // that reach 0 stay in the list, and items found only in the other list are ignored.
    for (auto& [itemCode, total] : itemCountDict)
        total -= std::min(total, other.CountOf(itemCode));
}
std::uint32_t MaterialItemDict::CountOf(std::uint64_t code) const {
    for (const auto& [itemCode, total] : itemCountDict)
        if (itemCode == code)
            return total;
    return 0;
}

// The root has no table row and so adds nothing.
static void Append(MaterialItemDict& materials, const EquipmentBoardSlotInfo& slot) {
    if (slot.equipmentBoardData)
        for (const auto& material : slot.equipmentBoardData->materialItemList)
            materials.Append(material.materialItemCode, material.materialCount);
}

// ---- Slots

void EquipmentBoardSlotInfo::SetOpen(bool isOpen) {
    open = isOpen;
    // Dropped first, so that closing a slot also takes away its bonus. GetArmorParam dereferences
    // the effect data, hence the test before it is called.
    armorParam.reset();
    if (open && equipmentBoardEffectData)
        armorParam = GetArmorParam();
}
std::uint32_t EquipmentBoardSlotInfo::GetAwakeCount() const {
    const auto& effect = Zoz::OrEmpty(equipmentBoardEffectData);
    // Only effect code 0 counts towards awakening, with its value as the count: code 0 with value
    // 2 gives 2, any other code gives 0. Negative values are caught before the cast to unsigned.
    return effect.effectCode || effect.effectValue < 0 ? 0 : static_cast<std::uint32_t>(effect.effectValue);
}
bool EquipmentBoardSlotInfo::IsChildOf(std::uint32_t parentSlotCode) const {
    // A slot may name several parents, and one match is enough.
    return equipmentBoardData && equipmentBoardData->parentSlotCodeList.Contains(parentSlotCode);
}

// Looks the effect code up in three lists, which differ in how the value is stored. A code in none
// of them leaves the default parameters. The effect data must be present.
ArmorParam EquipmentBoardSlotInfo::GetArmorParam() const {
    // Flat bonuses, cut to whole numbers.
    static constexpr std::pair<std::int32_t, std::int32_t ArmorParam::*> kValues[] = {
        {Effect::add_hp, &ArmorParam::vitality},
        {Effect::add_physics_attack, &ArmorParam::atk},
        {Effect::add_magic_attack, &ArmorParam::matk},
        {Effect::add_physics_defence, &ArmorParam::def},
        {Effect::add_magic_defence, &ArmorParam::mdef},
        {Effect::add_move_speed, &ArmorParam::agility},
        {Effect::add_intellect, &ArmorParam::intelligence},
        {Effect::add_hit, &ArmorParam::hit},
        {Effect::taimer, &ArmorParam::tamer}};
    // Values added unscaled to the default of the member.
    static constexpr std::pair<std::int32_t, float ArmorParam::*> kSums[] = {
        {Effect::add_summon_boost_all, &ArmorParam::summon_status_up_rate},
        {Effect::dmg_rate, &ArmorParam::damage_rate},
        {Effect::gave_dmg_rate, &ArmorParam::gave_damage_rate}};
    // Percentages turned into factors: 15 becomes 1.15 and -20 becomes 0.8. The summon rate is
    // also among the sums above, under another effect code, where its value is not converted.
    static constexpr std::pair<std::int32_t, float ArmorParam::*> kRates[] = {
        {Effect::rate_hp, &ArmorParam::vitality_rate},
        {Effect::rate_physics_attack, &ArmorParam::atk_rate},
        {Effect::rate_magic_attack, &ArmorParam::matk_rate},
        {Effect::rate_physics_defence, &ArmorParam::def_rate},
        {Effect::rate_magic_defence, &ArmorParam::mdef_rate},
        {Effect::rate_summon_boost_all, &ArmorParam::summon_status_up_rate}};

    ArmorParam param;
    const auto type = static_cast<std::int32_t>(equipmentBoardEffectData->effectCode);
    const float value = equipmentBoardEffectData->effectValue;
    for (const auto& [effect, member] : kValues)
        if (effect == type)
            param.*member = static_cast<std::int32_t>(value);
    for (const auto& [effect, member] : kSums)
        if (effect == type)
            param.*member += value;
    for (const auto& [effect, member] : kRates)
        if (effect == type)
            param.*member = (value + 100) / 100;
    return param;
}

// ---- The board

EquipmentBoardInfo::EquipmentBoardInfo(std::uint32_t baseBoardCode, std::uint32_t extraBoardCode,
                                       std::uint32_t recommendation, const Bits& openslot, const Bits& extraslot)
    : baseBoardCode(baseBoardCode),
      extraBoardCode(extraBoardCode),
      recommendation(recommendation),
      openslot(openslot),
      extraslot(extraslot) {
    // The root is open from the start, as the search for available slots begins at its code 0.
    // Being in the list first, it also makes AddBoard skip a row with slot code 0.
    slots_.emplace_back().open = true;
    AddBoard(baseBoardCode);
    // Added after the base board, so where both name the same slot code the base board's row is
    // kept.
    AddBoard(extraBoardCode);
    UpdateArmorParam();
}

static Ptr<const NorwendData::EquipmentBoardEffectData> EffectOf(const NorwendData::EquipmentBoardData& slot) {
    using Effects = std::unordered_map<std::uint32_t, Ptr<const NorwendData::EquipmentBoardEffectData>>;
    // Shared by all boards, so the effect list is not searched again for each slot. The map holds
    // addresses of table rows and is usable only while those rows exist.
    static Zoz::TableCache<Effects> cache;
    const auto& effects = cache.Get([] {
        Effects byCode;
        // With a repeated code, try_emplace keeps the first row.
        for (const auto& effect : Zoz::EquipmentBoardTableHelper::GetEquipmentBoardEffectDataList())
            byCode.try_emplace(effect.equipmentBoardCode, &effect);
        return byCode;
    });
    // The slot's effectCode is matched with the effect row's equipmentBoardCode; the effectCode of
    // the effect row is something else, the kind of bonus.
    const auto found = effects.find(slot.effectCode);
    return found == effects.end() ? nullptr : found->second;
}

void EquipmentBoardInfo::AddBoard(std::uint32_t code) {
    for (const auto& row : Zoz::EquipmentBoardTableHelper::GetEquipmentBoardData(code)) {
        const auto effect = EffectOf(*row);
        // Slots without an effect are left out, so each slot but the root has effect data. The
        // search below relies on this when it dereferences it.
        if (!effect || GetEquipmentBoardSlotInfo(row->slotCode))
            continue;
        auto& slot = slots_.emplace_back();
        slot.slotCode = row->slotCode;
        slot.equipmentBoardData = row;
        slot.equipmentBoardEffectData = effect;
        // Comes last because SetOpen computes the bonus from the effect data assigned above.
        slot.SetOpen(IsOpen(*row));
    }
}
bool EquipmentBoardInfo::IsOpen(const NorwendData::EquipmentBoardData& row) const {
    // The category chooses between the two sets of saved words, saveSlot the word and
    // saveBitPosition the bit. For the words {0, 8}, word 1 and bit 3 give 8 >> 3 & 1 = 1, so the
    // slot is open.
    const Bits& words = row.slotCategory ? extraslot : openslot;
    // A word that was not sent means closed. The mask keeps the shift within the 64 bits of a
    // word.
    return row.saveSlot < words.size() && words[row.saveSlot] >> (row.saveBitPosition & 63) & 1;
}

// The pointer leads into slots_, so it must not outlive this board or a change to that vector.
// Code 0 finds the root.
Ptr<const EquipmentBoardSlotInfo> EquipmentBoardInfo::GetEquipmentBoardSlotInfo(std::uint32_t slotCode) const {
    const auto slot =
        std::find_if(slots_.begin(), slots_.end(), [&](const auto& info) { return info.slotCode == slotCode; });
    return slot == slots_.end() ? nullptr : &*slot;
}

EquipmentBoardInfo EquipmentBoardInfo::Copy() const {
    // Goes through the constructor with the saved bits, so slots opened by OpenSlots alone are
    // closed again in the copy.
    return {baseBoardCode, extraBoardCode, recommendation, openslot, extraslot};
}
// Unknown codes are ignored, and neither parents nor costs are checked. The saved words stay
// unchanged, so IsOpenAnySlot does not see these openings, while GetOpenedSlotNum does.
void EquipmentBoardInfo::OpenSlots(const std::vector<std::uint32_t>& slotCodes) {
    for (auto& slot : slots_)
        if (Contains(slotCodes, slot.slotCode))
            slot.SetOpen(true);
    UpdateArmorParam();
}
void EquipmentBoardInfo::UpdateArmorParam() {
    // Starts again from nothing, so repeated calls do not count a slot twice.
    armorParam = {};
    AwakeCount = 0;
    for (const auto& slot : slots_)
        if (slot.armorParam) {
            armorParam = Zoz::ItemTableHelper::AddArmorParam(armorParam, *slot.armorParam);
            AwakeCount += slot.GetAwakeCount();
        }
}

bool EquipmentBoardInfo::IsOpenAnySlot() const {
    const auto isOpen = [](std::uint64_t word) { return word != 0; };
    return std::any_of(openslot.begin(), openslot.end(), isOpen) ||
           std::any_of(extraslot.begin(), extraslot.end(), isOpen);
}
std::uint32_t EquipmentBoardInfo::GetOpenedSlotNum() const {
    // The root is always open, so it is left out by its code 0.
    return static_cast<std::uint32_t>(
        std::count_if(slots_.begin(), slots_.end(), [](const auto& slot) { return slot.open && slot.slotCode; }));
}

// ---- What can be opened

namespace {

// Goes down the tree from the root, through open slots and through those that it has chosen.
class AvailableSlotSearch {
public:
    AvailableSlotSearch(const EquipmentBoardInfo::Slots& slots, bool exclusionSpecialRune, bool checkInventory)
        : slots_(slots), exclusionSpecialRune_(exclusionSpecialRune), checkInventory_(checkInventory) {}

    // Follows each branch to its end before the next sibling, so a parent is found before the
    // children reached through it. The order of the tests matters: a slot is marked as searched
    // only once it is known to be a child, and it is tried once, even if another parent leads to
    // it later. Open slots are passed through without being added.
    void SearchChildrenOf(std::uint32_t parentSlotCode) {
        for (const auto& slot : slots_)
            if (slot.IsChildOf(parentSlotCode) && searched_.insert(slot.slotCode).second &&
                (slot.open || TryToTake(slot)))
                SearchChildrenOf(slot.slotCode);
    }
    EquipmentBoardInfo::Slots found;

private:
    bool TryToTake(const EquipmentBoardSlotInfo& slot) {
        const auto& effect = *slot.equipmentBoardEffectData;
        // A refused slot also ends the way down through it; its children are reached only by
        // another parent.
        if (effect.IsAwakeningType() || (exclusionSpecialRune_ && effect.IsSpecialType()))
            return false;
        // Added before the test because the price is that of the whole selection. With 100 gold
        // and siblings that cost 60, 50 and 30, the first is taken, the second is removed again at
        // 110, and the third fits at 90.
        found.push_back(slot);
        if (!checkInventory_ || EquipmentBoardInfo::IsEquipableSlots(found))
            return true;
        found.pop_back();
        return false;
    }

    const EquipmentBoardInfo::Slots& slots_;
    bool exclusionSpecialRune_, checkInventory_;
    std::set<std::uint32_t> searched_{0};
};

}  // namespace

EquipmentBoardInfo::Slots EquipmentBoardInfo::GetAvailableSlot(bool exclusionSpecialRune, bool checkInventory) const {
    AvailableSlotSearch search(slots_, exclusionSpecialRune, checkInventory);
    search.SearchChildrenOf(0);
    // The result is a member of a local object, which a plain return would copy.
    return std::move(search.found);
}

// Adds up everything before comparing, since slots may need the same item: two that take 3 each
// require 6 in the inventory.
bool EquipmentBoardInfo::IsEquipableSlots(const Slots& slots) {
    const auto& inventory = ItemInventoryModel::Get();
    std::uint64_t price = 0;
    MaterialItemDict materials;
    for (const auto& slot : slots) {
        price += Zoz::OrEmpty(slot.equipmentBoardData).itemUpgradePrice;
        Append(materials, slot);
    }
    return inventory.HasEnoughGold(price) &&
           std::all_of(materials.itemCountDict.begin(), materials.itemCountDict.end(), [&](const auto& material) {
               // Item code 0 names no material and is passed over.
               return !material.first || inventory.HasEnoughItem(material.first, material.second);
           });
}

std::vector<NorwendData::MaterialItem> EquipmentBoardInfo::GetRequiredMaterialList(
    const std::vector<std::uint32_t>& openedSlots) const {
    MaterialItemDict materials;
    // Slot codes that are not on this board are skipped; whether a slot is already open makes no
    // difference.
    for (const std::uint32_t slotCode : openedSlots)
        if (const auto slot = GetEquipmentBoardSlotInfo(slotCode))
            Append(materials, *slot);
    std::vector<NorwendData::MaterialItem> required;
    // Only items known to the tables are listed.
    for (const auto& [code, count] : materials.itemCountDict)
        if (Zoz::ItemTableHelper::ExistItemData(code))
            required.push_back({code, count});
    return required;
}
// Passing true gives the price of the slots already open, false that of those still closed. The
// root counts as 0.
std::uint32_t EquipmentBoardInfo::GetSlotInfoTotalPrice(bool open) const {
    std::uint32_t price = 0;
    for (const auto& slot : slots_)
        if (slot.open == open)
            price += Zoz::OrEmpty(slot.equipmentBoardData).itemUpgradePrice;
    return price;
}
MaterialItemDict EquipmentBoardInfo::GetSlotInfoTotalMaterial(bool open) const {
    MaterialItemDict materials;
    for (const auto& slot : slots_)
        if (slot.open == open)
            Append(materials, slot);
    return materials;
}

}  // namespace Norwend::Models
