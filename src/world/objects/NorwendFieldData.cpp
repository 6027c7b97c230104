#include "NorwendFieldData.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"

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

Network::mission_protocol::norwen_parts_grid_struct NorwendPartsFieldData::GetPartsGridStruct() const {
    return {direction, NetworkManager::c3sVector(Position), BoneName};
}

}  // namespace Norwend::Zoz
