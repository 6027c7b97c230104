#include <algorithm>

#include "localworld/Topic.h"

namespace LocalWorld {

// What clients work out by themselves: how strong a player is, and what he is doing.
class Reports : public Topic {
public:
    explicit Reports(Players& players) : Topic(players) {
        using Server = DispatcherServer;
        On(&Server::C2A_request_update_battlepower, &Reports::OnPower);
        On(&Server::C2A_request_update_character_battlepower, &Reports::OnCharacters);
        On(&Server::C2A_request_update_norwend_battlepower, &Reports::OnNorwendPower);
        On(&Server::C2A_update_norwend_data, &Reports::OnNorwend);
        On(&Server::C2A_update_account_stateflag, &Reports::OnState);
    }

private:
    using Numbers = std::vector<std::uint32_t>;

    void OnPower(Player& player, const Norwend::Network::mission_protocol::battlepower_struct& power) {
        player.report.power = power;
        player.sender.A2C_response_update_battlepower(0);
    }
    void OnCharacters(Player& player, const Numbers& serials, const Numbers& powers) {
        for (std::size_t i = 0; i < std::min(serials.size(), powers.size()); ++i)
            player.report.characters[serials[i]] = powers[i];
    }
    void OnNorwendPower(Player& player, std::uint32_t power) { player.report.norwendPower = power; }
    void OnNorwend(Player& player, const Numbers& values) {
        constexpr std::size_t kValues = 6;
        if (values.size() == kValues)
            player.report.norwend = values;
    }
    void OnState(Player& player, std::uint64_t state) { player.report.state = state; }
};
TOPIC(Reports);

}  // namespace LocalWorld
