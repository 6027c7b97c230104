#pragma once
#include "engine/Component.h"

// The wind in all plants.
class PlantWaveController : public Component {
public:
    Setting<Vector3> WaveSpeed{"WaveSpeed", {0.05f, 0.05f, 0.05f}};  // radians a second
    Setting<Vector3> WaveScale{"WaveScale", {0.1f, 0.05f, 0.1f}};    // metres

private:
    void OnFrame() override;
    Vector3 WaveScaleCurr{0.5f, 1, 1.5f};  // where each wave is
};
