/*
 * Tracks the boss dungeon that the player is in, its room and its members, from server messages
 * that the constructor ties to handlers. A join or create request that goes out makes the model
 * forget the old room; a refusal shows an error and ends the wait, while a success leaves it to
 * OnInitializeAreaImmediatelyFollowing to find the dungeon by its area and, for a Normal one, ask
 * for members and room. The answers are stored in public fields and passed on as events.
 * CurrentInstanceDungeonData decides whether the player counts as inside, and formation and leader
 * lookups depend on it.
 */
#include "InstanceDungeonModel.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/ResultTexts.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_instancedungeon_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/instancedungeon_create_struct.h"
#include "protocol/instancedungeon_information_struct.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using MemberStatus = enum_instancedungeon_member_status;

// The key given to SavedFormations is the one under which GetFormationData finds a dungeon's team.
// Account data and information arrive both as answers and as updates that nobody asked for, and
// both kinds share a handler, so OnAccounts and OnInformation must not assume that a request came
// before.
InstanceDungeonModel::InstanceDungeonModel() : SavedFormations(INSTANCE_DUNGEON_PLAYER_PREFS_KEY) {
    On(&DispatcherClient::A2C_response_instancedungeon_create, &InstanceDungeonModel::OnCreated);
    On(&DispatcherClient::A2C_response_instancelightdungeon_create, &InstanceDungeonModel::OnLightCreated);
    On(&DispatcherClient::A2C_response_instancedungeon_join, &InstanceDungeonModel::OnJoined);
    On(&DispatcherClient::A2C_response_instancelightdungeon_join, &InstanceDungeonModel::OnLightJoined);
    On(&DispatcherClient::A2C_response_instancedungeon_list, &InstanceDungeonModel::OnRooms);
    On(&DispatcherClient::A2C_response_instancedungeon_search_keyword, &InstanceDungeonModel::OnRoomsFound);
    On(&DispatcherClient::A2C_response_instancedungeon_account_data, &InstanceDungeonModel::OnAccounts);
    On(&DispatcherClient::A2C_update_instancedungeon_account_data, &InstanceDungeonModel::OnAccounts);
    On(&DispatcherClient::A2C_response_instancedungeon_formation_change, &InstanceDungeonModel::OnFormationChanged);
    On(&DispatcherClient::A2C_response_instancedungeon_room_detail, &InstanceDungeonModel::OnDetail);
    On(&DispatcherClient::A2C_response_instancedungeon_information, &InstanceDungeonModel::OnInformation);
    On(&DispatcherClient::A2C_update_instancedungeon_information, &InstanceDungeonModel::OnInformation);
    On(&DispatcherClient::A2C_response_instancedungeon_exit, &InstanceDungeonModel::OnLeft);
    On(&DispatcherClient::A2C_instancedungeon_event, &InstanceDungeonModel::OnEvent);
    On(&DispatcherClient::A2C_response_instancedungeon_getitemhistory, &InstanceDungeonModel::OnItemHistory);
    On(&DispatcherClient::A2C_update_instancedungeon_lasttime, &InstanceDungeonModel::OnLastTime);
    On(&DispatcherClient::A2C_response_instancedungeon_keyword_change, &InstanceDungeonModel::OnKeywordChanged);
}

// Room, members and items stay as they are here; ForgetRoom clears those when the next room is
// asked for.
void InstanceDungeonModel::Reset() {
    currentLeaderInfo_ = nullptr;
    CurrentLimitTime = 0;
}
// With the dungeon data null, IsNow is false for both types, so the leader and formation lookups
// give nothing until an area is initialized again.
void InstanceDungeonModel::OnRemoveReceiver() {
    IModel::OnRemoveReceiver();
    CurrentInstanceDungeonData = nullptr;
}

// ---- Going in and out

