/*
 * Fills one table with fishing areas and another with the fish of the chosen area, and shows what
 * a complete area gives. Open empties both tables and asks the model for records; OnRecords then
 * loads the areas and picks the first with any progress. A tap on an area cell comes back to
 * Select through a callback, and Select moves the mark, refills the fish and shows the rewards.
 * The cells draw their mark from selectedArea_, whether they are on screen already or are
 * refreshed later.
 */
#include "UIFishingAreaRecordWindow.h"

#include <algorithm>

#include "UIFishingLibraryInfoWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/FishAchievementRewardData.h"
#include "masterdata/FishAreaData.h"
#include "masterdata/FishData.h"
#include "masterdata/FishGroupData.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Items.h"
#include "models/fishing/FishingRecordModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingAreaRecordAreaCell);
COMPONENT(UIFishingAreaRecordFishCell);
COMPONENT(UIFishingAreaRecordWindow);

using namespace Norwend::Zoz;
using Norwend::Models::FishingRecordModel;

// ---- An area

void UIFishingAreaRecordAreaCell::Setup(const FishAreaRecordAreaViewData& view, std::uint32_t selectedArea) {
    const auto& area = *view.fishAreaData;
    area_ = area.code;
    // Exactly zero means unknown. The least progress above it uncovers the name and the banner,
    // and lets a tap select the area.
    isSecretArea = view.completeRate == 0;
    fishingAreaNameLabel->text = isSecretArea ? TextOf("DIC_SPECIES_TYPE_44") : area.name.Str();
    fishingAreaBGSprite->spriteName = isSecretArea ? emptySpriteName.Get() : area.bannerSpriteName.Str();
    areaEnvIconSprite->spriteName = "water_env_" + std::to_string(area.waterEnvCode);
    // The cast cuts off the fraction: 0.996 shows as 99, and 0.004 as 0 although the area is no
    // longer secret.
    completeRateLabel->text =
        FormatText(TextOf("DIC_CMN_FORMAT_PERCENTAGE"), static_cast<int>(view.completeRate * 100));
    completeRateProgress->SetValue(view.completeRate);
    recommendLabel->text = std::to_string(area.recommendedLevel);
    allCompletedRootObj->SetActive(view.completeRate == 1);
    SetupAsSelected(selectedArea);
}
void UIFishingAreaRecordAreaCell::SetupAsSelected(std::uint32_t selectedArea) {
    selectedRootObj->SetActive(area_ == selectedArea);
}
void UIFishingAreaRecordAreaCell::OnClickMe() {
    if (isSecretArea)
        CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_NOTHING_CAUGHT_HERE"));
    else
        onTapAreaCell(area_);
}

// ---- A fish

void UIFishingAreaRecordFishCell::SetupData(const FishAreaRecordAreaViewData::Fish& fish) {
    // A copy, because the click that reads it comes long after this call.
    data = fish;
    secretRootObj->SetActive(!fish.isOpened);
    // The cell may have shown another fish before, so icon and name are blanked first. They stay
    // so for an unopened fish and for one without a row.
    fishIcon->Clear();
    fishNameLabel->text = "...";
    const auto row =
        fish.isOpened ? FishingTableHelper::GetFishDataByBaseCode(fish.fishGroupData->fishBaseCode) : nullptr;
    if (!row)
        return;
    fishNameLabel->text = row->name.Str();
    fishIcon->Set(NorwendData::IconData{.type = row->iconType, .code = row->iconCode});
}
void UIFishingAreaRecordFishCell::OnClickMe() {
    // Each step passes null on: an unopened fish has no record, and without a record there is no
    // achievement. So record is dereferenced only where it was found.
    const auto* record =
        data.isOpened ? FishingRecordModel::Get().FindRecord(data.fishGroupData->fishBaseCode) : nullptr;
    const auto achievement = record ? FishingTableHelper::GetFishAchievementData(*record) : nullptr;
    if (achievement)
        UIFishingLibraryInfoWindow::Show(*record, achievement);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_NOT_CAUGHT"));
}

// ---- All of them

