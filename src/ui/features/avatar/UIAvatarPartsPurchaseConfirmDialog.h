#pragma once
#include "engine/Callback.h"
#include "models/shop/ShopModel.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;
class UIPurchaseConfirmButtons;

// Buys one part of an avatar's look, for both genders where it has a counterpart.
class UIAvatarPartsPurchaseConfirmDialog : public WindowBase {
public:
    using Item = NorwendData::ShopTabLineUpItemData;
    // Nothing opens for what no shop has. `anotherIcon`: that of the counterpart.
    static void Open(std::uint64_t itemCode, Ptr<const NorwendData::IconData> anotherIcon,
                     const Callback<>& onPurchaseSucceeded);
    using WindowBase::Open;
    void SetUp(Ptr<const Item> row, Ptr<const NorwendData::IconData> anotherIcon);
    Callback<> OnPurchaseSucceeded;

private:
    void OnWake() override;
    void Buy();
    void OnClickClose() { Close(); }
    void OnResponcedBuyItem(const Norwend::Models::ShopModel::Results& results);

    Bound<UIIcon> itemIcon{"itemIcon"}, anotherItemIcon{"anotherItemIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"};
    Bound<UIPurchaseConfirmButtons> purchaseConfirmButton{"purchaseConfirmButton"};
    BackHandler onClickClose_{"OnClickClose", this, &UIAvatarPartsPurchaseConfirmDialog::OnClickClose, Absent};
    Ptr<const Item> shopItem_;
};
