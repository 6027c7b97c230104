#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/windows/ReturnKey.h"

class WindowBase;

// The phone's back key, Escape on a keyboard: it goes to the window on top, which knows what it means. Return goes
// there, too, where the way back is the only button.
class UIAndroidBackEventListener : public NorwendBehaviour {
public:
    static inline std::int64_t usedAt = -1;  // the frame in which the key has last led back
    // While the player chooses a key, Escape is one like all others. Whoever waits for it looks in OnLateFrame.
    static inline Ref<const Component> waitsForKey;
    // A window that lies over others and lets the player go on in them gives the key to the one below.
    static void PassOn(const WindowBase& from);
    static bool IsLeaving(const WindowBase& window);  // by the way out that the player presses now, or by the key

protected:
    virtual void OnBackButtonAction();
    // Null when nothing on the screen takes the key.
    Component* GetTargetWindow(const WindowBase* but = nullptr) const;

private:
    void OnFrame() override;
    ReturnKey return_;
};
