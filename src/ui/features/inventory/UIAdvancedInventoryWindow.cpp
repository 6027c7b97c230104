#include "UIAdvancedInventoryWindow.h"

#include <algorithm>
#include <utility>

#include "UIAdvancedInventoryItemCell.h"
#include "UIItemDetailPanel.h"
#include "UISellManyWindow.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Widget.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIAdvancedInventoryWindow);

void UIAdvancedInventoryWindow::Setup(InventoryWindowCategory category, bool isFromNorwendExteriorEdit,
                                      bool resetAllTab) {
    UIInventoryWindowBase::Setup(category, isFromNorwendExteriorEdit, resetAllTab);
    ShowInventoryByTab(CurrentTabType(), true);
    using Settings = Norwend::Zoz::GameSettingsHelper;
    if (IsDismantleEquipment)
        UIDrama::PlayOnce(UserFlagKey::IndexTutorialExEquipmentDismantle,
                          Settings::TutorialDismantleExEquipmentDramaCode(),
                          Settings::TutorialDismantleExEquipmentDramaIndex(),
                          {.option = Settings::TutorialDismantleExEquipmentDramaOption(),
                           .reset = Settings::TutorialDismantleExEquipmentDramaReset()});
}
void UIAdvancedInventoryWindow::OpenDismantling() {
    using Window = UIAdvancedInventoryWindow;
    WindowManager::CreateAndOpen<Window>([](Window& window) {
        if (!std::exchange(window.IsDismantleEquipment, true))
            window.filterBefore_ = std::exchange(InventoryFilterModel::Get().Equipment, {});
        window.Setup(InventoryWindowCategory::Others, false, true);
        window.ToggleTab(InventoryTabType::Equipment, false);
        window.ShowOnlySpecifiedTab({InventoryTabType::Equipment});
        window.ShowInventoryByTab(InventoryTabType::Equipment, true);
    });
}
// Whoever comes back to it while it is open finds it as he left it.
void UIAdvancedInventoryWindow::Open() {
    const bool isAnew = !IsOpen() || isDuringCloseAnimation();
    if (isAnew) {
        activeItemInfo_ = nullptr;
        chosen_.clear();
        positions_.clear();
    }
    UIInventoryWindowBase::Open();
    if (isAnew)
        UpdateSellManyWindowElement(false);
}

void UIAdvancedInventoryWindow::OnClickClose() {
    if (LeadsBackToSynthesis())
        return;
    if (AccessorySynthesisModel::Get().IsSynthesisMode())
        return WindowManager::CreateAndOpen<WindowBase>(WindowIndex::AccessorySynthesisWindow, {},
                                                        [](WindowBase&) { AccessorySynthesisModel::Get().Refresh(); });
    Leave();
}
// The list of what is sold goes with its tiles, and leads nowhere then.
void UIAdvancedInventoryWindow::Close() {
    UIInventoryWindowBase::Close();
    if (isSelectManyMode_)
        WindowManager::Close(WindowIndex::SellManyWindow);
}

// ---- Tiles

UIInventoryCellBase& UIAdvancedInventoryWindow::CellTemplate() {
    return InventoryCell.Original();
}
int UIAdvancedInventoryWindow::ColumnsFor(float width) {
    const float cell = static_cast<float>(InventoryCell.Original().GetObject().Get<Widget>().Width()) +
                       2 * tableView->Table().padding->x;
    return std::max(1, static_cast<int>(width / std::max(cell, 1.0f)));
}

// The same thing, also after an update of the inventory has made it anew.
static bool IsSame(const UIInventoryWindowBase::ItemInfo& a, const UIInventoryWindowBase::ItemInfo& b) {
    if (!a || !b)
        return a == b;
    const auto accessory = std::dynamic_pointer_cast<AccessoryInventoryInfo>(a);
    const auto other = std::dynamic_pointer_cast<AccessoryInventoryInfo>(b);
    return a->ItemCode == b->ItemCode && a->Serial == b->Serial &&
           (!accessory || !other ||
            (accessory->EquippedCharacterSerial == other->EquippedCharacterSerial &&
             (!accessory->IsEquiped() || accessory->EquippedSlotId() == other->EquippedSlotId())));
}

