/*
 * Carries friend requests, friendships and blocks between players and residents, who have no
 * player behind them. Each player holds his own bonds by account, so a change usually has to be
 * made on both sides: first his own, then through WithOther the other's, if that is a player. Both
 * sides can differ, above all after a block, so the other's state is checked again before it is
 * changed. Residents answer through a timer instead.
 */
#include "localworld/Friends.h"

#include <algorithm>

#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_request_friend_response.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Status = enum_friend_status;

// Who is whose friend. Those whom nobody plays like to make friends.
class FriendRequests : public Topic {
public:
    explicit FriendRequests(Players& players) : Topic(players, "friend") {
        On(&DispatcherServer::C2A_request_initialize_data, &FriendRequests::OnEntry);
        On(&DispatcherServer::C2A_request_friend, &FriendRequests::OnAsk);
        On(&DispatcherServer::C2A_cancel_request_friend, &FriendRequests::OnCancel);
        On(&DispatcherServer::C2A_response_request_friend, &FriendRequests::OnAnswer);
        On(&DispatcherServer::C2A_remove_friend, &FriendRequests::OnRemove);
        On(&DispatcherServer::C2A_add_blacklist, &FriendRequests::OnBlock);
        On(&DispatcherServer::C2A_remove_blacklist, &FriendRequests::OnUnblock);
        On(&DispatcherServer::C2A_request_recommand_players, &FriendRequests::OnRecommend);
        LineForConnected("ask TEXT", "somebody wants to be everybody's friend, and says why",
                         &FriendRequests::AskEverybody);
    }

private:
    static void Set(Player& player, std::uint32_t account, std::uint32_t status, const std::string& comment = {}) {
        // No bond is stored as no entry at all, which keeps the map free of dead ones. Any other
        // status replaces the whole entry, its time and comment included.
        if (status == Status::none)
            player.company.bonds.erase(account);
        else
            player.company.bonds[account] = {status, NowInSeconds(), comment};
    }
    // The other side, where somebody plays it.
    template <class Action>
    void WithOther(std::uint32_t account, Action action) {
        // The action runs before this returns, so callers may capture by reference, which they
        // can't for what they give to After.
        if (!FindResident(account))
            action(players.Find(account));
    }
    bool IsSomebody(const Player& player, std::uint32_t account) {
        // Nobody counts as somebody to himself, which keeps a player from asking or blocking his
        // own account.
        return account != player.id && (FindResident(account) || players.accounts.Has(account));
    }
    // Friends and open requests share their places.
    static bool IsFull(const Player& player) {
        const auto& bonds = player.company.bonds;
        // Received requests don't count, so a full player can still be asked; he meets the limit
        // when he approves. With a limit of 50, 48 friends and 2 requests of his own are full.
        return static_cast<std::uint64_t>(std::count_if(bonds.begin(), bonds.end(), [](const auto& entry) {
                   return entry.second.status == Status::done || entry.second.status == Status::request;
               })) >= WorldSetting("FRIEND_LIMIT_NUM");
    }

    void OnEntry(Player& player) { player.company.lastLogin = NowInSeconds(); }

    void OnAsk(Player& player, std::uint32_t account, const std::string& comment) {
        std::uint32_t result = 0;
        // The first reason that fits is the one reported. Any bond at all stands in the way of a
        // new request, be it a friendship, a block or a request from the other side.
        if (!IsSomebody(player, account))
            result = enum_result_state::error_player_not_found;
        else if (player.company.StatusOf(account) != Status::none)
            result = enum_result_state::error_invalid;
        else if (IsFull(player))
            result = enum_result_state::error_friend_limited;
        if (result)
            return player.sender.A2C_request_friend_result(result, {});
        // Has to be set before the resident's timer starts, because Accept looks for exactly this
        // open request.
        Set(player, account, Status::request);
        player.sender.A2C_request_friend_result(0, RequesterOf(players, account));
        // Takes the id and not the player, since this runs later and Accept looks him up afresh.
        if (FindResident(account))
            return After(1.5, [=, this, id = player.id] { Accept(id, account); });
        Player& other = players.Find(account);
        if (other.company.StatusOf(player.id) != Status::none)  // blocked, and he never learns it
            return;
        // The comment is kept only with the one who is asked; the asker's own entry has none.
        Set(other, player.id, Status::request_receive, comment);
        other.sender.A2C_notify_request_friend(RequesterOf(players, player.id, comment));
    }
    void Accept(std::uint32_t player, std::uint32_t resident) {
        Player& asker = players.Find(player);
        // There is no need to ask IsFull here: the open request already holds a place, and as a
        // friend it holds the same one.
        if (asker.company.StatusOf(resident) != Status::request)  // he has thought better of it
            return;
        Set(asker, resident, Status::done);
        asker.sender.A2C_notify_response_request_friend(RequesterOf(players, resident),
                                                        enum_request_friend_response::approve);
    }
    void OnCancel(Player& player, std::uint32_t account) {
        if (player.company.StatusOf(account) != Status::request)
            return player.sender.A2C_cancel_request_friend_result(enum_result_state::error_invalid, {});
        Set(player, account, Status::none);
        player.sender.A2C_cancel_request_friend_result(0, RequesterOf(players, account));
        // His own side is settled whatever the other's looks like; TakeBack finds out whether
        // there is still a request to remove.
        TakeBack(player, account);
    }
    void TakeBack(const Player& player, std::uint32_t account) {
        WithOther(account, [&](Player& other) {
            // OnBlock calls this too, without knowing of any request, so finding none is normal
            // and ends it silently.
            if (!other.company.HasRequestOf(player.id))
                return;
            // A request can lie beneath a block, as Bond::kBlockedRequest. Then only the request
            // goes and a plain block remains; erasing the bond would unblock the player.
            const bool isBlocked = other.company.StatusOf(player.id) == Status::blacklist;
            Set(other, player.id, isBlocked ? Status::blacklist : Status::none);
            other.sender.A2C_notify_cancel_request_friend(RequesterOf(players, player.id));
        });
    }
    void OnAnswer(Player& player, std::uint32_t account, std::uint32_t response) {
        std::uint32_t result = 0;
        if (player.company.StatusOf(account) != Status::request_receive)
            result = enum_result_state::error_invalid;
        else if (response == enum_request_friend_response::approve && IsFull(player))
            result = enum_result_state::error_friend_limited;
        if (result)
            return player.sender.A2C_response_request_friend_result(result, {}, response);
        // Both sides get this same status: friends on approval, no bond otherwise.
        const std::uint32_t status = response == enum_request_friend_response::approve ? Status::done : Status::none;
        Set(player, account, status);
        player.sender.A2C_response_request_friend_result(0, RequesterOf(players, account), response);
        WithOther(account, [&](Player& other) {
            // The asker may no longer have an open request, and then his bonds stay as they are.
            if (other.company.StatusOf(player.id) != Status::request)
                return;
            Set(other, player.id, status);
            other.sender.A2C_notify_response_request_friend(RequesterOf(players, player.id), response);
        });
    }
    void OnRemove(Player& player, std::uint32_t account) {
        if (!player.company.IsFriend(account))
            return player.sender.A2C_remove_friend_result(enum_result_state::error_invalid, {});
        Set(player, account, Status::none);
        player.sender.A2C_remove_friend_result(0, FriendOf(players, player, account));
        WithOther(account, [&](Player& other) {
            // Friendship is checked on this side as well, so that another bond, such as a block,
            // isn't erased by the removal.
            if (!other.company.IsFriend(player.id))
                return;
            Set(other, player.id, Status::none);
            other.sender.A2C_notify_remove_friend(RequesterOf(players, player.id));
        });
    }

