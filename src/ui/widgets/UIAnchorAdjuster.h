/*
 * Declares a component whose layout names the widget, the target, the offsets and the directions
 * to adjust.
 */
#pragma once
#include "engine/Component.h"

class Widget;

// Hangs the sides of a widget on another object.
class UIAnchorAdjuster : public Component {
public:
    // These are bits: Both is Horizontal | Vertical, so it passes both tests in Resize.
    enum AdjustmentDirection : unsigned { None = 0, Horizontal = 1, Vertical = 2, Both = 3 };
    Bound<Widget> rect{"rect", Absent};
    Bound<SceneObject> targetTransform{"targetTransform", Absent};
    // By default the top and bottom anchors are left alone.
    Setting<unsigned> adjustment{"adjustment", Horizontal};
    Setting<float> Left{"left"}, Right{"right"}, Bottom{"bottom"}, Top{"top"};

    void Resize(SceneObject* target);
    void Resize();
    void ResizeWithParentRect();

private:
    void OnWake() override;
    Widget* Rect() const;
};
