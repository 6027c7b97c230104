#pragma once
#include "engine/Callback.h"
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

class UIIcon;

// Buys one part of an avatar's look, for both genders where it has a counterpart.
class UIAvatarPartsPurchaseConfirmDialog : public PlainWindow {
public:
    using Item = NorwendData::ShopTabLineUpItemData;
    // Nothing opens for what no shop has. `anotherIcon`: that of the counterpart.
    static void Open(std::uint64_t itemCode, Ptr<const NorwendData::IconData> anotherIcon,
                     const Callback<>& onPurchaseSucceeded);
    using WindowBase::Open;
    void SetUp(Ptr<const Item> row, Ptr<const NorwendData::IconData> anotherIcon);
    Callback<> OnPurchaseSucceeded;

private:
    void OnShown() override;
    void OnClickBuy();
    void OnResponcedBuyItem(std::uint32_t result, std::uint32_t shopItemCode, std::uint32_t count,
                            std::uint32_t buyCount);

    Bound<UIIcon> itemIcon{"itemIcon"}, anotherItemIcon{"anotherItemIcon"},
        possessoinCurrencyIcon{"possessoinCurrencyIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, priceLabel{"priceLabel"};
    Handler onClickBuy_{"OnClickBuy", this, &UIAvatarPartsPurchaseConfirmDialog::OnClickBuy};
    Ptr<const Item> shopItem_;
    bool isBuying_ = false;
};
