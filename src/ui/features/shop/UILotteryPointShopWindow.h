/*
 * Declares a window for one shop, known by its code and category, whose offers are kept as a list
 * and bought through a confirm dialog for a single offer. The shop is opened by a routine rather
 * than in one call, so the window can be up before there is anything to show.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/shop/ShopModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIRemainingTime;
class UIShopItemList;

// Where the points that lotteries give are exchanged, until their time is over.
class UILotteryPointShopWindow : public WindowBase {
public:
    // `endDate` is local; none: it stays open.
    static void OpenWindow(std::uint32_t shopCode, std::uint32_t shopCategory, std::optional<DateTime> endDate);
    void TemporirityDisplay(bool show) override;

private:
    using Info = Shared<Norwend::Models::ShopTabLineUpItemInfo>;
    // OpenWindow takes an optional date, this takes plain seconds: a missing date has to arrive
    // here as 0.
    void SetUp(std::uint32_t shopCode, std::uint32_t shopCategory, std::uint64_t end);
    void RequestShop();
    Routine OpenShop();
    void ShowItems();
    void ShowPurchaseConfirmDialog(const Info& info);
    void OnBought(const Norwend::Models::ShopModel::Results& results);
    void OnClickClose() { Close(); }

    Bound<UIShopItemList> goods{"goods"};
    Bound<UIRemainingTime> remainingTime{"remainingTime"};
    BackHandler onClickClose_{"OnClickClose", this, &UILotteryPointShopWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, GameMenuPart::CloseCurrencyMenuDisplayStatus}};

    std::uint32_t shopCode_ = 0, shopCategory_ = 0;
    std::uint64_t end_ = 0;  // Unix seconds; 0: never
    std::vector<Info> items_;
    // OpenShop is the one routine declared here.
    RoutineHandle opening_;
};
