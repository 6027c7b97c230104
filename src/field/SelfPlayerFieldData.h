#pragma once
#include "engine/Ptr.h"
#include "field/NorwendObjectData.h"
#include "protocol/field_self_norwend_information_struct.h"

namespace NorwendData {
struct CharacterData;
}

namespace Norwend::Zoz {

// The player's own character in the field.
class SelfPlayerFieldData : public NorwendObjectData {
public:
    Ptr<const NorwendData::CharacterData> CharacterData;
    std::uint32_t NorwendLevel = 0;
    Network::mission_protocol::field_self_norwend_information_struct NorwendInfo;
};

}  // namespace Norwend::Zoz
