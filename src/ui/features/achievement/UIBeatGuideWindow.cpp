#include "UIBeatGuideWindow.h"

#include <algorithm>

#include "UIBeatGuideDetailWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/Rows.h"
#include "masterdata/TitleTableData.h"
#include "models/achievement/HonorTitleModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIHonorCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBeatGuideScrollViewItem);
COMPONENT(UIBeatGuideWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Status = AchievementModel::AchievementItemStatus;

// ---- One monster

void UIBeatGuideScrollViewItem::Initialize(const Entity& entity) {
    beatGuideData_ = entity;
    const BeatGuideEntry entry(*entity);
    const bool isDefeated = entity->Status == Status::UnReceipt || entity->Status == Status::Receipt;
    beatGuideInfo->text = entry.Text();
    entry.ShowMonster(*mobIcon);
    UIUtility::SetActive(rewardHonor, entry.title != nullptr);
    if (entry.title)
        rewardHonor->Setup(entry.title->code);
    UIUtility::SetActive(wornMark, entry.title && entry.title->code == UserInfoModel::Get().HonorTitleCode);
    disableFilter->SetActive(!isDefeated);
    notificationBadgeController->SetVisible(entity->Status == Status::UnReceipt);
}
void UIBeatGuideScrollViewItem::OnClickDetail() {
    WindowManager::PerformedToCreateAndWindow<UIBeatGuideDetailWindow>(
        [entity = beatGuideData_](UIBeatGuideDetailWindow& window) {
            window.Setup(entity);
            window.Open();
        });
}

// ---- All of them

void UIBeatGuideWindow::OnShown() {
    auto& model = AchievementModel::Get();
    Follow(model.OnRcvReward, &UIBeatGuideWindow::Refresh);
    Follow(model.OnRefusedReward, &UIBeatGuideWindow::Refresh);
    Follow(HonorTitleModel::Get().OnUpdateHonorTitleList, &UIBeatGuideWindow::Refresh);
}
void UIBeatGuideWindow::Setup() {
    ShowList(true);
}
void UIBeatGuideWindow::ShowList(bool fromStart) {
    const auto orderOf = [](const auto& entity) {
        return OrEmpty(Tables().AchievementTable.Find(entity->Code)).display_order;
    };
    auto entities = AchievementModel::Get().GetEntity(AchievementModel::TabCategory::BeatGuide);
    std::stable_sort(entities.begin(), entities.end(),
                     [&](const auto& a, const auto& b) { return orderOf(a) < orderOf(b); });
    UIUtility::SetActive(emptyLabel, entities.empty());
    rows_.Show(
        *uiTable, scrollViewItemTemplate, entities,
        [](UIBeatGuideScrollViewItem& cell, const auto& entity) { cell.Initialize(entity); }, fromStart);
}
