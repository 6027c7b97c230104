/*
 * Spreads a list of items over pages for a scroll controller. Fill removes the pages of the last
 * call, starts a new page whenever the current one is full, copies a cell into it for each item
 * and lets setUp fill that cell. The controller is initialized last, when the pages are complete.
 */
#pragma once
#include "engine/Widget.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

// Cells on pages that a finger turns, so many on each.
class CellPages {
public:
    template <class Cell, class T, class F>
    void Fill(ScrollPageController& controller, Template<Widget>& page, Template<Cell>& cell,
              const std::vector<T>& items, int cellsOnPage, F setUp) {
        UIUtility::DeleteObjects(pages_);
        // At least one, since 0 would divide by zero below and a negative number would become a
        // huge size.
        const std::size_t most = static_cast<std::size_t>(std::max(cellsOnPage, 1));
        std::vector<SceneObject*> objects;
        for (std::size_t i = 0; i < items.size(); ++i) {
            // Seven items at three a page start pages at 0, 3 and 6, the last with a single cell.
            // No items make no page.
            if (i % most == 0) {
                auto& next = *UIUtility::Instantiate(controller.centerSnap, page);
                UIUtility::SetActive(next, true);
                pages_.emplace_back(next);
                objects.push_back(&next.GetObject());
            }
            auto& copy = *UIUtility::Instantiate(pages_.back(), cell);
            UIUtility::SetActive(copy, true);
            setUp(copy, items[i]);
        }
        controller.Initialize(objects);
    }
    void Clear() { UIUtility::DeleteObjects(pages_); }

private:
    // Remembered so that the next Fill or Clear can delete them.
    std::vector<Ref<Widget>> pages_;
};
