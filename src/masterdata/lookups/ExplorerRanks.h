#pragma once
#include "masterdata/ExplorerRankData.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

struct ExplorerRankTableHelper {
    using Data = NorwendData::ExplorerRankData;
    static std::uint32_t GetMaxRank();
    static Ptr<const Data> GetData(std::uint32_t rank);  // of the highest rank beyond it
    // How far towards the next rank, from 0 to 1.
    static float GetPointPercent(std::uint32_t rank, std::uint32_t nextrank, std::uint64_t expPoint);
    // The rewards of all these ranks, one entry an item, in the order of their first appearance.
    static std::vector<Data::RewardItemData> GetTotalRewardItemList(std::uint32_t startRank, std::uint32_t targetRank);
    static std::string GetEmblemName(std::uint32_t rank);
};

}  // namespace Norwend::Zoz
