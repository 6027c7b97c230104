/*
 * Lists the kinds of fish, one cell each, with the player's largest catch or a question mark.
 * Opening asks the record model for the catches; its OnRecords event runs Refresh, which takes the
 * fish from the achievement table and looks up a record for each. A change of category runs
 * Refresh again without a new request. Each refresh ends by starting a routine that lays out the
 * grid a frame later. A tap on a caught fish leads on to its details.
 */
#include "UIFishingLibraryWindow.h"

#include "UIFishingLibraryInfoWindow.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/FishAchievementData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "masterdata/lookups/Fishing.h"
#include "models/fishing/FishingRecordModel.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingLibraryCell);
COMPONENT(UIFishingLibraryWindow);

using namespace Norwend::Zoz;
using Norwend::Models::FishingRecordModel;

// ---- A kind of fish

void UIFishingLibraryCell::Setup(const Record* caught) {
    record = caught ? *caught : Record();
    // A record without a matching row also leaves fishData null, so such a fish is shown and
    // answered as not caught.
    fishData = caught ? FishingTableHelper::GetFishAchievementData(record) : nullptr;
    icon->GetObject().SetActive(fishData != nullptr);
    objIconQuestion->SetActive(fishData == nullptr);
    objIconCrown->SetActive(fishData && fishData->crownNo > 0);
    if (!fishData) {
        labelFishName->text = TextOf("DIC_FISHING_LIBRARY_NAME_QUESTION");
        labelFishSize->text = TextOf("DIC_FISHING_LIBRARY_SIZE_UNKOWN");
        return;
    }
    icon->Setup(*fishData);
    labelFishName->text = fishData->fishName.Str();
    labelFishSize->text = FormatText(TextOf("DIC_FISHING_LIBRARY_SIZE_KOWN"), record.maxsize.fish_size);
}
void UIFishingLibraryCell::OnClickMe() {
    if (fishData)
        UIFishingLibraryInfoWindow::Show(record, fishData);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_NOT_CAUGHT"));
}

// ---- All of them

void UIFishingLibraryWindow::OnShown() {
    Follow(FishingRecordModel::Get().OnRecords, &UIFishingLibraryWindow::Refresh);
}
void UIFishingLibraryWindow::Open() {
    WindowBase::Open();
    FishingRecordModel::Get().RequestRecords(false);
}

// The first step of its achievements stands for a fish.
void UIFishingLibraryWindow::Refresh() {
    const auto fishes = AllRows(Tables().PartialData->FishAchievementTable, [this](const auto& fish) {
        // A viewCategory of 0 skips the category test and lets all fish through.
        return fish.priority == 1 && (!viewCategory || fish.category == viewCategory);
    });
    cells.Show(table, cellBase, fishes, [](UIFishingLibraryCell& cell, const auto& fish) {
        cell.Setup(FishingRecordModel::Get().FindRecord(fish->rewardTargetCode));
    });
    Start(Reposition());
}

// As many beside each other as there is room for.
Routine UIFishingLibraryWindow::Reposition() {
    co_await NextFrame();
    const float width = scrollView->GetPanel().ViewSize().x;
    // A view 1000 wide with cells of 300 gives 3 a line; one only 200 wide would give 0, which max
    // raises to 1.
    table->maxPerLine = std::max(static_cast<int>(width / table->cellWidth), 1);
    table->Reposition();
    ListPlace::StartUnlessSeen(*scrollView, ListOf(viewCategory));
}

void UIFishingLibraryWindow::OnChangeCategoryTab() {
    // The exchange runs only for a tab that is on, and Refresh only if its index differs from the
    // old category, so a repeated event for the same tab does not rebuild the list.
    for (std::size_t i = 0; i < tabs.size(); ++i)
        if (tabs[i].IsOn() && std::exchange(viewCategory, static_cast<std::int32_t>(i)) != static_cast<std::int32_t>(i))
            Refresh();
}
