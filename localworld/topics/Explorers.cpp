#include <map>

#include "localworld/ExplorerRanks.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/NorwendDatabase2.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The ranks of explorers and their rewards.
class Explorers : public Topic {
public:
    explicit Explorers(Players& players) : Topic(players, "explorer") {
        On(&DispatcherServer::C2A_request_explorerrank_info, &Explorers::OnInfo);
        On(&DispatcherServer::C2A_request_explorerrank_get_reward, &Explorers::OnGetReward);
        LineForConnected("points COUNT", "everybody gets so many explorer points", &Explorers::GivePoints);
    }

private:
    void OnInfo(Player& player) { player.sender.A2C_response_explorerrank_info(ExplorerRankOf(player)); }

    // Of all ranks that he has reached since the last time.
    void OnGetReward(Player& player) {
        const std::uint32_t before = player.rewardedRank, now = ExplorerRankOf(player).rank;
        StackItems rewards;
        for (const auto& [rank, row] : WorldTables2().ExplorerRankTable)
            if (rank > before && rank <= now)
                for (const auto& item : row->rewardItems)
                    rewards.push_back({item.itemCode, item.count});
        player.rewardedRank = now;
        GiveRewards(player, rewards);
        player.sender.A2C_notify_explorerrank_get_reward(before, now);
    }

    void GivePoints(Player& player, std::uint32_t count) {
        player.belongings.Give(Norwend::Zoz::DataUtility::TokenToCode(enum_item_code_token::explorer_point), count);
    }
};
TOPIC(Explorers);

}  // namespace LocalWorld
