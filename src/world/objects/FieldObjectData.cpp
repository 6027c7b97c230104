#include "FieldObjectData.h"

#include "protocol/guild_information_struct.h"

namespace Norwend::Zoz {

const Network::mission_protocol::guild_information_struct& FieldObjectData::GuildInfo() const {
    static const Network::mission_protocol::guild_information_struct none;
    return none;
}

}  // namespace Norwend::Zoz
