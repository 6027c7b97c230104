#pragma once
#include <array>

#include "engine/Component.h"

// Puts the feet of whoever stands still onto the ground below them: on a slope one knee bends. The player may choose
// that it doesn't.
class FootPlacement : public Component {
public:
    static void AddTo(SceneObject& model);  // if it has legs

private:
    struct Leg {
        Ref<SceneObject> thigh, shin, foot;
        float height = 0;  // of the ground below it, above that of the body
    };
    struct Pose {
        Ref<SceneObject> bone;
        Vector3 position;
        Quaternion rotation;
    };
    void OnFrame() override;
    void OnLateFrame() override;
    bool StandsStill();
    void Bend(const Leg& leg, Vector3 ankle);

    Ref<SceneObject> hips_;
    std::array<Leg, 2> legs_;
    std::vector<Pose> moved_;  // as the motion has them
    Vector3 place_;
    float strength_ = 0;
};
