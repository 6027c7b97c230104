#pragma once
#include "engine/Callback.h"
#include "ui/features/inventory/ItemDetailWindow.h"

class Slider;

// How many of something the player buys. Whoever opens it hears the count and buys.
class UIPurchaseConfirmDialog : public ItemDetailWindow {
public:
    using Item = NorwendData::ShopTabLineUpItemData;
    Callback<int> confirmCallback;

    void SetUp(Ptr<const Item> shopData, std::uint32_t buyCount);  // how many there were before, where that matters

private:
    void SetCount(int count);
    void OnClickPlus() { SetCount(currCount_ + 1); }
    void OnClickMinus() { SetCount(currCount_ - 1); }
    void OnChangeSlider();
    void OnClickConfirm();

    Bound<Label> useCountLabel{"useCountLabel"}, labelPrice{"labelPrice"};
    Bound<::Slider> slider{"slider"};
    Setting<int> limitlessCount{"limitlessCount", 99};  // of what is sold without a limit
    Handler onClickPlus_{"OnClickPlus", this, &UIPurchaseConfirmDialog::OnClickPlus};
    Handler onClickMinus_{"OnClickMinus", this, &UIPurchaseConfirmDialog::OnClickMinus};
    Handler onChangeSlider_{"OnChangeSlider", this, &UIPurchaseConfirmDialog::OnChangeSlider, Absent};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIPurchaseConfirmDialog::OnClickConfirm};
    Ptr<const Item> shopData_;
    int currCount_ = 1, maxCount_ = 1;
};
