#include <algorithm>

#include "localworld/Fight.h"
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

// Battles of the past: who has won how many, and the chests for enough of them. A new start begins a new week.
class Memories : public Topic {
public:
    explicit Memories(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_battle_memories_info, &Memories::OnInfo);
        On(&DispatcherServer::C2A_request_battle_memories_create, &Memories::OnBattle);
        On(&DispatcherServer::C2A_request_battle_memories_bounty, &Memories::OnBounty);
    }

private:
    using Info = battle_memories_struct;
    std::vector<Info>& InfosOf(const Player& player) {
        auto& infos = infos_[player.id];
        if (infos.empty())
            for (const auto& row : WorldTables().PartialData->BattleMemoriesDifficultyTable)
                infos.push_back({.difficulty = row.code});
        return infos;
    }
    Info* Find(const Player& player, std::uint32_t difficulty) {
        for (Info& info : InfosOf(player))
            if (info.difficulty == difficulty)
                return &info;
        return nullptr;
    }

    void OnInfo(Player& player) { player.sender.A2C_response_battle_memories_info(InfosOf(player)); }
    // It has an answer only when there is none. What comes of it belongs to the battle, however it goes on.
    void OnBattle(Player& player, std::uint32_t code, const battleformation_struct& team) {
        const auto& rows = WorldTables().PartialData->BattleMemoriesTable;
        const auto row = std::ranges::find(rows, code, [](const auto& one) { return one.code; });
        Info* info = row == rows.end() || player.isFighting ? nullptr : Find(player, row->difficultyCode);
        if (!info)
            return player.sender.A2C_response_battle_memories_create(enum_result_state::error_invalid, code);
        ++info->try_count;
        const auto win = [this, difficulty = row->difficultyCode](Player& winner) {
            if (Info* won = Find(winner, difficulty))
                ++won->clear_count;
        };
        BeginFight(players, {{&player, team}}, {.code = static_cast<std::uint32_t>(row->battleCode), .wins = win});
    }

    void OnBounty(Player& player, std::uint32_t difficulty) {
        Info* info = Find(player, difficulty);
        const auto& rows = WorldTables().PartialData->BattleMemoriesDifficultyTable;
        for (const auto& row : rows)
            if (info && row.code == difficulty && !info->bonus_status && info->clear_count >= row.needWinCount) {
                info->bonus_status = true;
                StackItems items;
                for (const auto& draw : WorldTables().LotteryTable.Find(row.rewardCode)->lotteryDrawList)
                    for (const auto& item : WorldTables().LotteryItemTable.Find(draw.lotteryItemDataCode))
                        items.push_back({item.itemCode, item.itemCount});
                items = GiveRewards(player, items);
                return player.sender.A2C_response_battle_memories_bounty(0, difficulty, items, {});
            }
        player.sender.A2C_response_battle_memories_bounty(enum_result_state::error_invalid, difficulty, {}, {});
    }

    std::map<std::uint32_t, std::vector<Info>> infos_;  // by player
};
TOPIC(Memories);

}  // namespace LocalWorld
