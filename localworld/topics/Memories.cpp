/*
 * Counts tries, wins and opened chests for each difficulty and starts afresh when the week
 * changes. OnBattle counts a try and begins the fight, whose victory adds a win; OnBounty opens
 * the chest once there are enough wins. All of them reach the numbers through Of, which checks the
 * week first, so no timer is needed.
 */
#include <algorithm>

#include "localworld/Days.h"
#include "localworld/Fight.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleMemoriesDifficultyTableData.h"
#include "masterdata/BattleMemoriesTableData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "protocol/battle_memories_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Battles of the past: who has won how many this week, and the chests for enough of them.
class Memories : public Topic {
public:
    explicit Memories(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_battle_memories_info, &Memories::OnInfo);
        On(&DispatcherServer::C2A_request_battle_memories_create, &Memories::OnBattle);
        On(&DispatcherServer::C2A_request_battle_memories_bounty, &Memories::OnBounty);
    }

private:
    using Info = battle_memories_struct;
    // kCounts is the width of one difficulty's group, so a new count belongs before it. Adding one
    // moves the places of numbers already stored.
    enum Count : std::uint64_t { kTries, kWins, kChests, kCounts };  // by difficulty, behind the day of the last one

    static std::int64_t& Of(Player& player, std::uint32_t difficulty, Count count) {
        auto& counts = player.belongings.flags[OwnFlags::kMemories];
        // A copy, because clear() wipes the stored day as well; it is written back below.
        std::int64_t day = counts[0];
        if (Days().NoteToday(day, Term::Week))
            counts.clear();
        counts[0] = day;
        // Place 0 is the day. The wins of difficulty 2 lie at 1 + 2 * 3 + 1 = 8. Use the reference
        // at once, since a later call may clear the numbers.
        return counts[1 + difficulty * kCounts + count];
    }

    void OnInfo(Player& player) {
        std::vector<Info> infos;
        for (const auto& row : WorldTables().PartialData->BattleMemoriesDifficultyTable)
            infos.push_back({row.code, static_cast<std::uint32_t>(Of(player, row.code, kTries)),
                             static_cast<std::uint32_t>(Of(player, row.code, kWins)),
                             Of(player, row.code, kChests) != 0});
        player.sender.A2C_response_battle_memories_info(infos);
    }
    // It has an answer only when there is none. What comes of it belongs to the battle, however it goes on.
    void OnBattle(Player& player, std::uint32_t code, const battleformation_struct& team) {
        const auto& rows = WorldTables().PartialData->BattleMemoriesTable;
        const auto row = std::ranges::find(rows, code, [](const auto& one) { return one.code; });
        if (row == rows.end() || player.isFighting)
            return player.sender.A2C_response_battle_memories_create(enum_result_state::error_invalid, code);
        // Counted before the fight begins, so a lost or abandoned one is a try too.
        ++Of(player, row->difficultyCode, kTries);
        // Runs when the battle is won, so it keeps its own copy of the difficulty. A battle begun
        // last week counts for the week in which it is won.
        const auto win = [difficulty = row->difficultyCode](Player& winner) { ++Of(winner, difficulty, kWins); };
        BeginFight(players, {{&player, team}}, {.code = static_cast<std::uint32_t>(row->battleCode), .wins = win});
    }

    void OnBounty(Player& player, std::uint32_t difficulty) {
        const auto& rows = WorldTables().PartialData->BattleMemoriesDifficultyTable;
        for (const auto& row : rows)
            if (row.code == difficulty && !Of(player, difficulty, kChests) &&
                Of(player, difficulty, kWins) >= row.needWinCount) {
                Of(player, difficulty, kChests) = 1;
                StackItems items;
                // Nothing is left to chance: the items of all draws are given. The rewardCode must
                // have a row in LotteryTable, as the result is used unchecked.
                for (const auto& draw : WorldTables().LotteryTable.Find(row.rewardCode)->lotteryDrawList)
                    for (const auto& item : WorldTables().LotteryItemTable.Find(draw.lotteryItemDataCode))
                        items.push_back({item.itemCode, item.itemCount});
                // The answer reports what GiveRewards returns, not the list put together above.
                items = GiveRewards(player, items);
                return player.sender.A2C_response_battle_memories_bounty(0, difficulty, items, {});
            }
        player.sender.A2C_response_battle_memories_bounty(enum_result_state::error_invalid, difficulty, {}, {});
    }
};
TOPIC(Memories);

}  // namespace LocalWorld
