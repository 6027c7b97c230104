#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {
class FieldObjectData;
}

// Another player who is near but out of sight: an arrow at the border of the screen, with a sign while he calls for
// help.
class UIFieldCharacterIndicator : public NorwendBehaviour {
public:
    void SetTarget(Norwend::Zoz::FieldObjectData& target);
    // To notices, rather along the border than into the picture. Names then give way to it.
    void GiveWay(std::vector<Rect>& covered);

private:
    void OnFrame() override;
    Bound<SceneObject> offscreenIndicator{"offscreenIndicator"}, arrow{"arrow"}, playerCollect{"playerCollect"};
    Setting<float> battleVisibleDistance{"battleVisibleDistance", 30}, inset{"inset", 15};  // beside all buttons
    Ref<Norwend::Zoz::FieldObjectData> m_target;
    Vector2 way_;
};
