#include "UIDungeonResultWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIDungeonResultWindow);
COMPONENT(UIDungeonResultItem);

void UIDungeonResultItem::Setup(const NorwendData::StackItem& item, std::uint32_t count) {
    itemIcon->Setup(item);
    labelName->text = item.name.Str();
    labelNum->text = FormatText("×{0}", count);
}

void UIDungeonResultWindow::SetUp(NorwendData::WorldAreaData::DungenType dungeonType, std::uint64_t seconds,
                                  const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists) {
    using Type = NorwendData::WorldAreaData::DungenType;
    constexpr std::size_t MAX_LIST = 3;
    if (dungeonType == Type::Gold || dungeonType == Type::Experience)
        labelTitle->text =
            TextOf(dungeonType == Type::Gold ? "DIC_RESULT_DUNGEON_GET_GOLD" : "DIC_RESULT_DUNGEON_GET_EXP");
    labelTime->text = FormatText(TextOf("DIC_RESULT_DUNGEON_TIME"), seconds / 3600, seconds / 60 % 60, seconds % 60);
    UIUtility::DeleteObjects(items_);
    std::vector<std::pair<Ptr<const NorwendData::StackItem>, std::uint32_t>> got;
    for (const auto& [code, count] : getItemLists)
        if (const auto item = got.size() < MAX_LIST ? StackedItemTableHelper::GetStackItem(code) : nullptr)
            got.emplace_back(item, count);
    if (got.empty())
        return Close();
    std::stable_sort(got.begin(), got.end(),
                     [](const auto& a, const auto& b) { return a.first->index < b.first->index; });
    for (const auto& [item, count] : got) {
        auto& view = *UIUtility::Instantiate(itemTable, itemView);
        view.GetObject().SetActive(true);
        view.Setup(*item, count);
        items_.emplace_back(view);
    }
    itemTable->Reposition();
}
