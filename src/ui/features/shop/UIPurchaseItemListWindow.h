#pragma once
#include "models/inventory/ItemInventoryInfo.h"
#include "models/shop/ShopLineUp.h"
#include "ui/features/shop/PackagePurchaseCells.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class ScrollView;

// Buys several things of a shop at once. What is on sale only after another one is asked for once that has been bought.
class UIPurchaseItemListWindow : public WindowBase {
public:
    using Infos = Norwend::Models::ShopLineUp::Infos;
    void Setup(std::uint32_t shopCode, const Infos& itemList, const Callback<>& onBought);

private:
    using Cell = UIPackagePurchaseItemCell;
    using Cells = std::vector<Ref<Cell>>;
    using Results = Norwend::Models::ShopModel::Results;

    void OnShown() override;
    void CalculateTotalCurrencyCost();
    Ref<Cell> StepBefore(const Cell& cell) const;  // null: it isn't among them
    void OnClickPuchaseButton();
    void Buy();
    bool Plan();
    bool SendNextStep();
    void OnResponsedPackageBuyItems(const Results& results);
    std::string TextOfSuccess() const;
    void ShowResult(const Results& failed, const std::string& why = "");
    void OnClickCancelCloseButton() { Close(); }

    Bound<SceneObject> itemTable{"itemTable"}, currencyTable{"currencyTable"};
    Bound<ScrollView> itemScrollView{"itemScrollView"};
    Bound<SceneObject> enabledPurchaseLabel{"enabledPurchaseLabel"}, disabledPuchaseLabel{"disabledPuchaseLabel"};
    Template<UIPackagePurchaseItemCell> basePurchaseItemCell{"basePurchaseItemCell"};
    Template<UIPackagePurchaseCurrencyCell> baseCurrencyCell{"baseCurrencyCell"};
    Bound<Button> purchaseButton{"purchaseButton"};
    Handler onClickPurchase_{"OnClickPuchaseButton", this, &UIPurchaseItemListWindow::OnClickPuchaseButton, Absent};
    BackHandler onClickCancel_{"OnClickCancelCloseButton", this, &UIPurchaseItemListWindow::OnClickCancelCloseButton};

    std::uint32_t shopCode_ = 0;
    Cells purchaseItemCellList_;
    CellList<UIPackagePurchaseCurrencyCell> currencyCellList_;
    std::vector<Cells> steps_;            // what is asked for together, one after the other
    std::size_t stepUpRequestIndex_ = 0;  // of the next of them
    Callback<> onBought_;
};
