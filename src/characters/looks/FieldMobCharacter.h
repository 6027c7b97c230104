#pragma once
#include "engine/Maths.h"
#include "protocol/Forward.h"

// Brings those who live in a block into it, each out of the record by which the server tells of it. Their bodies come
// as their RangeSwitchModelControlBase sees fit, from `rangeTargetPosition` at first. Null for somebody unknown.
// Whoever calls adds what moves them.
namespace Norwend::Zoz {

class MobFieldData;
class NpcFieldData;

struct FieldMobCharacter {
    static MobFieldData* MakeCharacter(const Network::mission_protocol::blockobject_struct& info,
                                       Vector3 rangeTargetPosition);
};
struct FieldNpcCharacter {
    static NpcFieldData* MakeCharacter(const Network::mission_protocol::blockobject_struct& info,
                                       Vector3 rangeTargetPosition);
};

}  // namespace Norwend::Zoz
