#pragma once
#include "models/inventory/InventoryFilterModel.h"
#include "ui/windows/WindowBase.h"

class UIInventoryFilterBase;

// By what a list is narrowed: one panel for each kind of list. What the player chooses counts once he says OK.
class UIInventoryFilterWindow : public WindowBase {
public:
    using FilterType = Norwend::Models::InventoryFilterModel::FilterType;
    using IFilter = Norwend::Models::IFilter;
    using CheckInventoryCount = Func<int, const IFilter&>;  // how many things a choice would leave

    // `onChanged` is told once it has closed, if the filter is another one then.
    static void Open(FilterType type, const Callback<>& onChanged, const CheckInventoryCount& check = {});
    void Setup(FilterType type, const CheckInventoryCount& check);

private:
    void OnClickOK();
    void OnClickClose();
    void OnClickReset();
    void Closed() override;

    BoundList<UIInventoryFilterBase> panels{"panels", 0};  // in the order of kPanels
    Handler onClickOK_{"OnClickOK", this, &UIInventoryFilterWindow::OnClickOK};
    Handler onClickReset_{"OnClickReset", this, &UIInventoryFilterWindow::OnClickReset};
    BackHandler onClickClose_{"OnClickClose", this, &UIInventoryFilterWindow::OnClickClose};

    Ref<UIInventoryFilterBase> currentFilter_;
    Shared<IFilter> preFilterInfo_;
    CheckInventoryCount checkInventoryCount_;
    FilterType type_{};
    Callback<> onChanged_;
};
