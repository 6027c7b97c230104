#pragma once
#include "protocol/equip_norwend_parts_struct.h"
#include "world/objects/FieldObjectData.h"

namespace NorwendData {
struct NorwendLevelTableData;
struct NorwendPartsData;
struct NorwendTableData;
}  // namespace NorwendData

namespace Norwend::Models {
class NorwendPartsInventoryInfo;
}

namespace Norwend::Zoz {

// A part that is mounted on a Norwend in the field.
class NorwendPartsFieldData : public FieldObjectData {
public:
    using FieldObjectData::Initialize;
    void Initialize(const Network::mission_protocol::equip_norwend_parts_struct& partsStruct,
                    Ptr<const NorwendData::NorwendPartsData> data);
    void Initialize(const Models::NorwendPartsInventoryInfo& info);  // one that isn't mounted yet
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
    Ptr<const NorwendData::NorwendTableData> NorwendTableData;
    Ptr<const NorwendData::NorwendLevelTableData> NorwendLevelData;  // tells how it moves
    Ref<FieldObjectData> TrackingTarget;                             // whose it is
    std::vector<Ref<NorwendPartsFieldData>> NorwendPartsData;
    Ref<SceneObject> baseNorwendModel;  // that has the cover
    std::uint64_t norwendCoverCode = 0;
    std::uint32_t NorwendSerial = 0;  // of its body; 0: another player's

    using FieldObjectData::Initialize;
    void Initialize(const NorwendData::NorwendTableData& norwendTableData, std::uint32_t norwendExp,
                    std::uint32_t serial);
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    bool IsNorwend() const override { return true; }
};

}  // namespace Norwend::Zoz
