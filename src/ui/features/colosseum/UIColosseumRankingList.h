#pragma once
#include "models/colosseum/ColosseumMenuModel.h"
#include "ui/widgets/CarouselTableController.h"

class Label;
class ScrollView;
class Toggle;

// A player's or a guild's place in a ranking.
class UIColosseumScoreCell : public NorwendBehaviour {
public:
    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel", Absent},
        pointLabel{"pointLabel"};
    void SetUp(const Norwend::Models::ColosseumRankingInventory& row);
};

// The ranking of a season: of all players, of guilds, or of friends.
class UIColosseumRankingList : public NorwendBehaviour {
public:
    using Row = Norwend::Models::ColosseumRankingInventory;
    void Refresh();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnRemoved() override;
    void OnChangeTab() { Refresh(); }
    void OnRefreshCell(const Row& row, SceneObject* cell);

    Bound<Toggle> allToggle{"allToggle"}, guildToggle{"guildToggle"}, friendToggle{"friendToggle"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIColosseumScoreCell> scoreCell{"scoreCell"};
    Bound<Label> myRankLabel{"myRankLabel", Absent}, myScoreLabel{"myScoreLabel", Absent};
    Handler onChangeTab_{"OnChangeTab", this, &UIColosseumRankingList::OnChangeTab, Absent};
    Shared<CarouselTableController<Row>> tableController_;
};
