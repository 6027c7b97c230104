/*
 * The base class does the scaling and asks a subclass for the width, which comes from a panel in
 * one and from a widget in the other.
 */
#pragma once
#include "engine/Callback.h"
#include "engine/Component.h"

class Panel;
class Widget;

// Shrinks with the width of a panel or widget.
class UIChangeScale : public Component {
public:
    // With the default upper limit of 1, a width beyond BaseWidth doesn't enlarge anything.
    Setting<float> BaseWidth{"BaseWidth"}, ScaleLimitMin{"ScaleLimitMin", 0.5f}, ScaleLimitMax{"ScaleLimitMax", 1};
    Setting<bool> OnStartOnly{"OnStartOnly"};
    Callback<> onChanged;  // once

protected:
    virtual float Width() const = 0;  // 0 without a base

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Rescale(float width);
    // The width last scaled for; OnFrame compares with it and does nothing while it stays the
    // same.
    float savedWidth_ = 0;
};

class UIChangeScaleByPanel : public UIChangeScale {
public:
    Bound<Panel> BasePanel{"BasePanel", Absent};

private:
    float Width() const override;
};

class UIChangeScaleByWidget : public UIChangeScale {
public:
    Bound<Widget> BaseWidget{"BaseWidget", Absent};
    void Setup(Widget& widget, bool onStartOnly, const Callback<>& changed);

private:
    float Width() const override;
};