static void ShowError(std::uint32_t result) {
    using Result = enum_result_state;
    // Serves refused entries and refused formation changes alike, which is why reasons such as a
    // wrong password and a bad character serial stand in one table.
    CommonDialogManager::Open_Ok(
        TextOfResult(result,
                     {{Result::error_injustice_name, "DIC_INSTANCE_DUNGEON_ERROR_INCLUDE_NGWORD"},
                      {Result::error_instancedungeon_nomaster, "DIC_INSTANCE_DUNGEON_ERROR_0"},
                      {Result::error_instancedungeon_limit_member, "DIC_INSTANCE_DUNGEON_ERROR_1"},
                      {Result::error_instancedungeon_limit_time, "DIC_INSTANCE_DUNGEON_ERROR_2"},
                      {Result::error_instancedungeon_less_ticket, "DIC_INSTANCE_DUNGEON_ERROR_3"},
                      {Result::error_instancedungeon_no_instanceid, "DIC_INSTANCE_DUNGEON_ERROR_4"},
                      {Result::error_instancedungeon_password, "DIC_INSTANCE_DUNGEON_ERROR_5"},
                      {Result::error_instancedungeon_characterserial, "DIC_INSTANCE_DUNGEON_ERROR_6"},
                      {Result::error_instancedungeon_unkown, "DIC_INSTANCE_DUNGEON_ERROR_7"},
                      {Result::error_instancedungeon_no_regulation, "DIC_INSTANCE_DUNGEON_NOT_MEET_REGULATION"}},
                     "DIC_INSTANCE_DUNGEON_ERROR_CODE"));
}

// Who gets in waits on, until the dungeon's area is there.
void InstanceDungeonModel::OnEntered(std::uint32_t result) {
    // Success must not call Answered yet: the wait that the request began goes on while the area
    // loads. A refusal brings no new area, so the wait has to end here, or it would stay open
    // behind the error dialog.
    if (result == 0)
        return;
    ShowError(result);
    Answered();
}
void InstanceDungeonModel::OnCreated(std::uint32_t result) {
    OnEntered(result);
}
void InstanceDungeonModel::OnLightCreated(std::uint32_t result) {
    OnEntered(result);
}
void InstanceDungeonModel::OnJoined(std::uint32_t result) {
    OnEntered(result);
}
void InstanceDungeonModel::OnLightJoined(std::uint32_t result) {
    OnEntered(result);
}

// Runs for any area, dungeon or not. The row is looked up anew each time, so walking from a
// dungeon into a town turns CurrentInstanceDungeonData null and with it all the checks for being
// inside.
void InstanceDungeonModel::OnInitializeAreaImmediatelyFollowing(std::uint32_t areaCode) {
    currentLeaderInfo_ = nullptr;  // each dungeon has its own
    CurrentInstanceDungeonData =
        Zoz::FirstRow(Zoz::InstanceDungeonTableHelper::InstanceDungeonTable(), &Data::areaCode, areaCode);
    // The limit belongs to the dungeon left behind. Inside one it is kept, since OnLastTime may
    // already have set it.
    if (!CurrentInstanceDungeonData)
        CurrentLimitTime = 0;  // he has travelled on
    // A Light dungeon has its data set by now but stops here, as IsNowInstanceDungeon is true for
    // the Normal type alone.
    if (!IsNowInstanceDungeon())
        return;
    // Ends the wait that OnEntered left open after a successful join or create.
    Answered();
    RequestInstanceDungeonAccountData();
    RequestInstanceDungeonInformation();
    // After a fresh join the id is 0, because ForgetRoom cleared it; then OnInformation asks for
    // the detail as soon as it learns the id. A known id means the same room again, and the detail
    // can be asked for at once.
    if (CurrentRoomId)
        RequestInstanceDungeonDetail(CurrentRoomId);
}

// Ends the wait begun by RequestInstanceDungeonExit. The dungeon data stays until the next area is
// initialized, so the player still counts as inside between the two.
void InstanceDungeonModel::OnLeft() {
    CurrentLimitTime = 0;
    Answered();
}
// Whose time is up is led out: he sees what he has found, too.
void InstanceDungeonModel::OnEvent(std::uint32_t type) {
    constexpr std::uint32_t kTimeIsUp = 1;
    if (type == kTimeIsUp)
        RequestInstanceDungeonGetItemHistory();
}
// The message replaces the list and is not added to it, so asking twice, once when time is up and
// once on leaving, doesn't double the counts. Within a message, entries of the same code add up:
// code 7 with 2 and again with 3 gives 5.
void InstanceDungeonModel::OnItemHistory(const std::vector<stack_item_struct>& items) {
    GetItemList.Clear();
    for (const auto& item : items)
        GetItemList[item.itemcode] += item.count;
}

