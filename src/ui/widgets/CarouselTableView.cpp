/*
 * Fills a view with just enough cells and sends them round as it scrolls. Each cell compares its
 * place with the view every frame and reports when it has left; the table then gives it the item
 * at the other end, moves it there among the siblings and shifts a row's length between header and
 * footer. nextIndex is the item behind the last one with a cell, so nextIndex - itemsPerView is
 * the first one that has a cell. OnLateFrame() handles jumps over many rows. AttachController()
 * has to come before Initialize().
 */
#include "CarouselTableView.h"

#include <algorithm>

#include "UIUtility.h"
#include "core/ComponentExtensions.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/DefaultLook.h"
#include "engine/Grid.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"

// ---- The view

// Scrolls by itself while no layout puts it under a scroll view.
void CarouselTableView::OnDefaultBuild() {
    auto& object = GetObject();
    auto& ownTable = object.Require<::Table>();
    ownTable.columns = 1;
    ownTable.pivot = Pivot::Top;
    auto& panel = DefaultLook::AddScrollView(object);
    auto& bounds = object.GetParent()->AddChild(object.name + " bounds").Add<Widget>();
    bounds.SetSize(static_cast<int>(panel.ViewSize().x), static_cast<int>(panel.ViewSize().y));
    bounds.SetAnchor(&object);
    viewBoundsWidget.Set(&bounds.GetObject());
}

::Table& CarouselTableView::Table() const {
    return table ? *table : GetObject().Get<::Table>();
}

int CarouselTableView::Columns() const {
    return Table().columns;
}

// Changes only the table; itemsPerRow, which the rotation counts with, takes the number over in
// the next Initialize().
void CarouselTableView::SetColumns(int columns) {
    Table().columns = columns;
}

void CarouselTableView::SetViewBoundsWidget(Widget* widget) {
    viewBoundsWidget.Set(widget ? &widget->GetObject() : nullptr);
}

void CarouselTableView::Reposition() {
    Table().Reposition();
}

void CarouselTableView::AttachController(ICarouselTableController* ctrl) {
    if (controller)
        controller->Reset();
    controller = ctrl;
}

// Compares first, so that an old controller that is destroyed late doesn't cut off the one
// attached since.
void CarouselTableView::DetachController(const ICarouselTableController* ctrl) {
    if (controller == ctrl)
        controller = nullptr;
}

void CarouselTableView::AdjustTableCols(ScrollView* parentScrollView, Widget* cellWidget) {
    const auto adjust = [this, view = Ref(parentScrollView), cell = Ref(cellWidget)] {
        const float width = view->GetPanel().ViewSize().x;
        // Rounded down: a view of 640 with a padding of 10 and cells of 150 gives 640 / 160 = 4
        // columns.
        SetColumns(static_cast<int>(width / (Table().padding->x + static_cast<float>(cell->Width()))));
        Reposition();
    };
    ComponentExtensions::DelayNextFrame(*this, {this, adjust});
}

void CarouselTableView::InitializeTable() {
    ::Table& widget = Table();
    widget.considersChildren = false;
    widget.onReposition = {this, &CarouselTableView::OnReposition};
    tablePaddingWidth = 2 * static_cast<int>(widget.padding->x);
    tablePaddingHeight = 2 * static_cast<int>(widget.padding->y);
}

// Sets the counters to 0, from where Initialize() counts up. Header and footer are only hidden and
// used again; the spacers are deleted, since their number depends on the next list.
void CarouselTableView::Clear() {
    if (controller)
        controller->Reset();
    lastItemSiblingIndex = totalItems = nextIndex = 0;
    isRorationTerminated = false;
    UIUtility::SetActive(header, false);
    UIUtility::SetActive(footer, false);
    RemovePaddingHead();
    for (auto* spacers : {&headers, &footers})
        UIUtility::DeleteObjects(*spacers);
}

Vector2 CarouselTableView::ViewSize() const {
    return viewBoundsWidget ? Vector2{viewBoundsWidget->LocalRect().width, viewBoundsWidget->LocalRect().height}
                            : Vector2{};
}

