#pragma once
#include "engine/Ptr.h"
#include "field/NorwendObjectData.h"
#include "protocol/field_self_norwend_information_struct.h"
#include "protocol/norwend_facility_struct.h"

namespace NorwendData {
struct CharacterData;
struct NorwendLevelTableData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// The player's own character in the field.
class SelfPlayerFieldData : public NorwendObjectData {
public:
    Ptr<const NorwendData::CharacterData> CharacterData;
    std::uint32_t NorwendLevel = 0;
    Ptr<const NorwendData::NorwendLevelTableData> NorwendLevelData;  // of that level
    std::uint64_t NorwendCoverCode = 0;
    Network::mission_protocol::field_self_norwend_information_struct NorwendInfo;
    const auto& Facilitys() const { return NorwendInfo.facilities; }  // installed on its floors
};

}  // namespace Norwend::Zoz
