#pragma once
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class Label;
class UICostView;

// What something costs, what the player has of that, and the button that pays. Where stones or gold are short it leads
// to more of them.
class UIPurchaseConfirmButtons : public NorwendBehaviour {
public:
    Callback<> OnSelectedBuyItem, OnSelectedCancel;

    void Setup(std::uint64_t costItemCode, std::uint32_t itemCost);
    void UpdateItemTotalCost(std::uint32_t count);
    std::optional<std::uint32_t> GetMaxPurchasesCount() const;  // that he can pay for; none: it costs nothing
    Button& BuyItemButton() const { return *buyItemButton; }

private:
    using Model = Norwend::Models::ItemInventoryModel;
    struct Currency;

    void OnShown() override;
    void Refresh();
    std::uint64_t Total() const { return std::uint64_t{itemCost_} * count_; }
    const Currency* ObtainableCurrency() const;  // null: it can't be had at once
    void OnClickBuyItemButton();
    void OnClickCancelButton() { OnSelectedCancel(); }

    Bound<UICostView> costView{"costView"};
    Bound<Label> currencyLabel{"currencyLabel"};  // what he pays with, where few know that
    Bound<Label> confirmLabel{"confirmLabel"}, buyItemButtonLabel{"buyItemButtonLabel"},
        classificationLabel{"classificationLabel"}, usePriorityLabel{"usePriorityLabel"};
    Bound<Button> buyItemButton{"buyItemButton"};
    Handler onClickBuyItem_{"OnClickBuyItemButton", this, &UIPurchaseConfirmButtons::OnClickBuyItemButton, Absent};
    Handler onClickCancel_{"OnClickCancelButton", this, &UIPurchaseConfirmButtons::OnClickCancelButton, Absent};

    NorwendData::INorwendItemData costItem_;
    std::uint32_t itemCost_ = 0, count_ = 1;
    std::uint64_t owned_ = 0;
};
