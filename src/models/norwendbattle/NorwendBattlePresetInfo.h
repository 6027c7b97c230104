#pragma once
#include <map>
#include <optional>

#include "models/norwendbattle/NorwendBattleExtendData.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// One place of a preset, empty or with an owned part. Weapons sit where the tables say, and the player can only turn
// them; other parts sit on a bone of the player's choice, anywhere around it.
class NorwendBattlePartExtendSetInfo : public Tracked {
public:
    explicit NorwendBattlePartExtendSetInfo(NorwendBattleNorwendPartsSlot slot);

    std::uint32_t Serial = 0;  // of the part; 0 for none
    NorwendBattleNorwendPartsSlot Slot;
    NorwendBattlePartSlotPos SlotPos;
    std::optional<NorwendBattlePartExtendData> ExtendData;
    std::string BoneName;
    Vector3 CurrentSlotPositionOffset, CurrentSlotRotation;  // angles in degrees

    bool IsEmpty() const { return !Serial; }
    void Clear();  // the slot stays
    void Setup(std::uint32_t serial, NorwendBattleNorwendPartsSlot slot,
               const std::optional<NorwendBattlePartExtendData>& extendData);
    void UpdateSlot(NorwendBattleNorwendPartsSlot slot);
    void UpdateBoneName(const std::string& boneName) { BoneName = boneName; }
    void UpdateCustomerOffset(Vector3 offset);
    void UpdateCustomerRotate(Vector3 rotation) { CurrentSlotRotation = rotation; }
    void UpdateExtendData();  // looks the owned part up again
};

// One of the player's Norwends for the battle between Norwends.
class NorwendBattlePresetInfo : public Tracked {
public:
    using Slot = NorwendBattleNorwendPartsSlot;
    using Record = Network::mission_protocol::norwendbattle_equipment_preset_struct;

    NorwendBattlePresetInfo() { Clear(); }

    std::uint32_t PresetSlot;
    std::string PresetName;
    std::uint64_t NorwendBaseCode, NorwendBodyCode, NorwendCoverCode;
    Ptr<const NorwendData::NorwendBattleRoleData> RoleData;  // of the base
    std::map<Slot, NorwendBattlePartExtendSetInfo> EquipSetDataDict;

    bool IsPresetEmpty() const { return !NorwendBodyCode || !NorwendBaseCode; }
    void Clear();
    void UpdateNorwendBaseCode(std::uint64_t baseCode);
    void UpdateNorwendBodyCode(std::uint64_t bodyCode) { NorwendBodyCode = bodyCode; }
    void UpdateNorwendCoverCode(std::uint64_t coverCode) { NorwendCoverCode = coverCode; }

    void Setup(const Record& preset);
    Record ConverToPresetStruct() const;
    Shared<NorwendBattlePresetInfo> DeepCopy(bool removeAllEquipment) const;  // for a window to try things out

    void UpdateEquipLoadDataSlot(Slot slot, Ptr<const NorwendBattlePartExtendSetInfo> setInfo);  // null empties it
    NorwendBattlePartExtendSetInfo& FindEquipLoadDataBySlot(Slot slot);
    void UpdatePartsExtendData();
};

}  // namespace Norwend::Models
