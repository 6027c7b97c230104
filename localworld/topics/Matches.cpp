#include <utility>

#include "localworld/CardFight.h"
#include "localworld/Topic.h"
#include "protocol/Enums.h"
#include "protocol/worldserver_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The way into a match of the colosseum and out of it again, and what the server of battles hears meanwhile. Rooms have
// been opened by others with the password "harbour"; whoever opens one is visited.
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
        Line("win", "everybody's match is won", &Matches::Win);
        Line("lose", "everybody's match is lost", &Matches::Lose);
        Line("tie", "everybody's match ends without a winner", &Matches::Tie);
        Line("refuse", "nobody gets into the next match", &Matches::Refuse);
        Line("alone", "nobody comes to the next match", &Matches::Alone);
    }

private:
    using Result = CardFight::Result;
    static constexpr const char* kOpenRoom = "harbour";
    struct State {
        CardFight::Codes deck{};
        std::uint32_t seasonId = 0;
        bool isRoom = false;
        std::unique_ptr<CardFight> fight{};
    };

    // ---- The way in

    void Lead(Player& player, const CardFight::Codes& deck, std::uint32_t seasonId, bool isRoom) {
        State& state = states_[player.id];
        state.deck = deck;
        state.seasonId = seasonId;
        state.isRoom = isRoom;
        const worldserver_information_struct world{.worldid = 1001, .ipaddress = "127.0.0.1"};
        player.sender.A2C_reconnect_address_with_option("", players.tickets.Issue(player.id), "127.0.0.1",
                                                        players.battlePort, world, 0);
    }
    void OnConnect(Player& player, std::uint32_t type, std::uint32_t seasonId, std::uint32_t, const std::string&,
                   const CardFight::Codes& deck) {
        if (std::exchange(refuses_, false))
            return player.sender.A2C_response_colosseum_connect(enum_result_state::error_colosseum_setposition_invalid);
        auto& stamina = player.colosseum.StaminaOf(type);
        stamina -= std::min(stamina, 1u);
        Lead(player, deck, seasonId, false);
    }
    void OnCreateRoom(Player& player, const std::string&) {
        if (std::exchange(refuses_, false))
            player.sender.A2C_response_create_duelroom(enum_result_state::error_duelroom_password_already);
        else
            Lead(player, player.colosseum.ActiveDeck(player.belongings), 0, true);
    }
    void OnCreateRoomWithDeck(Player& player, const std::string& password, bool, const CardFight::Codes&) {
        OnCreateRoom(player, password);
    }
    void OnJoinRoom(Player& player, const std::string& password) {
        if (std::exchange(refuses_, false) || password != kOpenRoom)
            player.sender.A2C_response_join_duelroom(enum_result_state::error_duelroom_password_nomatch);
        else
            Lead(player, player.colosseum.ActiveDeck(player.belongings), 0, true);
    }
    void OnJoinRoomWithDeck(Player& player, const std::string& password, const CardFight::Codes&) {
        OnJoinRoom(player, password);
    }

    CardFight* Of(const Player& player) { return states_[player.id].fight.get(); }
    void OnPrepared(Player& player, std::uint32_t, const colosseum_setting_struct& wished,
                    const worldserver_information_struct&) {
        State& state = states_[player.id];
        colosseum_setting_struct setting = wished;
        setting.seasonid = state.seasonId;
        state.fight = std::make_unique<CardFight>(
            player, setting, state.deck,
            [this](double seconds, std::function<void()> action) { After(seconds, std::move(action)); });
        state.fight->Open();
    }
    void OnInitialized(Player& player, std::uint32_t, std::uint32_t) {
        constexpr double kUsual = 3, kInRoom = 5, kNever = 3600;
        CardFight* fight = Of(player);
        if (!fight)
            return;
        if (std::exchange(isAlone_, false))
            fight->Meet(kNever);
        else
            fight->Meet(states_[player.id].isRoom ? kInRoom : kUsual);
    }
    void OnMatchingTime(Player& player, std::uint32_t) {
        if (CardFight* fight = Of(player))
            fight->TellWaitingTime();
    }
    void OnLoaded(Player& player, std::uint32_t) {
        if (CardFight* fight = Of(player))
            fight->CountDown();
    }

    // ---- Meanwhile

    void OnCard(Player& player, const colosseum_set_character_struct& card) {
        if (CardFight* fight = Of(player))
            fight->Put(card);
    }
    void OnStamp(Player& player, const std::string& stamp) {
        if (CardFight* fight = Of(player))
            fight->Stamp(stamp);
    }
    void OnSurrender(Player& player, std::uint32_t) {
        if (CardFight* fight = Of(player))
            fight->End(Result::lose, CardFight::Reason::surrender);
    }

    // ---- The way out

    void OnReturn(Player& player, std::uint32_t) {
        State& state = states_[player.id];
        if (state.fight && state.fight->Told()) {
            auto& all = player.colosseum.history;
            auto told = *state.fight->Told();
            told.id = static_cast<std::uint32_t>(all.size()) + 1;
            all.insert(all.begin(), told);
        }
        state.fight = nullptr;
        player.sender.A2C_reconnect_address("", players.tickets.Issue(player.id), "127.0.0.1", players.areaPort);
    }

    // ---- Lines

    void EndAll(std::uint32_t state, std::uint32_t reason = CardFight::Reason::timeup) {
        for (auto& [id, one] : states_)
            if (one.fight)
                one.fight->End(state, reason);
    }
    void Win(std::istream&) { EndAll(Result::win); }
    void Lose(std::istream&) { EndAll(Result::lose); }
    void Tie(std::istream&) { EndAll(Result::draw, CardFight::Reason::total_hp); }
    void Refuse(std::istream&) { refuses_ = true; }
    void Alone(std::istream&) { isAlone_ = true; }

    std::map<std::uint32_t, State> states_;  // by player
    bool refuses_ = false, isAlone_ = false;
};
TOPIC(Matches);

}  // namespace LocalWorld
