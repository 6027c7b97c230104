#pragma once
#include "engine/Ref.h"
#include "protocol/field_self_norwend_information_struct.h"

namespace Norwend::Zoz {

// The player's own character in the field.
class SelfPlayerFieldData : public Tracked {
public:
    std::uint32_t NorwendLevel = 0;
    Network::mission_protocol::field_self_norwend_information_struct NorwendInfo;
};

}  // namespace Norwend::Zoz
