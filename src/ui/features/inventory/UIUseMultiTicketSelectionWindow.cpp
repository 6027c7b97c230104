#include "UIUseMultiTicketSelectionWindow.h"

#include <cmath>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Until.h"
#include "masterdata/DataUtility.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIUseMultiTicketSelectionWindow);

void UIUseMultiTicketSelectionWindow::OnWake() {
    using Self = UIUseMultiTicketSelectionWindow;
    if (itemCountSlider->onChange.IsEmpty())
        itemCountSlider->onChange.Add(this, &Self::OnChangeSliderValue);
    if (selectCountInput->onChange.IsEmpty())
        selectCountInput->onChange.Add(this, &Self::OnDirectSelectItemCount);
    if (confirmButton->onClick.IsEmpty())
        confirmButton->onClick.Add(this, &Self::OnConfirmButton);
    selectCountInput->validation = InputField::Validation::Integer;
}

std::int64_t UIUseMultiTicketSelectionWindow::GetItemCount(std::uint64_t itemCode) {
    if (itemCode != DataUtility::TokenToCode(Norwend::Network::mission_protocol::enum_item_code_token::mana))
        return Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(itemCode);
    const auto self = Norwend::Models::TheField::Self();
    return self ? self->Mana() : 0;
}

void UIUseMultiTicketSelectionWindow::SetUp(std::uint32_t worldAreaCode, const Callback<Tickets>& confirmAction,
                                            const Callback<>& cancelAction) {
    onClickConfirm_ = confirmAction;
    onClickCancel_ = cancelAction;
    const auto area = WorldAreaTableHelper::Get(worldAreaCode);
    if (!area || area->joinItemCode == 0)
        return Cancel();
    itemCode_ = area->joinItemCode;
    limitTimeMinPerOnce_ = area->limitTime / 60;
    std::int64_t owned = 0;
    if (const auto item = ItemTableHelper::GetStackItem(itemCode_)) {
        itemIcon->Setup(*item);
        itemNameLabel->text = item->name.Str();
        itemDescriptionLabel->text = item->description.Str();
        owned = std::max<std::int64_t>(0, GetItemCount(item->id));
    }
    possetionitemCountLabel->text = FormatText(TextOf("DIC_NORWEND_MULTI_TICKET_COUNT_FORMAT1"), owned);
    requiredCount_ = std::max(1, static_cast<int>(area->joinItemNum));
    const auto batches = std::min<std::int64_t>(owned / requiredCount_, area->joinItemLimitLot);
    selectableItemCountLimit_ = static_cast<int>(batches * requiredCount_);
    Take(std::min(selectableItemCountLimit_, requiredCount_));
}

// ---- The count

void UIUseMultiTicketSelectionWindow::MoveSlider(int count, bool notify) {
    itemCountSlider->SetValue(static_cast<float>(count) / static_cast<float>(std::max(selectableItemCountLimit_, 1)),
                              notify);
}

void UIUseMultiTicketSelectionWindow::Take(int count) {
    currentItemCount_ = count;
    MoveSlider(count, false);
    UpdateLabel();
    UIUtility::EnableButton(confirmButton, count > 0);
    UIUtility::EnableButton(lessButton, count > 0);
    UIUtility::EnableButton(moreButton, count < selectableItemCountLimit_);
}

void UIUseMultiTicketSelectionWindow::OnChangeSliderValue() {
    const float batches =
        itemCountSlider->Value() * static_cast<float>(selectableItemCountLimit_) / static_cast<float>(requiredCount_);
    const int nearest = static_cast<int>(std::nearbyint(batches));  // halves to the even one
    Take(std::min(selectableItemCountLimit_, requiredCount_ * nearest));
}

void UIUseMultiTicketSelectionWindow::OnDirectSelectItemCount() {
    const double typed = ParseNumber<double>(selectCountInput->Value()).value_or(0), most = selectableItemCountLimit_;
    Take(static_cast<int>(std::clamp(typed, 0.0, most)) / requiredCount_ * requiredCount_);
}

void UIUseMultiTicketSelectionWindow::UpdateLabel() {
    if (!updateLabelRoutine_.IsRunning())
        updateLabelRoutine_ = Start(ShowCount());
    limitTimeLabel->text = FormatText(TextOf("DIC_NORWEND_MULTI_TICKET_LIMIT_TIME_FORMAT1"),
                                      std::int64_t{limitTimeMinPerOnce_} * (currentItemCount_ / requiredCount_));
}

// The player's typing isn't disturbed.
Routine UIUseMultiTicketSelectionWindow::ShowCount() {
    co_await Until([&] { return !selectCountInput->IsSelected(); });
    selectCountInput->SetValue(std::to_string(currentItemCount_), false);
    currentItemCountLabel->text = AmountText(currentItemCount_);
}

// ---- The answer

void UIUseMultiTicketSelectionWindow::OnConfirmButton() {
    Tickets tickets;
    tickets.itemcode = itemCode_;
    tickets.count = static_cast<std::uint32_t>(currentItemCount_);
    onClickConfirm_(tickets);
    Close();
}

void UIUseMultiTicketSelectionWindow::Cancel() {
    onClickCancel_();
    Close();
}
