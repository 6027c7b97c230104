/*
 * Declares the search part of the top menu and the cell that draws one found room or battle. The
 * owner calls RequestUpdateListByType to choose PvP or PvE, while the tabs inside choose between
 * rooms and battles and report it through OnChangeSearchType. A tapped cell returns its entry with
 * a NorwendBattleRoomJoinType, from which the window picks the request to send.
 */
#pragma once
#include "masterdata/NorwendBattleGameType.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/TableRows.h"

class Label;
class UIButtonController;
class UINorwendBattleDifficultyIcon;
class UIRemainingTime;

// Room needs the entry's RoomInfo; Battle and Visitor need its BattleInfo. The window reads them
// without checking, so a cell must offer only what its entry carries.
enum class NorwendBattleRoomJoinType { Room, Battle, Visitor };

// Somebody's room, or a battle that goes on.
class UINorwendBattleRoomListCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::NorwendBattleRoomSearchInfo;
    void Setup(const Info& info, const Callback<const Info&, NorwendBattleRoomJoinType>& onClick);

private:
    void ShowRoom();
    void ShowBattle();
    // The click handlers read info_ directly, so Setup must have run before a button can be
    // pressed.
    void OnClickJoinRoom() { onClick_(*info_, NorwendBattleRoomJoinType::Room); }
    void OnClickJoinBattle() { onClick_(*info_, NorwendBattleRoomJoinType::Battle); }
    void OnClickVisitBattle() { onClick_(*info_, NorwendBattleRoomJoinType::Visitor); }
    void OnClickShowReward();

    Bound<UINorwendBattleDifficultyIcon> difficultyIcon{"difficultyIcon"};
    Bound<Label> gameNameLabel{"gameNameLabel"}, roomOwnerNameLabel{"roomOwnerNameLabel"},
        roomeCommentLabel{"roomeCommentLabel"}, nowMemberCountLabel{"nowMemberCountLabel"},
        maxMemberCountLabel{"maxMemberCountLabel"}, nowVisitorCountLabel{"nowVisitorCountLabel"},
        maxVisitorCountLabel{"maxVisitorCountLabel"};
    // These two groups are switched on and off in opposition for an entry that is either a room or
    // a battle. Labels used by both, such as the member counts, are filled by ShowRoom and
    // ShowBattle alike.
    BoundList<SceneObject> roomInfoOjbects{"roomInfoOjbects", 0}, battleInfoOjbects{"battleInfoOjbects", 0};
    Bound<SceneObject> battleJoinButtonObj{"battleJoinButtonObj"}, battleVisitButtonObj{"battleVisitButtonObj"};
    // The first counts to the end of the round, the second to the end of the time in which one may
    // still join.
    Bound<UIRemainingTime> battleRemainingTime{"battleRemainingTime"}, battleJoinRemingTime{"battleJoinRemingTime"};
    using Me = UINorwendBattleRoomListCell;
    Handler onJoinRoom_{"OnClickJoinRoom", this, &Me::OnClickJoinRoom},
        onJoinBattle_{"OnClickJoinBattle", this, &Me::OnClickJoinBattle, Absent},
        onVisit_{"OnClickVisitBattle", this, &Me::OnClickVisitBattle, Absent},
        onReward_{"OnClickShowReward", this, &Me::OnClickShowReward, Absent};
    // Empty until Setup; it holds a copy, so the cell doesn't depend on the list it was drawn
    // from.
    std::optional<Info> info_;
    Callback<const Info&, NorwendBattleRoomJoinType> onClick_;
};

// The rooms of others that wait for players, or the battles that others fight now: a part of the top menu.
class NorwendBattleRoomSearchWindow : public NorwendBehaviour {
public:
    using GameType = Norwend::Models::NorwendBattleModel::GameType;
    // With manualRefresh false a request already under way is relied on; with true a new one is
    // sent in any case.
    void RequestUpdateListByType(GameType gameType, bool manualRefresh);
    bool IsSearchRoom() const { return searchType == SearchType::Room; }
    // Called after the tab has changed and the new list has been asked for, so IsSearchRoom
    // already gives the new answer. It isn't called for the tab that is open at the beginning.
    Callback<> OnChangeSearchType;

private:
    enum class SearchType { Room, Battle };
    using Model = Norwend::Models::NorwendBattleModel;
    using Info = UINorwendBattleRoomListCell::Info;

    void OnShown() override;
    void OnHidden() override;
    void OnRemoved() override;
    void OnFrame() override;
    void Load();
    void SetupRoomList(const Model::SearchInfos& list);
    void ShowList();
    void ShowFilter();
    void OnSwitchSearchType(SearchType type);
    void OnClickJoinTab() { OnSwitchSearchType(SearchType::Room); }
    void OnClickVisitTab() { OnSwitchSearchType(SearchType::Battle); }
    void OnClickRefreshCurrentList();
    void OnClickDifficultyFilter();
    void OnCellClick(const Info& info, NorwendBattleRoomJoinType type);

    Bound<SceneObject> difficultyGridRootObj{"difficultyGridRootObj"}, emptyRoomRooObj{"emptyRoomRooObj"},
        hiddenRoomsObj{"hiddenRoomsObj"}, hiddenVersusRoomsObj{"hiddenVersusRoomsObj"},
        joinTabNotSelected{"joinTabNotSelected"}, visitTabNotSelected{"visitTabNotSelected"};
    BoundList<UIButtonController> filterBtnList{"filterBtnList", 4};  // each has its difficulty
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UINorwendBattleRoomListCell> cellTemplate{"cellTemplate"};
    Bound<Label> refreshTimeLeftLable{"refreshTimeLeftLable"};
    Bound<UIButtonController> refreshBtn{"refreshBtn"};
    using Me = NorwendBattleRoomSearchWindow;
    Handler onJoinTab_{"OnClickJoinTab", this, &Me::OnClickJoinTab},
        onVisitTab_{"OnClickVisitTab", this, &Me::OnClickVisitTab},
        onRefresh_{"OnClickRefreshCurrentList", this, &Me::OnClickRefreshCurrentList},
        onFilter_{"OnClickDifficultyFilter", this, &Me::OnClickDifficultyFilter, Absent};

    SearchType searchType = SearchType::Room;
    GameType selectingGameType = GameType::PvP;
    Model::SearchInfos holdRoomList;  // as it came
    // True from sending a request until an answer takes it or the window is hidden.
    bool isLoading_ = false;
    // The -1 equals no value that OnFrame can compute, so the first frame always fills in the
    // label and the button. Until then a refresh click is ignored, as it requires 0.
    int refreshSeconds_ = -1;  // until the list may be asked for again, as they are shown
    TableRows<Info, UINorwendBattleRoomListCell> rows_;
};
