/*
 * Keeps four lists of players, by account, in step with the server. The request methods only send;
 * a list changes when the result of the player's own request or a notice about the other side's
 * action arrives through the dispatcher. Full player data replaces all lists at once, while a
 * single answer moves one player and raises OnUpdateFriendInfo. Before such a move the handlers
 * check the account against the lists, so a late or repeated message has no effect.
 */
#include "FriendModel.h"

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/ResultTexts.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/friend_request_player_information_struct.h"
#include "protocol/search_player_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UINotificationPopupMessage.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Status = FriendInfo::FriendStatus;
using Zoz::StringTableHelper;

// These numbers travel both ways: AnswerRequest sends 0 for yes and 1 for no, and the answer
// handlers compare the server's response with them. Changing their order would swap the meaning.
enum Response : std::uint32_t { kAccepted, kRefused };

FriendModel::FriendModel() {
    // Three messages carry the player's full data and lead to UpdateFriends. The others concern
    // one player: a "result" answers this player's own request, a "notify" tells what the other
    // side did.
    On(&DispatcherClient::A2C_area_initialize, &FriendModel::OnAreaInitialize);
    On(&DispatcherClient::A2C_block_change, &FriendModel::OnBlockChange);
    On(&DispatcherClient::A2C_area_updata_player, &FriendModel::UpdateFriends);
    On(&DispatcherClient::A2C_request_friend_result, &FriendModel::OnRequested);
    On(&DispatcherClient::A2C_notify_request_friend, &FriendModel::OnRequestReceived);
    On(&DispatcherClient::A2C_cancel_request_friend_result, &FriendModel::OnCancelled);
    On(&DispatcherClient::A2C_notify_cancel_request_friend, &FriendModel::OnCancelReceived);
    On(&DispatcherClient::A2C_response_request_friend_result, &FriendModel::OnAnswered);
    On(&DispatcherClient::A2C_notify_response_request_friend, &FriendModel::OnAnswerReceived);
    On(&DispatcherClient::A2C_remove_friend_result, &FriendModel::OnRemoved);
    On(&DispatcherClient::A2C_notify_remove_friend, &FriendModel::OnRemoveReceived);
    On(&DispatcherClient::A2C_add_blacklist_result, &FriendModel::OnBlocked);
    On(&DispatcherClient::A2C_remove_blacklist_result, &FriendModel::OnUnblocked);
    On(&DispatcherClient::A2C_response_field_player_information, &FriendModel::OnPlayerInformation);
}

// Looks only among confirmed friends; a player with an open request or a blocked one gives null.
// The result shares the entry, so changes to it show in the list too.
Shared<FriendInfo> FriendModel::GetFriend(std::uint32_t accountId) const {
    const auto* found = FriendInfoDict.Find(accountId);
    return found ? *found : nullptr;
}
std::vector<std::uint32_t> FriendModel::GetFriendIdList() const {
    std::vector<std::uint32_t> ids;
    for (const auto& [id, info] : FriendInfoDict)
        ids.push_back(id);
    return ids;
}

static void ShowText(const char* key) {
    CommonDialogManager::Open_Ok(StringTableHelper::Get(key));
}

// ---- What the player asks for

void FriendModel::RequestFriend(std::uint32_t accountId, const std::string& comment) {
    AskOnce([&](SenderClient& sender) { sender.C2A_request_friend(accountId, comment); });
}
void FriendModel::CancelRequest(std::uint32_t accountId) {
    AskOnce([&](SenderClient& sender) { sender.C2A_cancel_request_friend(accountId); });
}
void FriendModel::AnswerRequest(std::uint32_t accountId, bool accepts) {
    AskOnce(
        [&](SenderClient& sender) { sender.C2A_response_request_friend(accountId, accepts ? kAccepted : kRefused); });
}
void FriendModel::RemoveFriend(std::uint32_t accountId) {
    AskOnce([&](SenderClient& sender) { sender.C2A_remove_friend(accountId); });
}
void FriendModel::SetBlocked(std::uint32_t accountId, bool isBlocked) {
    // Both directions share one method but have separate answers, which arrive in OnBlocked and
    // OnUnblocked.
    AskOnce([&](SenderClient& sender) {
        if (isBlocked)
            sender.C2A_add_blacklist(accountId);
        else
            sender.C2A_remove_blacklist(accountId);
    });
}

AnswerOf<std::uint32_t, const std::vector<FriendModel::Player>&> FriendModel::AskRecommended() {
    return SendFor(&DispatcherClient::A2C_request_recommand_players,
                   [](SenderClient& sender) { sender.C2A_request_recommand_players(0); });
}
AnswerOf<std::uint32_t, const std::vector<search_player_struct>&> FriendModel::Search(const std::string& text,
                                                                                      bool isName) {
    return AskFor(&DispatcherClient::A2C_request_search_player, [&](SenderClient& sender) {
        isName ? sender.C2A_request_search_player_account_name(text)
               : sender.C2A_request_search_player_display_id(text);
    });
}

