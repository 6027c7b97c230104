#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct ShakeCameraData;
}

// Shakes the cameras of the world, less and less, and less for whoever is far from the cause.
class ShakeEffectComponent : public NorwendBehaviour {
public:
    void StartEffect(const NorwendData::ShakeCameraData& data, Vector3 targetPosition);
    void StopEffect();
    bool IsRunning() const { return shakeLifeTime_ > 0; }

private:
    void OnFrame() override;
    void Shake();
    void MoveBy(Vector3 offset);  // in place of the last one: whatever else moves the object counts too
    float NearnessOfCause() const;

    float shakeLifeTime_ = 0, shakeSpeed_ = 0, speedDecrease_ = 0;
    float sinX_ = 0, cosY_ = 0;
    Vector2 width_, widthDecrease_;
    float radius_ = 0, damping_ = 0;
    Vector3 targetPosition_, lastOffset_;
};
