/*
 * Declares a button on a touch panel that can act as plain, toggle or radio. Its callbacks tell of
 * presses and releases, and TouchType tells whether the finger is still down after a release.
 */
#pragma once
#include "TouchPanel.h"
#include "engine/Callback.h"

class VirtualButton : public TouchPanel {
public:
    // Toggle changes with each new press, while a press on a checked Radio leaves it checked.
    enum class ButtonType { Default, Toggle, Radio };
    enum class TouchType { TouchNot, TouchJust, Touched };

    Setting<Rect> HitRect{"HitRect"};  // around its place in the world
    Setting<ButtonType> m_ButtonType{"m_ButtonType"};
    Callback<VirtualButton&> m_OnPressCallback, m_OnReleaseCallback;

    bool IsButtonAndFingerUp() const {
        return m_bReleaseJust && m_TouchType == TouchType::TouchNot;
    }  // it didn't slide off
    bool Checked() const { return m_bChecked; }

protected:
    void OnFrame() override;
    bool Hits(Vector2 position) override;
    void ButtonPress(Vector2 position) override;
    void OnButtonDown() override;
    void OnButtonUp() override;

private:
    bool m_bChecked = false;
    TouchType m_TouchType = TouchType::TouchNot;
};
