#pragma once
#include "core/NorwendBehaviour.h"

// The phone's back key, Escape on a keyboard: it goes to the window on top, which knows what it means.
class UIAndroidBackEventListener : public NorwendBehaviour {
public:
    // While the player chooses a key, Escape is one like all others. Whoever waits for it looks in OnLateFrame.
    static inline Ref<const Component> waitsForKey;

protected:
    virtual void OnBackButtonAction();
    Component* GetTargetWindow() const;  // null when nothing on the screen takes the key

private:
    void OnFrame() override;
};
