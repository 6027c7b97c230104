#include "UIFishingRankingRewardWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/Rows.h"
#include "ui/features/raid/UIRaidRewardDetailCell.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIFishingRankingRewardWindow);

using namespace Norwend::Zoz;

void UIFishingRankingRewardWindow::Setup(const NorwendData::FishSeasonData& season, const std::string& fishName,
                                         const std::string& fishSize) {
    labelFishName->text = fishName;
    labelFishSize->text = fishSize;
    UIUtility::DeleteObjects(rankObject);
    for (const auto& bracket :
         AllRows(Tables().PartialData->FishRewardTable, &NorwendData::FishRewardData::rewardCode, season.rewardCode)) {
        UIRaidRewardDetailCell::Items items;
        for (const auto& item : bracket->rewardItems)
            items.emplace_back(item.itemCode, item.count);
        auto& cell = *UIUtility::Instantiate(rootGridContainert, rankingCellObject);
        cell.GetObject().SetActive(true);
        cell.Setup(items, bracket->rankUpper, bracket->rankLower, false);
        rankObject.emplace_back(cell);
    }
    scrollView->ResetPosition();
}
void UIFishingRankingRewardWindow::Close() {
    UIUtility::DeleteObjects(rankObject);
    WindowBase::Close();
}
