#include "UIColosseumSeasonReward.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIColosseumSeasonReward);

void UIColosseumSeasonReward::PlaySeasonReward(const Season& season) {
    if (seasonRewardProduction.IsRunning())
        return;
    const auto& row = OrEmpty(NewDuelSeasonTableHelper::GetSeasonData(season.season_id));
    classLabel->text =
        OrEmpty(ColosseumRankingTableHelper::GetRankData(row.rankGroupid, season.highest_score)).name.Str();
    highScoreLabel->text = std::to_string(season.highest_score);
    scoreLabel->text = std::to_string(season.score);
    rankLabel->text = std::to_string(season.rank);
    seasonRewardProduction = Start(Play());
}
void UIColosseumSeasonReward::OnHidden() {
    seasonRewardProduction.Stop();
}

// An effect that is missing leaves out only itself.
Routine UIColosseumSeasonReward::Play() {
    for (auto* part : {&messageEffect, &rewardEffect, &panel, &buttonList})
        (*part)->SetActive(false);
    curtainEffect->SetActive(true);
    co_await Seconds(1);
    messageEffect->SetActive(true);
    co_await Seconds(3);
    panel->SetActive(true);
    co_await Seconds(2);
    rewardEffect->SetActive(true);
    buttonList->SetActive(true);
}

void UIColosseumSeasonReward::OnClickPresentBox() {
    WindowManager::Close(WindowIndex::ColosseumMenu);
    WindowManager::CreateAndOpen(WindowIndex::PresentBoxWindow);
    Close();
}
