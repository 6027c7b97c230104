#pragma once
#include <map>

#include "engine/Event.h"
#include "localworld/Rankings.h"
#include "localworld/WarGuards.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_battle_log_struct.h"
#include "protocol/war_character_count_struct.h"
#include "protocol/war_deck_detail_struct.h"
#include "protocol/war_field_effect_struct.h"
#include "protocol/war_group_information_struct.h"
#include "protocol/war_player_record_struct.h"
#include "protocol/war_species_information_struct.h"

namespace NorwendData {
struct WarTableData;
}

namespace LocalWorld {

// What a player has done in a season of the war.
struct WarSoldier {
    std::vector<Norwend::Network::mission_protocol::war_battle_defense_deck_struct> decks;
    std::uint32_t wins = 0, losses = 0;
    std::uint64_t score = 0, roundScore = 0;
    std::uint32_t attacks = 0;        // in this round
    std::vector<std::uint32_t> used;  // who has fought in it, by serial
    std::uint32_t Defenders() const;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(decks, wins, losses, score, roundScore, attacks, used);
    }
};

// How both sides stand, or have stood when a round ended.
struct WarStanding {
    Norwend::Network::mission_protocol::war_group_information_struct ours, theirs;
    std::map<std::uint32_t, std::uint64_t> scores;  // of the players, in that round

    template <class Pack>
    void Keep(Pack& pack) {
        pack(ours, theirs, scores);
    }
};

struct WarSeason {
    using Logs = std::map<std::uint32_t,  // by round
                          std::vector<Norwend::Network::mission_protocol::war_battle_log_struct>>;
    std::uint32_t phase = 0, round = 0;                 // the former an enum_war_phase
    std::uint64_t began = 0, roundBegan = 0, ends = 0;  // the last: of the phase
    std::map<std::uint32_t, WarSoldier> soldiers;       // by account
    std::vector<std::uint32_t> fallen;                  // of the guards' characters, in this round
    std::uint32_t lost = 0;                             // of the players' side
    Logs attacks, defences;
    std::map<std::uint32_t, WarStanding> outcomes;  // of the rounds that are over

    template <class Pack>
    void Keep(Pack& pack) {
        pack(phase, round, began, roundBegan, ends, soldiers, fallen, lost, attacks, defences, outcomes);
    }
};

// The war between the species, kept beside its players. Whoever signs up fights on the side of the humans, with some
// people of this world, against others of them.
class War {
public:
    static constexpr std::uint32_t kCode = 1, kArea = 331, kRounds = 3;
    static constexpr std::uint32_t kOurs = 100, kTheirs = 200;                        // groups
    static constexpr std::uint32_t kHumans = 1, kElves = 2, kDwarves = 3, kOrks = 4;  // species
    static constexpr std::uint32_t kAllies[] = {501, 502};   // who stand on the players' side anyway
    static constexpr std::uint32_t kWatchtower = 990003001;  // a map icon

    explicit War(Players& players) : players_(players) {}
    static const NorwendData::WarTableData& Row();

    // ---- The season
    WarSeason& Season();
    void Begin(std::uint32_t phase);
    void BeginSeason();
    bool IsPhaseOver() const;  // never before somebody has asked for the season
    std::uint64_t SeasonEnd();
    void Store();
    bool IsDrawn();  // who fights whom
    Event<> OnRoundBegun;
    Event<bool> OnRoundEnded;            // whether it was the last one
    Event<const Player*> OnAreaChanged;  // everybody there is shown it but this one; null: all of them

    // ---- Who is in it
    WarSoldier* Find(std::uint32_t account);  // null for who hasn't signed up
    std::vector<Player*> Soldiers();          // who are connected

    // ---- The guards
    const WarGuard* besieged = nullptr;  // whom one of the allies fights just now
    Norwend::Network::mission_protocol::war_character_count_struct CountOf(const WarGuard& guard);
    bool HasFallen(std::uint32_t serial);
    // What protects him; nothing once he is the last one who stands.
    std::vector<std::uint32_t> PassivesOf(const WarGuard& guard);
    Norwend::Network::mission_protocol::war_field_effect_struct EffectOf(const WarGuard& guard);
    Norwend::Network::mission_protocol::war_deck_detail_struct DeckOf(const WarGuard& guard);
    // Before anybody has fallen. Allies have one like the guards'.
    static Norwend::Network::mission_protocol::war_deck_detail_struct FirstTeamOf(std::uint32_t resident);

    // ---- How it stands
    WarStanding Standing();
    Norwend::Network::mission_protocol::war_group_information_struct Ours();
    Norwend::Network::mission_protocol::war_group_information_struct Theirs();
    std::vector<Norwend::Network::mission_protocol::war_species_information_struct> Species();
    std::uint32_t SpeciesOf(std::uint32_t account);
    // What people whom nobody plays earn in a round, and have earned so far.
    static std::uint64_t RoundScoreOf(std::uint32_t resident) { return 200 + resident % 7 * 90; }
    std::uint64_t ScoreOf(std::uint32_t resident) { return Season().round * RoundScoreOf(resident); }
    Ranking Places();
    std::uint32_t RankOf(std::uint32_t account);
    Norwend::Network::mission_protocol::war_player_record_struct RecordOf(std::uint32_t account);
    // As the log of a battle names him, in which he has earned so much.
    Norwend::Network::mission_protocol::war_battle_log_player_information_struct FighterOf(std::uint32_t account,
                                                                                           std::uint64_t score);

private:
    void Load();

    Players& players_;
    WarSeason season_;
    bool isLoaded_ = false;
};

// As clients are told of a character there; `health`: the part that he has left.
Norwend::Network::mission_protocol::war_character_struct InWar(
    const Norwend::Network::mission_protocol::characterinformation_struct& character, float health);

}  // namespace LocalWorld