// ---- The room

void InstanceDungeonModel::OnRooms(std::uint32_t code, std::uint32_t, std::uint32_t, const Rooms& rooms) {
    // A player may switch dungeons before the answer is there. If he asks for 10 and then for 12,
    // the late list for 10 is dropped and doesn't show under 12. Searches set the same
    // askedDungeon_.
    if (code == askedDungeon_)
        OnUpdateInstanceDungeonList.Raise(rooms);
}
void InstanceDungeonModel::OnRoomsFound(std::uint32_t code, const std::string&, const Rooms& rooms) {
    // EndSearch clears isSearching_, so an answer that comes after the search was closed can't
    // overwrite the full list.
    if (code == askedDungeon_ && isSearching_)
        OnUpdateInstanceDungeonList.Raise(rooms);
}
// Stored before the event, so a listener that reads CurrentDungeonDetail sees the new detail.
void InstanceDungeonModel::OnDetail(const Detail& detail) {
    CurrentDungeonDetail = detail;
    OnUpdateInstanceDungeonDetail.Raise(detail);
}
void InstanceDungeonModel::OnInformation(const Information& information) {
    // Must come before the id is stored: 0 marks the first information about a room, and that is
    // when its detail is missing. Updates that follow, with a new boss HP for instance, find the
    // id set and send no further request.
    if (!CurrentRoomId)
        RequestInstanceDungeonDetail(information.instancedungeonid);
    CurrentRoomId = information.instancedungeonid;
    CurrentRoomPass = information.password;
    CurrentBossHpRate = information.bosshp;
    OnUpdateInstanceDungeonInformation.Raise(information);
}
void InstanceDungeonModel::OnLastTime(std::uint64_t time) {
    CurrentLimitTime = time;
    OnUpdateInstanceDungeonLastTime.Raise(time);
}
// A refused change keeps the old password. Listeners hear of both outcomes and must look at the
// result before they use the keyword.
void InstanceDungeonModel::OnKeywordChanged(std::uint32_t result, const std::string& keyword) {
    if (result == 0)
        CurrentRoomPass = keyword;
    OnChangedKeyword.Raise(result, keyword);
}

// ---- Its members

void InstanceDungeonModel::OnAccounts(const Accounts& accounts) {
    // An empty message says nothing about anyone: it must neither raise events nor pass for the
    // first one.
    if (accounts.empty())
        return;
    // The test for a nonzero id keeps an entry without an account from matching a player whose own
    // AccountId is still 0.
    const auto self = std::find_if(accounts.begin(), accounts.end(), [](const Account& account) {
        return account.account_id && account.account_id == UserInfoModel::Get().AccountId;
    });
    if (self != accounts.end())
        UpdateSelf(*self);
    // Has to be read before the loop, since UpdateAccount fills the list. Otherwise the second of
    // four members already in the room would be announced as just joining.
    const bool isFirstMessage = AccountDataList.empty();
    for (const Account& account : accounts)
        UpdateAccount(account, isFirstMessage);
    // Raised even if the player wasn't in the message; the HP data is then that of an earlier one.
    OnUpdateInstanceDungeonCharacterHpData.Raise(FormationCharacterHpData);
    OnUpdateInstanceDungeonAccountData.Raise(accounts);
}

// Takes over the whole state of the player's team from his entry. It runs before the members are
// handled, so listeners to their events already find the new HP data and IsSpectateMode.
void InstanceDungeonModel::UpdateSelf(const Account& self) {
    FormationCharacterHpData = HpData(self.characters.begin(), self.characters.end());
    // std::all_of is true for an empty range, so without the first test a player with no
    // characters would be put into spectate mode. With three characters, two dead and one living
    // gives false, three dead gives true.
    IsSpectateMode = !FormationCharacterHpData.empty() &&
                     std::all_of(FormationCharacterHpData.begin(), FormationCharacterHpData.end(),
                                 [](const auto& character) { return character.IsDead(); });
    CurrentRespawnTime = self.respawntime;
    OnUpdateInstanceDungeonRespawnTime.Raise(CurrentRespawnTime);
}

