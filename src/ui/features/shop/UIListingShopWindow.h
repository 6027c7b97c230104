/*
 * Declares the window of the listing shop. OpenWindow creates it and runs SetUp; from then on the
 * goods list reports a choice to ShowPurchaseConfirmDialog, and the answer to the purchase arrives
 * in OnBought. It keeps no goods or shop codes of its own.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/shop/ShopModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIRemainingTime;
class UIShopItemList;

// The shop that opens for a few hours.
class UIListingShopWindow : public WindowBase {
public:
    static void OpenWindow();
    void SetUp();

private:
    using Info = Shared<Norwend::Models::ShopTabLineUpItemInfo>;
    // Rebuilds the whole list from the model, so it has to be called again whenever the line-up
    // there has changed.
    void ShowItems();
    void ShowPurchaseConfirmDialog(const Info& info);
    void OnBought(const Norwend::Models::ShopModel::Results& results);
    void OnClickClose() { Close(); }

    Bound<UIShopItemList> goods{"goods"};
    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"}, closedAtLabel{"closedAtLabel"};
    Bound<UIRemainingTime> remainingTime{"remainingTime"};
    BackHandler onClickClose_{"OnClickClose", this, &UIListingShopWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, GameMenuPart::CloseCurrencyMenuDisplayStatus,
                        WindowIndex::CharacterWindow}};
};
