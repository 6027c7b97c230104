#include <utility>

#include "localworld/OwnFlags.h"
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

    // Of an enemy; of none: whether he has had the last one of the event.
    static std::int64_t& Received(Player& player, std::uint32_t event, std::uint64_t enemy = 0,
                                  std::uint32_t rarity = 0) {
        constexpr std::uint64_t kEvents = 10'000'000'000'000, kRarities = 10;
        return player.belongings.flags[OwnFlags::kEventEnemies][event * kEvents + enemy * kRarities + rarity];
    }
    static Ptr<const NorwendData::EventEnemyLibraryData> Library(std::uint32_t event) {
        const auto tables = WorldTables().PartialData3;
        return tables ? tables->EventEnemyLibraryTable.Find(event) : nullptr;
    }

    void OnAsk(Player& player, std::uint32_t event) {
        eventenemylibrary_event_detail_struct state;
        if (const auto row = Library(event)) {
            state = {event, static_cast<std::uint64_t>(Received(player, event)), {}};
            for (const auto& enemy : row->enemyList)
                state.eventenemies.push_back(
                    {enemy.baseCharacterCode, enemy.rarity, kDefeated,
                     static_cast<std::uint64_t>(Received(player, event, enemy.baseCharacterCode, enemy.rarity))});
        }
        player.sender.A2C_response_eventenemylibrary_information({state});
    }
    void OnReward(Player& player, std::uint32_t event, std::uint64_t code, std::uint32_t rarity, std::uint32_t wanted) {
        std::vector<std::uint32_t> given;
        const auto give = [&](const auto& enemy, const auto& mission) {
            auto& received = Received(player, event, enemy.baseCharacterCode, enemy.rarity);
            const std::int64_t bit = std::int64_t{1} << mission.bitPosition;
            const bool isMeant =
                !code || (enemy.baseCharacterCode == code && enemy.rarity == rarity && mission.missionCode == wanted);
            if (!isMeant || received & bit || mission.targetCount > kDefeated)
                return;
            received |= bit;
            player.belongings.Give(mission.rewardItemCode, mission.rewardItemCount);
            given.push_back(mission.missionCode);
        };
        if (const auto row = Library(event))
            for (const auto& enemy : row->enemyList)
                for (const auto& mission : enemy.missionList)
                    give(enemy, mission);
        player.sender.A2C_response_eventenemylibrary_get_reward(event, code, rarity, given);
    }
    void OnExtraReward(Player& player, std::uint32_t event) {
        const auto row = Library(event);
        const bool isNew = row && !std::exchange(Received(player, event), 1);
        if (isNew)
            player.belongings.Give(row->completeRewardItemCode, row->completeRewardItemCount);
        player.sender.A2C_response_eventenemylibrary_get_extra_reward(event, isNew ? 0 : 1);
    }
};
TOPIC(EventEnemies);

}  // namespace LocalWorld
