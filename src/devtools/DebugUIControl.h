#pragma once
#include "engine/Component.h"

// Stands on everything that only developers see: all of it can be hidden at once, such as for a picture.
class DebugUIControl : public Component {
public:
    static bool Enable() { return m_enable; }
    static void SetEnable(bool enable);
    struct Hidden {  // while a picture is taken
        Hidden() { SetEnable(false); }
        ~Hidden() { SetEnable(before); }
        Hidden(const Hidden&) = delete;
        const bool before = Enable();
    };

private:
    void OnWake() override;
    void OnShown() override;
    void OnRemoved() override;
    bool isHidden_ = false;  // by this, and not by anybody else
    static inline bool m_enable = true;
};