void CarouselTableView::Initialize(int total) {
    Box::Refresh(GetObject());  // while there are rows: a list without any goes back to its start
    Clear();
    InitializeTable();
    totalItems = total;
    filledView = ViewSize();
    itemsPerRow = std::max(1, Columns());

    int rows = 0;
    Size sum, last;
    // One row more than fill the view: while the first one is half outside, another shows its beginning.
    const auto isFilled = [](int view, int all, int lastRow) { return lastRow > 0 && all - lastRow >= view; };
    bool isLonger = false;  // than the view
    while (nextIndex < total) {
        // Tested only between rows, so that itemsPerView is a multiple of itemsPerRow in a longer
        // list. With a view of 500 and rows of 100, six rows make 600 - 100 >= 500 and end the
        // loop. An axis on which the cells report 0 never counts as filled. Without view bounds
        // every item gets a cell.
        if (IsFirstColumnOfRow() && viewBoundsWidget &&
            (isFilled(viewBoundsWidget->Height(), sum.height, last.height) ||
             isFilled(viewBoundsWidget->Width(), sum.width, last.width))) {
            AddSpacers();
            isLonger = true;
            break;
        }
        auto* object = controller->GetTableCell(nextIndex);
        const auto* cell = object ? object->Find<CarouselTableViewCell>() : nullptr;
        if (cell && IsFirstColumnOfRow()) {
            last = PaddedSizeOf(*cell);
            ++rows;
            sum.width += last.width;
            sum.height += last.height;
        }
        ++nextIndex;
    }
    itemsPerView = nextIndex;
    // In a longer list this is the last cell's place: the header takes 0, and AddSpacers() has
    // already counted its spacers. With 3 columns and 18 cells it is 2 + 18 = 20.
    lastItemSiblingIndex += nextIndex;
    if (rows > 0 && isLonger) {
        // All rows, rounded up, less those with cells: 100 items in 3 columns are 34 rows, and 6
        // filled ones leave 28. At 100 a row the footer gets 2800.
        const int missing = (totalItems + itemsPerRow - 1) / itemsPerRow - rows;
        if (sum.height != 0)
            footer->SetHeight(sum.height / rows * missing);
        if (sum.width != 0)
            footer->SetWidth(sum.width / rows * missing);
        UIUtility::SetActive(footer, true);
    }
    Reposition();
    if (auto* view = GetObject().FindAbove<ScrollView>())
        view->KeepInView();
    if (controller)
        controller->FinalizeTableLoading();
}

// ---- What stands for the items without a cell

static Widget& AddEmptyWidget(SceneObject& parent, const char* name) {
    auto& widget = parent.AddChild(name).Add<Widget>();
    widget.SetSize(0, 0);
    widget.GetObject().SetActive(false);
    return widget;
}

void CarouselTableView::AddSpacers() {
    auto& object = GetObject();
    if (!header)
        header = AddEmptyWidget(object, "Header");
    header->SetSize(0, 0);
    header->GetObject().SetSiblingIndex(0);
    header->GetObject().SetActive(false);
    if (itemsPerRow > 1) {
        // The header and these itemsPerRow - 1 spacers together take one row of the table, so that
        // the cells behind them keep their columns.
        for (int i = 1; i < itemsPerRow; ++i) {
            auto& spacer = object.AddChild("Header spacer");
            spacer.SetSiblingIndex(1);
            spacer.SetActive(false);
            headers.push_back(spacer);
            ++lastItemSiblingIndex;
        }
        for (int i = totalItems % itemsPerRow; i < itemsPerRow; ++i)
            footers.push_back(object.AddChild("Footer spacer"));
    }
    if (!footer)
        footer = AddEmptyWidget(object, "Footer");
    footer->GetObject().SetSiblingIndex(static_cast<int>(object.Children().size()));
    footer->GetObject().SetActive(false);
}

// At the end of the list: keeps every item in its column.
void CarouselTableView::AddPaddingHead() {
    if (!headPads.empty())
        return;
    // The last row may need fewer cells than a row has. With 100 items in 3 columns one cell
    // leaves the first row for the end; one pad takes its place, and the other two stay in columns
    // 2 and 3.
    for (int i = 0; i < totalItems % itemsPerRow; ++i) {
        auto& pad = GetObject().AddChild("Head pad");
        pad.SetSiblingIndex(itemsPerRow);
        headPads.push_back(pad);
    }
}

void CarouselTableView::RemovePaddingHead() {
    UIUtility::DeleteObjects(headPads);
}