// Compares the member's new status with the stored one to find out what happened. Accounts that a
// message leaves out keep their entry, so a message may carry just the members that changed.
void InstanceDungeonModel::UpdateAccount(const Account& account, bool isFirstMessage) {
    const bool isSelf = account.account_id == UserInfoModel::Get().AccountId;
    const auto* known = AccountDataList.Find(account.account_id);
    // The status is copied, as the entry is overwritten at the end. For an unknown member it is
    // empty and equals neither living nor dead, so someone who is dead when first seen raises no
    // death. Example: stored living, new dead raises OnPlayerDead once; the same message again
    // compares dead with dead and raises nothing.
    const std::optional<std::uint32_t> before = known ? std::optional(known->status) : std::nullopt;
    // Who hears it can still look up how the member was.
    if (before == MemberStatus::dead && account.status == MemberStatus::living)
        OnPlayerRespawn.Raise(account);
    // The player's own death is left out here, whereas his respawn above is announced like anyone
    // else's. Listeners can't learn of his death from this event.
    if (!isSelf && before == MemberStatus::living && account.status == MemberStatus::dead)
        OnPlayerDead.Raise(account);
    // Those in the first message were there before the player or came with him, so they aren't
    // announced as joining.
    if (!isSelf && !before && !isFirstMessage)
        OnPlayerJoin.Raise(account);
    AccountDataList[account.account_id] = account;
}

// ---- Formations

std::optional<BattleFormation> InstanceDungeonModel::GetCurrentBattleFormation() {
    // Works in both dungeon types, as it asks for the data alone. Empty means that the player is
    // outside or has saved no team for this dungeon.
    const auto saved = CurrentInstanceDungeonData ? GetFormationData(CurrentInstanceDungeonData->dungeonId)
                                                  : std::optional<SavedFormation>();
    return saved ? std::optional(PlayerPrefsFormationToBattleFormation(*saved)) : std::nullopt;
}

// Null if the player doesn't own the character, for example when a saved team names one that is
// gone.
static Shared<CharacterInventoryInfo> FindCharacter(std::uint32_t serial) {
    const auto* owned = ItemInventoryModel::Get().CharacterInventoryInfoDic.Find(serial);
    return owned ? *owned : nullptr;
}
// Overrides the saved leader until the area or the formation changes. A serial that isn't owned
// stores null, which makes the next GetInstanceDungeonLeaderInfo fall back to the saved one.
void InstanceDungeonModel::SetCurrentLeaderInfo(std::uint32_t serial) {
    if (IsNowInstanceDungeon())
        currentLeaderInfo_ = FindCharacter(serial);
}
Shared<CharacterInventoryInfo> InstanceDungeonModel::GetInstanceDungeonLeaderInfo() {
    if (!IsNowInstanceDungeon())
        return nullptr;
    // Null also stands for "not looked up yet". The saved formation is thus read on the first call
    // and the result kept; if no leader is found, the next call tries again.
    if (!currentLeaderInfo_)
        if (const auto saved = GetFormationData(CurrentInstanceDungeonData->dungeonId); saved && saved->IsValid())
            currentLeaderInfo_ = FindCharacter(saved->LeaderSerial);
    return currentLeaderInfo_;
}

void InstanceDungeonModel::OnFormationChanged(std::uint32_t result, const Team& team) {
    if (result == 0)
        OnUpdateInstanceDungeonFormation.Raise(team);
    else
        ShowError(result);
}

// ---- Requests

void InstanceDungeonModel::ForgetRoom() {
    // An empty list also makes the next OnAccounts count as the first message, so the members of
    // the new room aren't announced one by one.
    AccountDataList.Clear();
    GetItemList.Clear();
    IsSpectateMode = false;
    // Back to 0, so that OnInformation asks for the new room's detail.
    CurrentRoomId = 0;
    CurrentRoomPass.clear();
}

