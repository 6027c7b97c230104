#pragma once
#include "engine/Component.h"

// The light that comes from everywhere. The last one of a scene wins.
class AmbientController : public Component {
public:
    Setting<Color> ambientLight{"ambientLight"};
    Setting<float> ambientIntensity{"ambientIntensity", 1};

private:
    void OnFrame() override;
};
