/*
 * Routes each method of the two effect classes to NOT_BUILT under its qualified name, and returns
 * what that gives where a value is due. The parameters stay unnamed because no body reads them.
 * The two COMPONENT lines at the end name the classes to the engine's component types.
 */
#include "EffectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

bool EffectController::IsPlaying() const {
    return NOT_BUILT("EffectController::IsPlaying");
}
bool EffectController::IsDormancy() const {
    return NOT_BUILT("EffectController::IsDormancy");
}
void EffectController::Restart() {
    NOT_BUILT("EffectController::Restart");
}
void EffectController::Pause() {
    NOT_BUILT("EffectController::Pause");
}
void EffectController::OnDormancy() {
    NOT_BUILT("EffectController::OnDormancy");
}
void EffectController::RequestDelete() {
    NOT_BUILT("EffectController::RequestDelete");
}

Ref<EffectRootController> EffectRootController::FindEffectRoot() {
    return NOT_BUILT("EffectRootController::FindEffectRoot");
}
void EffectRootController::CreateOneShotUIEffect(int, bool, float, int, float, const Callback<Ref<EffectController>>&) {
    NOT_BUILT("EffectRootController::CreateOneShotUIEffect");
}

COMPONENT(EffectController);
COMPONENT(EffectRootController);
