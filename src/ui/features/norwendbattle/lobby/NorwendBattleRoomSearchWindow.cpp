/*
 * Lists other players' rooms or running battles, and joins or visits the one tapped.
 * RequestUpdateListByType clears the list and calls Load; the answer is kept whole in
 * holdRoomList, and ShowList draws a filtered, sorted copy, so changing a filter needs no new
 * request. The flag isLoading_, together with the type and tab remembered by each request, decides
 * whether an answer is used, dropped or asked for again. OnFrame runs the countdown that holds
 * back the refresh button.
 */
#include "NorwendBattleRoomSearchWindow.h"

#include "NorwendBattleGameRewardWindow.h"
#include "UINorwendBattleDifficultyIcon.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIButtonController.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using Norwend::GameTime;

COMPONENT(UINorwendBattleRoomListCell);
COMPONENT(NorwendBattleRoomSearchWindow);

// ---- One of them

void UINorwendBattleRoomListCell::Setup(const Info& info,
                                        const Callback<const Info&, NorwendBattleRoomJoinType>& onClick) {
    info_ = info;
    onClick_ = onClick;
    if (info.GameData)
        difficultyIcon->Setup(*info.GameData);
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(roomInfoOjbects), info.RoomInfo.has_value());
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(battleInfoOjbects), info.BattleInfo.has_value());
    // An entry must carry RoomInfo or BattleInfo: ShowBattle reads BattleInfo without a check. If
    // both are there, it is drawn as a room.
    if (info.RoomInfo)
        ShowRoom();
    else
        ShowBattle();
}
void UINorwendBattleRoomListCell::ShowRoom() {
    const auto& room = *info_->RoomInfo;
    gameNameLabel->text = info_->GameData ? info_->GameData->GameName() : "";
    roomOwnerNameLabel->text = room.name;
    roomeCommentLabel->text = UITextAnalysis::Analysis(room.roomname);
    nowMemberCountLabel->text = std::to_string(room.member);
    maxMemberCountLabel->text = std::to_string(room.maxmember);
}
void UINorwendBattleRoomListCell::ShowBattle() {
    const auto& battle = *info_->BattleInfo;
    // The first team's name is preferred, then the name of the game, then an empty text.
    gameNameLabel->text = !battle.teamnames.empty() ? UITextAnalysis::Analysis(battle.teamnames.front())
                          : info_->GameData         ? info_->GameData->GameName()
                                                    : "";
    // Times are in milliseconds and roundMaxTime in seconds: a start at 1,000,000 with 300 seconds
    // gives an end at 1,300,000. Without game data the start itself is used.
    battleRemainingTime->Set(battle.begintime + (info_->GameData ? info_->GameData->roundMaxTime * 1000 : 0));
    nowVisitorCountLabel->text = std::to_string(battle.visitors);
    maxVisitorCountLabel->text = std::to_string(GameSettingsHelper::NorwendBattleMaxVisitorCount());
    nowMemberCountLabel->text = std::to_string(battle.players);
    maxMemberCountLabel->text = std::to_string(battle.maxplayers);

    const bool canJoin = info_->CanParticipateJoin();
    UIUtility::SetActive(battleJoinButtonObj, canJoin);
    UIUtility::SetActive(battleVisitButtonObj, info_->CanVisit());
    // The cell may have shown another battle before, so its old expiry action is removed first.
    // Otherwise it could hide the join button of the new battle.
    battleJoinRemingTime->OnExpired = {};
    if (canJoin) {
        // When the time to join runs out, just the join button goes; visiting isn't touched by it.
        battleJoinRemingTime->OnExpired = {this, [this] { UIUtility::SetActive(battleJoinButtonObj, false); }};
        battleJoinRemingTime->Set(battle.participate_time_limit);
    }
}
void UINorwendBattleRoomListCell::OnClickShowReward() {
    if (info_->GameData)
        NorwendBattleGameRewardWindow::OpenFor(*info_->GameData);
}

// ---- All of them

void NorwendBattleRoomSearchWindow::OnShown() {
    ShowFilter();
    ShowList();
}
void NorwendBattleRoomSearchWindow::OnHidden() {
    // An answer that comes after hiding finds the flag false and is dropped, unless a new load has
    // begun meanwhile.
    isLoading_ = false;
}
void NorwendBattleRoomSearchWindow::OnRemoved() {
    // Removal can come when the model no longer exists, so Get is called only after this check.
    if (Model::Exists())
        Model::Get().ClearNextRoomRefreshTime();
}

void NorwendBattleRoomSearchWindow::RequestUpdateListByType(GameType gameType, bool manualRefresh) {
    selectingGameType = gameType;
    UIUtility::SetActive(difficultyGridRootObj, gameType == GameType::PvE);
    UIUtility::SetActive(emptyRoomRooObj, false);
    // Emptied and redrawn before the request, so that rows of the former type aren't left to tap
    // while the answer is on its way.
    holdRoomList.clear();
    ShowList();
    // If a request is already running, an automatic update sends no second one: the running answer
    // will notice the changed choice and load again. A manual refresh sends one regardless.
    if (manualRefresh || !isLoading_)
        Load();
}
void NorwendBattleRoomSearchWindow::Load() {
    isLoading_ = true;
    // The tab and type are copied as they are at sending, to be compared with the current ones
    // when the answer comes. If PvP was asked for and the player has gone to PvE, the PvP list is
    // thrown away and Load runs again for PvE.
    const Model::OnSearched show{this,
                                 [this, type = searchType, game = selectingGameType](const Model::SearchInfos& list) {
                                     // The first answer takes the flag, so with two requests under
                                     // way the second answer is ignored.
                                     if (!std::exchange(isLoading_, false))
                                         return;
                                     if (type == searchType && game == selectingGameType)
                                         SetupRoomList(list);
                                     else  // the player has chosen another one meanwhile
                                         Load();
                                 }};
    if (IsSearchRoom())
        Model::Get().RequestRoomListByType(selectingGameType, true, show);
    else
        Model::Get().RequestBattleList(selectingGameType, false, show);
}

