/*
 * Lets the player edit a card filter and takes it over only if at least one owned card passes.
 * Confirming saves it and calls back when it differs from the stored one; closing asks first if
 * there are changes.
 */
#include "UICardFilterWindow.h"

#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/card/CardSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/InventoryFilterPanels.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardFilterWindow);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

void UICardFilterWindow::Create(const Callback<>& onSettingCompleted) {
    WindowManager::CreateAndOpen<UICardFilterWindow>(
        [onSettingCompleted](UICardFilterWindow& window) { window.Setup(onSettingCompleted); });
}

void UICardFilterWindow::Setup(const Callback<>& onSettingCompleted) {
    onSettingCompleted_ = onSettingCompleted;
    filter->Setup(InventoryFilterModel::Get().Card);
}

bool UICardFilterWindow::IsFindCards() {
    CardSorting::Cards cards;
    for (const auto& [serial, card] : ItemInventoryModel::Get().CardInventoryDic)
        cards.push_back(card);
    // Tried on the choice in the widget, before anything is saved. When nothing passes, the
    // message leads to a reset and the window stays open.
    if (!CardSorting::Filter(cards, filter->Chosen()).empty())
        return true;
    CommonDialogManager::Open_Ok(TextOf("DIC_CARD_CLEAR_FILTER_MSG"), {this, &UICardFilterWindow::OnClickReset});
    return false;
}

static bool IsChanged(const UICardFilter& filter) {
    return !filter.Equal(*InventoryFilterModel::Get().Card.Duplicate());
}

void UICardFilterWindow::OnClickOk() {
    if (!IsFindCards())
        return;
    // Has to be read before Save, because it compares the widget with the stored filter.
    const bool isChanged = IsChanged(*filter);
    filter->Save();
    if (isChanged)
        onSettingCompleted_();
    Close();
}

void UICardFilterWindow::OnClickReset() {
    filter->ResetFilter();
}

void UICardFilterWindow::OnClickClose() {
    if (!IsChanged(*filter))
        return Close();
    // A yes goes through OnClickOk and its checks again; a no closes without saving. Without a
    // matching card the question isn't asked.
    if (IsFindCards())
        CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"), {this, &UICardFilterWindow::OnClickOk},
                                        {this, &UICardFilterWindow::Discard});
}