// ---- All lists at once

void FriendModel::Clear() {
    FriendInfoDict.Clear();
    FriendInfoRequestSendingDict.Clear();
    FriendInfoRequestReceivingDict.Clear();
    FriendInfoBlacklistDict.Clear();
}

void FriendModel::UpdateFriends(const SelfPlayer& self) {
    // The data is complete, so the old lists go first; otherwise players who are no longer in it
    // would stay. No OnUpdateFriendInfo is raised for the rebuilt entries.
    Clear();
    for (const auto& player : self.friendinfo.friends) {
        // One array mixes friends, sent requests and blocked players, and the status picks the
        // list. Any other status gives null and the player is skipped; received requests come from
        // an array of their own below.
        Friends* list = player.status == enum_friend_status::blacklist ? &FriendInfoBlacklistDict
                        : player.status == enum_friend_status::done    ? &FriendInfoDict
                        : player.status == enum_friend_status::request ? &FriendInfoRequestSendingDict
                                                                       : nullptr;
        if (list)
            (*list)[player.account_id] = Shared<FriendInfo>::Make(player);
    }
    for (const auto& player : self.friendinfo.requests)
        FriendInfoRequestReceivingDict[player.account_id] = Shared<FriendInfo>::Make(player, Status::Requesteds);
}
void FriendModel::OnAreaInitialize(const field_menu_struct&, const area_data_struct&, const SelfPlayer& self) {
    UpdateFriends(self);
}
void FriendModel::OnBlockChange(const block_data_struct&, const SelfPlayer& self) {
    UpdateFriends(self);
}

// ---- One player goes from list to list

void FriendModel::Add(Friends& list, const Requester& player, Status status) {
    // Replaces an entry that the account already has in this list, but takes nothing out of the
    // others: whoever moves a player erases the old place first. The event comes after the change,
    // so listeners find the new state.
    const auto info = Shared<FriendInfo>::Make(player, status);
    list[player.account_id] = info;
    OnUpdateFriendInfo.Raise(info);
}
void FriendModel::Remove(Friends& list, const Requester& player) {
    list.Erase(player.account_id);
    // Listeners get a fresh entry with status None, not the object that was in the list. It tells
    // them whose relation ended.
    OnUpdateFriendInfo.Raise(Shared<FriendInfo>::Make(player, Status::None));
}

// The server counts friends and open requests against one limit, and refuses in one way when the other player's list is
// the full one.
bool FriendModel::IsFriendListFull() const {
    // Received requests don't count. With a limit of 50, for example, 47 friends and 3 sent
    // requests make 50 >= 50, which is full, however many requests wait for an answer.
    const auto used = static_cast<std::int64_t>(FriendInfoDict.size() + FriendInfoRequestSendingDict.size());
    return used >= Zoz::GameSettingsHelper::FriendLimit();
}

void FriendModel::OnRequested(std::uint32_t result, const Requester& target) {
    // Each handler of a result calls this before any return, so a refused request is marked as
    // answered too. The handlers of notices don't, as they answer nothing that was asked here.
    Answered();
    const std::uint32_t id = target.account_id;
    // One error code covers both full lists, so the text is chosen from the own count: if the own
    // list is full it names the own limit, else the other player's.
    const char* limit = IsFriendListFull() ? "DIC_FRIEND_REQUEST_SEND_LIMIT" : "DIC_FRIEND_REQUEST_FRIEND_LIMIT";
    if (TellRefusal(result, {{enum_result_state::error_friend_limited, limit}}) || ErrorIfFriend(id) ||
        ErrorIfFriendRequestReceiving(id) || ErrorIfFriendRequestSending(id))
        return;
    Add(FriendInfoRequestSendingDict, target, Status::Requestings);
    ShowText("DIC_FRIEND_REQUEST_SENT");
}
void FriendModel::OnRequestReceived(const Requester& from) {
    const std::uint32_t id = from.account_id;
    // A request from a blocked player is dropped without a message. The other checks keep an
    // account from standing in two lists at once.
    if (!IsInBlackList(id) && !ErrorIfFriend(id) && !ErrorIfFriendRequestReceiving(id) &&
        !ErrorIfFriendRequestSending(id))
        Add(FriendInfoRequestReceivingDict, from, Status::Requesteds);
}

void FriendModel::OnCancelled(std::uint32_t result, const Requester& target) {
    Answered();
    const std::uint32_t id = target.account_id;
    // The other player may have accepted before the cancellation was handled. OnAnswerReceived has
    // then moved the account to the friends, it is no longer among the sent requests, and this
    // answer changes nothing.
    if (!TellRefusal(result) && !ErrorIfFriendRequestNotSending(id) && !ErrorIfFriend(id) &&
        !ErrorIfFriendRequestReceiving(id))
        Remove(FriendInfoRequestSendingDict, target);
}
void FriendModel::OnCancelReceived(const Requester& from) {
    const std::uint32_t id = from.account_id;
    if (!ErrorIfFriendRequestNotReceiving(id) && !ErrorIfFriend(id) && !ErrorIfFriendRequestSending(id))
        Remove(FriendInfoRequestReceivingDict, from);
}

