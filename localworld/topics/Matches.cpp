/*
 * Leads players from the world into a card match and back. A request to connect, create or join
 * goes through Lead, which notes deck, season and room in states_ and sends the client to the
 * battle port with a ticket. There OnPrepared makes a CardFight or enters the one waiting in that
 * room, OnInitialized decides whether an opponent is called, and OnLoaded starts the countdown.
 * Later messages are handed to the fight. Leave clears the player's state at the end, and also at
 * a login.
 */
#include <algorithm>
#include <utility>

#include "localworld/CardFight.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "protocol/enum_colosseum_battletype.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/worldserver_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The way into a match of the colosseum and out of it again, and what the server of battles hears meanwhile. Players
// meet in rooms; who plays alone is visited there, and finds one that others have opened with the password "harbour".
class Matches : public Topic {
public:
    explicit Matches(Players& players) : Topic(players, "colosseum") {
        On(&DispatcherServer::C2A_request_colosseum_connect_setteamdata_byseasonid, &Matches::OnConnect);
        On(&DispatcherServer::C2A_request_create_duelroom, &Matches::OnCreateRoom);
        On(&DispatcherServer::C2A_request_create_limitationroom, &Matches::OnCreateRoomWithDeck);
        On(&DispatcherServer::C2A_request_join_duelroom, &Matches::OnJoinRoom);
        On(&DispatcherServer::C2A_request_join_limitationroom, &Matches::OnJoinRoomWithDeck);
        On(&DispatcherServer::C2B_request_colosseum_prepare_information, &Matches::OnPrepared);
        On(&DispatcherServer::C2B_colosseum_initialize, &Matches::OnInitialized);
        On(&DispatcherServer::C2B_request_colosseum_matching_time, &Matches::OnMatchingTime);
        On(&DispatcherServer::C2B_request_colosseum_matching_cancel, &Matches::OnReturn);
        On(&DispatcherServer::C2B_request_return_area_server, &Matches::OnReturn);
        On(&DispatcherServer::C2B_request_colosseum_load_end, &Matches::OnLoaded);
        On(&DispatcherServer::C2B_request_colosseum_set_characters, &Matches::OnCard);
        On(&DispatcherServer::C2B_request_colosseum_surrender, &Matches::OnSurrender);
        On(&DispatcherServer::C2B_send_chat_message, &Matches::OnStamp);
        On(&DispatcherServer::C2B_request_colosseum_time_stop, &Matches::OnTimeStop);
        players.OnLogin.Add(this, &Matches::Leave);
        Line("win", "everybody's match is won", &Matches::Win);
        Line("lose", "everybody's match is lost", &Matches::Lose);
        Line("tie", "everybody's match ends without a winner", &Matches::Tie);
        RefuseLine("nobody gets into the next match");
        Line("alone", "nobody comes to the next match", &Matches::Alone);
        Line("deal SLOT", "everybody's next card is this one of his deck", &Matches::Deal);
    }

private:
    using Result = CardFight::Result;
    // Nobody can create a room with this password, yet joining it is let through. RoomOf doesn't
    // find it, so whoever joins gets a fight of his own with a visitor.
    static constexpr const char* kOpenRoom = "harbour";
    // Lead fills in the first three and OnPrepared the fight, which is null in between. Players in
    // one match share one CardFight through their states.
    struct State {
        CardFight::Codes deck{};
        std::uint32_t seasonId = 0;
        std::string room{};                  // its password
        std::uint32_t stamina = 0;           // of this kind it takes one, once he has met somebody
        std::shared_ptr<CardFight> fight{};  // of all who are in it
    };

    // ---- The way in

