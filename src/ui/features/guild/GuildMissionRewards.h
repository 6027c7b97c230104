#pragma once
#include "ui/features/colosseum/UIColosseumRankingReward.h"

// What a season of the guilds' missions gives, as the steps of a list. The one where the guild or the player stands is
// marked; of points, that is the next one to reach.
namespace GuildMissionRewards {

using Mission = NorwendData::GuildMissionData;
using Step = UIColosseumRankingRewardCell::Step;
using Steps = std::vector<Step>;

Steps OfRank(const Mission& mission, std::uint32_t rank);                           // the best ranks first
Steps OfGuildPoints(const Mission& mission, std::uint32_t points, bool isRunning);  // the most points first
Steps OfOwnPoints(const Mission& mission, std::uint32_t points, bool isRunning);    // the same
std::size_t Here(const Steps& steps);                                               // their number for none

}  // namespace GuildMissionRewards
