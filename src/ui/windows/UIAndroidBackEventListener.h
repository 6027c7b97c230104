#pragma once
#include "core/NorwendBehaviour.h"

// The phone's back key, Escape on a keyboard: it goes to the window on top, which knows what it means.
class UIAndroidBackEventListener : public NorwendBehaviour {
protected:
    virtual void OnBackButtonAction();
    Component* GetTargetWindow() const;  // null when nothing on the screen takes the key

private:
    void OnFrame() override;
};