    void Lead(Player& player, const CardFight::Codes& deck, std::uint32_t seasonId, const std::string& room) {
        // Replaces the whole state, so stamina is 0 again; whoever wants it charged must set it
        // after this call.
        states_[player.id] = {deck, seasonId, room};
        const worldserver_information_struct world{.worldid = 1001, .ipaddress = "127.0.0.1"};
        player.sender.A2C_reconnect_address_with_option("", players.tickets.Issue(player.id), "127.0.0.1",
                                                        players.battlePort, world, 0);
    }
    void OnConnect(Player& player, std::uint32_t type, std::uint32_t seasonId, std::uint32_t opponent,
                   const std::string& message, const CardFight::Codes& deck) {
        // The exchange uses the refusal up, so only the next attempt is turned away.
        if (std::exchange(refuses_, false))
            return player.sender.A2C_response_colosseum_connect(enum_result_state::error_colosseum_setposition_invalid);
        if (type == enum_colosseum_type::guild)
            return OnGuildDuel(player, seasonId, opponent, message, deck);
        // An empty room means that OnPrepared looks for nobody and makes a new fight.
        Lead(player, deck, seasonId, "");
        states_[player.id].stamina = type;
    }
    // Whoever challenges his guild waits in a room of his own. Whom nobody plays is always ready.
    static std::string GuildRoom(std::uint32_t account) { return "\n" + std::to_string(account); }
    void OnGuildDuel(Player& player, std::uint32_t seasonId, std::uint32_t opponent, const std::string& message,
                     const CardFight::Codes& deck) {
        Guild* guild = players.guilds.Of(player.id);
        // Opponent 0 means that the player issues a challenge himself. Otherwise the opponent must
        // be in the same guild, and be a resident or have an open fight in his room.
        const bool isThere =
            !opponent || (guild && guild->Find(opponent) && (FindResident(opponent) || RoomOf(GuildRoom(opponent))));
        const auto his = states_.find(opponent);
        // He has been sent to the battle port but OnPrepared hasn't made his fight yet. RoomOf
        // can't find him then, but his challenge must stay open.
        const bool isOnHisWay = his != states_.end() && his->second.room == GuildRoom(opponent) && !his->second.fight;
        if (guild && !FindResident(opponent) && !isOnHisWay)
            EndChallenge(*guild, opponent);  // it is taken up now, or he had left without a word
        if (!guild || !isThere)
            return player.sender.A2C_response_colosseum_connect(enum_result_state::error_guild_not_found);
        if (!opponent) {
            // The challenge is an entry in the guild's history, which is sent out at once so that
            // members can see it.
            guild->Write(enum_guild_log_type::duel, player.id, {message});
            players.guilds.TellHistory(*guild);
        }
        // A resident is met in a fight without a room. Otherwise player 7 who takes up the
        // challenge of 42 goes to the room of 42, and with opponent 0 he waits in his own.
        Lead(player, deck, seasonId, FindResident(opponent) ? "" : GuildRoom(opponent ? opponent : player.id));
    }
    // Nobody can take it up any more, and members see it no longer.
    void EndChallenge(Guild& guild, std::uint32_t account) {
        // The history is sent again only if an entry has changed. All open challenges of the
        // account are closed, not just the latest.
        bool wasOpen = false;
        for (Guild::Entry& entry : guild.history)
            if (entry.type == enum_guild_log_type::duel && entry.account_id == account) {
                entry.type = enum_guild_log_type::duel_end;
                wasOpen = true;
            }
        if (wasOpen)
            players.guilds.TellHistory(guild);
    }
    void EndOwnChallenge(Player& player) {
        if (Guild* guild = players.guilds.Of(player.id))
            EndChallenge(*guild, player.id);
    }
    bool MayAnybodyCome(const Player& player, const std::string& room, const CardFight& fight) {
        const auto connected = players.Connected();
        // In other rooms anybody connected may come. With one connected and Guests() at 1, 1 > 1
        // is false, and OnInitialized need not wait.
        if (room != GuildRoom(player.id))
            return connected.size() > fight.Guests();
        const Guild* guild = players.guilds.Of(player.id);
        const auto isPlayed = [](const Guild::Member& member) { return !FindResident(member.account_id); };
        // A guild without residents can only wait for its players, even if none is connected now.
        // With residents in it, waiting makes sense only while another player of the guild is
        // connected.
        if (!guild || std::ranges::all_of(guild->members, isPlayed))  // nobody else takes up the challenge
            return true;
        return std::any_of(connected.begin(), connected.end(), [&](const Player* other) {
            return other->id != player.id && players.guilds.Of(other->id) == guild;
        });
    }
    void OnCreateRoom(Player& player, const std::string& password) {
        OnCreateRoomWithDeck(player, password, false, player.colosseum.ActiveDeck(player.belongings));
    }
    void OnCreateRoomWithDeck(Player& player, const std::string& password, bool, const CardFight::Codes& deck) {
        const bool isKnown = std::any_of(states_.begin(), states_.end(), [&](const auto& entry) {
            // A password counts as taken only while somebody else who is still playing holds it;
            // the player's own former room doesn't stand in his way.
            return entry.first != player.id && entry.second.room == password && players.IsPlaying(entry.first);
        });
        // The exchange comes first so that the refusal is used up even when the password would
        // have been turned down anyway.
        if (std::exchange(refuses_, false) || isKnown || password == kOpenRoom)
            player.sender.A2C_response_create_duelroom(enum_result_state::error_duelroom_password_already);
        else
            Lead(player, deck, 0, password);
    }
    void OnJoinRoom(Player& player, const std::string& password) {
        OnJoinRoomWithDeck(player, password, player.colosseum.ActiveDeck(player.belongings));
    }
    void OnJoinRoomWithDeck(Player& player, const std::string& password, const CardFight::Codes& deck) {
        if (std::exchange(refuses_, false) || (password != kOpenRoom && !RoomOf(password)))
            player.sender.A2C_response_join_duelroom(enum_result_state::error_duelroom_password_nomatch);
        else
            Lead(player, deck, 0, password);
    }
    // Null when nobody waits there.
    std::shared_ptr<CardFight> RoomOf(const std::string& password) {
        for (const auto& [id, state] : states_)
            if (state.room == password && password != kOpenRoom && state.fight && state.fight->IsOpen() &&
                players.IsPlaying(id))
                return state.fight;
        return nullptr;
    }

