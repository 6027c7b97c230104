/*
 * Builds one page for each open season and adds the guild's figures once the server has answered.
 * The manager makes the banners first, lays them out and then starts LoadStandings, whose result
 * goes to every banner. Each banner picks its own season out of it, so it must know its mission
 * before it gets any standings.
 */
#include "UIGuildMissionBanners.h"

#include <algorithm>

#include "GuildMissionPictures.h"
#include "UIGuildMissionInfoWindow.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIGuildMissionBanner);
COMPONENT(UIGuildMissionBannerManager);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

void UIGuildMissionBanner::Setup(const Mission& mission) {
    // Keeps the address and no copy, so the mission has to outlive the banner.
    missionData = &mission;
    nameLabel->text = mission.name.Str();
    scheduleLabel->text = GuildMissionSeasonTableExtensions::ScheduleDateString(mission);
    // Hidden until standings for this season arrive; if there are none, or the request fails, it
    // stays so.
    figures->SetActive(false);
    GuildMissionPictures::SetItemIcon(mission, *pointIcon);
    GuildMissionPictures::SetBanner(mission, *background);
}
void UIGuildMissionBanner::Setup(const Standings& standings) {
    for (const auto& standing : standings)
        if (standing.event_id == missionData->seasonId) {
            const bool isRanking = missionData->GetGuildMissionType() == Mission::GuildMissionType::Ranking;
            figures->SetActive(true);
            // A rank of 0 means none: the label is hidden, while the points still show.
            UIUtility::SetActive(rankingLabel, isRanking && standing.rank);
            rankingLabel->text = GuildModel::GetRankingText(false, standing.rank);
            pointLabel->text = GuildModel::GetPointText(false, standing.point);
            return;
        }
}
void UIGuildMissionBanner::OnBannerClick() {
    UIGuildMissionInfoWindow::Show(*missionData);
}

void UIGuildMissionBannerManager::Setup() {
    const auto missions = GuildMissionSeasonTableHelper::GetOpenMissions();
    emptyBanner->SetActive(missions.empty());
    bannersRoot->SetActive(!missions.empty());
    // The old pages go first, so that another Setup doesn't pile new ones on top of them.
    UIUtility::DeleteObjects(banners);
    std::vector<SceneObject*> pages;
    for (const auto& mission : missions) {
        auto& banner = *UIUtility::Instantiate(bannerRootContainer, bannerTemplate);
        banner.GetObject().SetActive(true);
        banner.Setup(*mission);
        banners.emplace_back(banner);
        pages.push_back(&banner.GetObject());
    }
    bannerRootContainer->Get<Grid>().Reposition();
    pageController->Initialize(pages);
    // Comes last, because the answer is handed to the banners made above. Until then they show
    // name and schedule.
    Start(LoadStandings());
}
Routine UIGuildMissionBannerManager::LoadStandings() {
    const auto answer = GuildModel::AskStandings();
    co_await answer;
    if (answer)
        Setup(std::get<0>(*answer));
}
void UIGuildMissionBannerManager::Setup(const UIGuildMissionBanner::Standings& standings) {
    for (const auto& banner : banners)
        banner->Setup(standings);
}
