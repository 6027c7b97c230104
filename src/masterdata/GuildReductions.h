#pragma once
#include "masterdata/Forward.h"

namespace Norwend::Zoz {

// What members of a guild pay less for, by its level. Clients show these prices and servers take them, each by tables
// of their own.
class GuildReductions {
public:
    GuildReductions() = default;  // of somebody without a guild
    GuildReductions(const NorwendData::List<NorwendData::GuildPrivilegeData>& table, std::uint32_t guildLevel);

    std::uint64_t GoldFor(NorwendData::CampaignType growth, std::uint64_t gold) const;
    std::uint32_t Mana(std::uint32_t mana) const;

private:
    Ptr<const NorwendData::GuildPrivilegeData> row_;
};

}  // namespace Norwend::Zoz
