/*
 * Describes one mounted part of a fighting Norwend, either from a server record or from a slot and
 * a part code. Both ways first look up the part's rows, then derive the slot's position and
 * transform, and last set the bone.
 */
#include "NorwendBattleFieldPartInfo.h"

#include "core/NetworkManager.h"
#include "masterdata/EnumNames.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/norwendbattle_norwend_parts_struct.h"

namespace Norwend::Models {

void NorwendBattleFieldPartInfo::Clear() {
    // The assignment resets every field, so the code has to be saved before it and put back after.
    const std::uint64_t code = ItemCode;
    *this = NorwendBattleFieldPartInfo();
    ItemCode = code;
}
bool NorwendBattleFieldPartInfo::SetItem(std::uint64_t code) {
    ItemCode = code;
    if (!code) {
        Clear();
        return false;
    }
    PartsData = Zoz::NorwendPartsTableHelper::GetItem(code);
    CBPartsData = Zoz::NorwendBattleTableHelper::GetNorwendBattlePartData(code);
    // The code is taken back from the row found. A code without a row thus ends as that of an
    // empty row, while the result is still true.
    ItemCode = Zoz::OrEmpty(PartsData).code;
    return true;
}
void NorwendBattleFieldPartInfo::SetSlot(NorwendBattleNorwendPartsSlot slot) {
    CurrentSlot = slot;
    CurrentSlotPos = NorwendBattleModel::GetSlotPosBySlotId(slot);
    // Reads CBPartsData, so SetItem must have run before; without a row the offset and rotation
    // become zero.
    const auto transform = NorwendBattlePartExtendData::GetSlotTransform(CBPartsData, slot);
    CurrentSlotPositionOffset = transform.offset;
    CurrentSlotRotation = transform.rotation;
}

void NorwendBattleFieldPartInfo::Setup(const Network::mission_protocol::norwendbattle_norwend_parts_struct& part) {
    if (!SetItem(part.code))
        return;
    // Cut off before the cast: a slotid of 200 becomes None_Max and not an enum value that has no
    // slot.
    SetSlot(static_cast<NorwendBattleNorwendPartsSlot>(std::min(part.slotid, kNorwendBattleSlotCount)));
    BoneName = part.bone;
    // On a free slot the player's own placement from the record replaces the table's transform. On
    // a mount the table's values stay.
    if (CurrentSlotPos == NorwendBattlePartSlotPos::FREE) {
        CurrentSlotPositionOffset = Zoz::NetworkManager::s3cVector(part.position);
        CurrentSlotRotation = Zoz::NetworkManager::s4cVector3(part.direction);
    }
}
void NorwendBattleFieldPartInfo::Setup(NorwendBattleNorwendPartsSlot slotId, std::uint64_t partCode) {
    if (!SetItem(partCode))
        return;
    SetSlot(slotId);
    // No record names a bone here, so it is the name of the slot position, which SetSlot has just
    // set.
    BoneName = NorwendData::EnumName(CurrentSlotPos);
}

}  // namespace Norwend::Models
