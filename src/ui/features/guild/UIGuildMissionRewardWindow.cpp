/*
 * Shows the rewards of one guild mission beside the points and rank reached in it. Create hands
 * the mission and the standing to Setup, which stores both, writes the labels and icons and then
 * draws the table for the first time. Later changes of the toggles draw it again from what was
 * stored, without asking the caller for anything.
 */
#include "UIGuildMissionRewardWindow.h"

#include "GuildMissionPictures.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildMissionRewardWindow);

using Norwend::Models::GuildModel;
using Me = UIGuildMissionRewardWindow;

void Me::Create(const Mission& mission, const Standing& standing) {
    // The standing is copied into the callback, but the mission is caught by reference and Setup
    // keeps its address, so the mission has to live as long as the window uses it.
    WindowManager::CreateAndOpen<Me>([=, &mission](Me& window) { window.Setup(mission, standing); });
}

void Me::Setup(const Mission& mission, const Standing& standing) {
    missionData = &mission;
    standing_ = standing;
    // A rank of 0 also decides how the guild's points are written, while the player's own points
    // count as missing when they are 0 themselves.
    const bool isUnranked = !standing.guildRank;
    guildAcquiredPointLabel->text = GuildModel::GetPointText(isUnranked, standing.guildPoint);
    guildRankLabel->text = GuildModel::GetRankingText(isUnranked, standing.guildRank);
    personalAcquiredPointLabel->text = GuildModel::GetPointText(!standing.ownPoint, standing.ownPoint);
    for (auto& icon : pointIcons)
        GuildMissionPictures::SetItemIcon(mission, icon);
    rankingObject->SetActive(mission.GetGuildMissionType() == Mission::GuildMissionType::Ranking);
    OnSelectiongRewardKindChanged();
}

void Me::OnSelectiongRewardKindChanged() {
    if (!missionData)
        return;
    const bool isRunning = Norwend::Zoz::GuildMissionSeasonTableExtensions::IsOpened(*missionData);
    const bool isRanking = missionData->GetGuildMissionType() == Mission::GuildMissionType::Ranking;
    // The personal toggle comes before the mission's type: even in a ranking mission it lists the
    // own points, and only with it off does the type choose between rank and guild points.
    auto steps = personalToggle->IsOn() ? GuildMissionRewards::OfOwnPoints(*missionData, standing_.ownPoint, isRunning)
                 : isRanking            ? GuildMissionRewards::OfRank(*missionData, standing_.guildRank)
                             : GuildMissionRewards::OfGuildPoints(*missionData, standing_.guildPoint, isRunning);
    // Both numbers must be taken before the steps are moved into the table below.
    const std::size_t here = GuildMissionRewards::Here(steps), count = steps.size();
    emptyLabel->SetActive(steps.empty());
    rows_.Show(
        *tableView, cellTemplate, std::move(steps),
        [](UIColosseumRankingRewardCell& cell, const auto& step) { cell.Setup(step); }, ListOf(personalToggle->IsOn()));
    // An index that isn't below the count means no row to go to; for an empty list even 0 fails
    // this test.
    if (here < count)
        rows_.Focus(here);
}
