#pragma once
#include <optional>

#include "Component.h"
#include "Event.h"

class RenderTarget;

// An eye in the world: it looks along its object's forward axis.
class Camera : public Component {
public:
    Setting<float> fieldOfView{"fieldOfView", 60};  // from bottom to top, in degrees
    // Half the height of what it sees, without perspective; 0: it has one.
    Setting<float> orthographicSize{"orthographicSize"};
    Setting<float> nearPlane{"nearPlane", 0.3f}, farPlane{"farPlane", 1000};
    Setting<int> depth{"depth"};                 // later ones draw over earlier ones
    Setting<int> layers{"layers", ~0};           // bits of what it sees; without any, it draws nothing
    Setting<Rect> part{"part", {0, 0, 1, 1}};    // of its picture that it draws on, from the bottom left
    Setting<Vector2> lensShift{"lensShift"};     // in parts of that: 0/0.5 has the horizon at the lower edge
    Setting<bool> keepsPicture{"keepsPicture"};  // draws over what is there, without a sky of its own
    Shared<RenderTarget> target;                 // that it draws into in place of the screen
    // It sees the world in this mirror, from its own place in front of it: all that lies on the normal's side.
    struct Mirror {
        Vector3 normal;
        float height;  // along the normal
    };
    std::optional<Mirror> mirror;

    // In each frame that is drawn. Both may change `target`: what the second one draws (ScreenPass) goes to the new
    // one.
    Event<Camera&> onBeforeDrawing, onAfterDrawing;
    // After that, for whoever changes the finished picture of the screen: it is the source, and the screen is empty.
    Event<Camera&, const Shared<RenderTarget>&> onFinishing;

    // The shown one with the highest depth; null when there is none. Those below 0 serve views of the interface only,
    // and who draws over others' pictures isn't the main one.
    static Camera* Main();
    // Those that draw on the screen or into their targets, in the order that they do.
    static std::vector<Camera*> AllDrawing();

    // Pixels of the screen; z is the distance along the view, below 0 behind the eye.
    Vector3 WorldToScreenPoint(Vector3 point) const;
    Vector3 ScreenToWorldPoint(Vector3 pixels) const;
    Ray ScreenPointToRay(Vector2 pixels) const;
    Vector3 WorldToViewportPoint(Vector3 point) const;  // the same in parts of what it draws on, 0 to 1
    Vector3 ViewportToWorldPoint(Vector3 part) const;

    Rect Pixels() const;  // of its picture that it draws on

private:
    void OnShown() override;
    void OnHidden() override;
};
