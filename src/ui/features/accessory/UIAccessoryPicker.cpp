#include "UIAccessoryPicker.h"

#include <algorithm>
#include <tuple>

#include "UIAccessoryCommonInfo.h"
#include "UIAccessoryDetailWindow.h"
#include "UIAccessoryFilterWindow.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/ShortAbsence.h"
#include "models/inventory/InventoryFilterModel.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAccessorySelectCell);
COMPONENT(UIAccessoryPicker);

using Norwend::Models::AccessorySortModel;
using Norwend::Models::InventoryFilterModel;
using Sort = UIInventorySortButton::InventorySortKey;

// ---- One of them

void UIAccessorySelectCell::OnShown() {
    if (holdPressButton)
        holdPressButton->SetActionHoldPress(this, &UIAccessorySelectCell::OnLongPress);
}
void UIAccessorySelectCell::OnHidden() {
    if (holdPressButton)
        holdPressButton->ClearHoldPressAction();
}
void UIAccessorySelectCell::OnLongPress() {
    if (accessory_)
        UIAccessoryDetailWindow::Create(accessory_);
}
void UIAccessorySelectCell::Setup(const Accessory& accessory) {
    accessory_ = accessory;
    infoView->Setup(accessory);
}
void UIAccessorySelectCell::SetSelectNum(int number) {
    UIUtility::SetActive(toggleFrameObject, number > 0);
    UIUtility::SetActive(numberLabel, number > 0);
    UIUtility::SetLabelText(numberLabel, number);
}

// ---- All of them

void UIAccessoryPicker::OnWake() {
    sortButton->Initialize({Sort::Default, Sort::Level, Sort::Rarity});
}
void UIAccessoryPicker::OnShown() {
    filterButton->UpdateButtonView(InventoryFilterModel::Get().Accessory.IsFiltering());
}
void UIAccessoryPicker::OnHidden() {
    if (ShortAbsence::IsOf(&GetObject()))
        return;
    candidates_.clear();
    chosen_.clear();
    if (controller_)
        std::exchange(controller_, nullptr)->Dispose();
}

void UIAccessoryPicker::Show(const Accessories& candidates) {
    candidates_ = candidates;
    chosen_.clear();
    if (!controller_) {
        controller_ = Shared<CarouselTableController<Accessory>>::Make(*tableView, cellTemplate.Original().GetObject());
        controller_->OnRefreshTableCell.Add(this, &UIAccessoryPicker::OnRefreshCell);
        tableView->AttachController(controller_.get());
    }
    SetTableData();
    OnChanged();
}

void UIAccessoryPicker::Update(const Accessories& candidates) {
    candidates_ = candidates;
    for (auto& chosen : chosen_) {
        const auto now = std::find_if(candidates_.begin(), candidates_.end(), [&](const Accessory& one) {
            return std::tie(one->EquippedCharacterSerial, one->Serial, one->ItemCode, one->GetedAt) ==
                   std::tie(chosen->EquippedCharacterSerial, chosen->Serial, chosen->ItemCode, chosen->GetedAt);
        });
        chosen = now == candidates_.end() ? nullptr : *now;
    }
    std::erase(chosen_, nullptr);
    ShowTableData();
    OnChanged();
}

// The arrow upwards stands for what grows from the first one to the last.
UIAccessoryPicker::Key UIAccessoryPicker::SortKey() const {
    switch (sortButton->SortKey()) {
        case Sort::DefaultDesc:
            return Key::DefaultDesc;
        case Sort::Level:
            return Key::LevelDesc;
        case Sort::LevelDesc:
            return Key::Level;
        case Sort::Rarity:
            return Key::RarityDesc;
        case Sort::RarityDesc:
            return Key::Rarity;
        default:
            return Key::Default;
    }
}

void UIAccessoryPicker::SetTableData() {
    ShowTableData();
    scrollView->ResetPosition();
}
void UIAccessoryPicker::ShowTableData() {
    const auto& filter = InventoryFilterModel::Get().Accessory;
    auto shown = InventoryFilterModel::FilterAccessoryAbility(filter, candidates_);
    shown = filter.IsFiltering() && SortKey() == Key::Default ? AccessorySortModel::FilterSort(shown)
                                                              : AccessorySortModel::Sort(shown, SortKey());
    for (const auto& accessory : chosen_)
        if (!Contains(shown, accessory))
            shown.push_back(accessory);
    UIUtility::SetActive(emptySymbol, shown.empty());
    filterButton->UpdateButtonView(filter.IsFiltering());
    if (controller_)
        controller_->SetData(std::move(shown));
}

int UIAccessoryPicker::NumberOf(const Accessory& accessory) const {
    const auto place = std::find(chosen_.begin(), chosen_.end(), accessory);
    return place == chosen_.end() ? 0 : static_cast<int>(place - chosen_.begin()) + 1;
}
void UIAccessoryPicker::OnRefreshCell(const Accessory& accessory, SceneObject* object) {
    auto& cell = object->Get<UIAccessorySelectCell>();
    cell.OnClickAction = {this, &UIAccessoryPicker::OnClickAccessory};
    cell.Setup(accessory);
    cell.SetSelectNum(NumberOf(accessory));
}

// A touch on one of several takes it out again.
void UIAccessoryPicker::OnClickAccessory(const Accessory& accessory) {
    if (!CanTakeMore)
        chosen_ = {accessory};
    else if (!std::erase(chosen_, accessory) && CanTakeMore())
        chosen_.push_back(accessory);
    for (auto* object : controller_->ActiveTableCells()) {
        auto& cell = object->Get<UIAccessorySelectCell>();
        cell.SetSelectNum(NumberOf(cell.Item()));
    }
    OnChanged();
}

// The best come first, until the player turns it round.
void UIAccessoryPicker::OnChangeSort() {
    sortButton->OnChange();
    sortButton->SetIsDesc(SortKey() != Key::Default && SortKey() != Key::DefaultDesc);
    SetTableData();
}
void UIAccessoryPicker::OnChangeSortOrder() {
    sortButton->OnChangeSortOrder();
    SetTableData();
}
void UIAccessoryPicker::OnFilterButtonClicked() {
    UIAccessoryFilterWindow::Create({this, &UIAccessoryPicker::SetTableData});
}
