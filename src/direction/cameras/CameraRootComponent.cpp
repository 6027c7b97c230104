#include "CameraRootComponent.h"

#include "direction/cameras/CameraComponent.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CameraRootComponent);

void CameraRootComponent::Activate() {
    NOT_BUILT("CameraRootComponent::Activate");
}
void CameraRootComponent::Deactivate() {
    NOT_BUILT("CameraRootComponent::Deactivate");
}
void CameraRootComponent::SwitchEventCamera(bool) {
    NOT_BUILT("CameraRootComponent::SwitchEventCamera");
}
