#pragma once
#include <functional>

#include "CarouselTableController.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"

// The rows of a table, each shown by a cell of its own class:
//
//     TableRows<Guild, UIGuildCell> rows_;
//     rows_.Show(*table, guildCell, guilds, [](UIGuildCell& cell, const Guild& guild) { cell.Setup(guild); });
template <class T, class Cell>
class TableRows : public Tracked {
public:
    using Draw = std::function<void(Cell& cell, const T& row)>;

    void Show(CarouselTableView& table, Template<Cell>& cell, std::vector<T> rows, Draw draw, bool fromStart = true) {
        draw_ = std::move(draw);
        if (!controller_) {
            controller_ = Shared<CarouselTableController<T>>::Make(table, cell.Original().GetObject());
            controller_->OnRefreshTableCell.Add(this, &TableRows::OnRefresh);
            table.AttachController(controller_.get());
        }
        controller_->SetData(std::move(rows));
        if (auto* scroll = fromStart ? table.GetObject().template FindAbove<ScrollView>() : nullptr)
            scroll->ResetPosition();
    }

private:
    void OnRefresh(const T& row, SceneObject* object) {
        if (auto* cell = object->template Find<Cell>())
            draw_(*cell, row);
    }
    Draw draw_;
    Shared<CarouselTableController<T>> controller_;
};

// Whether the player has pulled a list to one of its ends, and stays there for a moment: then it may show more. New rows
// take that long to reach the bar.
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
