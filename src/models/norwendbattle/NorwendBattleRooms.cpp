/*
 * Sends the player's requests for lists, for a room and for joining or watching, and handles the
 * server's answers to them. A request often leaves a note in the model, such as a callback, the
 * type searched for or isStartingStory_, which the handler of the answer reads. These notes are
 * single fields, so a later request of the same kind replaces the earlier one's. Lists are kept by
 * game type in two caches, one for rooms and one for battles. Joining ends in OnRoomJoined, which
 * opens the room or, for a story battle, asks to start it at once.
 */
#include <algorithm>

#include "core/LogReport.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/ResultTexts.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendbattle_communication_mode.h"
#include "protocol/enum_norwendbattle_room_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "protocol/norwendbattle_room_search_condition_struct.h"
#include "protocol/norwendbattle_room_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/WindowManager.h"

// The way into a battle between Norwends: lists of rooms and battles, a room of one's own, joining and watching.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::NorwendBattleTableHelper;
using Zoz::StringTableHelper;
using Zoz::TextOf;

// ---- Lists

void NorwendBattleModel::UpdateRoomSearchFilter(GameDifficulty difficulty) {
    auto& filter = Get().RoomSearchDifficultyFilter;
    // A toggle: std::erase returns how many entries it removed, so 0 means that the difficulty
    // wasn't chosen yet and is added now. This also keeps duplicates out.
    if (!std::erase(filter, difficulty))
        filter.push_back(difficulty);
}
bool NorwendBattleModel::IsRoomSearchFilterValid(GameDifficulty difficulty) {
    const auto& filter = Get().RoomSearchDifficultyFilter;
    return Contains(filter, difficulty);
}

void NorwendBattleModel::RequestRoomListByType(GameType type, bool manualRefresh, const OnSearched& onReceive) {
    RequestList(type, manualRefresh, onReceive, RoomSerachCacheDict);
}
void NorwendBattleModel::RequestBattleList(GameType type, bool manualRefresh, const OnSearched& onReceive) {
    RequestList(type, manualRefresh, onReceive, BattleSerachCacheDict);
}
// Answers from the cache or asks the server. With a cached list onReceive runs before this method
// returns, otherwise only when the answer arrives, so callers must cope with both.
void NorwendBattleModel::RequestList(GameType type, bool manualRefresh, const OnSearched& onReceive,
                                     SearchCaches& caches) {
    // The first look at a type creates an empty cache, which isn't fresh and so leads to a
    // request.
    const auto& cache = caches[type];
    // The waiting time is one field for rooms and battles together. It holds back only a manual
    // refresh of a list that is still fresh: a stale list is requested whatever the time says.
    const bool mayRefresh = !RefreshRoomListTimeLeft || GameTime::Now() > RefreshRoomListTimeLeft;
    // The address tells which of the two caches was passed in, and with it which request to send.
    if (!cache.IsFresh() || (manualRefresh && mayRefresh))
        SendRequestRoomList(static_cast<std::uint32_t>(type), 0, onReceive, &caches == &RoomSerachCacheDict);
    else
        onReceive(SearchInfos(cache.RoomInfoCacheList));
}

void NorwendBattleModel::SendRequestRoomList(std::uint32_t type, std::uint32_t mode, const OnSearched& onReceive,
                                             bool isSearchRoom) {
    const norwendbattle_room_search_condition_struct condition{request_count, type, mode, 0};
    const bool isSent = Ask([&](SenderClient& sender) {
        isSearchRoom ? sender.C2A_request_norwendbattle_room_search(condition)
                     : sender.C2A_request_norwendbattle_battle_search(condition);
    });
    // Nothing is noted for a request that didn't go out, so onReceive isn't kept and won't be
    // called for it.
    if (!isSent)
        return;
    onReceivedRoomList = onReceive;
    // The answer doesn't say which type was asked for, and an empty one has no entry to read it
    // from. OnSearchAnswer needs this to know whose cache to empty.
    searchedType_ = static_cast<GameType>(type);
    ClearNextRoomRefreshTime();
}
void NorwendBattleModel::SetupNextRoomRefreshTime() {
    RefreshRoomListTimeLeft = GameTime::Now().AddSeconds(roomRefreshTimeSec);
}

