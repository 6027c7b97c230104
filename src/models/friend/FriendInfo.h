/*
 * Holds what the friend lists know of one other player, in public fields that the owner of the
 * entry may change later. Which fields are filled depends on the constructor, so a default can
 * mean that the record had nothing to say.
 */
#pragma once
#include "masterdata/Forward.h"
#include "models/friend/OtherPlayers.h"
#include "protocol/explorer_rank_struct.h"

namespace Norwend::Models {

// Another player as the friend lists show them.
class FriendInfo {
public:
    enum class FriendStatus {
        None,
        Friends,
        Requesteds,   // their request waits for this player's answer
        Requestings,  // this player's request waits for theirs
        BlackList
    };

    explicit FriendInfo(const Network::mission_protocol::search_player_struct& found);
    FriendInfo(const Network::mission_protocol::field_player_information_struct& player,
               const Network::mission_protocol::last_login_struct& lastLogin);
    FriendInfo(const Network::mission_protocol::friend_request_player_information_struct& player, FriendStatus status);
    explicit FriendInfo(const Network::mission_protocol::friend_player_information_struct& player);

    std::uint32_t AccountId = 0;
    std::string AccountName;
    std::string DisplayID;
    // Stays None when the entry is built from a field player, whose constructor sets no relation.
    FriendStatus Status = FriendStatus::None;
    DateTime LastLoginDate;  // local
    // Null when the leader's code is 0, so check it before use.
    Ptr<const NorwendData::CharacterData> LeaderCharacterData;
    std::uint32_t LeaderCharacterLevel = 0;
    // Filled only from a friend request; empty for entries built from the other records.
    std::string RequestComment;
    Network::mission_protocol::explorer_rank_struct ExplorerRank;
    bool isLogin = false;
    bool isSetLoginDate = false;
    bool IsAutoPiloting = false;
    std::uint32_t BattlePower = 0;

    std::string LastLoginString() const;

private:
    void SetLastLogin(const Network::mission_protocol::last_login_struct& lastLogin);
    void SetLeader(const Network::mission_protocol::leader_character_struct& leader);
};

}  // namespace Norwend::Models
