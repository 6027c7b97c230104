/*
 * Plays each named clip on every animation below the control that has it, then copies the chosen
 * objects onto the control with their local pose reset.
 */
#include "TouchReaction.h"

#include "engine/Animation.h"
#include "engine/SceneObject.h"

void TouchReaction::Play(SceneObject& control) const {
    const auto animations = control.FindAllBelow<Animation>();
    for (std::size_t i = 0; i < Anim.size(); ++i)
        for (auto* animation : animations)
            if (const std::string& clip = Anim[i].animationClipName; !clip.empty() && animation->HasClip(clip))
                Anim[i].crossFade ? animation->CrossFade(clip) : animation->Play(clip);
    // An entry without an object, or with createChild off, makes nothing.
    for (std::size_t i = 0; i < CreateObjs.size(); ++i)
        if (CreateObjs[i].createObject && CreateObjs[i].createChild)
            Copy(*CreateObjs[i].createObject, control).SetLocalPose({});
}
