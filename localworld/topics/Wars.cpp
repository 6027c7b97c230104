#include <algorithm>
#include <set>

#include "engine/Contains.h"
#include "localworld/Fight.h"
#include "localworld/Topic.h"
#include "localworld/War.h"
#include "masterdata/WarTableData.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_war_phase.h"
#include "protocol/war_time_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Phase = enum_war_phase;

// The way into the war: how it stands, who defends the players' side, and the start into a round.
class Wars : public Topic {
public:
    explicit Wars(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_war_top_information, &Wars::OnTop);
        On(&DispatcherServer::C2A_request_war_update_defense_deck, &Wars::OnDecks);
        On(&DispatcherServer::C2A_request_war_start, &Wars::OnStart);
    }

private:
    using Decks = std::vector<war_battle_defense_deck_struct>;

    void OnTop(Player& player) {
        const WarSeason& season = war_.Season();
        const WarSoldier* soldier = war_.Find(player.id);
        const bool isHeld = season.phase != Phase::non_holding;
        std::vector<war_group_information_struct> ours, theirs;
        if (isHeld)
            ours.push_back(war_.Ours());
        if (war_.IsDrawn())
            theirs.push_back(war_.Theirs());
        player.sender.A2C_response_war_top_information(
            isHeld ? War::kCode : 0, season.round, soldier != nullptr, false, war_.Species(), Times(), ours, theirs,
            season.phase, soldier ? soldier->decks : Decks(), soldier ? soldier->score : 0,
            soldier && season.round ? war_.RecordOf(player.id) : war_player_record_struct());
    }
    war_time_information_struct Times() {
        const WarSeason& season = war_.Season();
        const std::uint64_t ends = season.ends;
        if (season.phase == Phase::non_holding)
            return {ends, ends, ends, ends, 0};
        return {ends, ends, ends, season.began, war_.SeasonEnd()};
    }

    void OnDecks(Player& player, const Decks& wanted) {
        WarSeason& season = war_.Season();
        if (season.phase != Phase::entry)
            return player.sender.A2C_response_war_update_defense_deck(enum_result_state::error_war_not_season, {});
        const Decks& decks = season.soldiers[player.id].decks = Admitted(player, wanted);
        war_.Store();
        player.sender.A2C_response_war_update_defense_deck(0, decks);
    }
    // As many as the war allows, of the usual size, with his own heroes, each of them once. Whoever else is named
    // leaves his place empty.
    static Decks Admitted(Player& player, Decks decks) {
        decks.resize(std::min<std::size_t>(decks.size(), War::Row().defenseDeckCount));
        std::set<std::uint32_t> defenders;
        for (auto& deck : decks) {
            deck.character_serial.resize(std::min(deck.character_serial.size(), Fight::kMostOfATeam));
            for (std::uint32_t& serial : deck.character_serial)
                if (!player.belongings.FindCharacter(serial) || !defenders.insert(serial).second)
                    serial = 0;
            if (!Contains(deck.character_serial, deck.leader_serial))
                deck.leader_serial = 0;
        }
        return decks;
    }

    void OnStart(Player& player) {
        if (war_.Season().phase != Phase::battle || !war_.Find(player.id) || player.enigma)
            return OnTop(player);  // how the war stands by now
        player.isInWar = true;
        players.OnLead.Raise(player, War::kArea);
    }

    War& war_ = *players.war;
};
TOPIC(Wars);

}  // namespace LocalWorld
