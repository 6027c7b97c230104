/*
 * Fills the result window of a dungeon with a title, the time taken and up to three kinds of
 * items. SetUp looks the items up by code, sorts them and gives each to a cell, which shows icon,
 * name and amount.
 */
#include "UIDungeonResultWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"

using namespace Norwend::Zoz;

COMPONENT(UIDungeonResultWindow);
COMPONENT(UIDungeonResultItem);

void UIDungeonResultItem::Setup(const NorwendData::StackItem& item, std::uint32_t count) {
    itemIcon->Setup(item);
    labelName->text = item.name.Str();
    labelNum->text = "×" + AmountText(count);
}

void UIDungeonResultWindow::SetUp(NorwendData::WorldAreaData::DungenType dungeonType, std::uint64_t seconds,
                                  const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists) {
    using Type = NorwendData::WorldAreaData::DungenType;
    constexpr std::size_t MAX_LIST = 3;
    // For any other type the title stays as it was.
    if (dungeonType == Type::Gold || dungeonType == Type::Experience)
        labelTitle->text =
            TextOf(dungeonType == Type::Gold ? "DIC_RESULT_DUNGEON_GET_GOLD" : "DIC_RESULT_DUNGEON_GET_EXP");
    labelTime->text = HoursMinutesSeconds("DIC_RESULT_DUNGEON_TIME", seconds);
    std::vector<std::pair<Ptr<const NorwendData::StackItem>, std::uint32_t>> got;
    // Codes without a stack item don't count towards the limit: of 11, 12, 13 and 14 with 12
    // unknown, the other three are shown. The limit applies before sorting, so it is the order of
    // the map that decides who gets in.
    for (const auto& [code, count] : getItemLists)
        if (const auto item = got.size() < MAX_LIST ? StackedItemTableHelper::GetStackItem(code) : nullptr)
            got.emplace_back(item, count);
    // Items with the same index keep the order of the map.
    std::stable_sort(got.begin(), got.end(),
                     [](const auto& a, const auto& b) { return a.first->index < b.first->index; });
    items_.Show(itemTable, itemView, got,
                [](UIDungeonResultItem& view, const auto& item) { view.Setup(*item.first, item.second); });
    itemTable->Reposition();
    // With nothing to show, the window closes itself again.
    if (got.empty())
        Close();
}
