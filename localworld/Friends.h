#pragma once
#include <map>

#include "protocol/chatmessage_icon_struct.h"
#include "protocol/friend_information_struct.h"
#include "protocol/mail_present_struct.h"
#include "protocol/mail_struct.h"
#include "protocol/support_history_struct.h"

namespace LocalWorld {

class Player;
class Players;

// How another player stands to one, as that one sees it.
struct Bond {
    // He is blocked, and his request waits until he no longer is: beside those of enum_friend_status.
    static constexpr std::uint32_t kBlockedRequest = 5;

    std::uint32_t status = 0;  // an enum_friend_status
    std::uint64_t since = 0;   // Unix s
    std::string comment = {};  // of a request

    template <class Pack>
    void Keep(Pack& pack) {
        pack(status, since, comment);
    }
};

// What others have to do with a player.
struct Company {
    Company();                                  // with a first friend
    std::map<std::uint32_t, Bond> bonds;        // by account
    std::uint64_t lastLogin = 0;                // Unix s
    bool hasMail = false, hasPresents = false;  // a new player begins with some
    std::vector<Norwend::Network::mission_protocol::mail_struct> mails;
    std::vector<Norwend::Network::mission_protocol::mail_present_struct> presents;
    std::vector<Norwend::Network::mission_protocol::support_history_struct> helpers;  // whom he hasn't heard of yet

    std::uint32_t StatusOf(std::uint32_t account) const;  // none for strangers
    bool HasRequestOf(std::uint32_t account) const;       // also while he is blocked
    bool IsFriend(std::uint32_t account) const;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(bonds, lastLogin, hasMail, hasPresents, mails, presents, helpers);
    }
};

// ---- As clients are told of others
std::string DisplayIdOf(std::uint32_t account);
Norwend::Network::mission_protocol::chatmessage_icon_struct FaceOf(std::uint64_t characterCode,
                                                                   std::uint32_t gender = 0);
Norwend::Network::mission_protocol::last_login_struct LastLoginOf(Players& players, std::uint32_t account);
std::uint64_t StateOf(Players& players, std::uint32_t account);  // whether he is on autopilot, and since when
Norwend::Network::mission_protocol::friend_player_information_struct FriendOf(Players& players, const Player& player,
                                                                              std::uint32_t account);
Norwend::Network::mission_protocol::friend_request_player_information_struct RequesterOf(
    Players& players, std::uint32_t account, const std::string& comment = {});
Norwend::Network::mission_protocol::friend_information_struct FriendsOf(Players& players, const Player& player);

}  // namespace LocalWorld
