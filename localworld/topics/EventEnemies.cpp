#include <utility>

#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The enemies of events: everybody has defeated each of them some times, and gets the reward of a mission once.
class EventEnemies : public Topic {
public:
    explicit EventEnemies(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_eventenemylibrary_information, &EventEnemies::OnAsk);
        On(&DispatcherServer::C2A_request_eventenemylibrary_get_reward, &EventEnemies::OnReward);
        On(&DispatcherServer::C2A_request_eventenemylibrary_get_extra_reward, &EventEnemies::OnExtraReward);
    }

private:
    static constexpr std::uint64_t kDefeated = 20;

    eventenemylibrary_event_detail_struct& Of(const Player& player, std::uint32_t event) {
        auto& state = states_[{player.id, event}];
        const auto row = Library(event);
        if (!state.eventcode && row) {
            state.eventcode = event;
            for (const auto& enemy : row->enemyList)
                state.eventenemies.push_back({enemy.baseCharacterCode, enemy.rarity, kDefeated, 0});
        }
        return state;
    }
    static Ptr<const NorwendData::EventEnemyLibraryData> Library(std::uint32_t event) {
        const auto tables = WorldTables().PartialData3;
        return tables ? tables->EventEnemyLibraryTable.Find(event) : nullptr;
    }

    void OnAsk(Player& player, std::uint32_t event) {
        player.sender.A2C_response_eventenemylibrary_information({Of(player, event)});
    }
    void OnReward(Player& player, std::uint32_t event, std::uint64_t code, std::uint32_t rarity, std::uint32_t wanted) {
        std::vector<std::uint32_t> received;
        const auto row = Library(event);
        auto& state = Of(player, event);
        for (std::size_t i = 0; row && i < state.eventenemies.size(); ++i)
            for (const auto& mission : row->enemyList[i].missionList) {
                auto& enemy = state.eventenemies[i];
                const std::uint64_t bit = std::uint64_t{1} << mission.bitPosition;
                const bool isMeant = !code || (enemy.code == code && enemy.rarity == rarity &&
                                               mission.missionCode == wanted);
                if (!isMeant || enemy.getreward & bit || mission.targetCount > enemy.count)
                    continue;
                enemy.getreward |= bit;
                player.belongings.Give(mission.rewardItemCode, mission.rewardItemCount);
                received.push_back(mission.missionCode);
            }
        player.sender.A2C_response_eventenemylibrary_get_reward(event, code, rarity, received);
    }
    void OnExtraReward(Player& player, std::uint32_t event) {
        const auto row = Library(event);
        const bool isNew = row && !std::exchange(Of(player, event).getcompletereward, 1);
        if (isNew)
            player.belongings.Give(row->completeRewardItemCode, row->completeRewardItemCount);
        player.sender.A2C_response_eventenemylibrary_get_extra_reward(event, isNew ? 0 : 1);
    }

    std::map<std::pair<std::uint32_t, std::uint32_t>, eventenemylibrary_event_detail_struct> states_;
};
TOPIC(EventEnemies);

}  // namespace LocalWorld