void NorwendBattleModel::OnRooms(const std::vector<norwendbattle_room_search_room>& rooms) {
    // Building the vector from the range constructs an entry from each room, which includes the
    // lookup of its game data.
    OnSearchAnswer(SearchInfos(rooms.begin(), rooms.end()), RoomSerachCacheDict);
}
void NorwendBattleModel::OnBattles(const std::vector<norwendbattle_battle_search_battle>& battles) {
    OnSearchAnswer(SearchInfos(battles.begin(), battles.end()), BattleSerachCacheDict);
}
// Sorts the answer into the caches by game type, then hands the whole list to whoever asked.
// Entries whose game isn't in the tables are filed under type 0.
void NorwendBattleModel::OnSearchAnswer(const SearchInfos& infos, SearchCaches& caches) {
    Answered();
    // Starting with the searched type makes sure that its cache is replaced even by an empty
    // answer. If type 2 was searched and nothing came back, caches[2] becomes an empty list that
    // counts as fresh, where the old rooms would otherwise stay.
    std::map<GameType, SearchInfos> byType{{searchedType_, {}}};  // there may be none left
    for (const auto& info : infos)
        byType[info.GameType].push_back(info);
    // The lists in byType are copies, so moving them away leaves infos whole for the callback
    // below.
    for (auto& [type, list] : byType)
        caches[type].UpdateCache(std::move(list));
    SetupNextRoomRefreshTime();
    CallOnce(onReceivedRoomList, infos);
}

// ---- The player's own room

void NorwendBattleModel::RequestRoomKey(const Callback<>& onRecvKey, std::uint32_t gameCode) {
    if (Ask([=](SenderClient& sender) { sender.C2A_request_norwendbattle_create_roomkey(gameCode); }))
        onRecvRoomKey = onRecvKey;
}
void NorwendBattleModel::OnRoomKey(std::uint32_t /*gameCode*/, const std::string& key) {
    // The key is stored before the callback runs, because the callback gets no argument and can
    // only read it from the model.
    reserveRoomKey = key;
    Answered();
    CallOnce(onRecvRoomKey);
}

void NorwendBattleModel::RequestCreateRoom(norwendbattle_room_create_struct& room) {
    // This empties the comment in the caller's own struct, as the room is taken by reference.
    room.comment.clear();
    Ask([&](SenderClient& sender) { sender.C2A_request_norwendbattle_room_create(room); });
}
void NorwendBattleModel::RequestCreateRoom(std::uint32_t gameCode) {
    const auto game = NorwendBattleTableHelper::GetNorwendBattleGameData(gameCode);
    // Without table data there is no player limit or name to send, so an unknown game ends here
    // without a request or a message.
    if (!game)
        return;
    norwendbattle_room_create_struct room{game->maxPlayer, gameCode, game->GameName(), "", {1, 0, 1, 0}};
    RequestCreateRoom(room);
}
void NorwendBattleModel::CreateTutorialRoom() {
    static constexpr std::uint32_t kTutorialGame = 50'300'000;
    // Skips the table lookup of the overload above and sends a player limit of 0 and no name.
    norwendbattle_room_create_struct room{0, kTutorialGame, "", "", {0, 0, 0, 0}};
    RequestCreateRoom(room);
}
// A room that could be made is joined at once, without an answer.
void NorwendBattleModel::OnRoomRefused(std::uint32_t result) {
    Answered();
    CommonDialogManager::Open_Ok(TextOfResult(
        result, {{enum_result_state::error_norwendbattle_no_schedule, "DIC_KVB_MENU_ITEM_ROOM_CREATE_ERROR_OUT_DATE"}},
        "DIC_KVB_MENU_ITEM_ROOM_CREATE_ERROR"));
}

