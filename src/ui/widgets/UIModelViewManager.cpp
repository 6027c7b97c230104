/*
 * Builds the shared view root on first demand and switches it on again at every request.
 */
#include "UIModelViewManager.h"

#include "engine/ComponentType.h"

COMPONENT(UIModelViewManager);

UIModelViewRootController& UIModelViewManager::ModelViewRoot() {
    if (!modelViewRoot_)
        modelViewRoot_ = UIModelViewRootTemplate.Copy(GetObject());
    modelViewRoot_->GetObject().SetActive(true);
    return *modelViewRoot_;
}
