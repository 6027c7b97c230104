/*
 * Keeps a badge for each season on show, telling whether the player has looked at its rewards, and
 * mirrors the list in the settings. SetRewardDetailBadgeInfoList must run first, since the check
 * flags are looked up in the list that it builds; a changed flag is saved at once.
 */
#include <algorithm>

#include "core/settings/Config.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"

// Which seasons of the guild missions have rewards that the player hasn't looked at.

namespace Norwend::Models {

// A template, so that it yields a changeable entry for SetRewardDetailCheckFlag and a const one
// for the const getter.
template <class Badges>
static auto FindSeason(Badges& badges, std::uint32_t seasonID) {
    return std::find_if(badges.begin(), badges.end(), [=](const auto& badge) { return badge.SeasonID == seasonID; });
}

// Seasons that can't be seen any more are forgotten.
void GuildModel::SetRewardDetailBadgeInfoList() {
    const auto missions = Zoz::GuildMissionSeasonTableHelper::GetDisplayableMissions();
    RewardDetailBadgeInfoList.clear();
    // A saved number is the season times 10 plus the check. With seasons 12 and 13 on show, a
    // saved 111 and 121 become 121 and 130: 11 is dropped, 12 stays checked, 13 starts unchecked.
    for (const std::uint64_t saved : Zoz::Config::GetGameConfig().CheckRewardDetailBadge.value()) {
        const bool canBeSeen = std::any_of(missions.begin(), missions.end(),
                                           [=](const auto& mission) { return mission->seasonId == saved / 10; });
        if (canBeSeen)
            RewardDetailBadgeInfoList.emplace_back(saved);
    }
    for (const auto& mission : missions)
        if (FindSeason(RewardDetailBadgeInfoList, mission->seasonId) == RewardDetailBadgeInfoList.end())
            RewardDetailBadgeInfoList.emplace_back(mission->seasonId, false);
    SaveRewardDetailBadgeInfoList();
}

void GuildModel::SaveRewardDetailBadgeInfoList() const {
    std::set<std::uint64_t> saved;
    for (const auto& badge : RewardDetailBadgeInfoList)
        saved.insert(badge.GetSaveData());
    Zoz::Config::GetGameConfig().CheckRewardDetailBadge.SetValue(std::move(saved));
}

void GuildModel::SetRewardDetailCheckFlag(std::uint32_t seasonID, bool isChecked) {
    const auto badge = FindSeason(RewardDetailBadgeInfoList, seasonID);
    if (badge == RewardDetailBadgeInfoList.end())
        return;
    badge->IsChecked = isChecked;
    SaveRewardDetailBadgeInfoList();
}
bool GuildModel::GetRewardDetailCheckFlag(std::uint32_t seasonID) const {
    const auto badge = FindSeason(RewardDetailBadgeInfoList, seasonID);
    // An unknown season counts as looked at, so it isn't reported as new.
    return badge == RewardDetailBadgeInfoList.end() || badge->IsChecked;
}

}  // namespace Norwend::Models
