#pragma once
#include "engine/Rendering.h"

// Trees, houses and the like let the player be seen when they come between him and the camera.

// On a map: from then on its things mind the camera.
class MapCamFadeBegin : public Component {
    void OnFirstFrame() override;
};

// Looks each frame, once it has moved, for what is in the way of whatever camera draws. After a cut nothing is still
// fading: the picture begins with what it shows.
class MapCamFadeCall : public Component {
    void OnLateFrame() override;
    bool IsCut(const SceneObject& eye);

    Vector3 from_;  // where it was
    Quaternion looked_;
};

// On what can fade.
class MapCamFadeAnimation : public Component {
public:
    Setting<float> alpha{"alpha", 0};  // what is left of it
    void FadeOut(bool isAtOnce = false);
    void FadeIn(bool isAtOnce = false);
    bool IsNear(Vector3 place, float distance);
    bool LooksLarge(Vector3 from) const;             // once IsNear has measured it
    bool IsBetween(Vector3 from, Vector3 to) const;  // its shape meets the line
    bool IsAround(Vector3 place) const;
    bool IsFaded() const { return wanted_ < 1; }  // and lets touches through

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Want(float part, bool isAtOnce);
    void Show(float part);
    void SetApart(bool isApart);

    float shown_ = 1, wanted_ = 1;
    float radius_ = -1;     // around its place, in metres; below 0: not measured yet
    Bounds box_{};          // around its shape, as it sees itself
    bool isApart_ = false;  // else it may be drawn together with its surroundings
};
