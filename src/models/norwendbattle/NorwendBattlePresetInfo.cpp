/*
 * Holds a battle preset as one entry per part slot and converts it to and from the protocol
 * record. Setup reads a record, looks its parts up by serial in NorwendBattleModel and fills the
 * entries; ConverToPresetStruct writes them back, and DeepCopy chains the two. The model's part
 * inventory must therefore be up to date before Setup or DeepCopy runs. An entry's SlotPos decides
 * who places the part: the tables for a weapon position, the player for FREE.
 */
#include "NorwendBattlePresetInfo.h"

#include "core/NetworkManager.h"
#include "masterdata/EnumNames.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartSlotPos.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"

namespace Norwend::Models {

using PartInfo = NorwendBattlePartExtendSetInfo;
using PartRecord = Network::mission_protocol::norwendbattle_equipment_parts_struct;
using Zoz::NetworkManager;

// ---- One part

NorwendBattlePartExtendSetInfo::NorwendBattlePartExtendSetInfo(NorwendBattleNorwendPartsSlot slot) : Slot(slot) {
    Clear();
    // Has to follow Clear, which sets SlotPos to FREE whatever the slot.
    SlotPos = NorwendBattleModel::GetSlotPosBySlotId(slot);
}
void NorwendBattlePartExtendSetInfo::Clear() {
    Serial = 0;
    SlotPos = NorwendBattlePartSlotPos::FREE;
    ExtendData.reset();
    BoneName = NorwendBattleModel::free_bone_name;
    CurrentSlotPositionOffset = CurrentSlotRotation = {};
}
void NorwendBattlePartExtendSetInfo::Setup(std::uint32_t serial, NorwendBattleNorwendPartsSlot slot,
                                           const std::optional<NorwendBattlePartExtendData>& extendData) {
    Serial = serial;
    ExtendData = extendData;
    // Comes last because UpdateSlot reads ExtendData to find the transform.
    UpdateSlot(slot);
}
void NorwendBattlePartExtendSetInfo::UpdateSlot(NorwendBattleNorwendPartsSlot slot) {
    Slot = slot;
    SlotPos = NorwendBattleModel::GetSlotPosBySlotId(slot);
    // Stays at its default for a FREE slot or a part without data, so changing the slot also
    // discards an offset and rotation set earlier.
    NorwendBattlePartTransform transform;
    if (SlotPos != NorwendBattlePartSlotPos::FREE && ExtendData)
        transform = NorwendBattlePartExtendData::GetSlotTransform(ExtendData->NorwendBattlePartData, slot);
    CurrentSlotPositionOffset = transform.offset;
    CurrentSlotRotation = transform.rotation;
}
void NorwendBattlePartExtendSetInfo::UpdateCustomerOffset(Vector3 offset) {
    // At a weapon position the offset from the tables stands and the given one is ignored.
    if (SlotPos == NorwendBattlePartSlotPos::FREE)
        CurrentSlotPositionOffset = offset;
}

static std::optional<NorwendBattlePartExtendData> FindOwned(std::uint32_t serial) {
    const auto owned = NorwendBattleModel::Get().GetExtendInventoryPartInfoBySerial(serial);
    return owned ? std::optional(owned->ExtendData) : std::nullopt;
}
void NorwendBattlePartExtendSetInfo::UpdateExtendData() {
    // A part no longer owned loses its ExtendData but keeps its Serial, so IsEmpty still returns
    // false. Offset and rotation are left alone.
    if (Serial)
        ExtendData = FindOwned(Serial);
}

// ---- The preset

void NorwendBattlePresetInfo::Clear() {
    PresetSlot = 0;
    PresetName.clear();
    NorwendBaseCode = NorwendBodyCode = NorwendCoverCode = 0;
    RoleData = nullptr;
    EquipSetDataDict.clear();
    // Called only for its side effect: it creates an empty entry for each slot, so later loops
    // over the dictionary meet the unused slots too.
    for (std::uint32_t i = 0; i < kNorwendBattleSlotCount; ++i)
        FindEquipLoadDataBySlot(static_cast<Slot>(i));
}
void NorwendBattlePresetInfo::UpdateNorwendBaseCode(std::uint64_t baseCode) {
    NorwendBaseCode = baseCode;
    RoleData = Zoz::NorwendBattleTableHelper::GetNorwendBattleRoleData(baseCode);
}
PartInfo& NorwendBattlePresetInfo::FindEquipLoadDataBySlot(Slot slot) {
    return EquipSetDataDict.try_emplace(slot, slot).first->second;
}

void NorwendBattlePresetInfo::Setup(const Record& preset) {
    Clear();
    PresetSlot = preset.presetslotno;
    PresetName = preset.description;
    UpdateNorwendBaseCode(preset.rolecode);
    NorwendBodyCode = preset.bodycode;
    NorwendCoverCode = preset.covercode;
    for (const PartRecord& record : preset.parts) {
        // Checked before the cast, so an unknown slot number adds no entry.
        if (record.slotid >= kNorwendBattleSlotCount)
            continue;
        const auto slot = static_cast<Slot>(record.slotid);
        PartInfo& part = FindEquipLoadDataBySlot(slot);
        // Starts from a fresh entry, so a second record for the same slot fully replaces the
        // first.
        part = PartInfo(slot);
        if (!record.serial)
            continue;
        const auto owned = FindOwned(record.serial);
        if (!owned) {
            part.Clear();
            continue;
        }
        // Must precede the next three calls, since it overwrites offset and rotation with the
        // values for the slot.
        part.Setup(record.serial, slot, owned);
        part.BoneName = record.bone;
        part.UpdateCustomerOffset(NetworkManager::s3cVector(record.position));
        part.UpdateCustomerRotate(NetworkManager::s4cVector3(record.direction));
    }
}

static PartRecord ToRecord(const PartInfo& part) {
    PartRecord record;
    record.slotid = static_cast<std::uint32_t>(part.Slot);
    record.serial = part.Serial;
    record.direction = NetworkManager::c3sVector4(part.CurrentSlotRotation);
    record.position = NetworkManager::c3sVector(part.CurrentSlotPositionOffset);
    // A weapon's bone follows from its position, whatever BoneName holds; only a FREE part sends
    // the stored name.
    record.bone =
        part.SlotPos == NorwendBattlePartSlotPos::FREE ? part.BoneName : NorwendData::EnumName(part.SlotPos) + "_F";
    return record;
}
NorwendBattlePresetInfo::Record NorwendBattlePresetInfo::ConverToPresetStruct() const {
    Record preset{PresetSlot, PresetName, NorwendBaseCode, NorwendBodyCode, NorwendCoverCode, {}};
    // Empty slots are sent too, with serial 0. Entries that FindEquipLoadDataBySlot made for
    // None_Max or beyond are left out.
    for (const auto& [slot, part] : EquipSetDataDict)
        if (slot < Slot::None_Max)
            preset.parts.push_back(ToRecord(part));
    return preset;
}

Shared<NorwendBattlePresetInfo> NorwendBattlePresetInfo::DeepCopy(bool removeAllEquipment) const {
    // Going through the record means the parts are looked up afresh: one that the model no longer
    // lists is empty in the copy.
    Record record = ConverToPresetStruct();
    if (removeAllEquipment)
        record.parts.clear();
    const auto copy = Shared<NorwendBattlePresetInfo>::Make();
    copy->Setup(record);
    return copy;
}

// Touches only the entry of the given slot. When a part moves from one slot to another, the caller
// has to empty the old one.
void NorwendBattlePresetInfo::UpdateEquipLoadDataSlot(Slot slot, Ptr<const PartInfo> setInfo) {
    PartInfo& part = FindEquipLoadDataBySlot(slot);
    if (!setInfo || setInfo->IsEmpty()) {
        part.Clear();
        return;
    }
    // Setup resets offset and rotation, so without the copy a part turned by 30 degrees would lose
    // that angle when passed back to its own slot.
    const PartInfo source = *setInfo;  // it may be this very entry
    part.Setup(source.Serial, slot, source.ExtendData);
    part.UpdateBoneName(source.BoneName);
    part.UpdateCustomerOffset(source.CurrentSlotPositionOffset);
    part.UpdateCustomerRotate(source.CurrentSlotRotation);
}
void NorwendBattlePresetInfo::UpdatePartsExtendData() {
    for (auto& [slot, part] : EquipSetDataDict)
        part.UpdateExtendData();
}

}  // namespace Norwend::Models