// The old room is forgotten only if AskOnce returns true. Otherwise the player may still be in it,
// and its members and password must stay. The other three join and create requests follow the same
// rule.
void InstanceDungeonModel::RequestJoinInstanceDungeon(std::uint32_t code, std::uint32_t id, const std::string& password,
                                                      bool isAutoJoinParty, const Team& formation) {
    if (AskOnce([&](SenderClient& sender) {
            sender.C2A_request_instancedungeon_join(code, isAutoJoinParty, formation, id, password);
        }))
        ForgetRoom();
}
void InstanceDungeonModel::RequestJoinInstanceLightDungeon(std::uint32_t code, std::uint32_t id,
                                                           const std::string& password) {
    if (AskOnce([&](SenderClient& sender) { sender.C2A_request_instancelightdungeon_join(code, id, password); }))
        ForgetRoom();
}

void InstanceDungeonModel::RequestCreateInstanceDungeon(std::uint32_t code, const std::string& name,
                                                        const std::string& password, bool isAutoJoinParty,
                                                        const Team& formation) {
    if (AskOnce([&](SenderClient& sender) {
            sender.C2A_request_instancedungeon_create({code, name, password}, isAutoJoinParty, formation);
        }))
        ForgetRoom();
}
void InstanceDungeonModel::RequestCreateInstanceLightDungeon(std::uint32_t code, const std::string& name,
                                                             const std::string& password) {
    if (AskOnce([&](SenderClient& sender) { sender.C2A_request_instancelightdungeon_create({code, name, password}); }))
        ForgetRoom();
}

// Rooms with a password are left out if the player's settings say so, but the setting doesn't
// count for light dungeons, which ask for all rooms.
void InstanceDungeonModel::RequestInstanceDungeonList(std::uint32_t code, std::uint32_t count, bool isLightDungeon) {
    enum PasswordMode : std::uint32_t { kAll = 0, kOpenRooms = 2 };
    askedDungeon_ = code;
    const bool isHidden = !isLightDungeon && Zoz::Config::GetGameConfig().InstanceDungeonHidePasswordRooms.value();
    Send([=](SenderClient& sender) {
        sender.C2A_request_instancedungeon_list(code, count, isHidden ? kOpenRooms : kAll);
    });
}
void InstanceDungeonModel::RequestInstanceSearchRoom(const std::string& keyword, std::uint32_t code) {
    // Both fields are set before the request goes out, because OnRoomsFound drops an answer that
    // doesn't fit them.
    askedDungeon_ = code;
    isSearching_ = true;
    Send([&](SenderClient& sender) { sender.C2A_request_instancedungeon_search_keyword(code, keyword); });
}
void InstanceDungeonModel::RequestInstanceDungeonAccountData() {
    Send([](SenderClient& sender) { sender.C2A_request_instancedungeon_account_data(0); });
}
void InstanceDungeonModel::RequestInstanceDungeonDetail(std::uint32_t dungeonId) {
    Send([=](SenderClient& sender) { sender.C2A_request_instancedungeon_room_detail(dungeonId); });
}
void InstanceDungeonModel::RequestInstanceDungeonInformation() {
    Send([](SenderClient& sender) { sender.C2A_request_instancedungeon_information(0); });
}
void InstanceDungeonModel::RequestInstanceDungeonGetItemHistory() {
    Send([](SenderClient& sender) { sender.C2A_request_instancedungeon_getitemhistory(0); });
}
// The item history is asked for first, so the server gets that request while the player is still
// inside. OnItemHistory then fills GetItemList for the time after the exit.
void InstanceDungeonModel::RequestInstanceDungeonExit() {
    RequestInstanceDungeonGetItemHistory();
    Ask([](SenderClient& sender) { sender.C2A_request_instancedungeon_exit(0); });
}
void InstanceDungeonModel::RequestChangeKeyword(const std::string& nextKeyword) {
    Send([&](SenderClient& sender) { sender.C2A_request_instancedungeon_keyword_change(nextKeyword); });
}

void InstanceDungeonModel::RequestInstanceDungeonFormationChange(const BattleFormation& battleFormation) {
    // Cleared even if there is no active team to send. The next GetInstanceDungeonLeaderInfo takes
    // the leader from the saved formation again.
    currentLeaderInfo_ = nullptr;  // it may have another one
    if (const auto team = battleFormation.GetActiveFormation())
        Send([&](SenderClient& sender) {
            sender.C2A_request_instancedungeon_formation_change(team->GetBattleFormationStruct(true));
        });
}

}  // namespace Norwend::Models
