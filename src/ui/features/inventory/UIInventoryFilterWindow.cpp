/*
 * Shows the one filter panel that belongs to a kind of list and stores the choice when it is
 * confirmed. Setup keeps a copy of the stored filter. OnClickClose compares the panel with that
 * copy to ask about unsaved changes, and Closed compares the stored filter with it to decide
 * whether the opener is told.
 */
#include "UIInventoryFilterWindow.h"

#include "InventoryFilterPanels.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::InventoryFilterModel;
using Norwend::Zoz::TextOf;

COMPONENT(UIInventoryFilterWindow);

using Type = InventoryFilterModel::FilterType;
// The panels share their index with this array, so their list may hold no more than these eight.
static constexpr Type kPanels[] = {Type::Equipment,     Type::Materials,   Type::Anima,          Type::NorwendParts,
                                   Type::EquipmentShop, Type::PremiumShop, Type::VotingItemShop, Type::Synthesis};

void UIInventoryFilterWindow::Open(FilterType type, const Callback<>& onChanged, const CheckInventoryCount& check) {
    WindowManager::CreateAndOpen<UIInventoryFilterWindow>([=](UIInventoryFilterWindow& window) {
        window.onChanged_ = onChanged;
        window.Setup(type, check);
    });
}

void UIInventoryFilterWindow::Setup(FilterType type, const CheckInventoryCount& check) {
    type_ = type;
    currentFilter_ = nullptr;
    preFilterInfo_ = nullptr;
    checkInventoryCount_ = check;
    for (std::size_t i = 0; i < panels.size(); ++i) {
        UIUtility::SetActive(panels[i], kPanels[i] == type);
        if (kPanels[i] == type)
            currentFilter_ = &panels[i];
    }
    const auto filter = InventoryFilterModel::Get().GetFilterByType(type);
    if (!currentFilter_ || !filter)
        return Close();
    preFilterInfo_ = filter->Duplicate();
    currentFilter_->Setup(*preFilterInfo_);
}

void UIInventoryFilterWindow::OnClickOK() {
    if (!currentFilter_ || isDuringCloseAnimation())
        return;
    // Without a check every choice is accepted. A count of 0 keeps the window open and saves
    // nothing.
    if (checkInventoryCount_ && checkInventoryCount_(*currentFilter_->Duplicate()) < 1)
        return CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_FILTER_ALL_NOTHING"));
    currentFilter_->Save();
    Close();
}
void UIInventoryFilterWindow::OnClickClose() {
    if (!currentFilter_ || currentFilter_->Equal(*preFilterInfo_))
        return Close();
    // Yes takes the same way as OK, so the count is still checked; No closes without saving.
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"), {this, &UIInventoryFilterWindow::OnClickOK},
                                    {this, [this] { Close(); }});
}
void UIInventoryFilterWindow::OnClickReset() {
    if (currentFilter_)
        currentFilter_->ResetFilter();
}
void UIInventoryFilterWindow::Closed() {
    WindowBase::Closed();
    // Emptied before the call, so the callback runs at most once for each opening.
    const auto onChanged = std::exchange(onChanged_, {});
    if (preFilterInfo_ && !InventoryFilterModel::Get().GetFilterByType(type_)->Equal(*preFilterInfo_))
        onChanged();
}
