#include "CameraEffectComponent.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CameraEffectComponent);

void CameraEffectComponent::StartVibration(VIBRATION_TYPE) {
    NOT_BUILT("CameraEffectComponent::StartVibration");
}
void CameraEffectComponent::ZoomStart(float, float) {
    NOT_BUILT("CameraEffectComponent::ZoomStart");
}
void CameraEffectComponent::ZoomEnd(std::optional<float>) {
    NOT_BUILT("CameraEffectComponent::ZoomEnd");
}
void CameraEffectComponent::Reset() {
    NOT_BUILT("CameraEffectComponent::Reset");
}
