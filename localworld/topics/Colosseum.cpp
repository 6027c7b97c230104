#include <map>

#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/Enums.h"
#include "protocol/colosseum_stamina_information_struct.h"
#include "protocol/colosseum_team_struct.h"
#include "protocol/new_colosseum_ranking_guild_data_struct.h"
#include "protocol/new_colosseum_ranking_user_data_struct.h"
#include "protocol/new_colosseum_season_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What the menus of the colosseum ask: decks, stamina, seasons and their rankings.
class Colosseum : public Topic {
public:
    explicit Colosseum(Players& players) : Topic(players, "colosseum") {
        On(&DispatcherServer::C2A_request_colosseum_team_information, &Colosseum::OnDecks);
        On(&DispatcherServer::C2A_request_change_colosseum_team, &Colosseum::OnChangeDecks);
        On(&DispatcherServer::C2A_request_colosseum_change_team_name, &Colosseum::OnName);
        On(&DispatcherServer::C2A_request_colosseum_stamina, &Colosseum::OnStamina);
        On(&DispatcherServer::C2A_request_colosseum_recovery_stamina, &Colosseum::OnRecovery);
        On(&DispatcherServer::C2A_request_new_colosseum_open_season_info, &Colosseum::OnSeasons);
        On(&DispatcherServer::C2A_request_new_colosseum_reward_season_info, &Colosseum::OnRewardSeasons);
        On(&DispatcherServer::C2A_request_new_colosseum_get_season_ranking, &Colosseum::OnRanking);
        On(&DispatcherServer::C2A_request_join_duelroom, &Colosseum::OnRoom);
        On(&DispatcherServer::C2A_request_join_limitationroom, &Colosseum::OnRoomWithDeck);
        Line("tire", "nobody has stamina left for the colosseum", &Colosseum::Tire);
    }

private:
    static constexpr std::uint32_t kDecks = 5, kMembers = 10, kStamina = 5;
    struct State {
        std::uint32_t active = 1;
        std::vector<colosseum_team_struct> decks;
        std::map<std::uint32_t, std::uint32_t> stamina;  // by kind; full where it isn't known
    };

    State& Of(const Player& player) {
        State& state = states_[player.id];
        const auto& owned = player.belongings.inventory.character.characters;
        for (std::uint32_t id = 1; state.decks.size() < kDecks; ++id) {
            auto& deck = state.decks.emplace_back(colosseum_team_struct{id, "Deck " + std::to_string(id), {}});
            for (std::uint32_t slot = 1; slot <= kMembers; ++slot) {
                const bool isThere = slot <= owned.size() && (id == 1 ? slot <= kMembers - 2 : slot == 1);
                deck.slots.push_back({id, slot, isThere ? owned[slot - 1].serial : 0});
            }
        }
        return state;
    }

    void OnDecks(Player& player, std::uint32_t) {
        const State& state = Of(player);
        player.sender.A2C_update_colosseum_team(kMembers, state.active, state.decks);
    }
    void OnChangeDecks(Player& player, std::uint32_t active, const std::vector<colosseum_team_struct>& decks) {
        State& state = Of(player);
        state.active = active;
        state.decks = decks;
        player.sender.A2C_response_change_colosseum_team(0);
        OnDecks(player, 0);
    }
    void OnName(Player& player, std::uint32_t id, const std::string& name) {
        for (auto& deck : Of(player).decks)
            if (deck.team_id == id)
                deck.team_name = name;
        player.sender.A2C_response_colosseum_change_team_name(0);
        OnDecks(player, 0);
    }

    void OnStamina(Player& player, std::uint32_t) {
        std::vector<colosseum_stamina_information_struct> all;
        using Kind = enum_colosseum_type;
        for (const std::uint32_t kind : {Kind::colosseum, Kind::duel, Kind::colosseum_event, Kind::duel_event,
                                         Kind::duel_champion, Kind::duel_event2})
            all.push_back({player.id, Of(player).stamina.try_emplace(kind, kStamina).first->second, kind, 0});
        player.sender.A2C_response_colosseum_stamina(all);
    }
    void OnRecovery(Player& player, std::uint32_t kind) {
        Of(player).stamina[kind] = kStamina;
        player.sender.A2C_response_colosseum_recovery_stamina(0);
    }
    void Tire(std::istream&) {
        for (auto& [id, state] : states_)
            for (auto& [kind, stamina] : state.stamina)
                stamina = 0;
    }

    void OnSeasons(Player& player, std::uint32_t) {
        std::vector<new_colosseum_season_struct> seasons;
        for (const auto& [id, season] : WorldTables().PartialData->NewDuelSeasonTable)
            seasons.push_back({.season_id = id,
                               .score = 1240,
                               .season_score = 1240,
                               .highest_score = 1310,
                               .win = 7,
                               .lose = 4,
                               .rank = 3});
        player.sender.A2C_response_new_colosseum_open_season_info(seasons);
    }
    void OnRewardSeasons(Player& player, std::uint32_t) {
        player.sender.A2C_response_new_colosseum_reward_season_info({});
    }
    void OnRanking(Player& player, std::uint32_t season) {
        static constexpr const char* names[] = {"Liv", "Torben", "Asta", "Runa", "Eskil", "Signe", "Odd", "Frida"};
        std::vector<new_colosseum_ranking_user_data_struct> users;
        for (const char* name : names) {
            const auto place = static_cast<std::uint32_t>(users.size()) + 1;
            users.push_back({1000 + place, place, place, name, 1600 - 40 * place, place % 2 ? "Lantern Keepers" : ""});
        }
        const new_colosseum_ranking_user_data_struct self{player.id, 9, 12, "", 1240, ""};
        player.sender.A2C_response_new_colosseum_get_season_ranking(
            season, users, self, {users[2], users[5]}, {},
            {{1, 1, 1, "Lantern Keepers", 5800}, {2, 2, 2, "Gulls", 5100}});
    }

    // Nobody has opened one.
    void OnRoom(Player& player, const std::string&) {
        player.sender.A2C_response_join_duelroom(enum_result_state::error_duelroom_password_nomatch);
    }
    void OnRoomWithDeck(Player& player, const std::string& password, const std::vector<std::uint64_t>&) {
        OnRoom(player, password);
    }

    std::map<std::uint32_t, State> states_;  // by player
};
TOPIC(Colosseum);

}  // namespace LocalWorld
