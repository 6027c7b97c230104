#pragma once
#include "engine/Ref.h"
#include "protocol/eventlocation_struct.h"

class SceneObject;

namespace Norwend::Zoz {

// A place of a block where something happens, while the block is there.
class ActiveBlockEventLocation : public Tracked {
public:
    struct RectInfo {
        Ref<SceneObject> gameObj;  // marks the place in the world
        bool isActive = true;      // something can happen there now
    };
    Network::mission_protocol::eventlocation_struct location;
    RectInfo rectInfo;

    bool IsOpen(std::int32_t eventType) const {  // an enum_event_type
        return location.locationtype == static_cast<std::uint32_t>(eventType) && rectInfo.isActive && rectInfo.gameObj;
    }
};

}  // namespace Norwend::Zoz
