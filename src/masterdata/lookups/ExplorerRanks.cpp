/*
 * Reads the explorer rank table to give a rank's row, the progress to the next rank and the
 * rewards of a range of ranks. The row lookups go through GetData, which caps the rank at the one
 * GetMaxRank gives.
 */
#include "ExplorerRanks.h"

#include <algorithm>
#include <cmath>

#include "engine/TextFormat.h"
#include "masterdata/AddCounted.h"
#include "masterdata/GameSettingsHelper.h"

namespace Norwend::Zoz {

using namespace NorwendData;

std::uint32_t ExplorerRankTableHelper::GetMaxRank() {
    const auto ranks = AllRows(Tables2().ExplorerRankTable);
    // Relies on the table's last row having the highest rank.
    return ranks.empty() ? 0 : ranks.back()->rank;
}
Ptr<const ExplorerRankData> ExplorerRankTableHelper::GetData(std::uint32_t rank) {
    return Tables2().ExplorerRankTable.Find(std::min(rank, GetMaxRank()));
}
float ExplorerRankTableHelper::GetPointPercent(std::uint32_t rank, std::uint32_t nextrank, std::uint64_t expPoint) {
    const auto current = GetData(rank), next = GetData(nextrank);
    if (!current || !next)
        return 0;
    const auto single = [](std::uint64_t points) { return static_cast<float>(static_cast<double>(points)); };
    // The min stops the unsigned subtraction from wrapping below zero. With a cumulative 1000 and
    // 400 points for the next rank, 1100 gives 0.25 and 900 gives 0.
    const float share =
        single(expPoint - std::min(expPoint, current->rankupCumulativePoint)) / single(next->rankupPoint);
    // 0 divided by 0 gives NaN, which counts as no progress.
    return std::isnan(share) ? 0 : share;
}
std::vector<ExplorerRankData::RewardItemData> ExplorerRankTableHelper::GetTotalRewardItemList(
    std::uint32_t startRank, std::uint32_t targetRank) {
    std::vector<Data::RewardItemData> total;
    const std::uint32_t last = std::min(targetRank, GetMaxRank());  // whatever rank the server tells
    // Both ends are included. Without the cap on last, GetData would give the top rank's row again
    // for each rank beyond it, and its rewards would be added repeatedly.
    for (std::uint32_t rank = startRank; rank <= last; ++rank)
        for (const auto& item : OrEmpty(GetData(rank)).rewardItems)
            if (item.itemCode)
                AddCounted(total, item, &Data::RewardItemData::itemCode);
    return total;
}
std::string ExplorerRankTableHelper::GetEmblemName(std::uint32_t rank) {
    return FormatText(GameSettingsHelper::ExplorerRankIconFormat(), OrEmpty(GetData(rank)).emblemCode);
}

}  // namespace Norwend::Zoz
