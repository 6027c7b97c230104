#pragma once
#include "UIUtility.h"
#include "core/NorwendBehaviour.h"

// Where they stand in a Grid or Table, these move together again.
void ArrangeCells(ObjectOrNull table);

// As many copies of a cell as there are things to show; those that are there already are used again:
//
//     CellList<UIBossCell> cells_;
//     cells_.Show(table, bossCell, bosses, [](UIBossCell& cell, const Boss& boss) { cell.Setup(boss); });
template <class Cell>
class CellList {
public:
    template <class Things, class F>
    void Show(ObjectOrNull parent, Template<Cell>& original, const Things& things, F draw) {
        const std::size_t before = std::exchange(count_, 0);
        for (const auto& thing : things) {
            if (count_ == cells_.size())
                cells_.emplace_back(*UIUtility::Instantiate(parent, original));
            Cell& cell = *cells_[count_++];
            cell.GetObject().SetActive(true);
            draw(cell, thing);
        }
        for (std::size_t i = count_; i < cells_.size(); ++i)
            cells_[i]->GetObject().SetActive(false);
        if (count_ != before)
            ArrangeCells(parent);
    }

    // ---- Those that are shown
    std::size_t size() const { return count_; }
    Cell& operator[](std::size_t index) const { return *cells_[index]; }
    auto begin() const { return cells_.begin(); }
    auto end() const { return begin() + static_cast<std::ptrdiff_t>(count_); }

private:
    std::vector<Ref<Cell>> cells_;
    std::size_t count_ = 0;
};