void NorwendBattleRoomSearchWindow::SetupRoomList(const Model::SearchInfos& list) {
    holdRoomList = list;
    UIUtility::SetActive(emptyRoomRooObj, list.empty());
    ShowList();
}
void NorwendBattleRoomSearchWindow::ShowList() {
    Model::SearchInfos shown = holdRoomList;
    // Entries without game data are dropped too, since their difficulty can't be checked against
    // the filter.
    std::erase_if(shown, [](const Info& info) {
        return !info.GameData || !Model::IsRoomSearchFilterValid(info.GameData->difficulty);
    });
    // True when there are entries but the filter leaves none, such as 3 held and 0 shown. With 0
    // held, the empty notice from SetupRoomList applies instead.
    const bool isHidden = shown.empty() && !holdRoomList.empty(), hasFilter = selectingGameType == GameType::PvE;
    UIUtility::SetActive(hiddenRoomsObj, isHidden && hasFilter);
    UIUtility::SetActive(hiddenVersusRoomsObj, isHidden && !hasFilter);
    // Fuller rooms come first, and among battles the latest begun. Ties keep the order of the
    // answer: rooms with 2, 4 and 2 members become 4, 2, 2, the two equal ones in their old order.
    std::stable_sort(shown.begin(), shown.end(), [](const Info& a, const Info& b) {
        if (a.RoomInfo && b.RoomInfo)
            return a.RoomInfo->member > b.RoomInfo->member;
        return a.BattleInfo && b.BattleInfo && a.BattleInfo->begintime > b.BattleInfo->begintime;
    });
    rows_.Show(*tableView, cellTemplate, shown, [this](UINorwendBattleRoomListCell& cell, const Info& info) {
        cell.Setup(info, {this, &Me::OnCellClick});
    });
}

// ---- Asking anew

void NorwendBattleRoomSearchWindow::OnFrame() {
    const GameTime next = Model::Get().GetRoomRefreshTimeLeft(), now = GameTime::Now();
    // Rounded up so that 0 appears only when the time is over: 2500 ms left gives 3, and 400 ms
    // gives 1. An unset time gives 0.
    const int seconds = next && now < next ? static_cast<int>((next - now) / 1000) + 1 : 0;
    // Label and button are touched only when the number changes, not on every frame.
    if (std::exchange(refreshSeconds_, seconds) == seconds)
        return;
    refreshTimeLeftLable->text = seconds ? FormatText("{0} ({1})", TextOf("DIC_GUILD_UPDATE"), seconds)
                                         : TextOf("DIC_ARENA_MENU_TIME_LEFT_REFRESH_AVALIABLE");
    refreshBtn->SetupButtonEnable(seconds == 0);
}
void NorwendBattleRoomSearchWindow::OnClickRefreshCurrentList() {
    if (refreshSeconds_ == 0)
        RequestUpdateListByType(selectingGameType, true);
}

// ---- What is looked for

void NorwendBattleRoomSearchWindow::OnSwitchSearchType(SearchType type) {
    // Tapping the tab that is already open does nothing. The new type is stored by now, which
    // matters because the calls below read it through IsSearchRoom.
    if (std::exchange(searchType, type) == type)
        return;
    ShowFilter();
    RequestUpdateListByType(selectingGameType, false);
    OnChangeSearchType();
}
void NorwendBattleRoomSearchWindow::ShowFilter() {
    UIUtility::SetActive(joinTabNotSelected, !IsSearchRoom());
    UIUtility::SetActive(visitTabNotSelected, IsSearchRoom());
    for (UIButtonController& filter : filterBtnList)
        filter.SetupButtonAsSelected(
            Model::IsRoomSearchFilterValid(static_cast<Model::GameDifficulty>(filter.GetUinParam())));
}
void NorwendBattleRoomSearchWindow::OnClickDifficultyFilter() {
    // The filter buttons share this handler, so the pressed one is found by comparing with
    // Button::current.
    for (const UIButtonController& filter : filterBtnList)
        if (filter.button.Get() == Button::current.Get())
            Model::UpdateRoomSearchFilter(static_cast<Model::GameDifficulty>(filter.GetUinParam()));
    ShowFilter();
    // The filtered list can differ in length and order, so the rows start over before it is drawn.
    rows_.StartOver();
    ShowList();
}

// ---- Going there

void NorwendBattleRoomSearchWindow::OnCellClick(const Info& info, NorwendBattleRoomJoinType type) {
    // The entry is copied, because the dialog below may run this long after the cell's own data
    // has changed.
    const auto join = [info, type] {
        if (type == NorwendBattleRoomJoinType::Room)
            Model::Get().RequestJoinRoom(info.RoomInfo->roomkey, info.RoomInfo->gamecode);
        else if (type == NorwendBattleRoomJoinType::Battle)
            Model::Get().RequestJoinBattle(info.BattleInfo->battlekey, info.BattleInfo->gamecode);
        else
            Model::Get().RequestVisitBattle(info.BattleInfo->battlekey);
    };
    // Joining a tournament needs a confirmation, whether by room or by battle; watching one
    // doesn't.
    if (Model::IsTournament(info.GameMode) && type != NorwendBattleRoomJoinType::Visitor)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_ROOM_TOUNAMENT_WARNING"), {this, join});
    else
        join();
}
