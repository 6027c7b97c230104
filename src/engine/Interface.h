#pragma once
#include "Event.h"
#include "Widget.h"

// The size of the screen in its own pixels. Whoever opens the screen sets it.
namespace Display {
Vector2 Size();
void SetSize(Vector2 pixels);
}  // namespace Display

// The top of an interface. Its height in virtual pixels is fixed, its width follows the shape of the screen; (0, 0) is
// the centre of the screen.
class InterfaceRoot : public Component {
public:
    Setting<int> height{"height", 1080};

    Vector2 Size() const;
    float PixelSize() const;                   // virtual pixels in one of the screen
    Vector2 FromScreen(Vector2 pixels) const;  // from the bottom left corner
    Vector2 ToScreen(Vector2 position) const;

    static InterfaceRoot* Above(const SceneObject& object);  // or any one of the scene
};

// What the pointer tells everyone, whatever it touches.
namespace Interface {
inline Vector2 touchPosition;                // of the finger or mouse whose callbacks run, in pixels of the screen
Vector3 TouchIn(const SceneObject& object);  // the same in the space of an object
inline Event<SceneObject*> onTap;            // null: nothing of the interface
}  // namespace Interface
