/*
 * Declares the list of guild missions and the cell for one of them. The list owns the rows and
 * fills the cells, and a cell only knows the mission it was last given.
 */
#pragma once
#include "ui/widgets/TableRows.h"

class Label;

// A season of the guilds' missions in their list.
class UIGuildMissionSelectCell : public NorwendBehaviour {
public:
    using Mission = NorwendData::GuildMissionData;
    // Can be called again with another mission: each label and the session's colour are set every
    // time, so nothing of the former one stays.
    void SetUp(const Mission& mission);

private:
    void OnClickInfo();
    Bound<Label> missionSessionLabel{"missionSessionLabel"}, missionNameLabel{"missionNameLabel"},
        missionDateLabel{"missionDateLabel"}, missionDetaiLabel{"missionDetaiLabel"};
    Setting<Color> beforeEventColor{"beforeEventColor", Color::Gray()}, dessionColor{"dessionColor", Color::White()},
        afterEventColor{"afterEventColor", Color::White()};
    Handler onClickInfo_{"OnClickInfo", this, &UIGuildMissionSelectCell::OnClickInfo};
    // Followed by OnClickInfo without a check, so SetUp has to come before a tap.
    Ptr<const Mission> missionData;
};

// The seasons that can be seen now, the latest first.
class UIGuildMissionSelect : public NorwendBehaviour {
public:
    void Setup();

private:
    using Mission = UIGuildMissionSelectCell::Mission;
    Bound<CarouselTableView> uiTable{"uiTable"};
    Bound<SceneObject> EmptyListLabelObj{"EmptyListLabelObj"};
    Template<UIGuildMissionSelectCell> baseMissonSelectCell{"baseMissonSelectCell"};
    TableRows<Ptr<const Mission>, UIGuildMissionSelectCell> rows_;
};
