#pragma once
#include "masterdata/CampaignData.h"

namespace Norwend::Models {

// What it costs to make a character grow: a campaign changes the gold first, then the player's guild takes its
// reduction off. For evolutions, limit breaks, skills and levels; `type` says which.
class GrowthPrice {
public:
    using Type = NorwendData::CampaignType;
    GrowthPrice(std::uint64_t gold, Type type, std::uint64_t baseCharacterCode);

    std::uint64_t gold = 0;
    Ptr<const NorwendData::CampaignData> campaign;                                // null when none runs
    std::uint32_t CampaignCode() const { return campaign ? campaign->Code : 0; }  // goes with the request
};

// What the Norwend's mana buys costs members of a guild less, too.
std::uint32_t GuildManaPrice(std::uint32_t mana);

}  // namespace Norwend::Models
