/*
 * Checks each account in a channel against the friend, guild and party sets; one match is enough
 * to set a flag for good.
 */
#include "ChannelInfo.h"

namespace Norwend::Zoz {

ChannelInfo::ChannelInfo(int channel, Network::mission_protocol::channel_detail_struct details, const Accounts& friends,
                         const Accounts& guildMembers, const Accounts& partyMembers, std::uint32_t selfAccountId)
    : ChannelNo(channel), channelDetailStructs(std::move(details)) {
    for (const std::uint32_t account : channelDetailStructs.users) {
        // Skipped before the lookups, so that the player's own account can't pass for an
        // acquaintance.
        if (account == selfAccountId) {
            IsSelf = true;
            continue;
        }
        IsFriend |= friends.contains(account);
        IsGuildMember |= guildMembers.contains(account);
        IsPartyMember |= partyMembers.contains(account);
    }
}

}  // namespace Norwend::Zoz
