/*
 * Lets an object follow another one's position, either in local or in world space.
 */
#pragma once
#include "engine/Component.h"

class SyncPosition : public Component {
public:
    /* With None, only a direct call of SyncTarget moves the object. */
    enum class PositionUpdate { OnShown, OnFrame, OnFirstFrame, None };
    Bound<SceneObject> Target{"Target", Absent};
    Setting<bool> SyncTargetIsLocal{"SyncTargetIsLocal"};
    Setting<Vector3> MultiplePosition{"MultiplePosition", Vector3::One()}, AdditivePosition{"AdditivePosition"};
    Setting<PositionUpdate> Execute{"Execute"};
    void SyncTarget();

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
};
