#pragma once
#include "Event.h"
#include "Slider.h"

class Panel;

// Moves the content of the panel on the same object under its clip region.
class ScrollView : public Component {
public:
    enum class Movement { Horizontal, Vertical, Unrestricted };
    enum class DragEffect { None, Momentum, MomentumAndSpring };

    Setting<Movement> movement{"movement", Movement::Vertical};
    Setting<DragEffect> dragEffect{"dragEffect", DragEffect::MomentumAndSpring};
    Setting<Pivot> contentPivot{"contentPivot", Pivot::TopLeft};  // where the start of the content is
    Setting<bool> restrictWithinPanel{"restrictWithinPanel", true};
    Setting<bool> disableDragIfFits{"disableDragIfFits"};
    Setting<float> wheelFactor{"wheelFactor", 0.25f};
    Bound<ScrollBar> horizontalScrollBar{"horizontalScrollBar", Absent};
    Bound<ScrollBar> verticalScrollBar{"verticalScrollBar", Absent};

    Event<> onDragStarted, onDragFinished;
    Vector2 currentMomentum;  // virtual pixels a second
    float scroll = 0;         // what the wheel still has to move

    Panel& GetPanel() const;
    Bounds ContentBounds() const;  // as seen from the panel
    bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
    bool CanMoveVertically() const { return movement != Movement::Horizontal; }
    bool IsDragging() const { return dragging_; }

    void ResetPosition();  // to the start of the content
    void MoveRelative(Vector3 offset);
    // How far the content is scrolled: 0 its start, 1 its end. The bars follow when asked.
    void SetDragAmount(float x, float y, bool updateScrollBars);
    Vector2 DragAmount() const;
    void UpdateScrollBars();
    // Brings content back that was dragged too far; true when there was any.
    bool RestrictWithinBounds(bool instant);
    bool RestrictWithinBounds(bool instant, bool horizontal, bool vertical);
    // The content or the view has another size: what was seen stays, as far as it is still there.
    void KeepInView();
    void DisableSpring();

    void Press(bool down);
    void Drag(Vector2 screenPixels);
    void Scroll(float amount);

private:
    void OnDefaultBuild() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void OnHidden() override;
    void OnScrollBar();
    struct Range {
        Vector2 start, end;
    };
    Range MiddleRange() const;
    Vector2 Overrun() const;
    bool ShouldMove() const;
    Vector2 Allowed(Vector2 move) const;

    bool fresh_ = true;
    bool pressed_ = false, dragging_ = false, moving_ = false, updatingBars_ = false;
};

// Lets a drag on this object move a list: on each of its cells.
class DragForwarder : public Component {
public:
    Bound<ScrollView> scrollView{"scrollView", Absent};  // else the nearest one above

    void OnPress(bool down) override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float delta) override;

private:
    void OnHidden() override;
    ScrollView* Target() const;
    bool pressed_ = false;
};

// On the parent of a scroll view's cells: the view always comes to rest with one of them in its middle.
class CenterOnChild : public Component {
public:
    Setting<float> springStrength{"springStrength", 8};
    Setting<float> nextPageThreshold{
        "nextPageThreshold"};  // a drag this far goes on to the next cell; 0: to the nearest

    Event<SceneObject*> onCenter;  // after drags and after code alike
    Callback<> onFinished;         // the end of the movement

    SceneObject* CenteredObject() const { return centered_.Get(); }
    void CenterOn(SceneObject* child);
    void Recenter();  // on the nearest one

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnDragFinished();
    ScrollView* View() const;
    Vector3 ViewCenter(const ScrollView& view) const;

    Ref<SceneObject> centered_;
};
