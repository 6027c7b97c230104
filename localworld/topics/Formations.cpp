/*
 * Answers requests about a player's battle teams, the shapes they can stand in, their card decks
 * and the heroes he has named. All of it lives in the player's belongings, the named heroes among
 * his flags and the rest under teams. What the client sends as teams is trimmed before it is kept,
 * and the kept state is then sent back. Shapes are bought with an item and gold, and a new one
 * pushes out others of its group.
 */
#include <algorithm>
#include <iterator>
#include <set>

#include "engine/Contains.h"
#include "localworld/Costs.h"
#include "localworld/Fight.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Teams for battles, with their decks of cards.
class Formations : public Topic {
public:
    explicit Formations(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_battleformation_information, &Formations::OnTeams);
        On(&DispatcherServer::C2A_request_change_battleformation, &Formations::OnChangeTeams);
        On(&DispatcherServer::C2A_request_battleformationlist, &Formations::OnShapes);
        On(&DispatcherServer::C2A_request_get_battleformation, &Formations::OnLearnShape);
        On(&DispatcherServer::C2A_request_formation_card_information, &Formations::OnCards);
        On(&DispatcherServer::C2A_request_update_card_formation, &Formations::OnChangeCards);
        On(&DispatcherServer::C2A_request_battle_team_save_flag, &Formations::OnName);
        On(&DispatcherServer::C2A_request_battle_team_get_flag, &Formations::OnNamed);
    }

private:
    void OnTeams(Player& player) {
        const Teams& teams = player.belongings.teams;
        player.sender.A2C_update_battleformation(teams.active, teams.formations);
    }
    // His client may say anything: a team has so many places, and each hero stands in one of them.
    static battleformation_struct Admitted(battleformation_struct team) {
        std::set<std::uint32_t> members;
        // Serial 0 marks an empty place and may occur often; any other serial stays only where it
        // occurs first. Serials 7, 0, 7, 0 become 7, 0, 0.
        std::erase_if(team.slots, [&](const auto& slot) { return slot.serial && !members.insert(slot.serial).second; });
        // Cut after the repeats are gone, so that they use up no places. A shorter team keeps its
        // length, because the smaller of both sizes is taken.
        team.slots.resize(std::min(team.slots.size(), Fight::kMostOfATeam));
        return team;
    }
    void OnChangeTeams(Player& player, std::uint32_t active, const std::vector<battleformation_struct>& formations) {
        // An empty list is refused before anything is touched, so the teams he had stay as they
        // were.
        if (formations.empty())  // everybody has one at least
            return player.sender.A2C_response_change_battleformation(enum_result_state::error_invalid);
        Teams& teams = player.belongings.teams;
        teams.active = active;
        // The list sent replaces the old one as a whole; a team left out of it is gone.
        teams.formations.clear();
        std::ranges::transform(formations, std::back_inserter(teams.formations), &Formations::Admitted);
        player.sender.A2C_response_change_battleformation(0);
        // Sends the teams as they were kept, since Admitted may have taken heroes out of what the
        // client sent.
        OnTeams(player);
    }
    void OnShapes(Player& player) { player.sender.A2C_response_battleformationlist(player.belongings.teams.shapes); }
    // The next level takes the place of the one before.
    void OnLearnShape(Player& player, std::uint64_t code, std::uint32_t campaign) {
        const auto& shapes = WorldTables().BattleFormationTable;
        const auto shape = shapes.Find(code);
        auto& known = player.belongings.teams.shapes;
        // Must come before Pay, or a shape he already has would cost him again.
        if (Contains(known, code))
            return player.sender.A2C_response_get_battleformation(enum_result_state::error_already_get, code);
        // Pay stands last because it takes the price: it runs only for a code the table knows, and
        // nothing after it can refuse. An unknown code gets the same answer as a missing item.
        if (!shape || !Pay(player, *shape, campaign))
            return player.sender.A2C_response_get_battleformation(enum_result_state::error_less_item, code);
        // Drops what he knows of the same group, then adds the new code, so a group has one entry
        // at most afterwards. The lambda needs each known code to be in the table; those added
        // here have passed that check.
        std::erase_if(known,
                      [&](std::uint64_t other) { return shapes.Find(other)->formationGroup == shape->formationGroup; });
        known.push_back(code);
        player.sender.A2C_response_get_battleformation(0, code);
    }
    static bool Pay(Player& player, const NorwendData::BattleFormationTableData& shape, std::uint32_t campaign) {
        // A shape without a cost item can't be learned this way: the result is false and nothing
        // is taken. Otherwise item and gold are asked for in one call, whose result decides.
        return shape.evolutionCostItem &&
               player.belongings.TakeAll({{shape.evolutionCostItem, shape.evolutionCostItemCount},
                                          GoldOf(shape.evolutionCostGoldCount, campaign)});
    }
    void OnCards(Player& player) {
        std::vector<formation_card_struct> decks;
        for (const auto& [id, deck] : player.belongings.teams.cards)
            decks.push_back(deck);
        player.sender.A2C_response_formation_card_information(decks);
    }
    void OnChangeCards(Player& player, const std::vector<formation_card_struct>& decks) {
        // Decks are kept by formation_id: one that is sent replaces its namesake, and the others
        // stay. If an id comes twice in a message, the later deck wins.
        for (const auto& deck : decks)
            player.belongings.teams.cards[deck.formation_id] = deck;
        player.sender.A2C_response_update_card_formation(0);
        // Only the decks just sent go back, unlike OnCards, which sends all of them.
        player.sender.A2C_response_formation_card_information(decks);
    }
    // Some battles may be fought only by those whom the player has named before.
    void OnName(Player& player, const battleformation_struct& team) {
        // Kept as flags, with the slot number as index and the hero's serial as value. Clearing
        // first matters: a slot missing from the new team would otherwise still name its old hero.
        // The client gets no answer to this.
        auto& named = player.belongings.flags[OwnFlags::kNamed];
        named.clear();
        for (const auto& slot : team.slots)
            named[slot.slot] = slot.serial;
    }
    void OnNamed(Player& player) {
        std::vector<std::uint32_t> serials;
        // Only the serials are returned; which slot each was named for is not.
        for (const auto& [place, serial] : player.belongings.flags[OwnFlags::kNamed])
            serials.push_back(static_cast<std::uint32_t>(serial));
        player.sender.A2C_response_battle_team_get_flag(serials);
    }
};
TOPIC(Formations);

}  // namespace LocalWorld
