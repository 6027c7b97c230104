#pragma once
#include "engine/Component.h"

// Lets a cape swing behind whoever wears it.
class SpringManager : public Component {
public:
    float dynamicRatio = 1;                 // 0: it moves with the body alone
    static void AddTo(SceneObject& model);  // if something of it can swing

private:
    void OnShown() override { isHanging_ = false; }
    void OnLateFrame() override;
    Ref<SceneObject> bone_;
    Quaternion rest_;     // of the bone, seen from its parent
    Vector3 tip_, last_;  // its lower end in the world, in this frame and the one before
    bool isHanging_ = false;
};
