/*
 * Fills field objects for a Norwend and its parts. A part takes its mount from a server record or
 * just its data and serial from the inventory, and GetPartsGridStruct turns the mount back into
 * the server's form. The body gets its speed from a level row found by experience, and its sizes
 * from the person of its table row.
 */
#include "NorwendFieldData.h"

#include "characters/actions/ActionIds.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "models/norwend/NorwendInventoryInfos.h"

COMPONENT(Norwend::Zoz::NorwendPartsFieldData);
COMPONENT(Norwend::Zoz::NorwendFieldData);

namespace Norwend::Zoz {

void NorwendPartsFieldData::Initialize(const Network::mission_protocol::equip_norwend_parts_struct& partsStruct,
                                       Ptr<const NorwendData::NorwendPartsData> data) {
    NorwendPartsData = data;
    Serial = partsStruct.serial;
    BoneName = partsStruct.grid.bone;
    Position = NetworkManager::s3cVector(partsStruct.grid.position);
    direction = partsStruct.grid.direction;
    Movable = partsStruct.movable;
    Invisible = partsStruct.invisible != 0;
}
void NorwendPartsFieldData::Initialize(const Models::NorwendPartsInventoryInfo& info) {
    // Bone, position and direction keep what they held, so the grid is meaningful once a mount has
    // been set.
    NorwendPartsData = info.Data;
    Serial = info.Serial;
}

Network::mission_protocol::norwen_parts_grid_struct NorwendPartsFieldData::GetPartsGridStruct() const {
    return {direction, NetworkManager::c3sVector(Position), BoneName};
}

void NorwendFieldData::Initialize(const NorwendData::NorwendTableData& norwendTableData, std::uint32_t norwendExp,
                                  std::uint32_t serial) {
    Initialize();
    // Must come before PersonData(), which reads it. The address is kept, so the row has to
    // outlive this object.
    NorwendTableData = &norwendTableData;
    NorwendSerial = serial;
    NorwendLevelData = DatabaseAsset::GetInstance().GetNorwendLevelData(norwendExp);
    // Without a level row the speed is 0.
    MoveSpeed = NorwendLevelData ? NorwendLevelData->fieldMoveSpeed : 0;
    if (const auto person = PersonData()) {
        SetPerson(*person, norwendTableData.radiusPhysique, 1);
        // Has to follow SetPerson, which copies the person's own flag.
        UseFineAction = false;
    }
    ModelScale = 1;
    SetActions(ACTION_ID::F_IDLE, ACTION_ID::F_RUN);
}
Ptr<const NorwendData::PersonTableData> NorwendFieldData::PersonData() const {
    return NorwendTableData ? NorwendTableData->personData : nullptr;
}

}  // namespace Norwend::Zoz
