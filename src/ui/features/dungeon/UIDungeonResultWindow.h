/*
 * Declares the result window and the cell for one item in it. The window copies itemView under
 * itemTable for each item and keeps the copies in items_.
 */
#pragma once
#include "masterdata/WorldAreaData.h"
#include "models/OrderedMap.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;
class UIItemDataIcon;

// One line of the list. It keeps no data of its own: Setup writes everything straight into the
// widgets.
class UIDungeonResultItem : public NorwendBehaviour {
public:
    void Setup(const NorwendData::StackItem& item, std::uint32_t count);

private:
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> labelName{"labelName"}, labelNum{"labelNum"};
};

// What a timed dungeon has brought, and how long it took.
class UIDungeonResultWindow : public WindowBase {
public:
    // getItemLists maps the code of an item to the amount won; seconds is the whole time taken.
    void SetUp(NorwendData::WorldAreaData::DungenType dungeonType, std::uint64_t seconds,
               const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists);

private:
    void OnClickClose() { Close(); }
    Bound<Label> labelTitle{"labelTitle"}, labelTime{"labelTime"};
    Bound<Table> itemTable{"itemTable"};
    Template<UIDungeonResultItem> itemView{"itemView"};
    BackHandler onClickClose_{"OnClickClose", this, &UIDungeonResultWindow::OnClickClose};
    CellList<UIDungeonResultItem> items_;
};
