#pragma once
#include "core/NorwendBehaviour.h"

// Makes the interface higher, and so smaller, on screens narrower than it was made for.
class UtilScalableUIRoot : public NorwendBehaviour {
public:
    Setting<int> manualHeight{"manualHeight", 1080}, manualWidth{"manualWidth", 1440};
    void UpdateScale();

private:
    void OnFirstFrame() override { UpdateScale(); }
    void OnAppPause(bool) override { UpdateScale(); }
};
