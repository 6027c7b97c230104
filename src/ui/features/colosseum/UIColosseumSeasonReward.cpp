/*
 * Fills in the result of a finished season and starts the scene that reveals it. The class and
 * emblem are derived from the highest score, while the final score and place are shown as they
 * were received.
 */
#include "UIColosseumSeasonReward.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/features/colosseum/SeasonRewardScene.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIColosseumSeasonReward);

void UIColosseumSeasonReward::PlaySeasonReward(const Season& season) {
    // A second call during the scene is ignored, so the labels don't change while it runs.
    if (scene->IsPlaying())
        return;
    const auto& row = OrEmpty(NewDuelSeasonTableHelper::GetSeasonData(season.season_id));
    // The class follows the best score of the season, so points lost later don't lower it.
    const auto rank = ColosseumRankingTableHelper::GetRankData(row, season.highest_score);
    classLabel->text = OrEmpty(rank).name.Str();
    UIUtility::SetSprite(emblemSprite, ColosseumRankingTableHelper::GetEmblemName(rank));
    highScoreLabel->text = AmountText(season.highest_score);
    scoreLabel->text = AmountText(season.score);
    rankLabel->text = std::to_string(season.rank);
    scene->Play();
}

void UIColosseumSeasonReward::OnClickPresentBox() {
    WindowManager::Close(WindowIndex::ColosseumMenu);
    WindowManager::CreateAndOpen(WindowIndex::PresentBoxWindow);
    Close();
}
