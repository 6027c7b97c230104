/*
 * Keeps the fog squares of the current block and a table of fog rates for the blocks of regions.
 * SetupMapFog comes first: it fills the squares from a 64-bit mask and fetches the region's rates
 * if they are not there yet. UpdateMapFog then clears squares around the player, and
 * SendUpdateMapFog tells the server and stores the new mask. Both write the current block's rate
 * into the same table that the server's answers fill, so a lookup by region or warp point reads
 * one place.
 */
#include "MapFog.h"

#include <algorithm>
#include <bit>

#include "engine/Time.h"
#include "masterdata/BlockData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/MapInfo.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/ResultTexts.h"
#include "models/login/AccountModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/mapfog_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Zoz {

MapFog::MapFog() {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_response_get_region_mapfog, &MapFog::OnReceivedRegionMapFogs);
    On(&Server::A2C_response_get_reward_mapfog, &MapFog::OnRecvGetRewardMapFog);
}

// ---- The squares

bool MapFog::Cell::IsNear(Vector3 place) const {
    // The margin of 15 makes a square of 67.5 react over a width of 97.5. Neighbours overlap
    // there, so a player close to a shared corner can open four at once.
    const float more = cFogTouchRectAddRange;
    return place.x >= RectBottomLeft.x - more && place.x < RectTopRight.x + more &&
           place.z >= RectBottomLeft.z - more && place.z < RectTopRight.z + more;
}

// The cast drops the fraction: 7 of 24 gives 29, so 100 appears only once the full count is
// reached. More squares than needed are capped at 100, and a block that needs none counts as done.
std::uint32_t MapFog::CalculateMapFogReleaseRate(int released, int full) {
    if (full <= 0)
        return 100;
    return static_cast<std::uint32_t>(std::min(static_cast<float>(released) / static_cast<float>(full) * 100, 100.0f));
}
std::uint32_t MapFog::GetMapFogReleaseRate() const {
    return CalculateMapFogReleaseRate(releaseCount_, fullReleaseCount_);
}
bool MapFog::IsFogRewardExist() const {
    return CurrentRewardBlockData && !CurrentRewardBlockData->fogRewardList.empty();
}

void MapFog::SetupMapFog(std::uint32_t mapCode, std::uint32_t areaCode, std::uint32_t blockId, std::uint64_t fog,
                         bool receivedFogReward) {
    // Has to come before the region table is touched below, or this block's rate would be stored
    // among those of another account and then wiped.
    ForgetOthers();
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(mapCode);
    IsReceivedFogReward = receivedFogReward;
    CurrentRewardBlockData = BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(areaCode, blockId);
    MapFogCurrentAreaCode = areaCode;
    MapFogCurrentBlockId = blockId;
    flag_ = fog;
    fullReleaseCount_ = map.fullOpenGridNum;
    releaseCount_ = std::popcount(fog);
    // With no last position and no waiting time, the first UpdateMapFog in the new block does its
    // check at once, even if the player stands at the same coordinates as before.
    lastPosition_.reset();
    waitTime_ = 0;
    for (int column = 0; column < kSide; ++column)
        for (int row = 0; row < kSide; ++row) {
            // The mask goes column by column: column 3, row 2 is bit 26. UpdateMapFog sets bits by
            // the index in cells_, so both have to keep this order.
            const int bit = column * kSide + row;
            auto& cell = cells_[static_cast<std::size_t>(bit)];
            const float middle = kSide / 2;
            const Vector3 size(cMapFogRange, 0, cMapFogRange);
            // The map's centre is the corner between columns 3 and 4. Column 3 starts 67.5 below
            // realCenterX, and the whole grid reaches 270 to either side.
            cell.RectBottomLeft = {map.realCenterX + (static_cast<float>(column) - middle) * cMapFogRange, 0,
                                   map.realCenterZ + (static_cast<float>(row) - middle) * cMapFogRange};
            cell.RectTopRight = cell.RectBottomLeft + size;
            cell.RectCenter = cell.RectBottomLeft + size / 2;
            cell.IsActive = !(fog >> bit & 1);
        }
    // fullOpenGridNum may be less than 64, so a block can be finished while some bits are still
    // unset. The mask is then filled up to kAll, which IsCanReceiveFogReward and the early return
    // in UpdateMapFog look for. The server hears of it only if the block has fog and its mask was
    // not full already.
    if (releaseCount_ >= fullReleaseCount_) {
        for (auto& cell : cells_)
            cell.IsActive = false;
        if (HasFog() && flag_ != kAll)
            SendUpdateMapFog(kAll);
        flag_ = kAll;
    }
    OnMapFogSetup.Raise(cells_);
    SynchronizeBlockFogsByRegionCode(WorldAreaTableHelper::GetRegionCode(areaCode));
    // A block without fog gets no entry, as its rate of 100 would say nothing about what the
    // player has seen.
    if (auto* entry = HasFog() ? Entry(areaCode, blockId) : nullptr)
        *entry = {GetMapFogReleaseRate(), IsReceivedFogReward};
}

