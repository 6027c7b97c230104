#pragma once
#include "VirtualButton.h"
#include "VirtualStick.h"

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

// Moves as a whole.
class AnimationStick : public VirtualStick {
public:
    Group<TouchReaction> ButtonDown{"ButtonDown"}, ButtonUp{"ButtonUp"};

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnButtonDown() override { ButtonDown.Play(GetObject()); }
    void OnButtonUp() override { ButtonUp.Play(GetObject()); }
    Vector3 m_BasePos;
};

class AnimationButton : public VirtualButton {
public:
    Group<TouchReaction> Down{"ButtonDown"}, Up{"ButtonUp"};
    Setting<bool> ButtonDownDie{"ButtonDownDie"}, ButtonUpDie{"ButtonUpDie"};  // and with it its object
    Setting<bool> UseDownAnim{"UseDownAnim", true}, UseUpAnim{"UseUpAnim", true};
    void ButtonDown() { OnButtonDown(); }

private:
    void OnButtonDown() override;
    void OnButtonUp() override;
};
