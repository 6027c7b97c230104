#pragma once
#include "models/Model.h"
#include "protocol/equip_norwend_parts_struct.h"

namespace Norwend::Models {

class UserFlagCategory;

// One saved look of the player's Norwend.
class NorwendExteriorSlotInfo : public Tracked {
public:
    using Record = Network::mission_protocol::norwend_exterior_slot_struct;
    explicit NorwendExteriorSlotInfo(const Record& record);

    const std::uint32_t SlotNo;
    std::uint32_t EquipBodySerial = 0;
    std::uint64_t EquipBodyCode = 0, EquipCoverCode = 0;
    std::vector<Network::mission_protocol::equip_norwend_parts_struct> EquipNorwendParts;
    std::string Description;

    void UpdateSlotInfo(const Record& record);
    void UpdateDescription(const std::string& description) { Description = description; }
};

// The looks of the Norwend that the player has saved at the server.
class NorwendExteriorSlotModel : public Model<NorwendExteriorSlotModel> {
public:
    using Slot = Shared<NorwendExteriorSlotInfo>;
    using Slots = std::vector<Slot>;

    NorwendExteriorSlotModel();

    Slots ExterilorSlotInfoList;  // none until the server has told them
    Event<const Slots&> OnRecvNorwendExteriorSlot;
    Event<const Slot&> OnRecvChangeNorwendExteriorDescription;

    void SendRequestGetNorwendExterior();
    void SendRequestSaveNorwendExterior(const NorwendExteriorSlotInfo& slot);  // the player's Norwend as it is now
    void SendRequestChangeNorwendExteriorDescription(std::uint32_t slotNo, const std::string& description);
    Slot UpdateInfoDescription(std::uint32_t slotNo, const std::string& description);  // null for no such slot

    // The flag that tells which sets of parts the player uses in duels.
    static Ptr<UserFlagCategory> DuelPartsSetCategory();
    static std::uint64_t DuelPartsSetIndex();
    void SendDuelNorwendParts(std::int64_t slotNo);  // 0: what the Norwend wears

private:
    using Record = NorwendExteriorSlotInfo::Record;
    void OnSlots(const std::vector<Record>& slots);
    void OnSaved(std::uint32_t result, const Record& record);
    void OnDescriptionChanged(std::uint32_t result, std::uint32_t slotNo, const std::string& description);
    Slot Find(std::uint32_t slotNo) const;
};

}  // namespace Norwend::Models
