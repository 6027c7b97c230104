#include "Grid.h"

#include <algorithm>

#include "Box.h"
#include "ComponentType.h"
#include "DefaultLook.h"
#include "Panel.h"
#include "ScrollView.h"
#include "Spring.h"
#include "WidgetBounds.h"

// ---- Arrangement

std::vector<SceneObject*> Arrangement::ChildList() const {
    std::vector<SceneObject*> children;
    for (auto* child : GetObject().Children())
        if (!child->IsDoomed() && (child->IsActive() || !hideInactive))
            children.push_back(child);
    const auto sort = [&](auto comesBefore) { std::stable_sort(children.begin(), children.end(), comesBefore); };
    switch (sorting) {
        case Sorting::Siblings:
            break;
        case Sorting::Names:
            sort([](auto* a, auto* b) { return a->name < b->name; });
            break;
        case Sorting::LeftToRight:
            sort([](auto* a, auto* b) { return a->LocalPosition().x < b->LocalPosition().x; });
            break;
        case Sorting::TopToBottom:
            sort([](auto* a, auto* b) { return a->LocalPosition().y > b->LocalPosition().y; });
            break;
        case Sorting::Custom:
            if (onCustomSort)
                sort([&](auto* a, auto* b) { return onCustomSort(a, b); });
            break;
    }
    return children;
}

void Arrangement::Reposition() {
    repositionNow = false;
    Arrange(ChildList());
    if (keepWithinPanel)
        if (auto* view = GetObject().FindAbove<ScrollView>())
            view->RestrictWithinBounds(true);
    TellBox();
    onReposition();
}

// A box around it gives it as much room as it takes. One that scrolls leaves it as long as it is.
void Arrangement::TellBox() {
    const auto* parent = GetObject().GetParent();
    if (!parent || !parent->Find<Box>() || parent->Find<ScrollView>() || GetObject().Find<Box>())
        return;
    const Vector3 covers = WidgetBounds(GetObject(), GetObject()).Size();
    if (std::exchange(covered_, covers) != covers)
        Box::ContentChanged(GetObject());
}

void Arrangement::Move(const std::vector<SceneObject*>& children, Vector2 offset) {
    for (auto* child : children)
        child->SetLocalPosition(child->LocalPosition() + offset);
}

void Arrangement::OnFirstFrame() {
    Reposition();
}

void Arrangement::OnLateFrame() {
    if (!repositionNow)
        return;
    Reposition();
    const auto* parent = GetObject().GetParent();
    auto* view = parent ? parent->Find<ScrollView>() : nullptr;
    if (view && view->movement == ScrollView::Movement::Vertical)
        view->KeepInView();
}

// How far a block of this size has to move from its top left corner, so that the pivot lies in the middle.
static Vector2 PivotOffset(Pivot pivot, Vector2 size) {
    const Vector2 fraction = FractionOf(pivot);
    return {-size.x * fraction.x, size.y * fraction.y};
}

// ---- Grid

void Grid::OnDefaultBuild() {
    maxPerLine = 4;
    pivot = Pivot::Top;
    DefaultLook::AddScrollView(GetObject(), {400, 240});
}

int Grid::MostPerLine(int count) const {
    if (maxPerLine <= 0)
        return std::max(1, count);
    const auto* parent = GetObject().GetParent();
    const auto* view = parent ? parent->Find<ScrollView>() : nullptr;
    if (!view || view->CanMoveHorizontally() || direction == Direction::Vertical)
        return maxPerLine;
    return std::clamp(static_cast<int>(view->GetPanel().ViewSize().x / cellWidth), 1, maxPerLine.Get());
}

void Grid::Arrange(const std::vector<SceneObject*>& children) {
    const int count = static_cast<int>(children.size());
    const int perLine = MostPerLine(count);
    const int longest = std::min(perLine, count) - 1, lines = (count - 1) / perLine;
    const bool rows = direction == Direction::Horizontal;
    // Cells are placed by their middles, so the block spans one cell less than there are.
    const Vector2 span{cellWidth * static_cast<float>(rows ? longest : lines),
                       cellHeight * static_cast<float>(rows ? lines : longest)};
    const Vector2 offset = count ? PivotOffset(pivot, span) : Vector2{};
    for (int i = 0; i < count; ++i) {
        auto& child = *children[static_cast<std::size_t>(i)];
        const int x = rows ? i % perLine : i / perLine, y = rows ? i / perLine : i % perLine;
        const Vector3 place{cellWidth * static_cast<float>(x) + offset.x,
                            -cellHeight * static_cast<float>(y) + offset.y, child.LocalPosition().z};
        if (animateSmoothly && IsShown())
            SpringPosition::Begin(child, place, 15);
        else
            child.SetLocalPosition(place);
    }
}

