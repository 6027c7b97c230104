#pragma once
#include "SubscriptionCells.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

// The player's passes, and those on sale: what each makes better, and what it gives day by day.
class UISubscriptionInfoWindow : public WindowBase {
public:
    using Subscription = Norwend::Models::SubscriptionModel::Subscription;
    using Subscriptions = Norwend::Models::SubscriptionModel::List;
    using Offers = std::vector<Ptr<const NorwendData::ShopTabLineUpItemData>>;
    void Setup(const Subscriptions& subscriptions, const Offers& purchasable);

private:
    using Data = Ptr<const NorwendData::SubscriptionData>;
    using Day = UISubscriptionDistributeCell::Day;

    void OnShown() override;
    const Subscription* FromCache(std::uint64_t code) const;
    bool IsSubscribing(const NorwendData::SubscriptionData& data) const;
    bool IsPurchaseablePeriod(const NorwendData::SubscriptionData& data) const;

    void ShowTabs();
    void ShowSubscriptionData();
    void ShowPrice();
    void ShowCurrency();
    void ShowDistributionDays();
    std::vector<Day> DaysOf(const NorwendData::SubscriptionData& data) const;
    void OnInventoryUpdated() { ShowCurrency(); }

    void OnClickTabCell(Data data);
    void OnClickBuyButton();
    Routine Buy(std::uint32_t shopItemCode);
    void OnClickHelpPage();
    void OnClickClose() { Close(); }

    Template<UISubscriptionInfoTab> tabTemplate{"tabTemplate"};
    Bound<SceneObject> tabGrid{"tabGrid"}, buffGrid{"buffGrid"}, noActiveBuffMessage{"noActiveBuffMessage"},
        activeRoot{"activeRoot"}, purchasableRoot{"purchasableRoot"}, noDistributionMessage{"noDistributionMessage"},
        paymentStoneMark{"paymentStoneMark"}, currencyRoot{"currencyRoot"};
    Template<UISubscriptionActiveBuffCell> buffTemplate{"buffTemplate"};
    Bound<Label> buffHeaderLabel{"buffHeaderLabel"}, packDescriptionLabel{"packDescriptionLabel"},
        priceLabel{"priceLabel"}, currencyCountLabel{"currencyCountLabel"};
    Bound<UIItemDataIcon> packIcon{"packIcon"};
    Bound<UIIcon> priceIcon{"priceIcon"}, currencyIcon{"currencyIcon"};
    Bound<UISubscriptionTime> remainingTime{"remainingTime"};
    Bound<CarouselTableView> distributionTable{"distributionTable"};
    Template<UISubscriptionDistributeCell> distributionTemplate{"distributionTemplate"};
    Setting<std::string> url{"url"};
    using Me = UISubscriptionInfoWindow;
    Handler onClickBuy_{"OnClickBuyButton", this, &Me::OnClickBuyButton, Absent},
        onClickHelp_{"OnClickHelpPage", this, &Me::OnClickHelpPage, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Subscriptions cache_;
    Offers purchasable_;
    Data current_;
    CellList<UISubscriptionInfoTab> tabs_;
    CellList<UISubscriptionActiveBuffCell> buffs_;
    TableRows<Day, UISubscriptionDistributeCell> days_;
};
