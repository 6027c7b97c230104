/*
 * Carries a sale from picked codes to requests in three stages. AddToList turns a code into a cell
 * that holds the item and its amount, a click on sell turns the cells into SellData records, and
 * the confirm window sorts and sends those. Amounts and the total price are passed by value, so
 * the confirm window works on what was fixed at the click. Both windows need their Setup with the
 * inventory window before anything can be sold.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Grid;
class Label;
class ScrollView;
class Table;
class UIAdvancedInventoryWindow;
class UICountChooser;
class UIItemDataIcon;

// One kind of thing that is sold, and how many of it.
class UISellManyCell : public NorwendBehaviour {
public:
    using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
    void Setup(std::uint64_t itemCode, const Callback<>& onUpdatePrice);
    // Gives 0 before Setup and when the code was found neither among equipment nor among stacks,
    // so callers needn't check for null.
    std::uint64_t ItemCode() const { return info_ ? info_->ItemCode : 0; }
    const ItemInfo& Item() const { return info_; }
    const NorwendData::INorwendItemData& ItemData() const { return itemData_; }
    std::uint32_t ItemSellCount() const;
    // For the chosen amount, not for one piece; it changes with each use of the count chooser.
    std::uint64_t SellPrice() const;

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, itemPossessionCountLabel{"itemPossessionCountLabel"};
    Bound<UICountChooser> sellCount{"sellCount"};

    ItemInfo info_;
    NorwendData::INorwendItemData itemData_;
};

// A thing in the last look at a sale.
class UISellManyConfirmCell : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> icon{"icon"};
};

// The last look at what is sold, one kind of thing after the other.
class UISellManyConfirmWindow : public WindowBase {
public:
    // Made from a cell at the click on sell. The info goes into the request, the data serves
    // sorting and display, and the count goes into both the icon and the request.
    struct SellData {
        UISellManyCell::ItemInfo info;
        NorwendData::INorwendItemData data;
        std::uint32_t count = 0;
    };
    // The owner doesn't draw anew before the last sale, and hears when all of it is over.
    void Setup(std::vector<SellData> sellList, std::uint64_t totalPrice, UIAdvancedInventoryWindow& inventory,
               const Callback<>& onSold);

private:
    // A click runs through SaleQuestions::ConfirmGold to Sell, which starts SellRoutine. Each of
    // the first and last two steps relies on sale_ to keep a second run out.
    void OnClickConfirm();
    void OnClickClose();
    void Sell();
    Routine SellRoutine();
    void OnHidden() override;

    Bound<Grid> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UISellManyConfirmCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> warningVisibleObject{"warningVisibleObject"};
    Bound<Label> sellPriceLabel{"sellPriceLabel"};
    Setting<Color> normalSellPriceLabelColor{"normalSellPriceLabelColor"},
        overflowSellPriceLabelColor{"overflowSellPriceLabelColor", {1, 0, 0, 1}};
    Handler onClickConfirm_{"OnClickConfirm", this, &UISellManyConfirmWindow::OnClickConfirm};
    BackHandler onClickClose_{"OnClickClose", this, &UISellManyConfirmWindow::OnClickClose};

    CellList<UISellManyConfirmCell> cells_;
    // In the order shown, which is also the order of sending. SellRoutine empties it at its end.
    std::vector<SellData> sortedSellList_;
    // Taken over from the other window, not summed from the list.
    std::uint64_t totalPrice_ = 0;
    Ref<UIAdvancedInventoryWindow> inventory_;
    // Called once per finished SellRoutine, even if some sales were refused or not sent.
    Callback<> onSold_;
    // While it runs, clicks on confirm and close have no effect.
    RoutineHandle sale_;
};

// Beside the tiles of the inventory: what the player has picked there, with how many of each he sells.
class UISellManyWindow : public WindowBase {
public:
    void Setup(UIAdvancedInventoryWindow& inventory);
    void ShowWhatToDo(bool canSellAny, bool isFiltered);  // on the page that is open beside it
    void AddToList(std::uint64_t itemCode);
    void DiscardFromList(std::uint64_t itemCode);
    void Open() override;

private:
    void Closed() override;
    void ClearAll();
    void OnUpdateList();
    void UpdateSellPriceStatus();
    void OnClickSell();
    void OnClickClose() { Close(); }

    Bound<SceneObject> pickHint{"pickHint"}, nothingToPickHint{"nothingToPickHint"},
        nothingInFilterHint{"nothingInFilterHint"};
    Bound<ScrollView> cellScrollView{"cellScrollView"};
    Bound<Table> cellTable{"cellTable"};
    Template<UISellManyCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> noSellItemDescriptionObject{"noSellItemDescriptionObject"},
        overLimitDescriptionObject{"overLimitDescriptionObject"};
    Bound<Label> totalSellPriceLabel{"totalSellPriceLabel"};
    Bound<Button> sellConfirmButton{"sellConfirmButton"};
    Bound<UISellManyConfirmWindow> confirmWindow{"confirmWindow"};
    Setting<Color> sellLabelNormalColor{"sellLabelNormalColor"},
        sellLabelLimitWarningColor{"sellLabelLimitWarningColor", {1, 0, 0, 1}};
    BackHandler onClickClose_{"OnClickClose", this, &UISellManyWindow::OnClickClose};
    Handler onClickSell_{"OnClickSell", this, &UISellManyWindow::OnClickSell, Absent};
    WhileShown screen_{this, {WindowIndex::FieldMenu}};

    // In the order of picking. It has to match the codes that the inventory window keeps, which is
    // why Pick changes both together.
    std::vector<Ref<UISellManyCell>> cellList_;
    // Written by UpdateSellPriceStatus alone, which runs after each change of the cells or their
    // amounts.
    std::uint64_t totalSellPrice_ = 0;
    Ref<UIAdvancedInventoryWindow> inventory_;
};