void CarouselTableView::SetHeaderActive(bool active) {
    if (!header)
        return;
    UIUtility::SetActive(header, active);
    UIUtility::SetActiveObjects(headers, active);
}

// ---- Cells that come round

CarouselTableView::Size CarouselTableView::PaddedSizeOf(const CarouselTableViewCell& cell) const {
    const int width = cell.Width(), height = cell.Height();
    // A length of 0 means that the cell doesn't measure this axis. It stays 0 without padding, so
    // that header and footer change only along the other one.
    return {width ? width + tablePaddingWidth : 0, height ? height + tablePaddingHeight : 0};
}

void CarouselTableView::SetUpTableCell(CarouselTableViewCell& cell) {
    SetUpTableCellBounds(cell);
    cell.OnFirstTableCellDisappear.Add(this, &CarouselTableView::OnFirstTableCellDisappear);
    cell.OnLastTableCellDisappear.Add(this, &CarouselTableView::OnLastTableCellDisappear);
}

void CarouselTableView::SetUpTableCellBounds(CarouselTableViewCell& cell) {
    if (viewBoundsWidget)
        viewBoundsWidget->ResetAndUpdateAnchors();
    cell.SetDrawingBounds(viewBoundsWidget.Get());
}

static void Grow(Widget& widget, int width, int height) {
    widget.SetSize(widget.Width() + width, widget.Height() + height);
}

void CarouselTableView::OnFirstTableCellDisappear(CarouselTableViewCell& cell) {
    if (itemsPerView >= totalItems || !controller)
        return;
    hasScrolled = true;
    if (!isRorationTerminated) {
        shouldUpdateCell = true;
        // Keeps the cell from reporting again before the table has moved it; OnReposition() clears
        // this.
        cell.IsDisappeared = true;
        repositioningCells.push_back(cell);
        controller->RefreshTableCell(&cell.GetObject(), nextIndex);
        ++nextIndex;
        cell.GetObject().SetSiblingIndex(lastItemSiblingIndex);
        // nextIndex is already one further, so a first column here means that the row before it is
        // full. Until then header and footer stay as they are.
        if (IsFirstColumnOfRow() || IsLastColumn()) {
            Size moved = PaddedSizeOf(cell);
            if (IsFirstRotation()) {  // from now on the header itself takes a place with its padding
                SetHeaderActive(true);
                // A row of 100 with a padding of 10 in it makes the header 90, which takes up 100
                // in the table again. The footer loses the same 90, so both together keep their
                // length.
                if (Columns() != 0)
                    moved.height -= header->Height() + tablePaddingHeight;
                else
                    moved.width -= header->Width() + tablePaddingWidth;
            }
            if (IsLastColumn()) {
                isRorationTerminated = true;
                AddPaddingHead();
                footer->SetSize(0, 0);
                // With pads the first row is still there for the cells left in it, so the header
                // mustn't grow by it.
                if (!headPads.empty()) {
                    Reposition();
                    return;
                }
            } else {
                Grow(*footer, -moved.width, -moved.height);
            }
            Grow(*header, moved.width, moved.height);
            Reposition();
        }
    }
    // At the end all cells are filled once more by their place among the siblings: 100 items and
    // 18 cells start from item 82.
    if (isRorationTerminated && std::exchange(shouldUpdateCell, false))
        RefreshFrom(totalItems - static_cast<int>(controller->ActiveTableCells().size()));
}

void CarouselTableView::OnLastTableCellDisappear(CarouselTableViewCell& cell) {
    if (itemsPerView >= totalItems || !controller)
        return;
    hasScrolled = true;
    // The item before the first one with a cell: nextIndex 21 with 18 cells gives 2. Below 0 the
    // list is at its start, where all cells are filled anew once.
    const int index = nextIndex - itemsPerView - 1;
    if (index < 0) {
        if (std::exchange(shouldUpdateCell, false))
            RefreshFrom(0);
        return;
    }
    shouldUpdateCell = true;
    cell.IsDisappeared = true;
    repositioningCells.push_back(cell);
    controller->RefreshTableCell(&cell.GetObject(), index);
    // The first place behind the header, its spacers and the pads.
    cell.GetObject().SetSiblingIndex(itemsPerRow + static_cast<int>(headPads.size()));
    if (index % itemsPerRow == 0) {
        const Size moved = PaddedSizeOf(cell);
        Grow(*footer, moved.width, moved.height);
        // Mirrors the last step forward: the header didn't grow when pads came in, so it doesn't
        // shrink when they go. This has to be read before they are removed.
        const bool hadPads = !headPads.empty();
        if (IsLastRow()) {
            RemovePaddingHead();
            isRorationTerminated = false;
        }
        if (!IsLastRow() || !hadPads)
            Grow(*header, -moved.width, -moved.height);
        Reposition();
    }
    --nextIndex;
    if (index == 0) {
        SetHeaderActive(false);
        // The first row went into the header less one padding, so taking off whole rows ends below
        // 0.
        header->SetSize(0, 0);
        Reposition();
    }
}

