#pragma once
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;
class UIStoryConditionIcon;

// Something that has to be done before a story begins.
class UIStoryConditionCell : public NorwendBehaviour {
public:
    using Condition = NorwendData::CharacterStoryConditionData;
    void SetUp(const Condition& data, bool achieved);

private:
    Bound<UIStoryConditionIcon> icon{"icon"};
    Bound<Label> title{"title"}, description{"description"};
    Bound<SceneObject> achievedStamp{"achievedStamp"};
};

// All of that. What has been done is marked only while the player is at it.
class UIStoryConditionWindow : public WindowBase {
public:
    void SetUp(const Norwend::Zoz::Rows<UIStoryConditionCell::Condition>& conditions, bool activeQuest);

private:
    void OnClickClose() { Close(); }
    Bound<Table> table{"table"};
    Template<UIStoryConditionCell> baseCell{"baseCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoryConditionWindow::OnClickClose};
    CellList<UIStoryConditionCell> cells_;
};