void UIAdvancedInventoryWindow::RefreshCell(UIInventoryCellBase& base, const ItemInfo& item) {
    auto& cell = dynamic_cast<UIAdvancedInventoryItemCell&>(base);
    cell.OnClickAction.Clear();
    cell.OnClickAction.Add(this, &UIAdvancedInventoryWindow::OnClickCell);
    cell.SwitchSelectMode(isSelectManyMode_);
    if (isSelectManyMode_) {
        cell.InitializeForSellMany(item);
        return RefreshManuallySelectCell(cell);
    }
    auto parameter = UIInventoryCellBase::ParameterOf(item);
    parameter.Disabled |= Wishes.Disables(*item);
    if (parameter.IsNorwendItem && !std::dynamic_pointer_cast<NorwendPartsInventoryInfo>(item))
        parameter.Disabled = false;  // what is in use may be looked at
    parameter.IsSelected = IsSame(item, activeItemInfo_);
    cell.Initialize(item, parameter);
}

// ---- The thing that is chosen

void UIAdvancedInventoryWindow::OnClickCell(const ItemInfo& item, std::uint64_t code) {
    if (isSelectManyMode_)
        Pick(code);
    else
        Choose(item);
}
void UIAdvancedInventoryWindow::Choose(const ItemInfo& item) {
    const Items& items = Listed();
    const auto place = std::find(items.begin(), items.end(), item);
    chosen_[CurrentTabType()] = item;
    positions_[CurrentTabType()] = static_cast<std::size_t>(place - items.begin());
    ShowDetail(item);
}
void UIAdvancedInventoryWindow::ShowDetail(const ItemInfo& item) {
    activeItemInfo_ = item;
    for (auto* cell : Cells())
        dynamic_cast<UIAdvancedInventoryItemCell&>(*cell).ToggleSelect(item && IsSame(cell->Item, item));
    for (auto& panel : details) {
        const bool isShown = item && panel.Shows(*item);
        UIUtility::SetActive(panel, isShown);
        if (isShown)
            panel.Initialize(item);
    }
}

// What was chosen before, or what lies in its place now.
UIInventoryWindowBase::ItemInfo UIAdvancedInventoryWindow::Remembered(const Items& items) const {
    const auto chosen = chosen_.find(CurrentTabType());
    if (chosen != chosen_.end()) {
        for (const auto& item : items)
            if (IsSame(item, chosen->second))
                return item;
        const std::size_t position = positions_.at(chosen->first);
        if (position < items.size())
            return items[position];
    }
    const auto first = std::find_if(items.begin(), items.end(), [](const auto& item) {
        const auto stack = std::dynamic_pointer_cast<StackItemInventoryInfo>(item);
        return !stack || !Wishes.TemporarilyDisableItemAction || !Wishes.TemporarilyDisableItemAction(*stack);
    });
    return first == items.end() ? nullptr : *first;
}
// While the player picks something, he sees only what he has touched, as long as he can pick it.
void UIAdvancedInventoryWindow::OnListed(const Items& items) {
    UIUtility::SetActive(detailsView, !items.empty());
    const bool isPicking =
        SynthesisModel::Get().IsInventorySynthesisMode() || AccessorySynthesisModel::Get().IsSynthesisMode();
    const ItemInfo item = isSelectManyMode_ ? nullptr : Remembered(items);
    const auto touched = chosen_.find(CurrentTabType());
    const bool isPickable =
        touched != chosen_.end() && IsSame(item, touched->second) && !UIInventoryCellBase::ParameterOf(item).Disabled;
    ShowDetail(isPicking && !isPickable ? nullptr : item);
    if (const auto sale = WindowManager::GetWindow<UISellManyWindow>(); sale && isSelectManyMode_)
        sale->ShowWhatToDo(std::ranges::any_of(items, &UIAdvancedInventoryItemCell::CanSellMany),
                           IsFiltered(CurrentTabType()));
}
void UIAdvancedInventoryWindow::SelectFirst(const Search& isMeant) {
    UIInventoryWindowBase::SelectFirst(isMeant);
    for (const auto& item : Items(Listed()))
        if (isMeant(*item))
            return Choose(item);
}
