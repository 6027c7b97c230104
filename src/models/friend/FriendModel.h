#pragma once
#include "models/Answer.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/friend/FriendInfo.h"
#include "models/inventory/InventoryFilterModel.h"

namespace Norwend::Models {

// The player's friends, the requests that wait for an answer on either side, and who is blocked. The windows send the
// requests; what came of them arrives here.
class FriendModel : public Model<FriendModel> {
public:
    using Friends = OrderedMap<std::uint32_t, Shared<FriendInfo>>;  // by account

    FriendModel();

    Friends FriendInfoDict;
    Friends FriendInfoRequestSendingDict;
    Friends FriendInfoRequestReceivingDict;
    Friends FriendInfoBlacklistDict;
    Event<const Shared<FriendInfo>&> OnUpdateFriendInfo;
    InventoryFilterModel::CharacterFilter characterFilter;  // of the window with another player's characters

    void Clear();

    Shared<FriendInfo> GetFriend(std::uint32_t accountId) const;  // null for who is none
    std::vector<std::uint32_t> GetFriendIdList() const;
    bool IsInBlackList(std::uint32_t accountId) const { return FriendInfoBlacklistDict.Contains(accountId); }

    // An answer that doesn't fit what is known changes nothing.
    bool ErrorIfFriend(std::uint32_t id) const { return FriendInfoDict.Contains(id); }
    bool ErrorIfNotFriend(std::uint32_t id) const { return !ErrorIfFriend(id); }
    bool ErrorIfFriendRequestSending(std::uint32_t id) const { return FriendInfoRequestSendingDict.Contains(id); }
    bool ErrorIfFriendRequestNotSending(std::uint32_t id) const { return !ErrorIfFriendRequestSending(id); }
    bool ErrorIfFriendRequestReceiving(std::uint32_t id) const { return FriendInfoRequestReceivingDict.Contains(id); }
    bool ErrorIfFriendRequestNotReceiving(std::uint32_t id) const { return !ErrorIfFriendRequestReceiving(id); }

    // ---- What the player asks for: one thing at a time, so that a second tap asks for nothing
    void RequestFriend(std::uint32_t accountId, const std::string& comment);
    void CancelRequest(std::uint32_t accountId);
    void AnswerRequest(std::uint32_t accountId, bool accepts);
    void RemoveFriend(std::uint32_t accountId);
    void SetBlocked(std::uint32_t accountId, bool isBlocked);

    using Player = Network::mission_protocol::friend_player_information_struct;
    static AnswerOf<std::uint32_t, const std::vector<Player>&> AskRecommended();
    static AnswerOf<std::uint32_t, const std::vector<Network::mission_protocol::search_player_struct>&> Search(
        const std::string& text, bool isName);  // else it is the number that players see

private:
    using Requester = Network::mission_protocol::friend_request_player_information_struct;
    using SelfPlayer = Network::mission_protocol::field_self_playerinformation_struct;

    void OnAreaInitialize(const Network::mission_protocol::field_menu_struct& menu,
                          const Network::mission_protocol::area_data_struct& areas, const SelfPlayer& self);
    void OnBlockChange(const Network::mission_protocol::block_data_struct& block, const SelfPlayer& self);
    void UpdateFriends(const SelfPlayer& self);

    void OnRequested(std::uint32_t result, const Requester& target);
    void OnRequestReceived(const Requester& from);
    void OnCancelled(std::uint32_t result, const Requester& target);
    void OnCancelReceived(const Requester& from);
    void OnAnswered(std::uint32_t result, const Requester& target, std::uint32_t response);
    void OnAnswerReceived(const Requester& from, std::uint32_t response);
    void OnRemoved(std::uint32_t result, const Player& target);
    void OnRemoveReceived(const Requester& from);
    void OnBlocked(std::uint32_t result, const Player& target);
    void OnUnblocked(std::uint32_t result, std::uint32_t accountId);
    void OnPlayerInformation(std::uint32_t result,
                             const Network::mission_protocol::target_field_player_information_struct& target);

    void Add(Friends& list, const Requester& player, FriendInfo::FriendStatus status);
    void Remove(Friends& list, const Requester& player);
    bool IsFriendListFull() const;
};

}  // namespace Norwend::Models
