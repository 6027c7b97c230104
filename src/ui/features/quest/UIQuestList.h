#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/InventorySortKey.h"
#include "models/quest/QuestInfo.h"
#include "ui/widgets/TableRows.h"

class Label;
class UIQuestListCell;

// The table of quests. What comes unsorted stands in the game's own order: the active one first, then by state.
class UIQuestList : public NorwendBehaviour {
public:
    using Quest = Shared<Norwend::Models::QuestInfo>;
    using SortKey = Norwend::Models::InventorySortKey;
    void Setup(std::vector<Quest> quests, std::uint32_t category, SortKey sortKey, bool staysInPlace, bool isFiltering);

private:
    Template<UIQuestListCell> questCellTemplate{"questCellTemplate"};
    Bound<CarouselTableView> questTableView{"questTableView"};
    Bound<Label> noItemLabel{"noItemLabel"};
    TableRows<Quest, UIQuestListCell> rows_;
};
