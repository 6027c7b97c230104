/*
 * Turns a map of item codes and counts into a sorted list of cells. The window looks up the items
 * and orders them, and each cell then shows one item and opens its details on a click.
 */
#include "UIInstanceDungeonResultWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIInstanceDungeonResultItemCell);
COMPONENT(UIInstanceDungeonResultWindow);

using namespace Norwend::Zoz;
using NorwendData::INorwendItemData;

void UIInstanceDungeonResultItemCell::Setup(const INorwendItemData& item, std::uint32_t count) {
    // Neither kind of Anima shows its rarity on the icon.
    itemIcon->ShowRarity = !item.As<NorwendData::CharacterAnimaData>() && !item.As<NorwendData::CharacterAnima2Data>();
    itemIcon->Setup(item);
    // A click on the icon itself leads to the same details as a click on the cell.
    itemIcon->onClick.Set(this, &UIInstanceDungeonResultItemCell::OnClickMe);
    item_ = item;
    labelName->text = ItemDetails::NameOf(item);
    labelNum->text = AmountText(count);
}
void UIInstanceDungeonResultItemCell::OnClickMe() {
    ItemDetails::OpenAsReward(item_);
}

void UIInstanceDungeonResultWindow::Setup(const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists,
                                          const std::string& titleName) {
    labelTitle->text = titleName;
    std::vector<std::pair<INorwendItemData, std::uint32_t>> items;
    // A code without item data is left out.
    for (const auto& [code, count] : getItemLists)
        if (const auto item = ItemTableHelper::GetItemData(code, true))
            items.emplace_back(item, count);
    // Equal rarities keep the order of the map: rarities 3, 5, 3 become 5, then the first 3, then
    // the second.
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a.first.Rarity > b.first.Rarity; });
    createCellList.Show(grid, cellTemplate, items, [](UIInstanceDungeonResultItemCell& cell, const auto& item) {
        cell.Setup(item.first, item.second);
    });
    scrollView->ResetPosition();
}
