/*
 * Counts defeated event enemies for each player and hands out the rewards that depend on those
 * counts. OnDeed raises the counts as players report what they did, OnAsk shows them, and OnReward
 * and OnExtraReward compare them with the missions in the master tables. Both the counts and the
 * marks for received rewards live in the player's flags, under keys that IndexOf builds from
 * event, enemy and rarity. A mark is set before its reward is given, so the same request can come
 * again without paying twice.
 */
#include <utility>

#include "localworld/DeveloperCommand.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/EventEnemyLibraryData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The enemies of events: how often somebody has defeated each of them, and the reward of a mission, which he gets once.
class EventEnemies : public Topic {
public:
    explicit EventEnemies(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_eventenemylibrary_information, &EventEnemies::OnAsk);
        On(&DispatcherServer::C2A_request_eventenemylibrary_get_reward, &EventEnemies::OnReward);
        On(&DispatcherServer::C2A_request_eventenemylibrary_get_extra_reward, &EventEnemies::OnExtraReward);
        On(&DispatcherServer::debugcommand, &EventEnemies::OnCommand);
        players.OnDeed.Add(this, &EventEnemies::OnDeed);
    }

private:
    // Of an enemy; of none: whether he has had the last one of the event.
    static std::int64_t& Received(Player& player, std::uint32_t event, std::uint64_t enemy = 0,
                                  std::uint32_t rarity = 0) {
        return player.belongings.flags[OwnFlags::kEventEnemies][IndexOf(event, enemy, rarity)];
    }
    // Packs three numbers into one key by decimal places: event 2, enemy 1001 and rarity 3 give
    // 20000000010013. Rarity must stay below 10 and the enemy code below a million million, or two
    // keys could fall together.
    static std::uint64_t IndexOf(std::uint32_t event, std::uint64_t enemy, std::uint32_t rarity) {
        constexpr std::uint64_t kEvents = 10'000'000'000'000, kRarities = 10;
        return event * kEvents + enemy * kRarities + rarity;
    }
    // Whoever isn't new here has met them before.
    std::int64_t& Defeated(Player& player, std::uint32_t event, std::uint64_t enemy, std::uint32_t rarity) const {
        constexpr std::int64_t kUsual = 20;
        // Only the first access sets the starting number, and even a mere look stores it; after
        // that the value found is kept. So a first defeat makes 21, or 1 where newcomers are poor.
        return player.belongings.flags[OwnFlags::kEventEnemiesDefeated]
            .try_emplace(IndexOf(event, enemy, rarity), players.newcomersArePoor ? 0 : kUsual)
            .first->second;
    }
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        const auto tables = WorldTables().PartialData3;
        if (!tables || deed != quest_clear_type::destory_enemy)
            return;
        // One defeat counts in every event whose library lists the enemy. The deed carries no
        // rarity, so only entries with rarity 0 are raised.
        for (const auto& [event, library] : tables->EventEnemyLibraryTable)
            for (const auto& enemy : library->enemyList)
                if (enemy.baseCharacterCode == what && !enemy.rarity)
                    Defeated(player, event, what, 0) += count;
    }
    // Null for an unknown event as well as when the table part isn't loaded, so callers have one
    // case to test.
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
                    {enemy.baseCharacterCode, enemy.rarity,
                     static_cast<std::uint64_t>(Defeated(player, event, enemy.baseCharacterCode, enemy.rarity)),
                     static_cast<std::uint64_t>(Received(player, event, enemy.baseCharacterCode, enemy.rarity))});
        }
        // An unknown event is answered too, with a state that was never filled in.
        player.sender.A2C_response_eventenemylibrary_information({state});
    }
    void OnReward(Player& player, std::uint32_t event, std::uint64_t code, std::uint32_t rarity, std::uint32_t wanted) {
        std::vector<std::uint32_t> given;
        const auto give = [&](const auto& enemy, const auto& mission) {
            auto& received = Received(player, event, enemy.baseCharacterCode, enemy.rarity);
            const std::int64_t bit = std::int64_t{1} << mission.bitPosition;
            // Code 0 asks for everything in the event that is finished and not yet received.
            // Otherwise enemy, rarity and mission must all match.
            const bool isMeant =
                !code || (enemy.baseCharacterCode == code && enemy.rarity == rarity && mission.missionCode == wanted);
            if (!isMeant || received & bit || !IsDone(player, event, enemy, mission))
                return;
            // Missions at positions 0 and 3 leave 1 + 8 = 9 here, so each is remembered by itself.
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
    bool IsDone(Player& player, std::uint32_t event, const auto& enemy, const auto& mission) const {
        const std::int64_t defeated = Defeated(player, event, enemy.baseCharacterCode, enemy.rarity);
        return static_cast<std::uint64_t>(defeated) >= mission.targetCount;
    }
    // Looks at the defeats alone: the rewards of the single missions needn't have been fetched. A
    // library without missions counts as done.
    bool HasDoneAll(Player& player, const NorwendData::EventEnemyLibraryData& library) const {
        for (const auto& enemy : library.enemyList)
            for (const auto& mission : enemy.missionList)
                if (!IsDone(player, static_cast<std::uint32_t>(library.eventCode), enemy, mission))
                    return false;
        return true;
    }
    void OnExtraReward(Player& player, std::uint32_t event) {
        const auto row = Library(event);
        // The exchange must stand last: it sets the mark, and may do so only once the row is there
        // and all is done. It returns the old mark, so a second request finds 1 and gets nothing.
        const bool isNew = row && HasDoneAll(player, *row) && !std::exchange(Received(player, event), 1);
        if (isNew)
            player.belongings.Give(row->completeRewardItemCode, row->completeRewardItemCount);
        player.sender.A2C_response_eventenemylibrary_get_extra_reward(event, isNew ? 0 : 1);
    }

    // "library reset EVENT": he has met nobody yet. "library defeat EVENT CHARACTER RARITY COUNT": so many more.
    void OnCommand(Player& player, const std::string& text) {
        const DeveloperCommand command(text);
        const bool isReset = command.Is("library reset", 1);
        const auto row = isReset || command.Is("library defeat", 4) ? Library(command.Number(0)) : nullptr;
        if (!row)
            return;
        const std::uint32_t event = command.Number(0);
        if (isReset)
            Received(player, event) = 0;
        for (const auto& enemy : row->enemyList) {
            auto& count = Defeated(player, event, enemy.baseCharacterCode, enemy.rarity);
            // Clears the count and the mission marks together. The entry stays at 0 rather than
            // vanishing, so Defeated doesn't bring the usual starting number back.
            if (isReset)
                count = Received(player, event, enemy.baseCharacterCode, enemy.rarity) = 0;
            else if (enemy.baseCharacterCode == command.Number<std::uint64_t>(1) && enemy.rarity == command.Number(2))
                count += command.Number<std::int64_t>(3);
        }
    }
};
TOPIC(EventEnemies);

}  // namespace LocalWorld
