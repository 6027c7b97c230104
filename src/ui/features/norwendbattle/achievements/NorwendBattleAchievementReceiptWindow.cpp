#include "NorwendBattleAchievementReceiptWindow.h"

#include <algorithm>

#include "NorwendBattleBadgeSelectWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleAchievementReceiptListCell);
COMPONENT(NorwendBattleAchievementReceiptWindow);

void UINorwendBattleAchievementReceiptListCell::Setup(const Reward& reward) {
    achievementLabel->text = reward->name.Str();
    UIUtility::SetActive(rewardStackedItemIcon, reward->rewardItemCode != 0);
    const auto item = ItemTableHelper::GetItemData(reward->rewardItemCode, true);
    if (reward->rewardItemCode)
        rewardStackedItemIcon->SetupWithPossessionCount(item, reward->rewardItemCount);
    rewardStackedItemIcon->onClick.Set(rewardStackedItemIcon.Get(), [item, count = reward->rewardItemCount] {
        ItemDetails::OpenAsReward(item, static_cast<int>(count));
    });
    UIUtility::SetActive(playerBadge, reward->rewardBadgeCode != 0);
    playerBadge->Setup(reward->rewardBadgeCode);
}

void NorwendBattleAchievementReceiptWindow::Setup(const std::vector<Cell::Reward>& rewards) {
    const bool hasBadge =
        std::any_of(rewards.begin(), rewards.end(), [](const auto& reward) { return reward->rewardBadgeCode != 0; });
    WhyGrey::EnableButton(showBadgeButton, hasBadge, "DIC_WHY_NO_BADGE");
    rows_.Show(*tableView, receiptCellTemplate, rewards,
               [](Cell& cell, const Cell::Reward& reward) { cell.Setup(reward); });
}
void NorwendBattleAchievementReceiptWindow::OnClickShowBadge() {
    NorwendBattleBadgeSelectWindow::OpenForPlayer();
    WindowManager::Close(WindowIndex::NorwendBattleAchievementWindow);
    Close();
}
