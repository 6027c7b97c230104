#pragma once
#include <functional>
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Maths.h"

// Where the player is to tap, with a finger that shows it. It lies over a control, so that nothing but a tap reaches
// that: no drag, and no long press.
class TutorialTarget : public NorwendBehaviour {
public:
    using Place = std::function<std::optional<Rect>()>;  // as seen from the parent; none: it can't be seen now

    void PointAt(Place place);
    void PointAt(const SceneObject& control);  // and stays with it
    void Leave();
    bool IsPressed() const { return isPressed_; }
    std::optional<Rect> Covered() const;  // with its finger; none while there is nothing to press

private:
    void OnWake() override;
    void OnLateFrame() override { Move(); }
    void OnClick() override { isPressed_ = isThere_; }
    void Move();

    Place place_;
    Rect rect_{};
    float tip_ = 0;  // of the finger, above the middle
    bool isThere_ = false, isPressed_ = false;
};
