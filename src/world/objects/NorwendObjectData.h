#pragma once
#include "engine/Maths.h"
#include "engine/Ref.h"

namespace Norwend::Zoz {
class MoveLineEffectController;
}
class ObjectStateController;

// What the game knows of an object of the world, whether it is drawn or not.
class NorwendObjectData : public Tracked {
public:
    virtual ~NorwendObjectData() = default;
    Vector3 Position;
    Ref<Norwend::Zoz::MoveLineEffectController> MoveLineEffectCtrl;  // shows where it is going; none for most
    Ref<ObjectStateController> StateCtrl;                            // null until it is drawn
};