// ---- Table

void Table::OnDefaultBuild() {
    columns = 1;
    pivot = Pivot::Top;
    DefaultLook::AddScrollView(GetObject(), {400, 240});
}

// Where each field begins behind its gap, and behind them one more.
static std::vector<float> StartsOf(const std::vector<float>& sizes, float gap) {
    std::vector<float> starts{gap};
    for (const float size : sizes)
        starts.push_back(starts.back() + size + 2 * gap);
    return starts;
}

float Table::CellWidth() const {
    const auto* panel = GetObject().FindAbove<Panel>();
    return panel && panel->clips && columns > 0 ? panel->ViewSize().x / static_cast<float>(columns) - 2 * padding->x
                                                : 0;
}

// As with a grid, no more than can be seen. A long list with cells for its view alone keeps to its columns.
static std::size_t MostPerRow(const Table& table, const std::vector<SceneObject*>& children) {
    constexpr float kCutOff = 0.1f;  // of the view: less is its frame
    const auto* parent = table.GetObject().GetParent();
    const auto* view = parent ? parent->Find<ScrollView>() : nullptr;
    if (table.columns <= 0)
        return std::max<std::size_t>(1, children.size());
    if (table.columns == 1 || !view || view->CanMoveHorizontally() || !table.considersChildren)
        return static_cast<std::size_t>(table.columns);
    float widest = 1;
    for (const auto* child : children)
        widest = std::max(widest, WidgetBounds(*child, *child, !table.hideInactive).Size().x * child->LocalScale().x);
    const float seen = view->GetPanel().ViewSize().x * (1 + kCutOff);
    return static_cast<std::size_t>(std::clamp(static_cast<int>(seen / widest), 1, table.columns.Get()));
}

void Table::Arrange(const std::vector<SceneObject*>& children) {
    for (const auto* child : children)
        if (auto* box = child->Find<Box>())
            box->RefreshCell(CellWidth());
    struct Cell {
        Rect rect;  // as seen from the child's own place
        std::size_t column, row;
    };
    std::vector<Cell> cells;
    std::vector<float> widths, heights;
    const std::size_t perRow = MostPerRow(*this, children);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const SceneObject& child = *children[i];
        const Bounds bounds = WidgetBounds(child, child, !hideInactive, considersChildren || !child.Find<RectWidget>());
        const Vector3 scale = child.LocalScale();
        Cell cell{{}, i % perRow, i / perRow};
        if (!IsEmpty(bounds))
            cell.rect = {bounds.Min().x * scale.x, bounds.Min().y * scale.y, bounds.Size().x * scale.x,
                         bounds.Size().y * scale.y};
        widths.resize(std::max(widths.size(), cell.column + 1));
        heights.resize(std::max(heights.size(), cell.row + 1));
        widths[cell.column] = std::max(widths[cell.column], cell.rect.width);
        heights[cell.row] = std::max(heights[cell.row], cell.rect.height);
        cells.push_back(cell);
    }

    // Each cell stands in its field as the alignment says.
    const std::vector<float> lefts = StartsOf(widths, padding->x), tops = StartsOf(heights, padding->y);
    const Vector2 align = FractionOf(cellAlignment);
    const bool up = direction == Direction::Up;  // the first row is the lowest
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const auto& [rect, column, row] = cells[i];
        const float freeWidth = widths[column] - rect.width, freeHeight = heights[row] - rect.height;
        const float left = lefts[column] + freeWidth * align.x;
        const float fieldTop = up ? tops[row] + heights[row] : -tops[row];
        const float top = fieldTop - freeHeight * align.y;
        children[i]->SetLocalPosition({left - rect.x, top - rect.height - rect.y, children[i]->LocalPosition().z});
    }
    if (pivot == Pivot::TopLeft)
        return;
    const Vector2 size{lefts.back() - padding->x, tops.back() - padding->y};
    Move(children, PivotOffset(pivot, size) - Vector2{0, up ? size.y : 0});
}

COMPONENT(Arrangement);
COMPONENT(Grid);
COMPONENT(Table);
