#pragma once
#include "TouchPanel.h"

class HitBox;

// Tells a direction and how far it is pushed. A finger that leaves it lets go.
class VirtualStick : public TouchPanel {
public:
    Setting<float> HitRadius{"HitRadius", 2}, DragRadius{"DragRadius", 1}, DeadRadius{"DeadRadius"};
    Setting<bool> Absolute{"Absolute"};  // measured from where it rests; else from where the finger began

    virtual Vector2 GetPos() const;  // -1 to 1 each way
    Vector2 GetCenter() const;       // how far its knob is from the middle
    virtual void SetHitRadius(float radius) { HitRadius = radius; }

protected:
    void OnFirstFrame() override;
    void OnHidden() override;
    bool Hits(Vector2 position) override;
    void ButtonPress(Vector2 position) override;
    void ButtonRelease() override;

private:
    Vector2 Limited(Vector2 offset) const;
    bool isInDeadRadius = false;
    Vector2 m_TouchPos, m_TouchStartPos, m_Center, m_BaseCenterPos;
};

// The stick of the interface: it is pressed like any widget, and moves a knob.
class UIVirtualStick : public VirtualStick {
public:
    Bound<SceneObject> m_StickTarget{"m_StickTarget"};
    Bound<HitBox> boxCollider{"boxCollider", Absent};

    Vector2 GetPos() const override { return IsButtonPress() ? VirtualStick::GetPos() : Vector2(); }
    void SetHitRadius(float radius) override;
    Vector2 GetScreenTouchPos(Vector2 pos) const override { return pos * m_screenScale; }
    void OnPress(bool isPressed) override;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnButtonDown() override { UpdateScale(); }
    void UpdateScale();
    float m_screenScale = 1;
    bool requestUpdate = false;
};
