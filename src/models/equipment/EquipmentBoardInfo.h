#pragma once
#include "masterdata/ArmorParam.h"
#include "masterdata/Rows.h"

namespace Norwend::Models {

// Items and how many of each, in the order in which they were first named.
struct MaterialItemDict {
    std::vector<std::pair<std::uint64_t, std::uint32_t>> itemCountDict;

    void Append(std::uint64_t code, std::uint32_t count);
    void Subtract(const MaterialItemDict& other);  // down to 0
    std::uint32_t CountOf(std::uint64_t code) const;
};

// A slot of an equipment's board, open or not.
struct EquipmentBoardSlotInfo {
    std::uint32_t slotCode = 0;  // 0: the root
    bool open = false;
    Ptr<const NorwendData::EquipmentBoardData> equipmentBoardData;  // the root has none
    Ptr<const NorwendData::EquipmentBoardEffectData> equipmentBoardEffectData;
    std::optional<NorwendData::ArmorParam> armorParam;  // what it adds to the equipment while it is open

    std::uint32_t slotNumber() const { return slotCode; }
    void SetOpen(bool isOpen);
    std::uint32_t GetAwakeCount() const;  // open or not
    bool IsChildOf(std::uint32_t parentSlotCode) const;

private:
    NorwendData::ArmorParam GetArmorParam() const;
};

// The board of an owned piece of equipment: a tree of slots, the runes, that the player opens one by one, each beside
// an open one. The server keeps as bits which are open.
class EquipmentBoardInfo {
public:
    using Bits = std::vector<std::uint64_t>;
    using Slots = std::vector<EquipmentBoardSlotInfo>;

    EquipmentBoardInfo(std::uint32_t baseBoardCode, std::uint32_t extraBoardCode, std::uint32_t recommendation,
                       const Bits& openslot, const Bits& extraslot);

    std::uint32_t baseBoardCode, extraBoardCode, recommendation;
    Bits openslot, extraslot;
    NorwendData::ArmorParam armorParam;  // of all open slots
    std::uint32_t AwakeCount = 0;

    // The root first, then those of the base board and of the extra board.
    const Slots& slotInfoDict() const { return slots_; }
    Ptr<const EquipmentBoardSlotInfo> GetEquipmentBoardSlotInfo(std::uint32_t slotCode) const;

    EquipmentBoardInfo Copy() const;  // as the server knows it
    void OpenSlots(const std::vector<std::uint32_t>& slotCodes);
    void UpdateArmorParam();

    bool IsOpenAnySlot() const;
    std::uint32_t GetOpenedSlotNum() const;
    // The slots that could be opened now or after each other, nearest to the root first. `exclusionSpecialRune` leaves
    // out the special ones; `checkInventory` ends with what the player can pay for.
    Slots GetAvailableSlot(bool exclusionSpecialRune, bool checkInventory) const;
    std::uint32_t GetAvailableSlotNum() const {
        return static_cast<std::uint32_t>(GetAvailableSlot(false, false).size());
    }

    static bool IsEquipableSlots(const Slots& slots);  // all of them can be paid for together
    std::vector<NorwendData::MaterialItem> GetRequiredMaterialList(const std::vector<std::uint32_t>& openedSlots) const;
    std::uint32_t GetSlotInfoTotalPrice(bool open) const;
    MaterialItemDict GetSlotInfoTotalMaterial(bool open) const;

private:
    void AddBoard(std::uint32_t code);
    bool IsOpen(const NorwendData::EquipmentBoardData& row) const;

    Slots slots_;
};

}  // namespace Norwend::Models
