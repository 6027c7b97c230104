/*
 * Lets the player fill one ingredient group of the dish at one place from the items he owns. Open
 * hands the place and the group to Setup, which takes the limit from the dish, fills the labels
 * and lists the rows that FreeItems returns. A change in a row goes straight into CookingModel,
 * and the count shown and the other rows' limits are then worked out from there. Closing therefore
 * has nothing left to store; it only tells the opener.
 */
#include "UICookingFoodMaterialSelectWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CookingData.h"
#include "masterdata/CookingMaterialCategoryData.h"
#include "masterdata/CookingMaterialGroupData.h"
#include "masterdata/StackItem.h"
#include "models/cooking/CookingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICookingFoodMaterialSelectWindow);

// The arguments are captured by value, so the setup doesn't depend on anything of the caller's
// still being there when it runs.
void UICookingFoodMaterialSelectWindow::Open(int place, std::uint32_t group, const Callback<>& onClosed) {
    WindowManager::CreateAndOpen<UICookingFoodMaterialSelectWindow>(
        [=](UICookingFoodMaterialSelectWindow& window) { window.Setup(place, group, onClosed); });
}

void UICookingFoodMaterialSelectWindow::Setup(int place, std::uint32_t group, const Callback<>& onClosed) {
    place_ = place;
    group_ = group;
    onClosed_ = onClosed;
    const auto food = CookingModel::Get().GetFood(place);
    // Stays 0 if the dish doesn't take this group. RemainCount is then 0 too, and a row can't go
    // above what it already holds.
    limit_ = 0;
    for (const auto& material : OrEmpty(food).materials)
        if (material.key == group)
            limit_ = material.value;
    requiredCountLabel->text = std::to_string(limit_);
    currentCountLabel->text = std::to_string(CookingModel::Get().CountOf(place, group));
    categoryTypeNameLabel->text = OrEmpty(CookingTableHelper::GetMaterialCategoryData(group)).categoryName.Str();
    categoryCells_.Show(
        categoryGrid, categoryCellTemplate, OrEmpty(CookingTableHelper::GetMaterialGroupData(group)).materialsType,
        [](UIIcon& icon, std::uint32_t category) { icon.Set(CookingTableHelper::GetMaterialCategoryIcon(category)); });
    const auto items = FreeItems();
    UIUtility::SetActive(noneSelectableMaterialWidget, items.empty());
    rows_.Show(
        *tableView, materialCellTemplate, items,
        [this](UILevelUpMaterialInfoCell& cell, const Item& item) { ShowRow(cell, item); }, ListOf(place, group));
}

void UICookingFoodMaterialSelectWindow::Close() {
    // The opener is told only after the base class has closed the window. By then the model has
    // all the counts, so UICookingMenuPage can simply redraw.
    WindowBase::Close();
    CallOnce(onClosed_);
}

// What other places have taken can't be used here.
std::vector<UICookingFoodMaterialSelectWindow::Item> UICookingFoodMaterialSelectWindow::FreeItems() const {
    const auto& model = CookingModel::Get();
    const auto used = model.GetRequireMaterials();
    std::vector<Item> items;
    for (const auto& owned : ItemInventoryModel::Get().GetStackItemByCookingGroup(group_)) {
        const std::uint32_t mine = model.GetRequireItemCount(place_, group_, owned->ItemCode);
        const auto found = used.find(owned->ItemCode);
        // The total in used includes this place's own share, which must not count against it. With
        // 10 owned, 7 used and 3 of them mine, 4 are elsewhere and 6 are free, my 3 among them.
        const std::uint32_t elsewhere = found == used.end() ? 0 : found->second - mine;
        // Compared before subtracting, because the counts are unsigned: 2 owned and 4 elsewhere
        // must give 0, not wrap round to a huge number.
        const std::uint32_t free = owned->Count > elsewhere ? owned->Count - elsewhere : 0;
        // An item with nothing free is still listed if some of it is in this dish, or the player
        // couldn't take it out again.
        if (free || mine)
            items.push_back(Item::Make(owned->ItemCode, free));
    }
    return items;
}

int UICookingFoodMaterialSelectWindow::RemainCount() const {
    // Both counts become int first, so that a limit of 3 with 5 put in gives -2 and then 0.
    return std::max(0, static_cast<int>(limit_) - static_cast<int>(CookingModel::Get().CountOf(place_, group_)));
}

void UICookingFoodMaterialSelectWindow::ShowRow(UILevelUpMaterialInfoCell& cell, const Item& item) {
    const auto mine = static_cast<int>(CookingModel::Get().GetRequireItemCount(place_, group_, item->ItemCode));
    cell.onUpdateMaterialCount = {this, &UICookingFoodMaterialSelectWindow::OnUpdateMaterialCount};
    // A row may keep its own and take all that is left. With a limit of 5, 2 in this row and 1 in
    // another, 2 remain and this row may go up to 4.
    cell.SetLimitCount(RemainCount() + mine);
    cell.SetUp(item, false, mine);
}

void UICookingFoodMaterialSelectWindow::OnUpdateMaterialCount(const NorwendData::StackItem& item, int count) {
    auto& model = CookingModel::Get();
    model.SetRequireItemCount(place_, group_, item.id, static_cast<std::uint32_t>(count));
    currentCountLabel->text = std::to_string(model.CountOf(place_, group_));
    // The changed row is left out as its limit stays the same: going from 2 to 3 of 5 beside
    // another row's 1, it has 1 + 3 = 4 as before, while the other drops from 3 to 2. Rows shown
    // later get theirs in ShowRow.
    for (auto* object : rows_.Cells())
        if (auto* cell = object->Find<UILevelUpMaterialInfoCell>(); cell && cell->ItemCode() != item.id)
            cell->SetLimitCount(RemainCount() + cell->CurrCount());
}
