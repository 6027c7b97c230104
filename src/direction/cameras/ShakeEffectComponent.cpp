#include "ShakeEffectComponent.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(ShakeEffectComponent);

void ShakeEffectComponent::StartEffect(const NorwendData::ShakeCameraData&, Vector3) {
    NOT_BUILT("ShakeEffectComponent::StartEffect");
}
void ShakeEffectComponent::StopEffect() {
    NOT_BUILT("ShakeEffectComponent::StopEffect");
}
bool ShakeEffectComponent::IsRunning() const {
    return false;
}
