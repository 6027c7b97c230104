#pragma once
#include "models/conversion/ItemAutoConvertModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;
class UIItemDataIcon;
class UIRemainingTime;

// Some things that turn into others: why, how many, and when.
class UIItemAutoConvertCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::ItemAutoConvertModel::ItemAutoConvertInfo;
    void Setup(const Info& info);

private:
    Bound<Label> titleLabel{"titleLabel"}, itemCountLabel{"itemCountLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    // Of what has been converted
    Bound<UIItemDataIcon> convertedItemIcon{"convertedItemIcon", Absent};
    Bound<Label> convertedItemCountLabel{"convertedItemCountLabel", Absent};
    // Of what will be
    Bound<UIRemainingTime> remainingTime{"remainingTime", Absent};
};

class UIItemAutoConvertWindowBase : public WindowBase {
public:
    using Records = Norwend::Models::ItemAutoConvertModel::Records;
    virtual void Setup(const Records& infos);

private:
    void OnClickClose() { Close(); }
    Bound<Table> tableView{"tableView"};
    Template<UIItemAutoConvertCell> cellTemplate{"cellTemplate"};
    CellList<UIItemAutoConvertCell> cells_;
    BackHandler onClickClose_{"OnClickClose", this, &UIItemAutoConvertWindowBase::OnClickClose};
};
