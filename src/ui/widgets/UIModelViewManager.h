#pragma once
#include "UIModelView.h"
#include "core/Instances.h"

// Owns the root below which all models of the interface stand. Windows that hide it needn't show it again: whoever asks
// for it next does.
class UIModelViewManager : public ComponentInstance<UIModelViewManager> {
public:
    Template<UIModelViewRootController> UIModelViewRootTemplate{"UIModelViewRootTemplate"};
    UIModelViewRootController& ModelViewRoot();

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    Ref<UIModelViewRootController> modelViewRoot_;
};
