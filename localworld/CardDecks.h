#pragma once
#include <map>

#include "Belongings.h"
#include "protocol/colosseum_history_struct.h"
#include "protocol/colosseum_player_rank_all_information_struct.h"
#include "protocol/colosseum_team_struct.h"

namespace LocalWorld {

// What a player has in the colosseum.
struct CardDecks {
    static constexpr std::uint32_t kDecks = 5, kMembers = 10, kStamina = 5;

    std::uint32_t active = 1;
    std::vector<Norwend::Network::mission_protocol::colosseum_team_struct> decks;
    std::vector<Norwend::Network::mission_protocol::colosseum_history_struct> history;  // the latest first
    std::vector<std::uint32_t> favourites;                                              // of all players' matches

    void Prepare(const Belongings& belongings);                     // the first decks, unless there are any
    std::vector<std::uint64_t> ActiveDeck(Belongings& belongings);  // codes; 0: nobody
    struct Standing {                                               // in a season, with what was before
        std::uint32_t score = 0, highest = 0, won = 0, lost = 0;
        void Take(int points, std::uint32_t state);  // of a match
        template <class Pack>
        void Keep(Pack& pack) {
            pack(score, highest, won, lost);
        }
    };
    std::map<std::uint32_t, Standing> standings;
    Norwend::Network::mission_protocol::colosseum_player_rank_all_information_struct Ranks() const;

    std::uint32_t& StaminaOf(std::uint32_t kind) { return stamina_.try_emplace(kind, kStamina).first->second; }

    template <class Pack>
    void Keep(Pack& pack) {
        pack(active, decks, history, favourites, standings, stamina_);
    }

private:
    std::map<std::uint32_t, std::uint32_t> stamina_;
};

std::uint32_t DuelClassAt(std::uint32_t points);  // which one of their table has so many
std::uint32_t RunningSeason(std::uint32_t kind);  // of these duels; 0: none

}  // namespace LocalWorld
