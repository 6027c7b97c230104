#pragma once
#include <functional>

#include "field/blocks/ActiveBlockEventLocation.h"
#include "models/ServerListener.h"

class NorwendObjectData;

namespace Norwend::Zoz {

class BlockManager;

// The places of a block where something happens: gates, herbs, walls, water to fish in. Whoever of them the player's
// character enters is reported, once for each time.
class EventLocations : public Models::ServerListener {
public:
    using Location = ActiveBlockEventLocation;
    using Record = Network::mission_protocol::eventlocation_struct;

    explicit EventLocations(BlockManager& blocks);

    void ExpectBlock();  // from now on the server speaks of the places of the next one
    void InitEventLocation(const Network::mission_protocol::block_data_struct& block);
    Shared<Location> CreateActiveBlockEventLocation(const Record& record);
    void DestroyEventLocation();
    void RunEventLocations(NorwendObjectData& object);  // each frame, with the player's character
    void UpdateEventlocationTimeErase();
    void SetBlockEventlocationActive(std::uint32_t locationId, bool flag);

    static bool CollisionDetection(const NorwendObjectData& object, const Location& location);

    Event<Location&> OnEventLocationAdd, OnEventLocationDelete, OnEventLocationChanged, OnBlockRectTouch;

private:
    using Activations = std::vector<Network::mission_protocol::eventlocation_activa_struct>;
    using Arguments = std::vector<Network::mission_protocol::eventlocation_eventarg_struct>;
    using Erasures = std::vector<Network::mission_protocol::eventlocation_timeerase_struct>;
    void WhenThere(std::uint32_t locationId, std::function<void()> change);  // the places may still be made
    void OnRecvBlockEventlocationActive(const Activations& events);
    void Switch(std::uint32_t locationId, bool flag);
    void OnRecvBlockEventLocationParameterUpdate(const Arguments& events);
    void ChangeArguments(const Network::mission_protocol::eventlocation_eventarg_struct& event);
    void OnRecvBlockEventlocationTimeErase(const Erasures& events);
    void BeginErasure(const Network::mission_protocol::eventlocation_timeerase_struct& event);

    Location* Find(std::uint32_t locationId) const;
    static Vector3 GetEventLocationPoint(const Location& location);
    void CreateEventLocationEffect(Location& location);
    void CreateEventLocationModel(Location& location);
    void Enter(NorwendObjectData& object, Location& location);
    static void Report(const NorwendObjectData& object, const Location& location);
    void Leave(NorwendObjectData& object, Location& location);

    BlockManager& blocks_;
    Ref<SceneObject> root_;
    struct Erasure {
        std::uint32_t area, block, location;
        std::uint64_t time;  // of the server, in milliseconds
    };
    std::vector<Erasure> erasures_;
    std::vector<std::function<void()>> early_;  // told of places that are still being made
    bool isNextExpected_ = false;
};

}  // namespace Norwend::Zoz
