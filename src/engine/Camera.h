#pragma once
#include "Component.h"

// An eye in the world: it looks along its object's forward axis.
class Camera : public Component {
public:
    Setting<float> fieldOfView{"fieldOfView", 60};  // from bottom to top, in degrees
    Setting<float> nearPlane{"nearPlane", 0.3f}, farPlane{"farPlane", 1000};
    Setting<int> depth{"depth"};        // later ones draw over earlier ones
    Setting<int> layers{"layers", ~0};  // bits of what it sees

    // The shown one with the highest depth; null when there is none. Those below 0 serve views of the interface only.
    static Camera* Main();

    // Pixels of the screen; z is the distance along the view, below 0 behind the eye.
    Vector3 WorldToScreenPoint(Vector3 point) const;
    Vector3 ScreenToWorldPoint(Vector3 pixels) const;
    Ray ScreenPointToRay(Vector2 pixels) const;
    Vector3 WorldToViewportPoint(Vector3 point) const;  // the same in parts of the screen, 0 to 1
    Vector3 ViewportToWorldPoint(Vector3 part) const;

private:
    void OnShown() override;
    void OnHidden() override;
};
