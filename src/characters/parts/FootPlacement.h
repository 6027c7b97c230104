#pragma once
#include <array>
#include <optional>

#include "engine/Component.h"

// Puts the feet of whoever stands still onto the ground below them: on a slope one knee bends. The player may choose
// that it doesn't.
class FootPlacement : public Component {
public:
    static void AddTo(SceneObject& model);  // if it has legs

private:
    struct Leg {
        Ref<SceneObject> thigh, shin, foot;
        std::optional<Vector3> seenAt = {};  // where the foot was when the ground below it was looked at
        float ground = 0, height = 0;        // above that of the body, and how much of it the leg has followed
    };
    struct Pose {
        Ref<SceneObject> bone;
        Vector3 position;
        Quaternion rotation;
    };
    void OnFrame() override;
    void OnLateFrame() override;
    bool StandsStill();
    void FollowGround(Leg& leg);
    void Bend(const Leg& leg, Vector3 ankle);

    Ref<SceneObject> hips_;
    std::array<Leg, 2> legs_;
    std::vector<Pose> moved_;  // as the motion has them
    Vector3 place_;
};
