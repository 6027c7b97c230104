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
    };
    Network::mission_protocol::eventlocation_struct location;
    RectInfo rectInfo;
};

}  // namespace Norwend::Zoz
