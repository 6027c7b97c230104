#include "AnimatedControls.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"

COMPONENT(AnimationStick);
COMPONENT(AnimationButton);

void TouchReaction::Play(SceneObject& control) const {
    const auto animations = control.FindAllBelow<Animation>();
    for (std::size_t i = 0; i < Anim.size(); ++i)
        for (auto* animation : animations)
            if (const std::string& clip = Anim[i].animationClipName; !clip.empty() && animation->HasClip(clip))
                Anim[i].crossFade ? animation->CrossFade(clip) : animation->Play(clip);
    for (std::size_t i = 0; i < CreateObjs.size(); ++i)
        if (CreateObjs[i].createObject && CreateObjs[i].createChild)
            Copy(*CreateObjs[i].createObject, control).SetLocalPose({});
}

void AnimationStick::OnFirstFrame() {
    VirtualStick::OnFirstFrame();
    m_BasePos = GetObject().LocalPosition();
}

void AnimationStick::OnFrame() {
    FollowFinger();
    GetObject().SetLocalPosition(m_BasePos + Vector3(GetCenter()));
}

void AnimationButton::OnButtonDown() {
    VirtualButton::OnButtonDown();
    if (UseDownAnim)
        Down.Play(GetObject());
    if (UseDownAnim && ButtonDownDie)
        GetObject().Destroy();
}

void AnimationButton::OnButtonUp() {
    VirtualButton::OnButtonUp();
    if (UseUpAnim)
        Up.Play(GetObject());
    if (UseUpAnim && ButtonUpDie)
        GetObject().Destroy();
}