// Cells come round row by row. Where that leaves them far from what is seen now, they go there at once, however many
// rows lie between; the last step at both ends is left to the usual way.
void CarouselTableView::OnLateFrame() {
    onLateFrame.Raise();
    // A view of another size needs another number of cells. Initialize() stores the new size in
    // filledView, so this happens once for each change.
    if (controller && itemsPerView < totalItems && filledView != ViewSize())
        Initialize(totalItems);
    if (!std::exchange(hasScrolled, false) || isRorationTerminated || !controller)
        return;
    const auto cells = CellsInOrder();
    if (cells.empty())
        return;
    const auto& first = cells.front()->Get<CarouselTableViewCell>();
    const float beyond =
        first.Beyond() > 0 ? first.Beyond() : std::min(cells.back()->Get<CarouselTableViewCell>().Beyond(), 0.0f);
    const Size size = PaddedSizeOf(first);
    const int length = std::max(size.width, size.height);
    const int hidden = (totalItems + itemsPerRow - 1) / itemsPerRow - itemsPerView / itemsPerRow;  // rows without cells
    // std::clamp() below needs 1 <= hidden - 1, and the division needs a length.
    if (length <= 0 || hidden < 2)
        return;
    const int now = (nextIndex - itemsPerView) / itemsPerRow;
    // With now = 2, rows of 100 and the first cell 1050 before the view, 2 + 10 = 12 rows go into
    // the header. A last cell behind the view makes beyond negative and leads back.
    const int row = std::clamp(now + static_cast<int>(beyond / static_cast<float>(length)), 1, hidden - 1);
    if (std::abs(row - now) > 1)
        GoToRow(row, hidden, size);
}

// Sets at once what single steps would add up to. Row 12 of 28 hidden ones, at 100 each with a
// padding of 10, gives a header of 1200 - 10 = 1190 and a footer of 2800 - 1190 = 1610.
void CarouselTableView::GoToRow(int row, int hidden, Size size) {
    nextIndex = row * itemsPerRow + itemsPerView;
    RemovePaddingHead();
    SetHeaderActive(true);
    const int width = size.width ? row * size.width - tablePaddingWidth : 0;
    const int height = size.height ? row * size.height - tablePaddingHeight : 0;
    header->SetSize(width, height);
    footer->SetSize(hidden * size.width - width, hidden * size.height - height);
    RefreshFrom(nextIndex - itemsPerView);
    Reposition();
}

std::vector<SceneObject*> CarouselTableView::CellsInOrder() const {
    auto cells = controller->ActiveTableCells();
    // A CarouselTableController lists its cells in the order it gave them out, which stops being
    // their order as siblings once some have come round.
    std::stable_sort(cells.begin(), cells.end(),
                     [](auto* a, auto* b) { return a->SiblingIndex() < b->SiblingIndex(); });
    return cells;
}

// Fills all cells in their order.
void CarouselTableView::RefreshFrom(int firstIndex) {
    const auto cells = CellsInOrder();
    for (std::size_t i = 0; i < cells.size(); ++i)
        controller->RefreshTableCell(cells[i], firstIndex + static_cast<int>(i));
}

// The table calls this through onReposition; cells that came round now have their new place and
// may report again.
void CarouselTableView::OnReposition() {
    for (const auto& cell : std::exchange(repositioningCells, {}))
        if (cell)
            cell->IsDisappeared = false;
}

// ---- Scrolling to an item

