/*
 * Shows the bosses of an event in one list and the rewards for defeating the chosen one in
 * another. OpenFor creates the window and Setup fills the boss list and chooses the first boss;
 * from then on a click on a cell leads to Choose, which moves the frame and fills the reward list
 * anew. chosenBoss_ links the two lists.
 */
#include "UIEventBossRewardWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/EventBossData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIEventBossDestroyInfoCell);
COMPONENT(UIEventBossRewardCell);
COMPONENT(UIEventBossRewardWindow);

void UIEventBossDestroyInfoCell::Setup(const Info& info, bool isSelected) {
    BossCode = info.BossCode;
    selectedFrameRoot->SetActive(isSelected);
    totalDestroyCountLabel->text = FormatText(TextOf("DIC_EVENT_BOSS_TOTAL_DESTROY_COUNT"), info.BossDestroyCount);
    const auto boss = EventBossTableHelper::GetEventBossData(info.EventCode, info.BossCode);
    destroyRewardLabel->text =
        boss ? FormatText(TextOf("DIC_EVENT_BOSS_DESTROY_REWARD"), boss->bossName.Str()) : std::string();
    // A cell may have shown another boss before, so without a picture the icon is cleared and not
    // left as it was.
    if (bossIcon && boss && boss->bossIcon)
        bossIcon->SetupOnlyIcon(*boss->bossIcon);
    else if (bossIcon)
        bossIcon->Clear();
}
void UIEventBossDestroyInfoCell::SetActiveSetectedFrame(std::uint64_t selectedBossCode) {
    selectedFrameRoot->SetActive(BossCode == selectedBossCode);
}

void UIEventBossRewardCell::Setup(const NorwendData::EventBossRewardData& reward, std::uint32_t totalDestroyCount) {
    const auto& gift = OrEmpty(reward.itemCountData);
    rewardItemNameLabel->text = ItemTableHelper::GetItemData(gift.code, true).Name.Str();
    if (rewardItemIcon)
        ItemDetails::ShowReward(*rewardItemIcon, gift.code, gift.count);
    requiredDestroyCountLabel->text =
        FormatText(TextOf("DIC_EVENT_BOSS_REQUIRED_DESTROY_COUNT"), reward.bossDestroyCount);
    acquiredObjRoot->SetActive(reward.IsAcquired(totalDestroyCount));
}

// ---- The window

void UIEventBossRewardWindow::OpenFor(const Infos& bosses) {
    // The list is captured by value, so the callback doesn't depend on the caller's vector still
    // being there.
    WindowManager::CreateAndOpen<UIEventBossRewardWindow>(
        [bosses](UIEventBossRewardWindow& window) { window.Setup(bosses); });
}
void UIEventBossRewardWindow::Setup(const Infos& bosses) {
    bosses_.Show(*bossListTableView, bossCellTemplate, bosses,
                 [this](UIEventBossDestroyInfoCell& cell, const Info& boss) {
                     // Cells filled after a choice take their frame from chosenBoss_ here; those
                     // that exist already are corrected by Choose.
                     cell.Setup(boss, boss.BossCode == chosenBoss_);
                     cell.onClickCell = {this, [this, boss] { Choose(boss); }};
                 });
    // Without bosses an empty entry is chosen, so that the reward list and emptyLabel are still
    // brought up to date.
    Choose(bosses.empty() ? Info(0, {}) : bosses.front());
}

// What is still to be earned stands first.
void UIEventBossRewardWindow::Choose(const Info& boss) {
    chosenBoss_ = boss.BossCode;
    for (SceneObject* cell : bosses_.Cells())
        cell->Get<UIEventBossDestroyInfoCell>().SetActiveSetectedFrame(chosenBoss_);
    const auto count = static_cast<std::uint32_t>(boss.BossDestroyCount);
    const auto data = EventBossTableHelper::GetEventBossData(boss.EventCode, boss.BossCode);
    const auto table = EventBossTableHelper::GetEventBossRewardList(OrEmpty(data).rewardCode);
    // A copy, so that the reordering doesn't touch the table's own order.
    std::vector<Reward> rewards(table.begin(), table.end());
    // Stable, so each part keeps the order of the table: if the rewards for 3 and 5 victories are
    // acquired and those for 10 and 20 aren't, 3, 5, 10, 20 becomes 10, 20, 3, 5.
    std::stable_partition(rewards.begin(), rewards.end(),
                          [count](const Reward& reward) { return !reward.IsAcquired(count); });
    emptyLabel->SetActive(rewards.empty());
    rewards_.Show(
        *rewardListTableView, rewardCellTemplate, std::move(rewards),
        [count](UIEventBossRewardCell& cell, const Reward& reward) { cell.Setup(reward, count); }, ListOf(chosenBoss_));
}
