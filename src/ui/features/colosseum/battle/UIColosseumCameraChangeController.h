#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// Goes from one view of the battle to the next, and names it.
class UIColosseumCameraChangeController : public NorwendBehaviour {
public:
    void Initialize() { ShowView(); }

private:
    void OnClickCameraChange();
    void ShowView();
    Bound<Label> buttonLabel{"buttonLabel"};
    Handler onClickCameraChange_{"OnClickCameraChange", this, &UIColosseumCameraChangeController::OnClickCameraChange};
};
