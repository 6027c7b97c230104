#pragma once
#include "core/NorwendBehaviour.h"

namespace NorwendData {
struct ShakeCameraData;
}

// Shakes the cameras of the world, less and less, and less for whoever is far from the cause.
class ShakeEffectComponent : public NorwendBehaviour {
public:
    void StartEffect(const NorwendData::ShakeCameraData& data, Vector3 targetPosition);
    void StopEffect();
    bool IsRunning() const;
};
