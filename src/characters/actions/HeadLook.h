#pragma once
#include "engine/Component.h"

// Turns the head of a model to a point of the world, as far as a neck allows.
class HeadLook : public Component {
public:
    Vector3 targetPosition;
    float effect = 0;                // 0 to 1: how much of the way
    bool overrideAnimation = false;  // the motion of the head doesn't count

    static HeadLook* Of(SceneObject& model);  // null for one without a head

private:
    void OnLateFrame() override;
    Ref<SceneObject> head_;
};

// Makes a model look at a target for good; the manager gives one target to all that stand below it.
class EyeDirectionControl : public Component {
public:
    Bound<SceneObject> Target{"Target", Absent};

private:
    void OnFrame() override;
};
class EyeDirectionControlManager : public Component {
public:
    Bound<SceneObject> Target{"Target", Absent};

private:
    void OnShown() override;
    void OnFrame() override;
    std::vector<Ref<EyeDirectionControl>> controls_;
};
class EyeTargetObject : public Component {};  // marks what is looked at
