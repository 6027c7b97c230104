#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// On the camera of a model view: the effects on the whole picture cover its models too while it is enabled.
class UIModelViewCameraCtrl : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnHidden() override;
};

}  // namespace Norwend::Zoz
