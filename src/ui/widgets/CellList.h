#pragma once
#include "UIUtility.h"
#include "core/NorwendBehaviour.h"

// As many copies of a cell as there are things to show; those that are there already are used again:
//
//     CellList<UIBossCell> cells_;
//     cells_.Show(table, bossCell, bosses, [](UIBossCell& cell, const Boss& boss) { cell.Setup(boss); });
template <class Cell>
class CellList {
public:
    template <class Things, class F>
    void Show(ObjectOrNull parent, Template<Cell>& original, const Things& things, F draw) {
        std::size_t count = 0;
        for (const auto& thing : things) {
            if (count == cells_.size())
                cells_.emplace_back(*UIUtility::Instantiate(parent, original));
            Cell& cell = *cells_[count++];
            cell.GetObject().SetActive(true);
            draw(cell, thing);
        }
        for (; count < cells_.size(); ++count)
            cells_[count]->GetObject().SetActive(false);
    }
    Cell& operator[](std::size_t index) const { return *cells_[index]; }

private:
    std::vector<Ref<Cell>> cells_;
};
