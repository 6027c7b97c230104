#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class NorwendObjectData;

// The splash and the ripples of whoever wades.
class CharacterWaterSurfaceController : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void UpdateWaterSufaseInfo();
    void Splash(int effect, Vector3 place) const;
    void UpdateEffect();

    Ref<NorwendObjectData> objectData_;
    std::optional<Vector3> surface_;  // above the object's feet; none on dry land
    float waterSurfaceRayTime_ = 0;
    bool isWaterArea_ = false;
    HeldEffect ripples_;
};
