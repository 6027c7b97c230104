/*
 * Turns a map of counts by code into a list, in ascending order of code, and hands it to the item
 * list on show.
 */
#include "UIRuneReductionWindow.h"

#include "engine/ComponentType.h"
#include "masterdata/ItemCountData.h"
#include "ui/features/inventory/UIItemCountList.h"

COMPONENT(UIRuneReductionWindow);

void UIRuneReductionWindow::Setup(const std::map<std::uint64_t, std::uint32_t>& itemDic) {
    std::vector<NorwendData::ItemCountData> items;
    for (const auto& [code, count] : itemDic)
        items.push_back({code, count});
    runes->Setup(items);
}
