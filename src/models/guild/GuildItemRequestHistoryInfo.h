#pragma once
#include "models/friend/OtherPlayers.h"

namespace Norwend::Models {

// An item that a guild member gave to the player, who had asked for it.
class GuildItemRequestHistoryInfo {
public:
    explicit GuildItemRequestHistoryInfo(const Network::mission_protocol::guild_item_request_history_struct& item);

    std::uint32_t FromAccountId = 0;
    std::string Name;  // of the member
    std::uint64_t ItemCode = 0;
    std::uint32_t Count = 0;
    std::uint64_t RequestDateRoot = 0;  // in the server's seconds
    DateTime RequestDate;               // local
    Ptr<const NorwendData::CharacterData> LeaderCharacterData;
    std::uint32_t LeaderCharacterLevel = 0;
};

}  // namespace Norwend::Models
