/*
 * Hands goals to a table that makes a tile of each, and shows the all-clear label when there are
 * none.
 */
#include "UIAdventureGuideList.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAdventureGuideList);

void UIAdventureGuideList::SetUp(const Goals& goals, const ListOf& list) {
    UIUtility::SetActive(allClearLabelObject, goals.empty());
    rows_.Show(
        *tableView, guideTableCellTemplate, goals,
        [](UIAdventurerGuideCell& cell, const auto& goal) { cell.SetUp(goal); }, list);
}
