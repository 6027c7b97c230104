/*
 * Turns what a battle's server tells into stored state and events, and carries the player's wishes
 * back to it. On the way in, a handler writes what it heard into IDAndFlag or the inventory before
 * it calls the field scene or raises an event, so listeners find the new values there. The
 * preparing and starting handlers fill IDAndFlag before the fight, and the TeamID set there
 * decides whose data counts as the player's. On the way out, requests pass through SendToBattle,
 * which sends nothing when no server belongs to the battle.
 */
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "core/replay/Replay.h"
#include "field/scene/ColosseumEntry.h"
#include "field/scene/FieldScene.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/colosseum_data_struct.h"
#include "protocol/colosseum_set_character_struct.h"
#include "protocol/colosseum_setting_struct.h"
#include "protocol/enum_colosseum_battletype.h"
#include "protocol/worldserver_information_struct.h"
#include "ui/features/colosseum/battle/UIColosseumMatchingWindow.h"
#include "ui/features/colosseum/battle/UIColosseumWaitDuelRoomWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

// What the server of a battle tells the manager, and what it is asked. A replay's messages come the same way.

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::SenderClient;
using BattleKind = enum_colosseum_battletype;

// ---- Before the battle

void ColosseumManager::PrepareConnection(std::uint32_t targetAccountId, const worldserver_information_struct& world) {
    // The answer has come, so the waiting display and its time limit end before the next request
    // goes out.
    connecting_.End();
    patience_.End();
    const auto& match = *IDAndFlag;
    // In a room the opponent is the one the server names in targetAccountId. Otherwise the id
    // already kept in IDAndFlag is sent and the argument is ignored.
    const colosseum_setting_struct setting{
        .battletype = match.BattleType,
        .levellimit = match.CharacterLevel,
        .colosseum_type = match.ColosseumType,
        .target_account_id = match.IsRoom() ? targetAccountId : match.TargetAccountID,
        .towerrank = match.TowerLevel,
        .mapgroupid = match.SelectMapID,
        .password = match.Password,
        .regulation_id = match.RegulationId,
        .cloption = match.ClOption,
    };
    SendToBattle([&](SenderClient& sender) {
        sender.C2B_request_colosseum_prepare_information(Models::UserInfoModel::Get().AccountId, setting, world);
    });
}

// The server's setting replaces what IDAndFlag held. It is written before the scene is called, so
// whatever the scene starts already reads the final values. Without a field scene nothing is
// stored at all.
void ColosseumManager::StartConnection(const battle_initialize_base_struct& battle,
                                       const battle_self_playerinformation_struct& self, std::uint64_t startDate,
                                       const colosseum_setting_struct& setting) {
    const auto scene = FieldScene::GetInstance();
    if (!scene)
        return;
    auto& match = *IDAndFlag;
    match.ColosseumStartDate = startDate;
    match.TowerLevel = setting.towerrank;
    match.ClOption = setting.cloption;
    match.CharacterLevel = setting.levellimit;
    match.SeasonID = setting.seasonid;
    // Team 0 means that this account fights on neither side. The kind is changed to watching
    // before the scene hears of the battle, and the replay's record is emptied.
    if (!battle.self_team_id) {
        match.BattleType = BattleKind::watching;
        NetworkManager::GetInstance()->GetReplay().ClearRecord();
    }
    scene->Colosseum->RcvConnectionColosseum(battle, self);
}

