#pragma once
#include <functional>
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Maths.h"

class Widget;

// Where the player is to tap, with a finger that shows it. It lies over a control, so that nothing but a tap reaches
// that: no drag, and no long press.
class TutorialTarget : public NorwendBehaviour {
public:
    using Place = std::function<std::optional<Rect>()>;  // as seen from the parent; none: it can't be seen now

    Place PlaceOf(Ref<SceneObject> control) const;  // wherever that goes

    void PointAt(Place place);
    void PointAt(SceneObject& control, const SceneObject& lit);  // a part of it; and stays with it
    // Only the finger: touches go through to what is there. It moves from one place to the other, as his is to drag.
    void Show(Place from, Place to = nullptr);
    void Leave();
    bool OnlyShows() const { return onlyShows_; }
    std::vector<Vector2> Way() const;  // of the finger, in parts of the screen; empty while nothing is seen
    bool IsPressed() const { return isPressed_; }
    std::optional<Rect> Covered() const;  // with its finger and what is lit; none while there is nothing to press

private:
    void OnWake() override;
    void OnLateFrame() override { Move(); }
    void OnClick() override { isPressed_ = isThere_; }
    void Move();
    void MoveFinger(Vector2 tip);
    Rect RectOf(const SceneObject& control) const;

    Bound<Widget> line{"line", Absent};  // along the way
    Place place_, to_;
    Rect rect_{};
    Ref<const SceneObject> lit_;
    std::optional<Vector2> end_;  // of the way, as seen from the parent
    Vector2 tip_;                 // of the finger, as seen from the middle
    bool onlyShows_ = false, isThere_ = false, isPressed_ = false;
};
