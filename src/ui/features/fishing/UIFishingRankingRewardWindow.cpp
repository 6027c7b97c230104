/*
 * Lists the rewards of one fishing season by place: Setup picks the reward rows that share the
 * season's reward code and fills a cell for each with its items and range of ranks.
 */
#include "UIFishingRankingRewardWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/FishRewardData.h"
#include "masterdata/FishSeasonData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "ui/features/raid/UIRaidRewardDetailCell.h"

COMPONENT(UIFishingRankingRewardWindow);

using namespace Norwend::Zoz;

void UIFishingRankingRewardWindow::Setup(const NorwendData::FishSeasonData& season, const std::string& fishName,
                                         const std::string& fishSize) {
    // Both texts come ready formatted from the ranking window and are shown unchanged.
    labelFishName->text = fishName;
    labelFishSize->text = fishSize;
    const auto brackets =
        AllRows(Tables().PartialData->FishRewardTable, &NorwendData::FishRewardData::rewardCode, season.rewardCode);
    rankObject.Show(rootGridContainert, rankingCellObject, brackets,
                    [](UIRaidRewardDetailCell& cell, const auto& bracket) {
                        UIRaidRewardDetailCell::Items items;
                        for (const auto& item : bracket->rewardItems)
                            items.emplace_back(item.itemCode, item.count);
                        cell.Setup(items, bracket->rankUpper, bracket->rankLower, false);
                    });
    // Follows the filling, so that the position is reset for the new cells.
    scrollView->ResetPosition();
}
