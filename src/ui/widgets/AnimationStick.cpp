#include "AnimationStick.h"

#include "engine/ComponentType.h"

COMPONENT(AnimationStick);

void AnimationStick::OnFirstFrame() {
    VirtualStick::OnFirstFrame();
    m_BasePos = GetObject().LocalPosition();
}

void AnimationStick::OnFrame() {
    FollowFinger();
    GetObject().SetLocalPosition(m_BasePos + Vector3(GetCenter()));
}
