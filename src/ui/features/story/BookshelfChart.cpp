#include "BookshelfChart.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"

COMPONENT(BookshelfChart);

using Place = BookshelfChart::Place;

// ---- What there is

void BookshelfChart::Put(const Component& cell, const Widget& parent, int column, int row, Vector2 size) const {
    const Vector2 corner{static_cast<float>(column) * (cellSize->x + gap),
                         static_cast<float>(row) * (cellSize->y + gap)};
    const Vector2 start{static_cast<float>(-parent.Width()) / 2, static_cast<float>(parent.Height()) / 2};
    cell.GetObject().SetLocalPosition({start.x + corner.x + size.x / 2, start.y - corner.y - size.y / 2});
}
template <class Cell>
void BookshelfChart::PutRows(Cell& cell, const Widget& parent, int column, int row, int rows, float width) const {
    const Vector2 size{width, static_cast<float>(rows) * (cellSize->y + gap) - gap};
    cell.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    Put(cell, parent, column, row, size);
}

void BookshelfChart::Show(Content content) {
    cells_.Forget();
    ages_.Forget();
    content_ = std::move(content);
    int rows = 0;
    for (const auto& column : content_.columns)
        rows = column.empty() ? rows : std::max(rows, column.back().row + column.back().rows);
    const auto lengthOf = [this](std::size_t count, float size) {
        return static_cast<int>(std::ceil(static_cast<float>(count) * (size + gap)));
    };
    const int width = lengthOf(content_.species.size(), cellSize->x);
    const int height = lengthOf(static_cast<std::size_t>(rows), cellSize->y);
    parentGrid->SetSize(width, height);
    topUIGrid->SetSize(width, static_cast<int>(sideSize->y));
    leftUITable->SetSize(static_cast<int>(sideSize->x), height);
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(ageObjects), !content_.ages.empty());

    int column = 0;
    heads_.Show(topUIGrid, specicesCellTemplate, content_.species,
                [&](UIBookshelfSpceciesCell& cell, std::uint32_t species) {
                    cell.SetupData(species);
                    Put(cell, *topUIGrid, column++, 0, {cellSize->x, sideSize->y});
                });
    centerScrollView->ResetPosition();
    Refresh();
}
void BookshelfChart::Refresh() {
    cells_.Refresh();
    seen_ = {};
}

// ---- What is seen

BookshelfChart::Range BookshelfChart::Seen(float from, float length, float step) const {
    return {static_cast<int>(std::floor(from / step)), static_cast<int>(std::ceil((from + length) / step))};
}
template <class Thing>
static void AddSeen(const std::vector<Thing>& things, std::array<int, 2> rows, std::vector<const Thing*>& seen) {
    const auto first = std::partition_point(things.begin(), things.end(),
                                            [=](const Thing& thing) { return thing.row + thing.rows <= rows[0]; });
    for (auto thing = first; thing != things.end() && thing->row < rows[1]; ++thing)
        seen.push_back(&*thing);
}

// The heads follow to the side, the ages up and down.
void BookshelfChart::OnLateFrame() {
    const Vector3 middle = parentGrid->GetObject().Position();
    auto& heads = topUIGrid->GetObject();
    auto& ages = leftUITable->GetObject();
    heads.SetPosition({middle.x, heads.Position().y, heads.Position().z});
    ages.SetPosition({ages.Position().x, middle.y, ages.Position().z});

    const Rect view = centerScrollView->GetPanel().ClipRegion();
    const Vector3 at = parentGrid->GetObject().LocalPosition();
    const float left = at.x - static_cast<float>(parentGrid->Width()) / 2;
    const float top = at.y + static_cast<float>(parentGrid->Height()) / 2;
    const std::array<Range, 2> seen{Seen(view.x - left, view.width, cellSize->x + gap),
                                    Seen(top - view.y - view.height, view.height, cellSize->y + gap)};
    if (seen == seen_)
        return;
    seen_ = seen;
    const auto& [columns, rows] = seen;

    std::vector<const Place*> places;
    for (int i = std::max(columns[0], 0); i < std::min(columns[1], static_cast<int>(content_.columns.size())); ++i)
        AddSeen(content_.columns[static_cast<std::size_t>(i)], rows, places);
    cells_.Show(parentGrid, eventCellTemplate, places, [&](UIBookShelfCommonCell& cell, const Place& place) {
        PutRows(cell, *parentGrid, place.column, place.row, place.rows, cellSize->x);
        cell.SetupData(place.entry);
    });
    std::vector<const Age*> agesSeen;
    AddSeen(content_.ages, rows, agesSeen);
    ages_.Show(leftUITable, timeCellTemplate, agesSeen, [&](UIBookShelfTimeCell& cell, const Age& age) {
        PutRows(cell, *leftUITable, 0, age.row, age.rows, sideSize->x);
        cell.SetupData(age.name);
    });
}
