#pragma once
#include <set>

#include "engine/Ref.h"
#include "protocol/eventlocation_struct.h"
#include "world/effects/HeldEffect.h"

class Collider;
class SceneObject;

namespace Norwend::Zoz {

// A place of a block where something happens, while the block is there.
class ActiveBlockEventLocation : public Tracked {
public:
    struct RectInfo {
        std::uint32_t eventID = 0;
        Ref<SceneObject> gameObj;          // marks the place in the world
        Ref<Collider> collider;            // null: nobody enters it
        std::set<std::uint32_t> contains;  // who is inside, by object id
        bool isActive = true;              // something can happen there now
    };
    Network::mission_protocol::eventlocation_struct location;
    RectInfo rectInfo;
    HeldEffect effect;
    Ref<SceneObject> model;  // of a wall

    bool IsOfType(std::int32_t eventType) const {  // an enum_event_type
        return location.locationtype == static_cast<std::uint32_t>(eventType);
    }
    bool IsOpen(std::int32_t eventType) const { return IsOfType(eventType) && rectInfo.isActive && rectInfo.gameObj; }
    std::int32_t Argument(std::size_t index) const {  // of its kind; 0 for one that the server hasn't told
        return index < location.typeargs.size() ? location.typeargs[index] : 0;
    }
};

}  // namespace Norwend::Zoz
