#pragma once
#include <array>
#include <map>
#include <optional>

#include "masterdata/Rows.h"
#include "models/ServerListener.h"

namespace NorwendData {
struct BlockData;
}

namespace Norwend::Zoz {

// How much of a block the player has seen, for its map.
struct BlockFogData {
    std::uint32_t FogReleaseRate = 0;  // percent
    bool IsReceivedReward = true;
    bool IsCanReceiveReward() const { return FogReleaseRate >= 100 && !IsReceivedReward; }
};

// The fog on the map of the current block, in 64 squares. It goes for good where the player has been near; for the
// whole of a block there is a reward.
class MapFog : public Models::ServerListener {
public:
    static constexpr int kSide = 8;
    static constexpr float cMapFogRange = 67.5f, cFogTouchRectAddRange = 15, cFogUpdateWaitTime = 0.3f;
    struct Cell {
        Vector3 RectBottomLeft, RectTopRight, RectCenter;
        bool IsActive = true;  // still under fog
        bool IsNear(Vector3 place) const;
    };
    using Cells = std::array<Cell, kSide * kSide>;

    MapFog();
    void SetupMapFog(std::uint32_t mapCode, std::uint32_t areaCode, std::uint32_t blockId, std::uint64_t fog,
                     bool receivedFogReward);
    void UpdateMapFog(Vector3 player);  // each frame

    // ---- The current block
    const Cells& MapFogList() const { return cells_; }
    std::uint32_t MapFogCurrentAreaCode = 0, MapFogCurrentBlockId = 0;
    bool IsReceivedFogReward = false;
    Ptr<const NorwendData::BlockData> CurrentRewardBlockData;
    std::uint32_t GetMapFogReleaseRate() const;
    bool HasFog() const { return fullReleaseCount_ != 0; }
    bool IsFogRewardExist() const;
    bool IsCanReceiveFogReward() const { return flag_ == kAll; }

    // ---- All blocks of a region, as the server has told them to this account
    std::optional<BlockFogData> GetBlockFogData(std::uint32_t regionCode, std::uint32_t sameBlockFogId) const;
    BlockFogData GetBlockFogData(std::uint32_t warpPointId) const;
    void SynchronizeBlockFogsByRegionCode(std::uint32_t regionCode);  // asks until it has been told

    void SendMapFogRewardGet() { SendMapFogRewardGet(MapFogCurrentAreaCode, MapFogCurrentBlockId); }
    void SendMapFogRewardGet(std::uint32_t areaCode, std::uint32_t blockId);

    using Items = std::vector<Network::mission_protocol::stack_item_struct>;
    Event<const Cells&> OnMapFogSetup;
    Event<std::uint32_t> OnMapFogUpdate;  // the new rate
    Event<> OnMapFogRewardUpdate;         // that of the current block has been taken
    Event<> OnRewardRefused;
    Event<std::uint32_t, std::uint32_t, const Items&, const Items&> OnRecvReward;  // area and block, items and overflow

private:
    static constexpr std::uint64_t kAll = ~std::uint64_t{0};
    using Fogs = std::vector<Network::mission_protocol::mapfog_struct>;
    void OnReceivedRegionMapFogs(std::uint32_t regionCode, const Fogs& fogs);
    void OnRecvGetRewardMapFog(std::uint32_t result, std::uint32_t areaCode, std::uint32_t blockId, const Items& items,
                               const Items& excludeItems);
    static std::uint32_t CalculateMapFogReleaseRate(int released, int full);
    void ForgetOthers();
    void SendUpdateMapFog(std::uint64_t newFog);
    BlockFogData* Entry(std::uint32_t areaCode, std::uint32_t blockId);

    Cells cells_;
    std::uint64_t flag_ = kAll;  // the cells without fog, a bit each
    int fullReleaseCount_ = 0, releaseCount_ = 0;
    std::optional<Vector3> lastPosition_;
    float waitTime_ = 0;

    struct Region {
        bool isTold = false;
        std::map<std::uint32_t, BlockFogData> blocks;  // by the fog that they share
    };
    std::map<std::uint32_t, Region> regions_;
    std::string owner_;  // the account and world that they belong to
};

}  // namespace Norwend::Zoz