void UIFishingAreaRecordWindow::OnWake() {
    areas_ = Shared<CarouselTableController<Area>>::Make(*areaTableView, areaCellTemplate.Original().GetObject());
    areas_->OnInitializeTableCell.Add(this, &UIFishingAreaRecordWindow::OnInitializeAreaCell);
    areas_->OnRefreshTableCell.Add(this, &UIFishingAreaRecordWindow::OnRefreshAreaCell);
    areaTableView->AttachController(areas_.get());
    fish_ = Shared<CarouselTableController<Area::Fish>>::Make(*fishTableView, fishCellTemplate.Original().GetObject());
    // The fish cells need no set-up hook like that of the area cells, since they answer a click
    // themselves and report nothing to the window.
    fish_->OnRefreshTableCell.Add(this, &UIFishingAreaRecordWindow::OnRefreshFishCell);
    fishTableView->AttachController(fish_.get());
}
void UIFishingAreaRecordWindow::OnRemoved() {
    areas_->Dispose();
    fish_->Dispose();
}
void UIFishingAreaRecordWindow::OnShown() {
    Follow(FishingRecordModel::Get().OnRecords, &UIFishingAreaRecordWindow::OnRecords);
}
void UIFishingAreaRecordWindow::Open() {
    WindowBase::Open();
    areas_->SetData({});
    fish_->SetData({});
    ShowRewards(0, false);
    // Raised before the request, so that an answer arriving within the call is still taken.
    isAsked_ = true;
    FishingRecordModel::Get().RequestRecords(true);
}

// It begins with the first area of which there is something to tell.
void UIFishingAreaRecordWindow::OnRecords() {
    // Reads and lowers the flag in one step: one Open accepts one answer, and later updates don't
    // throw the player back to the first area.
    if (!std::exchange(isAsked_, false))
        return;  // the library over it has asked
    const auto all = Area::All();
    const auto known = std::find_if(all.begin(), all.end(), [](const Area& area) { return area.completeRate > 0; });
    // Cleared before the cells are set up, so none is marked with the choice of last time. Without
    // it, Select would also return early when the first known area is the one chosen before, and
    // the fish table would stay empty.
    selectedArea_ = 0;
    areas_->SetData(all);
    if (known != all.end())
        Select(known->fishAreaData->code);
}

void UIFishingAreaRecordWindow::Select(std::uint32_t areaCode) {
    // A second tap on the chosen area ends here and leaves the fish table as it is.
    if (std::exchange(selectedArea_, areaCode) == areaCode)
        return;
    // Only cells now in use have to be told; the others get selectedArea_ when they are refreshed.
    for (auto* cell : areas_->ActiveTableCells())
        cell->Get<UIFishingAreaRecordAreaCell>().SetupAsSelected(areaCode);
    for (const auto& area : areas_->CurrentTableData())
        if (area.fishAreaData->code == areaCode)
            return OnChangeArea(area);
}
void UIFishingAreaRecordWindow::OnChangeArea(const Area& area) {
    fish_->SetData(area.fishViewDataList);
    ShowRewards(area.fishAreaData->completeRewardCode, area.completeRate == 1);
}

void UIFishingAreaRecordWindow::ShowRewards(std::uint32_t rewardCode, bool isComplete) {
    const auto& items = OrEmpty(FishingTableHelper::GetFishAchievementRewardData(rewardCode)).rewardItems;
    // A complete area shows this block even when it has no reward items.
    rewards->SetActive(!items.empty() || isComplete);
    allCompletedRootSprite->SetActive(isComplete);
    // Runs over the icons, not the items, so that spare icons are hidden. With four icons and two
    // items, 0 and 1 are filled, 2 and 3 switched off; items beyond the last icon are not shown.
    for (std::size_t i = 0; i < completeRewardItemIconList.size(); ++i) {
        auto& icon = completeRewardItemIconList[i];
        icon.GetObject().SetActive(i < items.size());
        if (i >= items.size())
            continue;
        icon.ShowReceiveCount = true;
        icon.SetupWithReceiveCount(ItemTableHelper::GetItemData(items[i].itemCode), items[i].count);
    }
}

void UIFishingAreaRecordWindow::OnInitializeAreaCell(const Area&, SceneObject* cell) {
    cell->Get<UIFishingAreaRecordAreaCell>().onTapAreaCell = {this, &UIFishingAreaRecordWindow::Select};
}
void UIFishingAreaRecordWindow::OnRefreshAreaCell(const Area& area, SceneObject* cell) {
    cell->Get<UIFishingAreaRecordAreaCell>().Setup(area, selectedArea_);
}
void UIFishingAreaRecordWindow::OnRefreshFishCell(const Area::Fish& fish, SceneObject* cell) {
    cell->Get<UIFishingAreaRecordFishCell>().SetupData(fish);
}

void UIFishingAreaRecordWindow::OnClickFullLibraryWindow() {
    WindowManager::CreateAndOpen(WindowIndex::FishingLibraryWindow);
}
