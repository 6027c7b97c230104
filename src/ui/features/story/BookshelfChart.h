#pragma once
#include <array>
#include <map>

#include "UIBookShelfCells.h"
#include "ui/widgets/CellList.h"

class ScrollView;
class Widget;

// Cells for those things that are in view. Whoever has left gives his to whoever comes.
template <class Thing, class Cell>
class CellsInView {
public:
    template <class Draw>
    void Show(ObjectOrNull area, Template<Cell>& original, const std::vector<const Thing*>& seen, Draw draw) {
        std::map<const Thing*, Ref<Cell>> stay;
        for (const Thing* thing : seen)
            if (auto cell = shown_.extract(thing))
                stay.insert(std::move(cell));
        Forget();
        shown_ = std::move(stay);
        for (const Thing* thing : seen) {
            Ref<Cell>& cell = shown_[thing];
            const bool isNew = !cell;
            if (isNew)
                cell = TakeCell(area, original);
            if (isNew || isStale_)
                draw(*cell, *thing);
        }
        isStale_ = false;
        for (const auto& cell : free_)
            cell->GetObject().SetActive(false);
    }
    void Refresh() { isStale_ = true; }  // the next Show draws all of them anew
    void Forget() {                      // there are other things now
        for (const auto& [thing, cell] : shown_)
            free_.push_back(cell);
        shown_.clear();
    }

private:
    Cell* TakeCell(ObjectOrNull area, Template<Cell>& original) {
        if (free_.empty())
            free_.emplace_back(*UIUtility::Instantiate(area, original));
        Cell* cell = free_.back().Get();
        free_.pop_back();
        cell->GetObject().SetActive(true);
        return cell;
    }
    std::map<const Thing*, Ref<Cell>> shown_;
    std::vector<Ref<Cell>> free_;
    bool isStale_ = false;
};

// Entries of the bookshelf: a column for each people, whose name stays at its head, and rows that may belong to ages,
// whose names stay at the side.
class BookshelfChart : public NorwendBehaviour {
public:
    using Entry = UIBookShelfCommonCell::Entry;
    struct Place {
        int column = 0, row = 0, rows = 1;
        Entry entry{};  // null where a people has none
    };
    struct Age {
        int row = 0, rows = 1;
        std::string name{};
    };
    struct Content {
        std::vector<std::uint32_t> species{};
        std::vector<std::vector<Place>> columns{};  // from the top, without gaps
        std::vector<Age> ages{};
    };

    void Show(Content content);
    void Refresh();  // what is in view is drawn anew

private:
    using Range = std::array<int, 2>;  // the first, and the one behind the last
    void OnLateFrame() override;
    Range Seen(float from, float length, float step) const;
    void Put(const Component& cell, const Widget& parent, int column, int row, Vector2 size) const;
    template <class Cell>
    void PutRows(Cell& cell, const Widget& parent, int column, int row, int rows, float width) const;

    Setting<Vector2> cellSize{"cellSize", {230, 84}};  // of one row
    Setting<Vector2> sideSize{"sideSize", {170, 56}};  // the width of the ages, the height of the heads
    Setting<float> gap{"gap", 8};
    Bound<ScrollView> centerScrollView{"centerScrollView"};
    Bound<Widget> parentGrid{"parentGrid"}, topUIGrid{"topUIGrid"}, leftUITable{"leftUITable"};
    BoundList<SceneObject> ageObjects{"ageObjects", 2};  // only where there are ages
    Template<UIBookshelfSpceciesCell> specicesCellTemplate{"specicesCellTemplate"};
    Template<UIBookShelfTimeCell> timeCellTemplate{"timeCellTemplate"};
    Template<UIBookShelfCommonCell> eventCellTemplate{"eventCellTemplate"};

    Content content_;
    CellList<UIBookshelfSpceciesCell> heads_;
    CellsInView<Age, UIBookShelfTimeCell> ages_;
    CellsInView<Place, UIBookShelfCommonCell> cells_;
    std::array<Range, 2> seen_{};
};
