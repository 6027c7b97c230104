#pragma once
#include "engine/Component.h"

// Hides what a layout doesn't want on some kinds of devices.
class UIPlatformContolActive : public Component {
public:
    Setting<bool> IsDisablePhone{"IsDisablePhone"}, IsDisableAndroid{"IsDisableAndroid"};
    Setting<bool> IsDisablePC{"IsDisablePC"}, IsDisableIOS{"IsDisableIOS"};  // never this client's

private:
    void OnWake() override;
};