void MapFog::UpdateMapFog(Vector3 player) {
    if (flag_ == kAll)
        return;
    // The wait limits the check of the 64 squares to about three times a second, and a player who
    // has not moved since the last check is passed over as well.
    waitTime_ -= Time::Delta();
    if (waitTime_ > 0)
        return;
    waitTime_ = cFogUpdateWaitTime;
    if (lastPosition_ == player)
        return;
    lastPosition_ = player;
    std::uint64_t newFlag = flag_;
    for (std::size_t i = 0; i < cells_.size(); ++i)
        if (cells_[i].IsActive && cells_[i].IsNear(player)) {
            cells_[i].IsActive = false;
            newFlag |= std::uint64_t{1} << i;
        }
    if (newFlag == flag_)
        return;
    // Counted before SendUpdateMapFog, which works out the rate for the region table from
    // releaseCount_. The count stays as it is when the mask is filled up to kAll, and the cap at
    // 100 covers the rest.
    releaseCount_ = std::popcount(newFlag);
    if (releaseCount_ >= fullReleaseCount_) {
        for (auto& cell : cells_)
            cell.IsActive = false;
        newFlag = kAll;
    }
    // Sent before the event is raised, so listeners who ask for the mask or the region table
    // already find the new state.
    SendUpdateMapFog(newFlag);
    OnMapFogUpdate.Raise(GetMapFogReleaseRate());
}

void MapFog::SendUpdateMapFog(std::uint64_t newFog) {
    Send([&](Models::SenderClient& sender) {
        sender.C2A_request_update_mapfog(MapFogCurrentAreaCode, MapFogCurrentBlockId, newFog);
    });
    flag_ = newFog;
    if (auto* entry = HasFog() ? Entry(MapFogCurrentAreaCode, MapFogCurrentBlockId) : nullptr)
        *entry = {GetMapFogReleaseRate(), IsReceivedFogReward};
}

// ---- Regions

void MapFog::ForgetOthers() {
    // The owner is account and world together, so a change of either empties the table. The
    // exchange stores the new owner in the same step.
    const auto& account = Models::AccountModel::Get();
    const std::string owner = account.DisplayId + "/" + std::to_string(account.SelectedWorldId());
    if (std::exchange(owner_, owner) != owner)
        regions_.clear();
}

// Makes the entry if there is none yet, with a rate of 0 and the reward marked as taken, so a
// fresh one offers no reward. Null if the block has no master data.
BlockFogData* MapFog::Entry(std::uint32_t areaCode, std::uint32_t blockId) {
    const auto block = BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(areaCode, blockId);
    return block ? &regions_[WorldAreaTableHelper::GetRegionCode(areaCode)].blocks[block->sameBlockFogId] : nullptr;
}

std::optional<BlockFogData> MapFog::GetBlockFogData(std::uint32_t regionCode, std::uint32_t sameBlockFogId) const {
    const auto region = regions_.find(regionCode);
    if (region == regions_.end())
        return std::nullopt;
    const auto block = region->second.blocks.find(sameBlockFogId);
    return block == region->second.blocks.end() ? std::nullopt : std::optional(block->second);
}
BlockFogData MapFog::GetBlockFogData(std::uint32_t warpPointId) const {
    const auto point = WarpPointTableHelper::Get(warpPointId);
    const auto block =
        point ? BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(point->worldAreaCode, point->areaBlockId)
              : nullptr;
    // A missing warp point, block or entry ends in the default data: rate 0 and no reward to
    // collect.
    return block ? GetBlockFogData(point->regionCode, block->sameBlockFogId).value_or(BlockFogData{}) : BlockFogData{};
}

void MapFog::SynchronizeBlockFogsByRegionCode(std::uint32_t regionCode) {
    if (!regions_[regionCode].isTold)
        Send([&](Models::SenderClient& sender) { sender.C2A_request_get_region_mapfog(regionCode); });
}

void MapFog::OnReceivedRegionMapFogs(std::uint32_t regionCode, const Fogs& fogs) {
    auto& region = regions_[regionCode];
    region.isTold = true;
    std::map<std::uint32_t, BlockFogData> told;
    for (const auto& fog : fogs)
        if (const auto block = BlockDataTableHelper::GetBlockDataBySameBlockFogId(fog.id))
            told.try_emplace(fog.id,
                             BlockFogData{CalculateMapFogReleaseRate(
                                              std::popcount(fog.opend),
                                              DatabaseAsset::GetInstance().GetMapInfo(block->mapId).fullOpenGridNum),
                                          fog.is_received_reward});
    for (const auto& [id, block] : told)
        region.blocks[id] = block;
}

// ---- Rewards

void MapFog::SendMapFogRewardGet(std::uint32_t areaCode, std::uint32_t blockId) {
    AskOnce([&](Models::SenderClient& sender) { sender.C2A_request_get_reward_mapfog(areaCode, blockId); });
}
void MapFog::OnRecvGetRewardMapFog(std::uint32_t result, std::uint32_t areaCode, std::uint32_t blockId,
                                   const Items& items, const Items& excludeItems) {
    Answered();
    if (Models::TellRefusal(result))
        return OnRewardRefused.Raise();
    if (auto* entry = Entry(areaCode, blockId))
        entry->IsReceivedReward = true;
    OnRecvReward.Raise(areaCode, blockId, items, excludeItems);
    // The reward may have been asked for a block other than the current one. Its table entry is
    // updated above in either case, but the flag and event of the current block are left alone
    // then.
    if (areaCode != MapFogCurrentAreaCode || blockId != MapFogCurrentBlockId)
        return;
    IsReceivedFogReward = true;
    OnMapFogRewardUpdate.Raise();
}

}  // namespace Norwend::Zoz