void NorwendBattleModel::RquestStartQuickMatch(std::uint32_t gameCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_norwendbattle_quickjoin(gameCode); });
}
void NorwendBattleModel::OnQuickMatchRefused(std::uint32_t result) {
    CommonDialogManager::Open_Ok(TextOfResult(result, {}, "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_COMMON"));
}

// ---- Joining and watching

bool NorwendBattleModel::IsGameJoinableWithStamina(std::uint32_t gameCode) {
    // A code of 0 names no game, so there is nothing to check and joining is allowed. A code that
    // isn't in the tables is refused. Only qualifying games of a tournament depend on stamina, and
    // having exactly the cost is enough: 10 of 10 passes, 9 doesn't.
    if (!gameCode)
        return true;
    const auto game = NorwendBattleTableHelper::GetNorwendBattleGameData(gameCode);
    return game && (game->gameMode != GameMode::TournamentQualifying || Get().CurrentStamina >= game->energyCost);
}
static bool CheckStamina(std::uint32_t gameCode) {
    const bool isEnough = NorwendBattleModel::IsGameJoinableWithStamina(gameCode);
    if (!isEnough)
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_KVB_TORNAMENT_NOT_ENOUGH_STAMINA"));
    return isEnough;
}

template <class F>
void NorwendBattleModel::RequestConnection(NorwendBattleConnectionRequestType type, F send) {
    // The type is changed only when the request went out; after a failed one the field still
    // describes the connection asked for before.
    if (Ask(send))
        CurrentConnectionRequestType = type;
}
void NorwendBattleModel::RequestJoinRoom(const std::string& roomKey, std::uint32_t gameCode) {
    if (CheckStamina(gameCode))
        RequestConnection(NorwendBattleConnectionRequestType::RoomJoin,
                          [&](SenderClient& sender) { sender.C2A_request_norwendbattle_room_join(roomKey); });
}
void NorwendBattleModel::RequestVisitBattle(const std::string& battleKey) {
    RequestConnection(NorwendBattleConnectionRequestType::BattleVisit,
                      [&](SenderClient& sender) { sender.C2A_request_norwendbattle_battle_visit(battleKey); });
}
void NorwendBattleModel::RequestJoinBattle(const std::string& battleKey, std::uint32_t gameCode) {
    if (CheckStamina(gameCode))
        RequestConnection(NorwendBattleConnectionRequestType::BattleJoin,
                          [&](SenderClient& sender) { sender.C2A_request_norwendbattle_battle_join(battleKey); });
}

// Rooms and battles that can be joined lead to another server instead.
void NorwendBattleModel::OnReturnRefused() {
    Answered();
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_KVB_BATTLE_RETURN_ERROR_END"));
    RefreshTopMenu();
}
void NorwendBattleModel::OnJoinRefused(std::uint32_t result) {
    Answered();
    const std::string text = TextOfResult(
        result,
        {{enum_result_state::error_norwendbattle_maxmember, "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_MAX_MEMBER"},
         {enum_result_state::error_norwendbattle_nonroomid, "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_EMPTY"},
         {enum_result_state::error_norwendbattle_reject_joinroom, "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_REJECTED"}},
        "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_COMMON");
    // At the waiting window the dialog opened below may be closed before it was read, so the text
    // is also kept for OnArrive. Anywhere else the field is emptied, which drops a refusal left
    // from earlier.
    const bool isAtDoor = WindowManager::IsActiveWindow(WindowIndex::NorwendBattleWaitingPermissionWindow);
    unreadRefusal_ = isAtDoor ? text : "";
    // Closing the dialog runs the callback that forgets the text, so that OnArrive doesn't show
    // the same refusal twice.
    CommonDialogManager::Open_Ok(text, {this, [this] { unreadRefusal_.clear(); }});
}
// Whoever is refused at the door is led back at once, and the way there closes all dialogs.
void NorwendBattleModel::OnArrive() {
    // The exchange empties the field while handing over the text, so a second arrival shows
    // nothing.
    if (!unreadRefusal_.empty())
        CommonDialogManager::Open_Ok(std::exchange(unreadRefusal_, {}));
}
void NorwendBattleModel::OnBattleJoinAnswer(std::uint32_t result) {
    if (result != enum_result_state::success)
        OnJoinRefused(result);
}

