#pragma once
#include <set>

#include "protocol/channel_detail_struct.h"

namespace Norwend::Zoz {

// One of the instances of an area, and whom the player knows there.
class ChannelInfo {
public:
    using Accounts = std::set<std::uint32_t>;
    ChannelInfo(int channel, Network::mission_protocol::channel_detail_struct details, const Accounts& friends,
                const Accounts& guildMembers, const Accounts& partyMembers, std::uint32_t selfAccountId);

    int ChannelNo;  // as the player counts them
    Network::mission_protocol::channel_detail_struct channelDetailStructs;
    bool IsSelf = false, IsFriend = false, IsGuildMember = false, IsPartyMember = false;
    // Channels with more kinds of acquaintances come first.
    std::uint32_t sortCount() const { return IsFriend + IsGuildMember + IsPartyMember; }
};

}  // namespace Norwend::Zoz
