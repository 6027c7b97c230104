#include "UILegendaryBossRewardWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/LegendaryBossAchiRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Bosses.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(LegendaryBossRewardCell);
COMPONENT(UILegendaryBossRewardWindow);

using namespace Norwend::Zoz;

void LegendaryBossRewardCell::SetInfomation(const NorwendData::LegendaryBossAchiRewardData& rewardData,
                                            bool isApplicable, bool isClear) {
    scoreLabel->text = FormatText(TextOf("DIC_LEGENDARYBOSSMENU_SCORE_FORMAT"), rewardData.score);
    for (std::size_t i = 0; i < itemDataIcons.size(); ++i) {
        auto& icon = itemDataIcons[i];
        const std::uint64_t code = rewardData.itemCodes.Get(i);
        icon.GetObject().SetActive(code != 0);
        if (code)
            ItemDetails::ShowReward(icon, code, rewardData.itemCounts.Get(i));
    }
    activeEffectObject->SetActive(isApplicable);
    charangeText->SetActive(isApplicable);
    clearIcon->SetActive(isClear);
}

void UILegendaryBossRewardWindow::OpenFor(std::uint32_t bossCode, std::uint64_t damagePoint) {
    using Window = UILegendaryBossRewardWindow;
    const auto setUp = [=](Window& window) { window.InitializeOpen(bossCode, damagePoint); };
    WindowManager::CreateAndOpen<Window>(setUp);
}
void UILegendaryBossRewardWindow::OnShown() {
    if (const auto bosses = DailyBossManager::GetInstance())
        Follow(bosses->OnCompleteRcvAllUserRankingData, &UILegendaryBossRewardWindow::RcvAllUserRanking);
}
void UILegendaryBossRewardWindow::InitializeOpen(std::uint32_t bossCode, std::uint64_t damagePoint) {
    auto steps = LegendaryBossTableHelper::GetAchievedRewardDatas(Norwend::GameTime::UnixTimeNow(), bossCode);
    std::stable_sort(steps.begin(), steps.end(), [](const auto& a, const auto& b) { return a->score > b->score; });
    const auto reached =
        std::find_if(steps.begin(), steps.end(), [=](const auto& step) { return step->score <= damagePoint; });
    const Reward next = reached == steps.begin() ? nullptr : Reward(*std::prev(reached));
    scoreLabel->text = FormatText(TextOf("DIC_DAILYBOSSMENU_SCORE_FORMAT"), damagePoint);
    rankLabel->text = TextOf("DIC_DAILYBOSSMENU_RANKING_CELL_NO_RANK");
    rewards_.Show(*rewards, rankingCellObject, {steps.begin(), steps.end()},
                  [=](LegendaryBossRewardCell& cell, const Reward& step) {
                      cell.SetInfomation(*step, step == next, step->score <= damagePoint);
                  });
    if (next)
        rewards_.Focus(static_cast<std::size_t>(reached - steps.begin()) - 1);
    DailyBossManager::RequestOwnLegendaryRanking(bossCode);
}
void UILegendaryBossRewardWindow::RcvAllUserRanking() {
    if (const auto& own = DailyBossManager::GetInstance()->OwnLegendaryBossRankingInventory)
        rankLabel->text = FormatText(TextOf("DIC_DAILYBOSSMENU_RANKING_FORMAT"), own->Rank);
}
