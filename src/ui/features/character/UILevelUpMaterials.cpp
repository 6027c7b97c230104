/*
 * Manages one cell for each kind of item and adds up what is chosen in them. Show reuses the
 * cells, makes more when needed and hides the rest; a change in a cell arrives at OnChange, which
 * passes it on through onChoose. The owner then reads ChosenExp and ChosenCount and answers with
 * SetRoom, which sets how far each cell may still rise. While many cells change at once,
 * isSettingUp_ holds the reports back, and one follows at the end.
 */
#include "UILevelUpMaterials.h"

#include <map>

#include "UILevelUpMaterialInfoCell.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/StackItem.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILevelUpMaterials);

static std::uint64_t ExpOf(const UILevelUpMaterialInfoCell& cell) {
    return static_cast<std::uint32_t>(cell.ItemData().effectParam);
}

void UILevelUpMaterials::Show(const Items& items, bool isAtMaximum, bool keepsChoice) {
    std::map<std::uint64_t, int> chosen;
    // Remembered by item code, because an item may move to another cell. Hidden cells are passed
    // over: they may still carry the code of an item now shown elsewhere, and their 0 would
    // replace its count.
    for (const auto& cell : materialInfoCellList_)
        if (keepsChoice && cell->GetObject().IsActive())
            chosen[cell->ItemCode()] = cell->CurrCount();
    // SetUp and ResetCount report for each cell; halfway through, the sums would mix old and new
    // items.
    isSettingUp_ = true;
    while (materialInfoCellList_.size() < items.size()) {
        auto& cell = *UIUtility::Instantiate(materialInfoCellListTable, materialInfoCell);
        cell.onUpdateMaterialCount = {this, [this](const NorwendData::StackItem&, int) { OnChange(); }};
        materialInfoCellList_.emplace_back(cell);
    }
    for (std::size_t i = 0; i < materialInfoCellList_.size(); ++i) {
        auto& cell = *materialInfoCellList_[i];
        // With 5 chosen and 3 left, 3 stay chosen. A code not seen before starts at 0.
        if (i < items.size())
            cell.SetUp(items[i], isAtMaximum, std::min(chosen[items[i]->ItemCode], static_cast<int>(items[i]->Count)));
        else
            cell.ResetCount();
        // The cells left over were set to 0 above, since the sums go over hidden cells too.
        UIUtility::SetActive(cell, i < items.size());
    }
    isSettingUp_ = false;
    OnChange();
    UIUtility::SetActive(guideTextLabel, !items.empty());
    UIUtility::SetActive(noticeLabel, items.empty());
    materialInfoCellListTable->repositionNow = true;
}
void UILevelUpMaterials::ShowFromStart() {
    if (IsShown())
        Start(ResetScroll());
}
Routine UILevelUpMaterials::ResetScroll() {
    co_await NextFrame();  // all has its place by then
    materialsListScroll->ResetPosition();
}

void UILevelUpMaterials::OnChange() {
    if (!isSettingUp_)
        onChoose();
}

// The last item of a kind may be worth more than there is room for. One that is worth nothing has no limit.
void UILevelUpMaterials::SetRoom(std::uint64_t missingExp) {
    constexpr std::uint64_t kMost = 1'000'000;
    for (const auto& cell : materialInfoCellList_) {
        const std::uint64_t exp = ExpOf(*cell);
        // Rounds up: 250 missing at 100 each allow 3 more, so a cell with 2 chosen gets a limit of
        // 5. The cap keeps the result within an int.
        const auto more = static_cast<int>(exp ? std::min((missingExp + exp - 1) / exp, kMost) : kMost);
        cell->SetLimitCount(cell->CurrCount() + more);
        // With no room left this also stops items worth nothing, which the limit would let rise.
        cell->UpdateIsNoMoreChooseStatus(!missingExp);
    }
}

void UILevelUpMaterials::ResetCellsCount() {
    isSettingUp_ = true;
    for (const auto& cell : materialInfoCellList_)
        cell->ResetCount();
    isSettingUp_ = false;
    OnChange();
}

int UILevelUpMaterials::ChosenCount() const {
    int count = 0;
    for (const auto& cell : materialInfoCellList_)
        count += cell->CurrCount();
    return count;
}
std::uint64_t UILevelUpMaterials::ChosenExp() const {
    std::uint64_t sum = 0;
    for (const auto& cell : materialInfoCellList_)
        sum += static_cast<std::uint64_t>(cell->CurrCount()) * ExpOf(*cell);
    return sum;
}
UILevelUpMaterials::UseList UILevelUpMaterials::Chosen() const {
    UseList items;
    // Kinds with a count of 0 stay out of the request.
    for (const auto& cell : materialInfoCellList_)
        if (cell->CurrCount() > 0)
            items.push_back({cell->ItemCode(), static_cast<std::uint32_t>(cell->CurrCount())});
    return items;
}
UILevelUpMaterialInfoCell* UILevelUpMaterials::GetCell(int index) const {
    // A negative index turns into a huge one and so gives null, like one past the end.
    const auto place = static_cast<std::size_t>(index);
    return place < materialInfoCellList_.size() ? materialInfoCellList_[place].Get() : nullptr;
}
