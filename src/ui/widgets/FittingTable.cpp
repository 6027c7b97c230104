/*
 * Turns the width of the view into a number of columns and keeps the view size that it used, so
 * that a later difference shows the fit to be out of date. Use has to come before Fit.
 */
#include "FittingTable.h"

#include "engine/Grid.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Widget.h"

void FittingColumns::Use(CarouselTableView& table, ScrollView& scroll, SceneObject& cell) {
    table_ = table;
    scroll_ = scroll;
    cell_ = cell;
}

void FittingColumns::Fit() {
    fittedTo_ = scroll_->GetPanel().ViewSize();
    const float width = static_cast<float>(cell_->Get<Widget>().Width()) + 2 * table_->Table().padding->x;
    // A view 500 wide, with cells of 120 and a padding of 5, has 130 for each column and so gets
    // 3; a narrower view than one cell still gets 1.
    table_->SetColumns(std::max(1, static_cast<int>(fittedTo_.x / std::max(width, 1.0f))));
}

bool FittingColumns::HasOtherRoom() const {
    return scroll_ && fittedTo_ != scroll_->GetPanel().ViewSize();
}

void FittingColumns::ScrollToStart() {
    scroll_->ResetPosition();
}