// Date and team are stored even when teamId is 0, because StartInitializeEnemy recognises a
// watcher by that 0. The start date is noted in the model for a real player only, and
// RcvBattleResult later notes 0 in its place.
void ColosseumManager::StartInitialize(std::uint32_t teamId, const Data& data, std::uint64_t startDate) {
    IDAndFlag->ColosseumStartDate = startDate;
    IDAndFlag->TeamID = teamId;
    if (!teamId)
        return;
    InitializePlayer(data);
    if (Role() == Viewer::Player)
        Models::ColosseumModel::NoteMatch(startDate);
}
// Serves the player's own data and, for a watcher, that of team 1. The replay receives the
// characters even if the scene is gone; the scene comes last, when IDAndFlag is complete.
void ColosseumManager::InitializePlayer(const Data& data) {
    auto& match = *IDAndFlag;
    match.PlayerInfo = data.playerinfo;
    match.PlayerDeck = data.nowdeck;
    match.PlayerTeamInfo = data.usedeck;
    NetworkManager::GetInstance()->GetReplay().SetPlayerData(data.characters);
    if (const auto scene = FieldScene::GetInstance())
        scene->Colosseum->RcvInitializeColosseum(data.characters, data.usedeck);
}
// Who watches sees team 1 as the near side.
void ColosseumManager::StartInitializeEnemy(std::uint32_t teamId, const Data& data) {
    auto& match = *IDAndFlag;
    if (!teamId)
        return;
    // With TeamID 0, data for team 1 goes to the player's fields and data for team 2 to the
    // enemy's. With TeamID 2, team 1 is an ordinary enemy and passes this line.
    if (teamId == 1 && !match.TeamID)
        return InitializePlayer(data);
    match.EnemyInfo = data.playerinfo;
    match.EnemyDeck = data.nowdeck;
    match.EnemyTeamInfo = data.usedeck;
    NetworkManager::GetInstance()->GetReplay().SetEnemyData(data.characters);
    if (const auto scene = FieldScene::GetInstance())
        scene->Colosseum->RcvInitializeColosseumEnemy(data.characters);
}
void ColosseumManager::RcvNorvendCharacterData(const std::vector<battle_norwend_struct>& norwends) {
    if (const auto scene = FieldScene::GetInstance())
        scene->Colosseum->RcvMakingNorwendColosseum(norwends);
}

static Ref<UIColosseumMatchingWindow> MatchingWindow() {
    return WindowManager::GetWindow<UIColosseumMatchingWindow>();
}
static Ref<UIColosseumWaitDuelRoomWindow> RoomWindow() {
    return WindowManager::GetWindow<UIColosseumWaitDuelRoomWindow>();
}

// States other than the three named here change nothing. The end of the display is handled first
// and needs neither a window nor a battle.
void ColosseumManager::RcvConditionNotify(std::uint32_t state) {
    enum State { kWaiting = 2, kMatched = 3, kOver = 6 };
    if (state == kOver)
        return OnHiddenUI.Raise();
    const auto matching = MatchingWindow();
    // Cancelling is offered only once the server says it is waiting, and the time is asked for at
    // once so that the window has something to show. A replay has nobody to ask.
    if (state == kWaiting && matching && Role() != Viewer::Replay) {
        matching->SetActiveCnacelButton(true);
        OnRequestMatchingTime();
    }
    if (state != kMatched || !RootColosseumObject)
        return;
    // A duel room's waiting window gives way to the matching window. The old one is deleted in the
    // callback, before the new one is initialized.
    if (RoomWindow())
        WindowManager::CreateAndOpen<UIColosseumMatchingWindow>([](UIColosseumMatchingWindow& window) {
            WindowManager::Delete(WindowIndex::ColosseumWaitDuelRoomWindow);
            window.Initialize();
        });
    // This is the window found when the message came, not one opened just above. Once matched, its
    // cancel button goes off.
    if (matching)
        matching->SetActiveCnacelButton(false);
    CommonDialogManager::ForceClose();
}
// Either window may be the one that is open, so both are tried.
void ColosseumManager::RcvMatchingTimer(std::uint32_t seconds) {
    if (const auto window = RoomWindow())
        window->SetMatchingTime(seconds);
    if (const auto window = MatchingWindow())
        window->SetMatchingTime(seconds);
}
// The count is kept as well as raised, so that it can still be read after the event.
void ColosseumManager::RcvBeforeBattleCountDownTimer(std::uint32_t count) {
    IDAndFlag->beforeCount = count;
    OnBeforeBattleCountDownTimer.Raise(count);
}

// ---- Meanwhile

