#pragma once
#include <memory>
#include <optional>

#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"
#include "protocol/block_data_struct.h"

namespace NorwendData {
struct MapInfo;
}
class NorwendObjectData;
struct RaycastHit;

namespace Norwend::Zoz {

class ActiveBlockEventLocation;
class BlockArt;
class EventLocations;
class MapAttributeDataReader;
class MapFog;
class WayPointSystem;

// A block of the current area, as the server has told it.
struct AreaBlockData {
    std::uint32_t blockID = 0, mapID = 0, bgmID = 0;
    Ptr<const NorwendData::MapInfo> mapTableInfo;  // without files and fog for an unknown map
    std::optional<Network::mission_protocol::block_data_struct> svData;
};

// The blocks that the field is made of. One is there at a time: its scenery, the camera, light and ways of its map, the
// places where something happens, and the fog on its map.
class BlockManager : public Game::Manager::ManagerBase<BlockManager> {
public:
    static constexpr std::uint32_t CacheTypeField = 1,
                                   CacheTypeBattle = 2;  // whose scenery waits while the other is there
    using CacheType = std::optional<std::uint32_t>;
    using FlagTest = Func<bool, std::uint64_t, std::uint64_t, std::int64_t, std::int64_t>;  // category, index, from, to

    BlockManager();
    ~BlockManager();
    void FinalizeManager();
    void OnUpdate();
    void SetupReceiver();
    void RemoveReceiver();

    // ---- The blocks of the area
    void SetBlockInformation(const std::vector<Network::mission_protocol::block_data_struct>& blocks);
    AreaBlockData* FindAreaBlockData(std::uint32_t blockId);  // null: the server hasn't told of it
    AreaBlockData CreateAreaBlockData(std::uint32_t mapCode, std::uint32_t bgmId, std::uint32_t blockId);
    std::vector<AreaBlockData> AreaBlockDataList;
    AreaBlockData NowBlockData;                                     // the one that was loaded last
    std::uint32_t NowAreaID = 0, NowBlockMapID = 0, OldAreaID = 0;  // codes of maps
    Event<const AreaBlockData&> OnBlockChange;                      // it is there

    // ---- Loading one. `isBetweenFlag` stands in for the player's flags, which tell what is built of a map.
    Routine ReloadBlockData(std::uint32_t mapCode, std::uint32_t bgmId, std::uint32_t blockId, CacheType cacheType,
                            bool isDeleteAllEffects, FlagTest isBetweenFlag = {});
    Routine ReloadAreaBlockData(AreaBlockData block, CacheType cacheType, FlagTest isBetweenFlag);
    void DestroyBlockEventData(bool isDeleteAllEffects);
    void DestroyAllBlockData(bool isDeleteAllEffects);
    static void DeleteAllEffects();

    // ---- What it is made of
    std::unique_ptr<BlockArt> Art;
    std::unique_ptr<EventLocations> Locations;
    std::unique_ptr<MapFog> Fog;
    Shared<WayPointSystem> WayPoint;  // of the current block
    std::vector<Shared<ActiveBlockEventLocation>> ActiveEventLocationList;

    // ---- What others ask of the ground
    // Where an object can go that is sent along a ray: a point on the ground before whatever stands in its way. None:
    // the ray leads nowhere. `firstHitPoint` is what it met first.
    static std::optional<RaycastHit> MoveRaycast(const NorwendObjectData& moveTarget, Vector3 position, const Ray& ray,
                                                 float rayMaxDistance, int addFirstLayerMask = 0,
                                                 Vector3* firstHitPoint = nullptr);
    static void CreatePopEnemyEffect(NorwendObjectData& popObject);

    // ---- Balloons
    void ShowMessageBalloon(std::uint32_t objectId, const std::string& message, bool isField, float duration);
    bool IsSelfFishBalloonOn = false;
    void SetSelfFishBalllonActive(bool active);

private:
    Routine ReadAttributeLight(std::shared_ptr<const MapAttributeDataReader> reader);
};

}  // namespace Norwend::Zoz
