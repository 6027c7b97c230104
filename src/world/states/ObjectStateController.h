#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::ObjectState {

enum class OBJECT_STATE {
    NONE,
    IDLE,
    MOVE_REMOTE,
    DAMAGE,
    DOWN,
    FAINT,
    ACTION,
    STATIONARY,
    KNOCKBACK,
    NO_MOTION_KNOCKBACK,
    BLOWOFF,
    DEAD,
    DEAD_BLOWOFF,
    DEAD_LOOP,
    SP_ATK_REMOTE,
    SP_ATK_FAIL,
    RESURRECTION,
    ADVENT,
    POP_ADVENT,
    REACTION,
    STONE,
    FROZEN,
    CRYSTAL,
    SLEEP,
    RESTRICTION,
    PARALYSIS,
    PREDATION,
    BE_PREDATION,
    IMMOBILIZED,
    INVINCIBLE,
    DRAMA_EMOTION,
    REPEAT_SWING,
    VICTORY,
    ROTATION_REMOTE,
    CROSS_RIVER,
    STOP,
    SOLID
};

}  // namespace Norwend::ObjectState

// What an object of the world is doing.
class ObjectStateController : public NorwendBehaviour {
public:
    using OBJECT_STATE = Norwend::ObjectState::OBJECT_STATE;
    OBJECT_STATE GetActiveState() const;
};
