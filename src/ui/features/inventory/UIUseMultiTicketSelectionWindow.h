#pragma once
#include "protocol/stack_item_struct.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class Slider;
class UIItemDataIcon;

// Lets the player decide how many tickets a stay in a place is worth: each batch of them buys some minutes.
class UIUseMultiTicketSelectionWindow : public WindowBase {
public:
    using Tickets = Norwend::Network::mission_protocol::stack_item_struct;
    Bound<Label> limitTimeLabel{"limitTimeLabel"}, itemNameLabel{"itemNameLabel"},
        itemDescriptionLabel{"itemDescriptionLabel"}, possetionitemCountLabel{"possetionitemCountLabel"},
        currentItemCountLabel{"currentItemCountLabel"};
    Bound<Button> confirmButton{"confirmButton"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Slider> itemCountSlider{"itemCountSlider"};
    Bound<InputField> selectCountInput{"selectCountInput"};

    void SetUp(std::uint32_t worldAreaCode, const Callback<Tickets>& confirmAction, const Callback<>& cancelAction);
    int CurrentItemCount() const { return currentItemCount_; }
    static std::int64_t GetItemCount(std::uint64_t itemCode);  // mana is paid like an item

private:
    void OnWake() override;
    void OnClickItemCountUp() { MoveSlider(std::min(selectableItemCountLimit_, currentItemCount_ + requiredCount_)); }
    void OnClickItemCountDown() { MoveSlider(std::max(0, currentItemCount_ - requiredCount_)); }
    void OnChangeSliderValue();
    void OnDirectSelectItemCount();
    void OnConfirmButton();
    void Cancel();
    void MoveSlider(int count, bool notify = true);
    void Take(int count);
    void UpdateLabel();
    Routine ShowCount();

    Bound<Button> lessButton{"lessButton", Absent}, moreButton{"moreButton", Absent};
    Callback<Tickets> onClickConfirm_;
    Callback<> onClickCancel_;
    std::uint64_t itemCode_ = 0;
    int currentItemCount_ = 0, selectableItemCountLimit_ = 0;
    int requiredCount_ = 1;  // tickets of one batch
    std::uint32_t limitTimeMinPerOnce_ = 0;
    RoutineHandle updateLabelRoutine_;

    Handler onUp_{"OnClickItemCountUp", this, &UIUseMultiTicketSelectionWindow::OnClickItemCountUp};
    Handler onDown_{"OnClickItemCountDown", this, &UIUseMultiTicketSelectionWindow::OnClickItemCountDown};
    Handler onSlider_{"OnChangeSliderValue", this, &UIUseMultiTicketSelectionWindow::OnChangeSliderValue, Absent};
    Handler onInput_{"OnDirectSelectItemCount", this, &UIUseMultiTicketSelectionWindow::OnDirectSelectItemCount,
                     Absent};
    Handler onConfirm_{"OnConfirmButton", this, &UIUseMultiTicketSelectionWindow::OnConfirmButton, Absent};
    BackHandler onClose_{"OnCloseButton", this, &UIUseMultiTicketSelectionWindow::Cancel};
};
