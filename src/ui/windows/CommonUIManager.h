#pragma once
#include "core/Instances.h"

class WaitUI;

// Owns the spinner that is shown while parts of the interface load.
class CommonUIManager : public ComponentInstance<CommonUIManager> {
public:
    Template<WaitUI> waitUITemplate{"waitUITemplate", Absent};
    WaitUI& waitUI();  // made when it is first needed

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override;
    Ref<WaitUI> _waitUI;
};
