/*
 * Lends cells to a CarouselTableView and reuses hidden ones before it creates any. A new cell gets
 * its watching component and the table's handlers once, in MakeCell(); a pooled one only gets its
 * bounds again and is refilled, so no handler is added twice. Both stay in activeTableCells until
 * PutTableCell() or Reset() hides them in the pool.
 */
#include "CarouselTableController.h"

#include "UIUtility.h"
#include "engine/ScrollView.h"

CarouselTableCells::CarouselTableCells(CarouselTableView& table, SceneObject& tableCellTemplate)
    : table(table), tableCellTemplate(tableCellTemplate) {}

CarouselTableCells::~CarouselTableCells() {
    if (table)
        table->DetachController(this);
}

std::vector<SceneObject*> CarouselTableCells::ActiveTableCells() const {
    std::vector<SceneObject*> cells;
    for (const auto& cell : activeTableCells)
        if (cell)
            cells.push_back(cell.Get());
    return cells;
}

SceneObject& CarouselTableCells::MakeCell() {
    auto* cell = UIUtility::Instantiate(table, tableCellTemplate);
    if (!cell)
        ThrowNull("CarouselTableController::tableCellTemplate");
    cell->SetLocalScale(cellLocalScale);
    // A template that doesn't watch whether it is seen would make the list create every cell.
    if (!cell->Find<CarouselTableViewCell>()) {
        const auto* view = cell->FindAbove<ScrollView>();
        if (view && !view->CanMoveVertically())
            cell->Add<CarouselTableHorizontalCell>();
        else
            cell->Add<CarouselTableVerticalCell>();
    }
    cell->Require<DragForwarder>();  // a finger on a cell scrolls the list, too
    table->SetUpTableCell(cell->Get<CarouselTableViewCell>());
    return *cell;
}

SceneObject* CarouselTableCells::GetTableCell(int index) {
    Ref<SceneObject> cell;
    if (!tableCellPool.empty()) {
        cell = tableCellPool.back();
        tableCellPool.pop_back();
    }
    // Null when the pool was empty, and also when the pooled cell has been destroyed meanwhile;
    // either way a new one is made.
    if (cell) {
        table->SetUpTableCellBounds(cell->Get<CarouselTableViewCell>());
        RefreshTableCell(cell.Get(), index);
    } else {
        cell = MakeCell();
        InitializeTableCell(cell.Get(), index);
    }
    cell->SetSiblingIndex(index);
    activeTableCells.push_back(cell);
    cell->SetActive(true);
    return cell.Get();
}

void CarouselTableCells::PutTableCell(SceneObject* cell) {
    if (!cell)
        return;
    cell->SetActive(false);
    std::erase(activeTableCells, cell);
    tableCellPool.emplace_back(cell);
}

void CarouselTableCells::Reset() {
    // The list is swapped out first, since PutTableCell() erases from it and would upset a loop
    // over it.
    for (const auto& cell : std::exchange(activeTableCells, {}))
        PutTableCell(cell.Get());
}

void CarouselTableCells::Dispose() {
    OnTableInitialized.Clear();
    ForgetHandlers();
    // Moves the cells in use into the pool, so that deleting the pool destroys them too.
    Reset();
    UIUtility::DeleteObjects(tableCellPool);
}
