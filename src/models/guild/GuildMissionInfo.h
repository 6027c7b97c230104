#pragma once
#include <string>

#include "protocol/event_guild_ranking_struct.h"
#include "protocol/event_ranking_struct.h"

// The lines of the guild missions' rankings, and what the player has seen of their rewards.

namespace Norwend::Models {

// A guild among all guilds. The rank is the window's, since several may share one.
struct EventRankingInfo {
    EventRankingInfo(const Network::mission_protocol::event_ranking_struct& data, std::uint32_t rank)
        : GuildId(data.guild_id), GuildName(data.guild_name), FlagId(data.flag_id), Point(data.point), Rank(rank) {}

    std::uint32_t GuildId;
    std::string GuildName;
    std::uint32_t FlagId, Point, Rank;
};

// A member within the guild.
struct EventGuildRankingInfo {
    EventGuildRankingInfo(const Network::mission_protocol::event_guild_ranking_struct& data, std::uint32_t rank)
        : AccountId(data.account_id), Name(data.name), Score(data.score), Rank(rank) {}

    std::uint32_t AccountId;
    std::string Name;
    std::uint32_t Score, Rank;
};

// Whether the player has looked at the rewards of a season. It is saved as one number, whose last digit tells that.
struct RewardDetailBadgeInfo {
    RewardDetailBadgeInfo(std::uint32_t seasonID, bool isChecked) : SeasonID(seasonID), IsChecked(isChecked) {}
    explicit RewardDetailBadgeInfo(std::uint64_t data)
        : SeasonID(static_cast<std::uint32_t>(data / 10)), IsChecked(data % 10 == 1) {}

    std::uint32_t SeasonID;
    bool IsChecked;

    std::uint64_t GetSaveData() const { return SeasonID * std::uint64_t{10} + IsChecked; }
};

}  // namespace Norwend::Models
