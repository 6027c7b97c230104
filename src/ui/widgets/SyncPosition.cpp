/*
 * Copies a target's position, scaled and shifted on each axis, to its own object, at the one
 * moment that Execute names.
 */
#include "SyncPosition.h"

#include "engine/ComponentType.h"

COMPONENT(SyncPosition);

void SyncPosition::SyncTarget() {
    if (!Target)
        return;
    const Vector3 source = SyncTargetIsLocal ? Target->LocalPosition() : Target->Position();
    // A source of 2, a factor of 3 and an addition of 1 give 7.
    const Vector3 place{source.x * MultiplePosition->x + AdditivePosition->x,
                        source.y * MultiplePosition->y + AdditivePosition->y,
                        source.z * MultiplePosition->z + AdditivePosition->z};
    // The flag that chose the space for reading chooses it for writing too.
    SyncTargetIsLocal ? GetObject().SetLocalPosition(place) : GetObject().SetPosition(place);
}
void SyncPosition::OnShown() {
    if (Execute == PositionUpdate::OnShown)
        SyncTarget();
}
void SyncPosition::OnFirstFrame() {
    if (Execute == PositionUpdate::OnFirstFrame)
        SyncTarget();
}
void SyncPosition::OnFrame() {
    if (Execute == PositionUpdate::OnFrame)
        SyncTarget();
}
