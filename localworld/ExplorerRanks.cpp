/*
 * Works out explorer ranks: a player's from the points he owns, a resident's from his level.
 */
#include "ExplorerRanks.h"

#include <algorithm>

#include "Residents.h"
#include "WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/NorwendDatabase2.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

explorer_rank_struct ExplorerRankOf(const Player& player) {
    const std::uint64_t points =
        player.belongings.CountOf(Norwend::Zoz::DataUtility::TokenToCode(enum_item_code_token::explorer_point));
    std::uint32_t rank = 1;
    // The highest rank whose threshold is reached wins, whatever the order of the rows. Somebody
    // who reaches none has rank 1.
    for (const auto& [number, row] : WorldTables2().ExplorerRankTable)
        if (row->rankupCumulativePoint <= points)
            rank = std::max(rank, number);
    return {rank, player.rewardedRank};
}
explorer_rank_struct ExplorerRankOf(Players& players, std::uint32_t account) {
    const Resident* resident = FindResident(account);
    constexpr std::uint32_t kLevels = 4;  // to a rank
    // The division rounds down: level 11 gives rank 2. Both fields get the same rank, so no reward
    // of a resident's is ever outstanding.
    return resident ? explorer_rank_struct{resident->level / kLevels, resident->level / kLevels}
                    : ExplorerRankOf(players.Find(account));
}

}  // namespace LocalWorld
