/*
 * Declares the window for one season of guild missions. Setup takes the season and starts the
 * request, the answer lands in the fields at the end, and the Show methods draw from these alone
 * or together with the models. They can therefore run before the answer too, and then show a guild
 * without rank or points.
 */
#pragma once
#include "GuildMissionRewards.h"
#include "UIGuildMissionRankingCell.h"
#include "protocol/event_ranking_information_struct.h"
#include "ui/widgets/TableRows.h"

class Button;
class Toggle;
class UINotificationBadgeController;

// A season of the guilds' missions: how the player's guild stands, who else takes part, and what comes next.
class UIGuildMissionInfoWindow : public WindowBase {
public:
    using Mission = NorwendData::GuildMissionData;
    // The values serve as indices into rankingTab and into the table of visible tabs in ShowAll,
    // so a change of order has to be made in all three places.
    enum Tab { topThirty, myGuild, guildMember };
    static void Show(const Mission& mission);
    void Setup(const Mission& mission);

private:
    using Ranking = Norwend::Network::mission_protocol::event_ranking_information_struct;
    using Members = std::vector<Norwend::Network::mission_protocol::event_guild_ranking_struct>;
    using Row = UIGuildMissionRankingCell::Row;
    // Takes the id by value, so the coroutine has its own copy while it waits.
    Routine AskRanking(std::uint32_t seasonId);
    void OnRanking(const Ranking& ranking, const Members& members);
    void ShowAll();
    void ShowMission();
    void ShowStanding();
    void ShowRewards();
    // `none` is what appears in place of the cell when no step is left.
    void ShowStep(UIColosseumRankingRewardCell& cell, SceneObject& none, const GuildMissionRewards::Steps& steps);
    void ShowTab(Tab tab);
    std::vector<Row> RowsOf(Tab tab) const;
    // Relies on the order of guildMemberRankingList and doesn't sort it.
    std::vector<Row> MemberRows() const;
    std::uint32_t OwnPoint() const;
    // Asks the clock on each call, so the answer can change while the window is open; the tabs
    // follow at the next ShowAll.
    bool HasBegun() const;

    void OnChangeTab();
    void OnClickRow(const Row& row);
    void OnClickHowTo();
    void OnClickRewardDetail();
    void OnClickFeedMissionList();
    void OnClickSearch();
    void OnClickClose() { Close(); }

    Bound<Label> missionNameLabel{"missionNameLabel"}, missionDateLabel{"missionDateLabel"},
        missionDetaiLabel{"missionDetaiLabel"}, guildCurrentRankingLabel{"guildCurrentRankingLabel"},
        guildEventPointLabel{"guildEventPointLabel"}, myEventPointLabel{"myEventPointLabel"},
        myRankLabel{"myRankLabel"};
    Bound<Button> howToButton{"howToButton"};
    Bound<UINotificationBadgeController> RewardDetailBadgeController{"RewardDetailBadgeController"};
    Bound<UIColosseumRankingRewardCell> guildRewardCell{"guildRewardCell"},
        personalPointRewardCell{"personalPointRewardCell"};
    Bound<SceneObject> noGuildReward{"noGuildReward"}, guildHasAll{"guildHasAll"}, noPersonalReward{"noPersonalReward"},
        joinRoot{"joinRoot"}, rankingRoot{"rankingRoot"};
    // The count must match the number of values in Tab.
    BoundList<Toggle> rankingTab{"rankingTab", 3};  // by Tab
    Bound<CarouselTableView> rankingTable{"rankingTable"};
    Template<UIGuildMissionRankingCell> baseUiGuildMissionRankingCell{"baseUiGuildMissionRankingCell"};
    using Me = UIGuildMissionInfoWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab},
        onHowTo_{"OnClickHowTo", this, &Me::OnClickHowTo, Absent},
        onReward_{"OnClickRewardDetail", this, &Me::OnClickRewardDetail},
        onMissions_{"OnClickFeedMissionList", this, &Me::OnClickFeedMissionList, Absent},
        onSearch_{"OnClickSearch", this, &Me::OnClickSearch, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    // Not owned, and null until Setup. The methods that draw use it unchecked, so Setup has to
    // come first.
    Ptr<const Mission> missionData;
    // This and the member list are copies of the answer, emptied by each Setup.
    Ranking guildRankingData;
    Members guildMemberRankingList;
    // Set by Setup and perhaps again by OnRanking. It can differ from IsBelongingGuild(), which is
    // why ShowAll asks for both before it offers the search.
    bool tookPart_ = false;  // in a guild: the present one, or that of a season that is over
    TableRows<Row, UIGuildMissionRankingCell> rows_;
    // Kept so that a new Setup can stop the request of the season before.
    RoutineHandle asking_;
};