    // ---- Who is blocked never hears of it

    void OnBlock(Player& player, std::uint32_t account) {
        const auto& bonds = player.company.bonds;
        const auto blocked =
            static_cast<std::uint64_t>(std::count_if(bonds.begin(), bonds.end(), [&](const auto& bond) {
                // Asks StatusOf and not the stored status, so that blocks with a request beneath
                // them count towards the limit as well.
                return player.company.StatusOf(bond.first) == Status::blacklist;
            }));
        if (!IsSomebody(player, account))
            return player.sender.A2C_add_blacklist_result(enum_result_state::error_player_not_found, {});
        if (blocked >= WorldSetting("BLACKLIST_LIMIT_NUM"))
            return player.sender.A2C_add_blacklist_result(enum_result_state::error_blacklist_limited, {});
        // Both limits are checked by now, so from here on the block succeeds. His own request is
        // withdrawn from the other side first, and then a friendship is ended there without a
        // notice.
        TakeBack(player, account);
        WithOther(account, [&](Player& other) {
            if (other.company.IsFriend(player.id))
                Set(other, player.id, Status::none);
        });
        // A request received from the one he blocks is kept beneath the block. Only the status is
        // written, because Set would replace its time and comment. A request saying "hi" is thus
        // back with its "hi" after OnUnblock.
        if (player.company.HasRequestOf(account))
            player.company.bonds[account].status = Bond::kBlockedRequest;
        else
            Set(player, account, Status::blacklist);
        player.sender.A2C_add_blacklist_result(0, FriendOf(players, player, account));
    }
    void OnUnblock(Player& player, std::uint32_t account) {
        if (player.company.StatusOf(account) != Status::blacklist)
            return player.sender.A2C_remove_blacklist_result(enum_result_state::error_invalid, account);
        // StatusOf reports both kinds of block as blacklist, so the stored status has to tell
        // whether a request returns or the bond ends.
        if (Bond& bond = player.company.bonds[account]; bond.status == Bond::kBlockedRequest)
            bond.status = Status::request_receive;
        else
            Set(player, account, Status::none);
        player.sender.A2C_remove_blacklist_result(0, account);
    }

    void OnRecommend(Player& player) {
        std::vector<friend_player_information_struct> found;
        const auto add = [&](std::uint32_t account) {
            // Leaves out himself and everybody he has any bond with, so neither friends, open
            // requests nor the blocked are suggested.
            if (account != player.id && player.company.StatusOf(account) == Status::none)
                found.push_back(FriendOf(players, player, account));
        };
        for (const Player* other : players.Connected())
            add(other->id);
        for (const Resident& resident : kResidents)
            add(resident.id);
        for (const Resident& resident : kGuildPeople)
            add(resident.id);
        player.sender.A2C_request_recommand_players(0, found);
    }

    void AskEverybody(Player& player, const std::string& comment) {
        // The first of them without a bond asks, and the return ends the search. Typing the line
        // again therefore brings the next one, and nothing happens once all have a bond.
        for (const Resident& resident : kGuildPeople)
            if (player.company.StatusOf(resident.id) == Status::none) {
                Set(player, resident.id, Status::request_receive, comment);
                return player.sender.A2C_notify_request_friend(RequesterOf(players, resident.id, comment));
            }
    }
};
TOPIC(FriendRequests);

}  // namespace LocalWorld
