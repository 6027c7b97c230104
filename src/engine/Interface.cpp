/*
 * Keeps the sizes of the screen and the monitor, and converts between screen pixels, counted from
 * the bottom left, and the virtual pixels of an interface, counted from its centre. Both
 * directions take their scale from InterfaceRoot::Size, which is worked out at each call, so a new
 * screen size counts at once.
 */
#include "Interface.h"

#include <algorithm>

#include "ComponentType.h"
#include "Scene.h"

static Vector2 displaySize{1920, 1080}, nativeSize;

Vector2 Display::Size() {
    return displaySize;
}

void Display::SetSize(Vector2 pixels) {
    // Smaller sizes are ignored, as the height is divided by elsewhere.
    if (pixels.x >= 1 && pixels.y >= 1)
        displaySize = pixels;
}

bool Display::IsUpright() {
    return Size().x < Size().y;
}

Vector2 Display::NativeSize() {
    return nativeSize.x > 0 ? nativeSize : displaySize;
}

void Display::SetNativeSize(Vector2 pixels) {
    nativeSize = pixels;
}

// What is narrower makes the interface higher, and so smaller: every layout has that much room.
static constexpr float kLeastWidth = 900;

Vector2 InterfaceRoot::Size() const {
    const float shape = Display::Size().x / Display::Size().y;
    // An upright screen of 1080 x 1920 has shape 0.5625; 900 / 0.5625 = 1600 exceeds 1080, so the
    // size is 900 x 1600.
    const float high = std::max(static_cast<float>(height), kLeastWidth / shape);
    return {high * shape, high};
}

float InterfaceRoot::PixelSize() const {
    return Size().y / Display::Size().y;
}

Vector2 InterfaceRoot::FromScreen(Vector2 pixels) const {
    return (pixels - Display::Size() / 2) * PixelSize();
}

Vector2 InterfaceRoot::ToScreen(Vector2 position) const {
    return position / PixelSize() + Display::Size() / 2;
}

InterfaceRoot* InterfaceRoot::Above(const SceneObject& object) {
    auto* root = object.FindAbove<InterfaceRoot>();
    return root ? root : object.GetScene().Find<InterfaceRoot>();
}

Vector3 Interface::FromScreen(const SceneObject& object, Vector2 pixels) {
    const auto* root = InterfaceRoot::Above(object);
    if (!root)
        return object.ToLocal(pixels - Display::Size() / 2);
    return object.ToLocal(root->GetObject().ToWorld(root->FromScreen(pixels)));
}

COMPONENT(InterfaceRoot);