void CarouselTableView::FocusScrollPosition(ScrollView* scrollView, int index, Widget* displayViewBoundsWidget) {
    const Widget* bounds = displayViewBoundsWidget ? displayViewBoundsWidget : viewBoundsWidget.Get();
    if (!scrollView || !bounds)
        return;
    const Vector3 all = scrollView->ContentBounds().Size();
    const auto width = static_cast<float>(bounds->Width()), height = static_cast<float>(bounds->Height());
    if (all.x >= width && scrollView->horizontalScrollBar)
        scrollView->horizontalScrollBar->SetValue(GetScrollPosition(all.x, width, index));
    else if (all.y >= height && scrollView->verticalScrollBar)
        scrollView->verticalScrollBar->SetValue(GetScrollPosition(all.y, height, index));
}

float CarouselTableView::GetScrollPosition(float allCellLength, float scrollLength, int index) const {
    const int rows = (totalItems + itemsPerRow - 1) / itemsPerRow;
    if (rows == 0 || allCellLength == scrollLength)
        return 0;
    const float cell = allCellLength / static_cast<float>(rows);
    const auto row = static_cast<float>(index / itemsPerRow);
    // Puts the middle of the row on the middle of the view. Ten rows of 100 in a view of 500: row
    // 6 gives (600 - 200) / 500 = 0.8, while row 0 gives -0.4 and is held at 0.
    return Maths::Clamp01((cell * row - (scrollLength - cell) * 0.5f) / (allCellLength - scrollLength));
}

// ---- The cells

Widget& CarouselTableViewCell::GetWidget() const {
    return GetObject().Get<Widget>();
}

void CarouselTableViewCell::SetBounds(Widget* bounds, int length) {
    drawingBoundsTransform = bounds ? &bounds->GetObject() : nullptr;
    // The cells compare with this range on both sides of 0, so the origin of the bounds has to be
    // their middle.
    drawingRange = static_cast<float>(length) * 0.5f;
}

CarouselTableViewCell::Sides CarouselTableViewCell::SidesInBounds() const {
    const auto corners = GetWidget().WorldCorners();
    const auto middle = [&](std::size_t a, std::size_t b) {
        return drawingBoundsTransform->ToLocal((corners[a] + corners[b]) * 0.5f);
    };
    return {middle(0, 1).x, middle(1, 2).y, middle(2, 3).x, middle(3, 0).y};
}

float CarouselTableViewCell::Beyond(float beforeBeginning, float behindEnd) const {
    return std::max(beforeBeginning, 0.0f) - std::max(behindEnd, 0.0f);
}

void CarouselTableViewCell::OnFrame() {
    if (!drawingBoundsTransform || IsDisappeared)
        return;
    const float beyond = Beyond();
    if (beyond > 0)
        OnFirstTableCellDisappear.Raise(*this);
    else if (beyond < 0)
        OnLastTableCellDisappear.Raise(*this);
}

int CarouselTableHorizontalCell::Width() const {
    return static_cast<int>(static_cast<float>(GetWidget().Width()) * GetObject().LocalScale().x);
}

void CarouselTableHorizontalCell::SetDrawingBounds(Widget* bounds) {
    SetBounds(bounds, bounds ? bounds->Width() : 0);
}

float CarouselTableHorizontalCell::Beyond() const {
    const Sides sides = SidesInBounds();
    // A view of 400 has a range of 200: a right side at -230 gives 30, before the beginning; a
    // left side at 250 gives -50, behind the end.
    return CarouselTableViewCell::Beyond(-drawingRange - sides.right, sides.left - drawingRange);
}

int CarouselTableVerticalCell::Height() const {
    return static_cast<int>(static_cast<float>(GetWidget().Height()) * GetObject().LocalScale().y);
}

void CarouselTableVerticalCell::SetDrawingBounds(Widget* bounds) {
    SetBounds(bounds, bounds ? bounds->Height() : 0);
}

float CarouselTableVerticalCell::Beyond() const {
    const Sides sides = SidesInBounds();
    // The beginning is at the top, where y is larger: with a range of 250 a bottom side at 280
    // gives 30, a top side at -300 gives -50.
    return CarouselTableViewCell::Beyond(sides.bottom - drawingRange, -drawingRange - sides.top);
}

COMPONENT(CarouselTableView);
COMPONENT(CarouselTableViewCell);
COMPONENT(CarouselTableHorizontalCell);
COMPONENT(CarouselTableVerticalCell);