    // A player without a state gets an empty one here, hence null. The pointer is only borrowed:
    // states_ holds the fight.
    CardFight* Of(const Player& player) { return states_[player.id].fight.get(); }
    void OnPrepared(Player& player, std::uint32_t, const colosseum_setting_struct& wished) {
        State& state = states_[player.id];
        // Looked up again, because the room may have filled or closed since the player was let in.
        // If nothing is open any more, he gets a fight of his own, as does the one who created the
        // room.
        state.fight = state.room.empty() ? nullptr : RoomOf(state.room);
        if (state.fight)
            return state.fight->Enter(player, wished.battletype != enum_colosseum_battletype::battle, state.deck);
        colosseum_setting_struct setting = wished;
        // The season comes from the request that led here, not from what the client wishes now.
        setting.seasonid = state.seasonId;
        state.fight = std::make_shared<CardFight>(
            player, setting, state.deck, players.guilds,
            [this](double seconds, std::function<void()> action) { After(seconds, std::move(action)); });
    }
    void OnInitialized(Player& player) {
        constexpr double kUsual = 3, kVisit = 5;
        CardFight* fight = Of(player);
        if (!fight)
            return;
        // The player must have arrived before the guests are counted and the fight is asked
        // whether it is full.
        fight->Arrive(player);
        const std::string& room = states_[player.id].room;
        const bool isAnybodyLeft = MayAnybodyCome(player, room, *fight);
        // Used up by one arrival: this fight doesn't call Meet, so nobody is sent for.
        if (std::exchange(isAlone_, false))
            return;
        // A room with a password of its own waits quietly while somebody could still come. The
        // second player's arrival fills it and starts the meeting after 3; the open room, or one
        // nobody can reach, gets its visitor after 5.
        if (room.empty() || room == kOpenRoom || fight->IsFull() || !isAnybodyLeft)
            fight->Meet(room.empty() || fight->IsFull() ? kUsual : kVisit);
    }
    void OnMatchingTime(Player& player) {
        if (CardFight* fight = Of(player))
            fight->TellWaitingTime(player);
    }
    void OnLoaded(Player& player) {
        // Taking the kind out makes the charge happen once, even if the client reports its loading
        // twice. Rooms and guild duels leave it at 0 and cost nothing.
        if (const std::uint32_t kind = std::exchange(states_[player.id].stamina, 0)) {
            auto& left = player.CardStaminaOf(kind);
            // Takes one but stops at 0, where the unsigned number would otherwise wrap.
            left -= std::min(left, 1u);
        }
        if (CardFight* fight = Of(player))
            fight->CountDown(player);
    }

    // ---- Meanwhile

    void OnCard(Player& player, const colosseum_set_character_struct& card) {
        // Without a match the message is dropped, as in the handlers below.
        if (CardFight* fight = Of(player))
            fight->Put(player, card);
    }
    void OnStamp(Player& player, const std::string& stamp) {
        if (CardFight* fight = Of(player))
            fight->Stamp(player, stamp);
    }
    void OnSurrender(Player& player) {
        if (CardFight* fight = Of(player))
            fight->GiveUp(player);
    }

    void OnTimeStop(Player& player, bool isStopped) {  // while a tutorial explains
        if (CardFight* fight = Of(player))
            fight->Hold(isStopped);
    }

    // ---- The way out

    void Leave(Player& player) {
        // An open challenge to the guild is withdrawn too, so that members don't try to take up
        // one that nobody waits in.
        EndOwnChallenge(player);
        // The state is emptied before the fight hears of it, and the local pointer keeps the fight
        // alive through the call even if this player was its last holder.
        if (const auto fight = std::exchange(states_[player.id], {}).fight)
            fight->Leave(player);
    }
    void OnReturn(Player& player) {
        Leave(player);
        players.LeadToField(player);
    }

    void OnEnd() override {  // nobody fights on
        // The states stay in the map here, so the loop isn't disturbed.
        for (const auto& [id, state] : states_)
            if (state.fight)
                state.fight->Leave(players.Find(id));
    }

    // ---- Lines

    void EndAll(std::uint32_t state, std::uint32_t reason = CardFight::Reason::timeup) {
        // A fight of two players stands in two states, so End is called on it twice with the same
        // values.
        for (auto& [id, one] : states_)
            if (one.fight)
                one.fight->End(state, reason);
    }
    void Win() { EndAll(Result::win); }
    void Lose() { EndAll(Result::lose); }
    void Tie() { EndAll(Result::draw, CardFight::Reason::total_hp); }
    void Alone() { isAlone_ = true; }
    void Deal(std::istream& rest) {
        // Stays 0 if the line gives no number.
        std::uint32_t slot = 0;
        rest >> slot;
        for (auto& [id, one] : states_)
            if (one.fight)
                one.fight->Deal(slot);
    }

    std::map<std::uint32_t, State> states_;  // by player
    // Set by the line "alone" and cleared by the next OnInitialized that finds a fight.
    bool isAlone_ = false;
};
TOPIC(Matches);

}  // namespace LocalWorld
