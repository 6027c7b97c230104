#include "Friends.h"

#include "ExplorerRanks.h"
#include "Players.h"
#include "Residents.h"
#include "WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterGenderData.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/PersonTableData.h"
#include "protocol/enum_friend_status.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

Company::Company() : bonds{{kResidents[1].id, {enum_friend_status::done}}} {}

std::uint32_t Company::StatusOf(std::uint32_t account) const {
    const auto bond = bonds.find(account);
    return bond == bonds.end()                            ? enum_friend_status::none
           : bond->second.status == Bond::kBlockedRequest ? enum_friend_status::blacklist
                                                          : bond->second.status;
}
bool Company::HasRequestOf(std::uint32_t account) const {
    const auto bond = bonds.find(account);
    return bond != bonds.end() &&
           (bond->second.status == enum_friend_status::request_receive || bond->second.status == Bond::kBlockedRequest);
}
bool Company::IsFriend(std::uint32_t account) const {
    return StatusOf(account) == enum_friend_status::done;
}

std::string DisplayIdOf(std::uint32_t account) {
    return "LOCAL" + std::to_string(10'000 + account);
}

// Of those whom nobody plays, travellers are about and chat, and some fight whoever wants to. The others are each a bit
// longer away.
last_login_struct LastLoginOf(Players& players, std::uint32_t account) {
    constexpr std::uint64_t kHour = 3600, kPace = 13;
    const std::uint64_t now = NowInSeconds();
    if (FindResident(account))
        return {account <= kGuildPeople[3].id || account % 4 == 1, now - account % 8 * kPace * kHour};
    const bool isPlaying = players.IsPlaying(account);
    const std::uint64_t last = players.Find(account).company.lastLogin;
    return {isPlaying, isPlaying || !last ? now : last};
}

std::uint64_t StateOf(Players& players, std::uint32_t account) {
    return FindResident(account) ? 0 : players.Find(account).report.state;
}

chatmessage_icon_struct FaceOf(std::uint64_t characterCode, std::uint32_t gender) {
    const auto character = WorldTables().CharacterTable.Find(characterCode);
    const auto variant = WorldTables().CharacterGenderTable.Find(characterCode).Find(gender);
    const std::uint32_t code = variant ? variant->personCode : character ? character->personCode : 0;
    const auto person = WorldTables().PersonTable.Find(code);
    if (!person || !person->icon)
        return {};
    return {static_cast<std::uint32_t>(person->icon->type), person->icon->code, 0, 0};
}

// Friends, and those who would like to be one, are described alike.
template <class Record>
static Record Describe(Players& players, std::uint32_t account) {
    Record other;
    other.account_id = account;
    other.account_name = players.NameOf(account);
    other.last_login = LastLoginOf(players, account);
    other.leader_character = players.LeaderOf(account);
    other.display_id = DisplayIdOf(account);
    other.explorer_rank = ExplorerRankOf(players, account);
    return other;
}
friend_player_information_struct FriendOf(Players& players, const Player& player, std::uint32_t account) {
    const auto bond = player.company.bonds.find(account);
    auto other = Describe<friend_player_information_struct>(players, account);
    other.stateflag = StateOf(players, account);
    other.status = player.company.StatusOf(account);
    other.establish_at = bond == player.company.bonds.end() ? 0 : bond->second.since;
    return other;
}
friend_request_player_information_struct RequesterOf(Players& players, std::uint32_t account,
                                                     const std::string& comment) {
    auto other = Describe<friend_request_player_information_struct>(players, account);
    other.comment = comment;
    return other;
}

friend_information_struct FriendsOf(Players& players, const Player& player) {
    friend_information_struct all;
    for (const auto& [account, bond] : player.company.bonds) {
        if (player.company.HasRequestOf(account))
            all.requests.push_back(RequesterOf(players, account, bond.comment));
        if (bond.status != enum_friend_status::request_receive)
            all.friends.push_back(FriendOf(players, player, account));
    }
    return all;
}

}  // namespace LocalWorld
