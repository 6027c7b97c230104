#pragma once
#include "engine/Component.h"

// What a control does beside its work when it is pressed and released: clips of the animations below it, and copies of
// other objects.
struct TouchReaction {
    struct AnimationTag {
        Setting<std::string> animationClipName{"animationClipName"};
        Setting<bool> crossFade{"crossFade"};
    };
    struct CreateObjectTag {
        Bound<SceneObject> createObject{"createObject", Absent};
        Setting<bool> createChild{"createChild"};
    };
    GroupList<AnimationTag, 4> Anim{"Anim"};
    GroupList<CreateObjectTag, 4> CreateObjs{"CreateObjs"};
    void Play(SceneObject& control) const;
};
