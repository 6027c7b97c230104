/*
 * Lists the rewards of an arena season as steps by score, with the player's scores above them.
 * Setup turns the season's rewards into steps, reverses them, shows them and moves the table to
 * the step the player is at. An empty season closes the window.
 */
#include "UIArenaRewardWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/OrNull.h"
#include "models/arena/ArenaModel.h"

COMPONENT(UIArenaRewardWindow);

using Norwend::Models::ArenaModel;

// The highest score comes first.
void UIArenaRewardWindow::Setup(const Norwend::Models::ArenaInfo& season) {
    if (season.IsEmpty())
        return Close();
    attackScoreLabel->text = AmountText(season.SelfAttackScore);
    defenseScoreLabel->text = AmountText(season.SelfDefenseScore);
    ArenaModel::SetupPlayerBaseDisplayInfo(rankLabel, totalScoreLabel, season.SelfRank, season.SelfTotalScore(), false);
    std::vector<Cell::Step> steps;
    for (const auto& [score, reward] : ArenaModel::GetArenaRewardInfo(season)) {
        auto& step = steps.emplace_back();
        step.name = ArenaModel::GetRankTopString(reward);
        // In a season that is over no step is the current one, so the table is not moved.
        step.isHere = step.isNext = reward.Activing && !season.IsOver();
        // Reaching the score is enough: with a total of 1000 the step at 1000 is cleared, the one
        // at 1001 is not.
        step.isCleared = season.SelfTotalScore() >= score;
        for (const auto& item : reward.RewardItemList)
            step.items.emplace_back(item.item.Code, item.count);
    }
    std::reverse(steps.begin(), steps.end());
    // Searched after the reversal, since the table counts rows in the new order: of five steps,
    // index 1 has become 3.
    const auto next = std::find_if(steps.begin(), steps.end(), [](const auto& step) { return step.isHere; });
    steps_.Show(*tableView, cellTemplate, steps, [](Cell& cell, const Cell::Step& step) { cell.Setup(step); });
    if (next != steps.end())
        steps_.Focus(static_cast<std::size_t>(next - steps.begin()));
}