void NorwendBattleModel::RequestReturnToBattle(bool yes) {
    Send([=](SenderClient& sender) { sender.C2A_request_norwendbattle_returnbattle(yes); });
}

// Picks the text by the result and, where it matters, by the kind of connection that was tried. A
// result without a case of its own keeps the generic text.
std::string NorwendBattleModel::GetBattleJoinErrorText(std::uint32_t result, NorwendBattleConnectionRequestType type) {
    using Type = NorwendBattleConnectionRequestType;
    const char* key = "DIC_KVB_CONNECTION_GENERIC_ERROR";
    if (result == enum_result_state::error_norwendbattle_nonroomid)
        key = type == Type::BattleReturn ? "DIC_KVB_BATTLE_RETURN_ERROR_END"
                                         : "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_EMPTY";
    else if (result == enum_result_state::error_norwendbattle_maxmember)  // the texts of room and battle are swapped
        key = type == Type::RoomJoin      ? "DIC_KVB_BATTLE_JOIN_ERROR_MAX_MEMBER"
              : type == Type::BattleVisit ? "DIC_KVB_BATTLE_VISIT_ERROR_MAX_MEMBER"
                                          : "DIC_KVB_ROOM_JOIN_ERROR_MAX_MEMBER";
    else if (result == enum_result_state::error_norwendbattle_playing)
        key = "DIC_KVB_ROOM_JOIN_ERROR_ALREADY_PLAYING";
    else if (result == enum_result_state::error_norwendbattle_nonbattle)
        key = "DIC_KVB_JOIN_JOIN_BATTLE_NONE_BATTLE";
    return TextOf(key);
}

// ---- In the room

void NorwendBattleModel::OnPermissionNeeded() {
    WindowManager::Close(WindowIndex::NorwendBattleTopMenu);
    // OnJoinRefused checks for this very window to decide whether a refusal has to be shown again
    // later.
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleWaitingPermissionWindow);
    Answered();
}

void NorwendBattleModel::TakeOwnPlace(const RoomRecord& room) {
    const std::uint32_t world = AccountModel::Get().SelectedWorldId(), account = UserInfoModel::Get().AccountId;
    // World and account must both match, so a member from another world with the same account
    // number isn't taken for the player.
    const auto self = std::find_if(room.members.begin(), room.members.end(), [=](const auto& member) {
        return member.worldid == world && member.accountid == account;
    });
    // Whoever isn't among the members keeps the preset already in the model.
    if (self == room.members.end())
        return;
    SetNorwendbattlePreset(self->preset);
    currentPresetNo = self->use_presetno;
}

void NorwendBattleModel::OnRoomJoined(const RoomRecord& room) {
    LogReport::Info(FormatText("T2C_norwendbattle_room_join id {0} ownerid {1} member count {2} max member {3}",
                               room.roomid, room.ownerid, room.members.size(), room.maxmember));
    Answered();
    TakeOwnPlace(room);
    // Cleared for each room joined, so that a flag left from an earlier story battle can't make
    // OnStarted or OnStartRefused react to this room.
    isStartingStory_ = false;
    const auto game = NorwendBattleTableHelper::GetNorwendBattleGameData(room.gamecode);
    if (game && game->gameMode == GameMode::StoryBattle) {
        // A story battle skips the room window and asks for the start right away. The flag takes
        // the result of Ask, so it is set only if there is an answer to wait for.
        isStartingStory_ = Ask([](SenderClient& sender) { sender.C2T_request_norwendbattle_room_start(0); });
        return;
    }
    OpenRoom(room);
}