void ColosseumManager::RcvSpawnTimer(std::uint32_t battleCount) {
    OnUpdateColosseumSpawnTimer.Raise();
    OnUpdateColosseumGameTimer.Raise(battleCount);
}
// The inventory is null between battles, and a late message is then dropped. Both teams are
// written before the event, so a listener never sees one new value beside an old one.
void ColosseumManager::RcvUpdateElixir(std::uint32_t team1, std::uint32_t team2) {
    if (!RootInventoryController)
        return;
    RootInventoryController->Team1Elixir = team1;
    RootInventoryController->Team2Elixir = team2;
    OnElixirUpdate.Raise();
}
void ColosseumManager::RcvBreakTower(std::uint32_t team1, std::uint32_t team2) {
    // The server counts by team, the display by side. If team 2 is near and the scores are 1 and
    // 3, PlayerScore becomes 3 and EnemyScore 1.
    const bool isFirst = IsNearSide(1);
    IDAndFlag->PlayerScore = isFirst ? team1 : team2;
    IDAndFlag->EnemyScore = isFirst ? team2 : team1;
    OnBreakTower.Raise();
}
void ColosseumManager::RcvBattleResult(const colosseum_result_struct& result) {
    if (!RootColosseumObject)
        return;
    // The first result stays when another one arrives, but the event is raised each time.
    if (!IDAndFlag->MatchResult)
        IDAndFlag->MatchResult = result;
    if (Role() == Viewer::Player)
        Models::ColosseumModel::NoteMatch(0);
    OnBattleResult.Raise();
}
// The player is led back to the field, and the battle ends with that, or the way to it.
void ColosseumManager::RcvForceExit() {
    // Listeners clear away the battle first; then decks may be changed again and the record is
    // emptied.
    OnRequestFinish.Raise();
    RestartReqest();
    NetworkManager::GetInstance()->GetReplay().ClearRecord();
}

// ---- What it is asked

void ColosseumManager::OnRequestInitializeColosseum() {
    SendToBattle([&](SenderClient& sender) {
        sender.C2B_colosseum_initialize(Models::UserInfoModel::Get().AccountId, IDAndFlag->ColosseumInstanceID);
    });
}
void ColosseumManager::OnRequestMatchingTime() {
    SendToBattle([](SenderClient& sender) { sender.C2B_request_colosseum_matching_time(0); });
}
void ColosseumManager::OnRequestMatchingCancel() {
    // Forced sharing is dropped whether or not the request can be sent. The return to the menu and
    // the emptied record depend on its having gone out.
    IsForceShareAfterDuel = false;
    if (SendToBattle([](SenderClient& sender) { sender.C2B_request_colosseum_matching_cancel(0); })) {
        NeedsToReturnMenu = true;
        NetworkManager::GetInstance()->GetReplay().ClearRecord();
    }
}
void ColosseumManager::OnRequestReturn() {
    SendToBattle([](SenderClient& sender) { sender.C2B_request_return_area_server(0); });
}
void ColosseumManager::SendLoadEnd() {
    SendToBattle([](SenderClient& sender) { sender.C2B_request_colosseum_load_end(0); });
}
// A stamp travels as a chat message holding its number as text, so 3 is sent as "3".
void ColosseumManager::SendStamp(std::size_t number) {
    SendToBattle([=](SenderClient& sender) { sender.C2B_send_chat_message(std::to_string(number)); });
}
void ColosseumManager::SendUseCard(std::uint32_t handNum, std::uint32_t cardSlotNumber, Vector3 position) {
    SendToBattle([&](SenderClient& sender) {
        sender.C2B_request_colosseum_set_characters({handNum, cardSlotNumber, NetworkManager::c3sVector(position)});
    });
}
void ColosseumManager::OnRequestStopTime(bool isStop) {
    SendToBattle([=](SenderClient& sender) { sender.C2B_request_colosseum_time_stop(isStop); });
}
void ColosseumManager::OnRequestRetire() {
    SendToBattle([](SenderClient& sender) { sender.C2B_request_colosseum_surrender(0); });
}

}  // namespace Norwend::Zoz
