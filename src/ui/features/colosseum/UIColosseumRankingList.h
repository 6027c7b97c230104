#pragma once
#include "models/colosseum/ColosseumMenuModel.h"
#include "ui/widgets/TableRows.h"

class Label;
class Toggle;
class UIIcon;

// A player's or a guild's place in a ranking.
class UIColosseumScoreCell : public NorwendBehaviour {
public:
    using Row = Norwend::Models::ColosseumRankingInventory;
    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel", Absent},
        pointLabel{"pointLabel"};
    Callback<> onChosen;
    void SetUp(const Row& row);

private:
    void OnClickCell() { onChosen(); }
    Handler onClickCell_{"OnClickCell", this, &UIColosseumScoreCell::OnClickCell, Absent};
};

// The ranking of a season: of all players, of guilds, or of friends. Who is tapped shows his profile.
class UIColosseumRankingList : public NorwendBehaviour {
public:
    using Row = Norwend::Models::ColosseumRankingInventory;
    std::uint32_t kind = 0;  // of matches: enum_colosseum_type
    void Refresh();

private:
    void OnShown() override;
    void ShowSelf();
    void OnChangeTab() { Refresh(); }
    void ShowProfile(std::uint32_t accountId);

    Bound<Toggle> allToggle{"allToggle"}, guildToggle{"guildToggle"}, friendToggle{"friendToggle"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIColosseumScoreCell> scoreCell{"scoreCell"};
    Bound<Label> myRankLabel{"myRankLabel", Absent}, myNameLabel{"myNameLabel", Absent},
        myGuildNameLabel{"myGuildNameLabel", Absent}, myScoreLabel{"myScoreLabel", Absent};
    Bound<UIIcon> myGuildFlag{"myGuildFlag", Absent};
    Handler onChangeTab_{"OnChangeTab", this, &UIColosseumRankingList::OnChangeTab, Absent};
    TableRows<Row, UIColosseumScoreCell> rows_;
};
