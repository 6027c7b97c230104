#pragma once
#include "core/NorwendBehaviour.h"

class Panel;
class Widget;

// Bases know the size of the whole screen, in virtual pixels and a little more.
class ScreenScalableBase : public NorwendBehaviour {
public:
    enum class ScaleType { BothSides, WidthOnly, HeightOnly };
    Setting<int> m_addPixel{"m_addPixel", 10};
    Setting<ScaleType> scaleType{"scaleType"};

    int GetWidth() const;
    int GetHeight() const;
    virtual void UpdateScale() = 0;  // at the first frame, and whenever the screen has another size

private:
    void OnFrame() override;
    Vector2 screen_;
};

class ScreenScalableObject : public ScreenScalableBase {
public:
    void UpdateScale() override;
};

class ScreenScalablePanel : public ScreenScalableBase {
public:
    Bound<Panel> targetPanel{"targetPanel", Absent};
    void UpdateScale() override;
};

class ScreenScalableWidget : public ScreenScalableBase {
public:
    Bound<Widget> m_widget{"m_widget", Absent};
    Setting<bool> isInvert{"isInvert"};  // the widget is turned by 90 degrees
    void UpdateScale() override;
};

// Covers the whole screen, and keeps its shape: what is too much lies outside.
class ScreenAutoAdjustWidget : public ScreenScalableBase {
public:
    Bound<Widget> m_widget{"m_widget", Absent};
    Setting<Vector2> aspect{"aspect", {16, 9}};
    void UpdateScale() override;
};