bool NorwendBattleModel::LeaveRoom() {
    return Send([](SenderClient& sender) { sender.C2T_norwendbattle_room_leave(UserInfoModel::Get().AccountId); });
}
void NorwendBattleModel::RequestKickPlayer(std::uint32_t accountId) {
    Send([=](SenderClient& sender) { sender.C2T_request_norwendbattle_room_kick_member(accountId); });
}
void NorwendBattleModel::RequestJoinPermit(std::uint32_t accountId, bool isApprove) {
    Send([=](SenderClient& sender) { sender.C2T_response_norwendbattle_room_join_permit(accountId, isApprove); });
}
bool NorwendBattleModel::SendJoinTeam(std::uint32_t team) {
    return Send([=](SenderClient& sender) { sender.C2T_request_norwendbattle_room_selectteam(team); });
}
void NorwendBattleModel::RequestRoomReady(bool ready) {
    using Status = enum_norwendbattle_room_member_status;
    Send([=](SenderClient& sender) {
        sender.C2T_request_norwendbattle_room_ready(ready ? Status::readyok : Status::active);
    });
}
bool NorwendBattleModel::RequestStartMatchingOrStartGame() {
    // The same message as for a story battle, but isStartingStory_ stays unset, so OnStarted and
    // OnStartRefused pass over the answer.
    return Send([](SenderClient& sender) { sender.C2T_request_norwendbattle_room_start(0); });
}
bool NorwendBattleModel::SendRequestMsg(const std::string& text) {
    return Send([&](SenderClient& sender) {
        sender.C2T_norwendbattle_chat(enum_norwendbattle_communication_mode::team, text);
    });
}
AnswerOf<std::uint32_t, const NorwendBattleModel::RoomOptions&> NorwendBattleModel::RequestSetOption(
    const RoomOptions& options) {
    // Here and in the three requests below, AskFor is given the dispatcher's event that brings the
    // answer along with the message to send. Both must belong together, and the types in the
    // return value must fit that event.
    return AskFor(&DispatcherClient::T2C_norwendbattle_response_set_option,
                  [&](SenderClient& sender) { sender.C2T_norwendbattle_request_set_option(options); });
}
AnswerOf<std::uint32_t, std::uint64_t> NorwendBattleModel::RequestWorldCall() {
    return AskFor(&DispatcherClient::T2C_response_norwendbattle_room_worldcall,
                  [](SenderClient& sender) { sender.C2T_request_norwendbattle_room_worldcall(0); });
}
Answer NorwendBattleModel::RequestWorldCallCancel() {
    return AskFor(&DispatcherClient::T2C_response_norwendbattle_room_worldcall_cancel,
                  [](SenderClient& sender) { sender.C2T_request_norwendbattle_room_worldcall_cancel(0); });
}
Answer NorwendBattleModel::InviteGuild() {
    return AskFor(&DispatcherClient::T2C_response_norwendbattle_guild_invite,
                  [](SenderClient& sender) { sender.C2T_request_norwendbattle_guild_invite(1); });
}

// Only a battle of the story is started here: rooms have their window for that.
void NorwendBattleModel::OnStarted() {
    // Tests and clears the flag in one step, so a further start message does nothing.
    if (std::exchange(isStartingStory_, false))
        Answered();
}
void NorwendBattleModel::OnStartRefused(std::uint32_t result) {
    // A refused start of an ordinary room ends here without a dialog from this handler.
    if (!std::exchange(isStartingStory_, false))
        return;
    Answered();
    // Maintenance has its own dialog for server results; the other results get a text about the
    // start.
    if (result == enum_result_state::error_maintenance)
        Zoz::CommonDialogTemplate::OpenSvResultErrorDialog(result);
    else
        CommonDialogManager::Open_Ok(TextOfResult(
            result, {{enum_result_state::error_norwendbattle_no_schedule, "DIC_KVB_ROOM_BATTLE_START_ERROR_SCHEDULE"}},
            "DIC_KVB_ROOM_BATTLE_START_ERROR"));
}

}  // namespace Norwend::Models
