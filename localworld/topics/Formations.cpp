#include "localworld/Topic.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Teams for battles, with their decks of cards.
class Formations : public Topic {
public:
    explicit Formations(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_battleformation_information, &Formations::OnTeams);
        On(&DispatcherServer::C2A_request_change_battleformation, &Formations::OnChangeTeams);
        On(&DispatcherServer::C2A_request_battleformationlist, &Formations::OnShapes);
        On(&DispatcherServer::C2A_request_formation_card_information, &Formations::OnCards);
        On(&DispatcherServer::C2A_request_update_card_formation, &Formations::OnChangeCards);
    }

private:
    void OnTeams(Player& player, std::uint32_t) {
        const Teams& teams = player.belongings.teams;
        player.sender.A2C_update_battleformation(teams.active, teams.formations);
    }
    void OnChangeTeams(Player& player, std::uint32_t active, const std::vector<battleformation_struct>& formations) {
        player.belongings.teams.active = active;
        player.belongings.teams.formations = formations;
        player.sender.A2C_response_change_battleformation(0);
        player.sender.A2C_update_battleformation(active, formations);
    }
    void OnShapes(Player& player, std::uint32_t) {
        player.sender.A2C_response_battleformationlist(SampleFormations());
    }
    void OnCards(Player& player, std::uint32_t) {
        std::vector<formation_card_struct> decks;
        for (const auto& [id, deck] : player.belongings.teams.cards)
            decks.push_back(deck);
        player.sender.A2C_response_formation_card_information(decks);
    }
    void OnChangeCards(Player& player, const std::vector<formation_card_struct>& decks) {
        for (const auto& deck : decks)
            player.belongings.teams.cards[deck.formation_id] = deck;
        player.sender.A2C_response_formation_card_information(decks);
    }
};
TOPIC(Formations);

}  // namespace LocalWorld
