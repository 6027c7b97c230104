/*
 * Registers a component whose OnShown merely reports that it isn't built.
 */
#include "UIModelViewCameraCtrl.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(Norwend::Zoz::UIModelViewCameraCtrl);

void Norwend::Zoz::UIModelViewCameraCtrl::OnShown() {
    NOT_BUILT("UIModelViewCameraCtrl::OnShown");
}