static std::string NewFriendText(const friend_request_player_information_struct& player) {
    return FormatText(StringTableHelper::Get("DIC_FRIEND_REQUEST_APPROVED"), player.account_name);
}
void FriendModel::OnAnswered(std::uint32_t result, const Requester& target, std::uint32_t response) {
    Answered();
    const std::uint32_t id = target.account_id;
    const char* limit =
        IsFriendListFull() ? "DIC_FRIEND_REQUEST_ACCEPT_LIMIT" : "DIC_FRIEND_REQUEST_ACCEPT_FRIEND_LIMIT";
    if (TellRefusal(result, {{enum_result_state::error_friend_limited, limit}}) || ErrorIfFriend(id) ||
        ErrorIfFriendRequestNotReceiving(id) || ErrorIfFriendRequestSending(id))
        return;
    if (response == kRefused) {
        Remove(FriendInfoRequestReceivingDict, target);
        return;
    }
    // Erased directly rather than through Remove, which would raise an event with status None just
    // before Add raises the one for the new friend.
    FriendInfoRequestReceivingDict.Erase(id);
    if (response != kAccepted)
        return;
    Add(FriendInfoDict, target, Status::Friends);
    CommonDialogManager::Open_Ok(NewFriendText(target));
}
void FriendModel::OnAnswerReceived(const Requester& from, std::uint32_t response) {
    const std::uint32_t id = from.account_id;
    if (ErrorIfFriend(id) || ErrorIfFriendRequestReceiving(id) || ErrorIfFriendRequestNotSending(id))
        return;
    // Whatever isn't a clear yes ends the request, so an unknown number never makes a friend.
    if (response != kAccepted) {
        Remove(FriendInfoRequestSendingDict, from);
        return;
    }
    FriendInfoRequestSendingDict.Erase(id);
    Add(FriendInfoDict, from, Status::Friends);
    UINotificationPopupMessage::TellOnTheWay(NewFriendText(from));
}

void FriendModel::OnRemoved(std::uint32_t result, const Player& target) {
    Answered();
    const std::uint32_t id = target.account_id;
    if (TellRefusal(result) || ErrorIfNotFriend(id) || ErrorIfFriendRequestSending(id) ||
        ErrorIfFriendRequestReceiving(id))
        return;
    FriendInfoDict.Erase(id);
    // This record brings its own status, which the constructor takes over. It is set to None
    // before the event, so that listeners see the friendship as ended.
    const auto info = Shared<FriendInfo>::Make(target);
    info->Status = Status::None;
    OnUpdateFriendInfo.Raise(info);
}
void FriendModel::OnRemoveReceived(const Requester& from) {
    const std::uint32_t id = from.account_id;
    if (!ErrorIfNotFriend(id) && !ErrorIfFriendRequestSending(id) && !ErrorIfFriendRequestReceiving(id))
        Remove(FriendInfoDict, from);
}

void FriendModel::OnBlocked(std::uint32_t result, const Player& target) {
    Answered();
    if (TellRefusal(result, {{enum_result_state::error_blacklist_limited, "DIC_FRIEND_REQUEST_BLACKLIST_LIMIT"}}))
        return;
    // Comes before the check for an existing block, so a blocked player leaves the friends even
    // when the answer arrives twice.
    FriendInfoDict.Erase(target.account_id);
    if (IsInBlackList(target.account_id))
        return;
    const auto info = Shared<FriendInfo>::Make(target);
    FriendInfoBlacklistDict[target.account_id] = info;
    OnUpdateFriendInfo.Raise(info);
}
void FriendModel::OnUnblocked(std::uint32_t result, std::uint32_t accountId) {
    Answered();
    const auto* blocked = FriendInfoBlacklistDict.Find(accountId);
    if (TellRefusal(result) || !blocked)
        return;
    // A copy of the shared pointer keeps the entry alive; `blocked` points into the list and must
    // not be used after the Erase.
    const Shared<FriendInfo> info = *blocked;
    FriendInfoBlacklistDict.Erase(accountId);
    info->Status = Status::None;
    OnUpdateFriendInfo.Raise(info);
}

void FriendModel::OnPlayerInformation(std::uint32_t result, const target_field_player_information_struct& target) {
    const auto info = GetFriend(target.player_info.account_id);
    // The answer may come after the friendship has ended, and then there is no entry to update.
    if (result == enum_result_state::error_player_not_found || !info)
        return;
    // Someone who is online counts as seen right now; for others the server's time is converted.
    // The entry is changed in place, so all who share it see the new date.
    info->LastLoginDate = target.last_login.logined ? GameTime::DateTimeNow() : ToLocalDate(target.last_login.time);
    OnUpdateFriendInfo.Raise(info);
}

}  // namespace Norwend::Models
