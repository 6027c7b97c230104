#pragma once
#include "engine/Animation.h"

// Lets things that move alike begin at other times and be a little faster or slower.
class ObjectAnimationSetting : public Component {
public:
    Bound<Animation> target{"target", Absent};  // else that of the same object
    Setting<float> randomMinStartTimeRate{"randomMinStartTimeRate"},
        randomMaxStartTimeRate{"randomMaxStartTimeRate", 1};
    Setting<float> randomMinSpeed{"randomMinSpeed", 0.9f}, randomMaxSpeed{"randomMaxSpeed", 1.1f};

    float GetSpeed() const;

private:
    void OnFirstFrame() override;
};

// Plays one more clip on the child "RootBox" of a monster: the one that goes with its usual movement, else that of its
// kind. Both lie in Chara/TYPE/CATEGORY/flashanim, as the monster's name tells.
class MonsterCallFlashBlend : public Component {
    void OnFirstFrame() override;
};
