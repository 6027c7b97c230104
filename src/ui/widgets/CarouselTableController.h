#pragma once
#include "CarouselTableView.h"

// The cells of a CarouselTableController, whatever they show: those in use, and a pool of hidden ones.
class CarouselTableCells : public Tracked, public ICarouselTableController {
public:
    CarouselTableCells(CarouselTableView& table, SceneObject& tableCellTemplate);
    virtual ~CarouselTableCells();

    Event<> OnTableInitialized;
    Vector3 cellLocalScale = Vector3::One();  // of each new cell

    SceneObject* GetTableCell(int index) override;
    std::vector<SceneObject*> ActiveTableCells() const override;  // without those that somebody has destroyed
    void PutTableCell(SceneObject* cell) override;
    void FinalizeTableLoading() override { OnTableInitialized.Raise(); }
    void Reset() override;
    void Dispose();  // destroys all cells; nobody hears of anything any more

protected:
    virtual void InitializeTableCell(SceneObject* cell, int index) = 0;
    virtual void ForgetHandlers() = 0;

    Ref<CarouselTableView> table;

private:
    SceneObject& MakeCell();

    Ref<SceneObject> tableCellTemplate;
    std::vector<Ref<SceneObject>> activeTableCells, tableCellPool;
};

// Shows an array of items in a CarouselTableView. The window hears when a cell is new and when it has to show an item.
//
//     controller = Shared<CarouselTableController<MailData>>::Make(*tableView, *mailCell);
//     controller->OnRefreshTableCell.Add(this, &UIMailWindow::OnRefreshCell);
//     tableView->AttachController(controller.get());
//     controller->SetData(mails);
template <class T>
class CarouselTableController : public CarouselTableCells {
public:
    using CarouselTableCells::CarouselTableCells;

    Event<const T&, SceneObject*> OnInitializeTableCell, OnRefreshTableCell;

    void SetData(std::vector<T> data) {
        tableData = std::move(data);
        table->Initialize(static_cast<int>(tableData.size()));
    }
    const std::vector<T>& CurrentTableData() const { return tableData; }
    void RefreshTableCell(SceneObject* cell, int index) override {
        if (index >= 0 && static_cast<std::size_t>(index) < tableData.size())
            OnRefreshTableCell.Raise(tableData[static_cast<std::size_t>(index)], cell);
    }

private:
    void InitializeTableCell(SceneObject* cell, int index) override {
        OnInitializeTableCell.Raise(tableData.at(static_cast<std::size_t>(index)), cell);
        RefreshTableCell(cell, index);
    }
    void ForgetHandlers() override {
        OnInitializeTableCell.Clear();
        OnRefreshTableCell.Clear();
    }

    std::vector<T> tableData;
};
