/*
 * Declares the events that set a scale, the factors for them and the state kept between two
 * events.
 */
#pragma once
#include "engine/Component.h"

// Grows and shrinks under the pointer.
class UIButtonCustomizedScale : public Component {
public:
    Bound<SceneObject> tweenTarget{"tweenTarget", Absent};
    Setting<Vector3> hover{"hover", Vector3::One()}, pressed{"pressed", {0.8f, 0.8f, 0.8f}};
    Setting<float> duration{"duration", 0.1f};

    void OnPress(bool isPressed) override;
    void OnHover(bool isOver) override;
    void OnSelect(bool isSelected) override;

private:
    void OnFirstFrame() override;
    void OnHidden() override;
    SceneObject& Target() const;
    void ScaleTo(Vector3 factor);
    // Factors multiply this for each axis: a resting 2 under a pressed 0.8 becomes 1.6.
    Vector3 scale_ = Vector3::One();
    bool started_ = false, over_ = false;
};
