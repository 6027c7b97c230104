#include <utility>

#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/battle_memories_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"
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
        On(&DispatcherServer::C2A_end_area_initialize, &Memories::OnField);
        players.OnDeed.Add(this, &Memories::OnDeed);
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

    void OnInfo(Player& player, std::uint32_t) { player.sender.A2C_response_battle_memories_info(InfosOf(player)); }
    void OnBattle(Player& player, std::uint32_t code, const battleformation_struct&) {
        for (const auto& row : WorldTables().PartialData->BattleMemoriesTable)
            if (row.code == code)
                fighting_[player.id] = row.difficultyCode;
        if (Info* info = Find(player, fighting_[player.id]))
            ++info->try_count;
    }
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t, std::uint32_t) {
        if (deed == quest_clear_type::battle_count_win)
            if (Info* info = Find(player, std::exchange(fighting_[player.id], 0)))
                ++info->clear_count;
    }
    // A won battle is told of at this moment; a lost one isn't.
    void OnField(Player& player, std::uint32_t) {
        After(1, [this, id = player.id] { fighting_.erase(id); });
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
    std::map<std::uint32_t, std::uint32_t> fighting_;   // in which difficulty, by player
};
TOPIC(Memories);

}  // namespace LocalWorld
