#pragma once
#include "protocol/equip_norwend_parts_struct.h"
#include "world/objects/FieldObjectData.h"

namespace NorwendData {
struct NorwendPartsData;
}

namespace Norwend::Zoz {

// A part that is mounted on a Norwend in the field.
class NorwendPartsFieldData : public FieldObjectData {
public:
    using FieldObjectData::Initialize;
    void Initialize(const Network::mission_protocol::equip_norwend_parts_struct& partsStruct,
                    Ptr<const NorwendData::NorwendPartsData> data);
    Network::mission_protocol::norwen_parts_grid_struct GetPartsGridStruct() const;

    Ptr<const NorwendData::NorwendPartsData> NorwendPartsData;
    std::uint32_t Serial = 0;
    std::string BoneName;                                 // that carries it
    Vector3 Position;                                     // of its mount, seen from there
    Network::mission_protocol::vector4_struct direction;  // a quaternion
    std::uint32_t Movable = 0;                            // 1: on the body, 0: on another part
    bool Invisible = false;
};

// A player's Norwend in the field.
class NorwendFieldData : public FieldObjectData {
public:
    std::uint64_t norwendCoverCode = 0;
    std::vector<Ref<NorwendPartsFieldData>> NorwendPartsData;
};

}  // namespace Norwend::Zoz
