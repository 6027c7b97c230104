#pragma once
#include "Event.h"
#include "Signal.h"
#include "Widget.h"

// Shows a value between 0 and 1.
class ProgressBar : public Component {
public:
    enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    Signal onChange{"onChange"};
    Setting<Direction> fillDirection{"fillDirection"};
    Setting<int> numberOfSteps{"numberOfSteps"};  // 0 or 1: any value
    Bound<Widget> background{"background"},
        foreground{"foreground"};               // the foreground is filled as far as the value says
    Bound<SceneObject> thumb{"thumb", Absent};  // moves along the background

    static inline Ref<ProgressBar> current;  // the one whose change is being delivered: a bar, slider or scroll bar

    float Value() const;  // whole steps only
    // Tells of a change, whether a finger or code made it.
    void SetValue(float value, bool notify = true);
    virtual void ShowValue();

protected:
    bool IsHorizontal() const {
        return fillDirection == Direction::LeftToRight || fillDirection == Direction::RightToLeft;
    }
    bool IsInverted() const {
        return fillDirection == Direction::RightToLeft || fillDirection == Direction::TopToBottom;
    }
    void SetFromTouch();

private:
    void OnDefaultBuild() override;
    void OnWake() override { ShowValue(); }
    Setting<float> value_{"value", 1};
};

// Can be set by a finger, too.
class Slider : public ProgressBar {
public:
    Event<> onDragFinished;

    void OnPress(bool down) override;
    void OnDrag(Vector2 delta) override;
};

// 0: the start of what it scrolls, 1: the end. Its foreground is as long as the part that is seen.
class ScrollBar : public Slider {
public:
    float BarSize() const { return barSize_; }
    void SetBarSize(float size);
    void ShowValue() override;

private:
    Setting<float> barSize_{"barSize", 1};
};
