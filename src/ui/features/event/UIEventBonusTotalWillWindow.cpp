/*
 * Puts three ready texts into their labels and makes a cell from each entry of the map, handing
 * them over in ascending order of the key, with the key as the cell's first argument and the value
 * as its second.
 */
#include "UIEventBonusTotalWillWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/features/inventory/UISimpleGetItemCell.h"

COMPONENT(UIEventBonusTotalWillWindow);

void UIEventBonusTotalWillWindow::Play(const std::map<std::uint64_t, std::uint32_t>& items, const std::string& today,
                                       const std::string& bonusDay, const std::string& rest) {
    descriptionLabel->text = today;
    descriptionNextDayLabel->text = bonusDay;
    descriptionDetailLabel->text = rest;
    ItemCellList.Show(itemTable, itemCellTemplate, items,
                      [](UISimpleGetItemCell& cell, const auto& item) { cell.Setup(item.first, item.second); });
}
