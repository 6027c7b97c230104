#pragma once
#include <functional>

#include "CarouselTableController.h"
#include "ListPlace.h"
#include "core/ComponentExtensions.h"
#include "engine/Box.h"
#include "engine/Grid.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"

// The rows of a table, each shown by a cell of its own class. Tiles, cells with a width of their own, stand beside each
// other.
//
//     TableRows<Guild, UIGuildCell> rows_;
//     rows_.Show(*table, guildCell, guilds, [](UIGuildCell& cell, const Guild& guild) { cell.Setup(guild); });
//
// Whoever has scrolled them stays there when they are shown anew (ListPlace.h). Where the table has several lists, the
// last argument names this one: ListOf(tab, order).
template <class T, class Cell>
class TableRows : public Tracked {
public:
    using Draw = std::function<void(Cell& cell, const T& row)>;

    void Show(CarouselTableView& table, Template<Cell>& cell, std::vector<T> rows, Draw draw,
              const ListOf& list = ListOf()) {
        const bool isEmpty = rows.empty();
        Show(table, cell, std::move(rows), std::move(draw), false);
        if (scroll_)
            ListPlace::StartUnlessSeen(*scroll_, list);
        if (isEmpty)
            StartOver();
    }
    // What is shown next begins at its start: the player has chosen another filter, or searches anew.
    void StartOver() {
        if (scroll_)
            ListPlace::StartOver(*scroll_);
    }
    void Show(CarouselTableView& table, Template<Cell>& cell, std::vector<T> rows, Draw draw, bool fromStart) {
        draw_ = std::move(draw);
        if (!controller_) {
            controller_ = Shared<CarouselTableController<T>>::Make(table, cell.Original().GetObject());
            controller_->OnRefreshTableCell.Add(this, &TableRows::OnRefresh);
            table.AttachController(controller_.get());
            table.onLateFrame.Add(this, &TableRows::FitColumns);
            table_ = table;
            scroll_ = table.GetObject().template FindAbove<ScrollView>();
            if (const auto* box = cell.Original().GetObject().template Find<Box>())
                tileWidth_ = box->size->x;
        }
        controller_->SetData(std::move(rows));
        if (fromStart && scroll_)
            scroll_->ResetPosition();
    }
    // Scrolls, once all have their places, until a row lies in the middle, or at the top.
    void Focus(std::size_t row, bool atTop = false) {
        if (!table_ || !scroll_)
            return;
        const auto focus = [=, this] {
            const float all = scroll_->ContentBounds().Size().y, view = scroll_->GetPanel().ViewSize().y;
            const auto rows = static_cast<float>(std::max<std::size_t>(controller_->CurrentTableData().size(), 1));
            const float length = all / rows, before = atTop ? 0 : (view - length) / 2;
            if (all > view)
                scroll_->SetDragAmount(
                    0, std::clamp((length * static_cast<float>(row) - before) / (all - view), 0.0f, 1.0f), true);
        };
        ComponentExtensions::DelayNextFrame(*table_, {this, focus});
    }

    std::vector<SceneObject*> Cells() const {  // that are seen
        return controller_ ? controller_->ActiveTableCells() : std::vector<SceneObject*>();
    }

private:
    void OnRefresh(const T& row, SceneObject* object) {
        if (auto* cell = object->template Find<Cell>())
            draw_(*cell, row);
    }
    // As many tiles beside each other as there is room for, which the screen may change at any time.
    void FitColumns() {
        if (!controller_ || !scroll_ || !tileWidth_ || shownIn_ == scroll_->GetPanel().ViewSize())
            return;
        shownIn_ = scroll_->GetPanel().ViewSize();
        const float width = tileWidth_ + 2 * table_->Table().padding->x;
        table_->SetColumns(std::max(1, static_cast<int>(shownIn_.x / std::max(width, 1.0f))));
        controller_->SetData(std::vector<T>(controller_->CurrentTableData()));
    }

    Draw draw_;
    Shared<CarouselTableController<T>> controller_;
    Ref<CarouselTableView> table_;
    Ref<ScrollView> scroll_;
    float tileWidth_ = 0;
    Vector2 shownIn_;  // the view that the columns were counted for
};

// Whether the player has pulled a list to one of its ends, and stays there for a moment: then it may show more. New
// rows take that long to reach the bar.
class EndOfList {
public:
    bool IsReached(const ScrollBar& bar, bool atStart = false) {
        constexpr float kMoment = 0.1f, kNear = 0.01f;
        const bool isThere = bar.BarSize() >= 1 || (atStart ? bar.Value() <= kNear : bar.Value() >= 1 - kNear);
        seconds_ = isThere ? seconds_ + Time::Delta() : 0;
        if (seconds_ < kMoment)
            return false;
        seconds_ = 0;
        return true;
    }

private:
    float seconds_ = 0;
};
