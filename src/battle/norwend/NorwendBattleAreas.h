#pragma once
#include <map>

#include "field/blocks/ActiveBlockEventLocation.h"
#include "models/ServerListener.h"
#include "protocol/norwendbattle_conquest_conquestarea_information.h"

class NorwendBattleConquestArea;
class NorwendBattleFieldCharacterBase;
class NorwendBattleManager;
class Prefab;

// Places of the battle between Norwends: some help or harm whoever is inside, some stop him, some can be conquered, and
// at some the fallen return. Who comes and goes is reported for those whom this client drives.
class NorwendBattleAreas : public Norwend::Models::ServerListener {
public:
    using Location = Norwend::Zoz::ActiveBlockEventLocation;
    using Record = Norwend::Network::mission_protocol::eventlocation_struct;
    using AreaInfo = Norwend::Network::mission_protocol::norwendbattle_conquest_conquestarea_information;

    explicit NorwendBattleAreas(NorwendBattleManager& battle);
    ~NorwendBattleAreas() override;
    Routine InitializeEventLocation(std::vector<Record> records);
    void Clear();
    void OnUpdate();  // each frame of a round

    std::vector<Shared<Location>> eventLocationList;
    std::vector<Shared<NorwendBattleConquestArea>> conquestAreas;
    Ref<Location> Find(std::uint32_t id) const;
    Ref<NorwendBattleConquestArea> FindConquestArea(std::uint32_t id) const;
    void SetOwners(const std::vector<AreaInfo>& infos);  // of a battle that has begun before
    void SendJoinInConquestArea(bool joinIn, std::uint32_t objectId, std::uint32_t areaId);

private:
    void OnUpdateEventLocation(const std::vector<Record>& records);
    void Keep(const AreaInfo& info);
    void OnRecvJoinArea(const AreaInfo& info);
    void OnRecvConquest(std::uint64_t shieldTime, const AreaInfo& info);
    void CreateEventLocationSingle(const Record& record);
    void AddConquestArea(const Record& record);
    void UpdateEventLocationSingle(Location& location, const Record& record);
    static void CreateEventLocationEffect(Location& location);
    void Tell(const Location& place, std::uint32_t objectId, bool isInside);
    void RunEventLocations(NorwendBattleFieldCharacterBase& one);

    NorwendBattleManager& battle_;
    bool isInitialized_ = false;
    struct Early {  // told while they are being made
        std::map<std::uint32_t, Record> places{};
        std::map<std::uint32_t, AreaInfo> areas{};
    } early_;
    Shared<Prefab> symbol_;
    Ref<SceneObject> root_;
};
