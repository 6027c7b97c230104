#pragma once
#include "Event.h"
#include "Widget.h"

class Font;

// The size of the screen in its own pixels. Whoever opens the screen sets it.
namespace Display {
Vector2 Size();
void SetSize(Vector2 pixels);
bool IsUpright();      // higher than wide, as a phone in the hand
Vector2 NativeSize();  // of the whole monitor; that of the screen where there is none
void SetNativeSize(Vector2 pixels);
}  // namespace Display

// The top of an interface. Its height in virtual pixels is fixed, its width follows the shape of the screen; (0, 0) is
// the centre of the screen.
class InterfaceRoot : public Component {
public:
    Setting<int> height{"height", 1080};
    Bound<Font> font{"font", Absent};  // of all labels that have none of their own

    Vector2 Size() const;
    float PixelSize() const;                   // virtual pixels in one of the screen
    Vector2 FromScreen(Vector2 pixels) const;  // from the bottom left corner
    Vector2 ToScreen(Vector2 position) const;

    static InterfaceRoot* Above(const SceneObject& object);  // or any one of the scene
};

// One finger or mouse button, from its touch to its end.
struct Pointer {
    static constexpr int kRightButton = -2;  // of the mouse; the left one is finger 0

    int finger = 0;
    bool isMouse = false;
    Vector2 moved{};             // since its start, in pixels of the screen
    Ref<SceneObject> pressed{};  // where it started
    Ref<SceneObject> over{};     // where it is
    bool isDragging = false;
};

// What the pointer tells everyone, whatever it touches. The object is null where nothing of the interface is.
namespace Interface {

inline Event<SceneObject*, bool> onPress;  // down or up
inline Event<SceneObject*> onTap;
inline Event<SceneObject*, Vector2> onDrag;
inline Event<SceneObject*> onDragEnd;
inline Event<SceneObject*, float> onScroll;

inline Pointer pointer;        // whose callbacks run
inline Vector2 touchPosition;  // of the finger or mouse whose callbacks run, in pixels of the screen

// Where that finger is now; null where nothing of the interface is.
SceneObject* HoveredObject();

// A point of the screen in the space of an object.
Vector3 FromScreen(const SceneObject& object, Vector2 pixels);
inline Vector3 TouchIn(const SceneObject& object) {
    return FromScreen(object, touchPosition);
}

}  // namespace Interface
