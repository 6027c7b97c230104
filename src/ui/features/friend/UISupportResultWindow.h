#pragma once
#include "models/friend/SupportResultInfo.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;
class UIItemDataIcon;

// Somebody who has helped the player.
class UISupportResultCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::SupportResultInfo& info);

private:
    Bound<UIItemDataIcon> leaderIcon{"leaderIcon"};
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"}, timeLabel{"timeLabel"};
    BoundList<SceneObject> kinds{"kinds", 3};  // something of the wagon, equipment, a character
};

// Who has helped the player while he was away. How much time that has saved is told line by line.
class UISupportResultWindow : public WindowBase {
public:
    enum class Group { Friend = 1, Guild = 2 };
    void SetUp(const std::vector<Norwend::Network::mission_protocol::support_history_struct>& supportHistoryData);

private:
    using Info = Norwend::Models::SupportResultInfo;

    void OnHidden() override { telling_.Stop(); }
    void UpdateCells(Group tab);
    Routine PlayShortenedTimeMessage(std::vector<std::string> messages);
    void OnChangeTab();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 2};  // friends, guild
    Bound<CarouselTableView> table{"table"};
    Template<UISupportResultCell> cell{"cell"};
    Bound<SceneObject> nobodyLabel{"nobodyLabel"};
    using Me = UISupportResultWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::vector<Info> allSupportInfos;
    RoutineHandle telling_;
    TableRows<Info, UISupportResultCell> rows_;
};
