#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class InterfaceRoot;
class Panel;
class Sprite;
class Widget;

// Parts of templates that fit a layout to the shape of the screen.

// Bases know the size of the whole screen, in virtual pixels and a little more.
class ScreenScalableBase : public NorwendBehaviour {
public:
    enum class ScaleType { BothSides, WidthOnly, HeightOnly };
    Setting<int> m_addPixel{"m_addPixel", 10};
    Setting<ScaleType> scaleType{"scaleType"};

    int GetWidth() const;
    int GetHeight() const;
    virtual void UpdateScale() = 0;  // at the first frame

private:
    void OnFirstFrame() override;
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

// Makes the interface higher, and so smaller, on screens narrower than it was made for.
class UtilScalableUIRoot : public NorwendBehaviour {
public:
    Setting<int> manualHeight{"manualHeight", 1080}, manualWidth{"manualWidth", 1440};
    void UpdateScale();

private:
    void OnFirstFrame() override { UpdateScale(); }
    void OnAppPause(bool) override { UpdateScale(); }
};

// As wide as the screen, once.
class WidgetAutoScaler : public NorwendBehaviour {
public:
    void Resize();

private:
    void OnFirstFrame() override;
};

// Places its object at a side of a sprite.
class SpriteAnchor : public NorwendBehaviour {
public:
    enum class Side { BottomLeft, Left, TopLeft, TopRight, Right, BottomRight, Top, Center, Bottom };
    Bound<Sprite> m_target{"m_target", Absent};
    Setting<Side> m_side{"m_side", Side::Center};
    Setting<bool> updatedEveryTime{"updatedEveryTime", true};
    void UpdatePosition();

private:
    void OnShown() override { UpdatePosition(); }
    void OnFrame() override;
};

// Hangs the sides of a widget on another object.
class UIAnchorAdjuster : public Component {
public:
    enum AdjustmentDirection : unsigned { None = 0, Horizontal = 1, Vertical = 2, Both = 3 };
    Bound<Widget> rect{"rect", Absent};
    Bound<SceneObject> targetTransform{"targetTransform", Absent};
    Setting<unsigned> adjustment{"adjustment", Horizontal};
    Setting<float> Left{"left"}, Right{"right"}, Bottom{"bottom"}, Top{"top"};

    void Resize(SceneObject* target);
    void Resize();
    void ResizeWithParentRect();

private:
    void OnWake() override;
    Widget* Rect() const;
};

// Tells when a text field loses the keys.
class InputHelper : public Component {
public:
    Callback<> onDeselected;
    void OnSelect(bool isSelected) override;
};
