/*
 * Declares the window that fills one ingredient group of a dish. The counts live in CookingModel;
 * the window itself remembers only the place, the group, the limit and whom to tell when it
 * closes.
 */
#pragma once
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;
class UILevelUpMaterialInfoCell;

// What goes into a dish for one kind of ingredients: any that belong to it, and never more than it takes.
class UICookingFoodMaterialSelectWindow : public WindowBase {
public:
    static void Open(int place, std::uint32_t group, const Callback<>& onClosed);

private:
    using Item = Shared<Norwend::Models::StackItemInventoryInfo>;

    void Setup(int place, std::uint32_t group, const Callback<>& onClosed);
    // Adds the call of onClosed_ to the base class's closing. OK comes through here as well, so
    // the opener hears of it in the same way.
    void Close() override;
    // The count in each of these is what this place can use, not what the player owns.
    std::vector<Item> FreeItems() const;
    int RemainCount() const;  // that still fit in
    void ShowRow(UILevelUpMaterialInfoCell& cell, const Item& item);
    void OnUpdateMaterialCount(const NorwendData::StackItem& item, int count);
    void OnClickOK() { Close(); }

    Bound<Label> requiredCountLabel{"requiredCountLabel"}, currentCountLabel{"currentCountLabel"},
        categoryTypeNameLabel{"categoryTypeNameLabel"};
    Bound<SceneObject> categoryGrid{"categoryGrid"}, noneSelectableMaterialWidget{"noneSelectableMaterialWidget"};
    Template<UIIcon> categoryCellTemplate{"categoryCellTemplate"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UILevelUpMaterialInfoCell> materialCellTemplate{"materialCellTemplate"};
    BackHandler onClickOK_{"OnClickOK", this, &UICookingFoodMaterialSelectWindow::OnClickOK};

    int place_ = 0;
    // limit_ is read from the dish once, in Setup, so the dish must not change while the window is
    // open.
    std::uint32_t group_ = 0, limit_ = 0;
    Callback<> onClosed_;
    CellList<UIIcon> categoryCells_;
    TableRows<Item, UILevelUpMaterialInfoCell> rows_;
};
