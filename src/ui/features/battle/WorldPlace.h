#pragma once
#include "engine/Maths.h"

class SceneObject;

// Where a point of the world is seen by the main camera, for marks of the interface that follow it.
class WorldPlace {
public:
    explicit WorldPlace(Vector3 point);
    bool IsSeen(float margin = 0) const;  // on the screen, or as many parts of it beside it
    bool IsIn(const Rect& view) const;    // in parts of the screen, which has its corner (0, 0) at the bottom left
    Vector2 At(const SceneObject& mark) const { return ToInterface(mark, {viewport_.x, viewport_.y}); }
    struct Room {
        float beside = 0, above = 0, below = 0;  // virtual pixels to the borders
    };
    Vector2 Inside(const SceneObject& mark, const Room& room) const;
    bool IsBehind() const { return viewport_.z < 0; }  // the eye
    // Out of sight, in its direction at the border of the screen, `inset` virtual pixels from it and above the buttons
    // there.
    Vector2 AtBorder(const SceneObject& mark, float inset) const;
    float Angle() const;  // from the middle of the screen: 0 right, 90 up

private:
    static Vector2 ToInterface(const SceneObject& mark, Vector2 part);
    Vector2 Way() const;                // from the middle, in parts of the screen
    Vector3 viewport_{0.5f, 0.5f, -1};  // 0 to 1 across the screen; z: below 0 behind the eye
};
