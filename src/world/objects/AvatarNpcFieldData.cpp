/*
 * Sets up a field character from a server record: shared base data, then state, avatar look and
 * gait.
 */
#include "AvatarNpcFieldData.h"

#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::AvatarNpcFieldData);

namespace Norwend::Zoz {

void AvatarNpcFieldData::Initialize(const Record& info) {
    // The copy comes first, because BaseInfo() and BlockObject() read from it in the calls below.
    AvatarNpcInfo = info;
    Initialize(BaseInfo());
    SetObjectState(BlockObject().state);
    SetCharaData(BaseInfo().code, info.avatar, BaseInfo().scale.x, 0);
    SetActions(ACTION_ID::F_IDLE, ACTION_ID::F_RUN);
}

}  // namespace Norwend::Zoz
