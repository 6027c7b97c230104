#pragma once
#include "engine/Rendering.h"

namespace Norwend::Zoz {

// Stands on the field's sun, which is its moon by night: the weather gives its colour, the hour its height.
class LightController : public Component {
public:
    Setting<bool> EnableLightControl{"EnableLightControl"};  // false: it stays where the scene has it

private:
    void OnShown() override;
    Routine FollowWeather();
    void OnFrame() override;
    void OnUpdateLight(float intensity, Color color);
    void Turn(float minute);

    float degree_ = 0, degreeTarget_ = 0, rotateSpeed_ = 1, targetTime_ = 0, power_ = 1;
};

}  // namespace Norwend::Zoz
