#pragma once
#include <string_view>

#include "Maths.h"

class Panel;
class SceneObject;
class Sprite;

// How widgets look before a layout draws them: plain plates with their names.
namespace DefaultLook {

// A background that can be touched, with a text on it.
Sprite& AddPlate(SceneObject& object, std::string_view caption);
// Behind the parts of a window or cell.
Sprite& AddFrame(SceneObject& object, Vector2 size);
// A small part of a widget, such as the mark of a toggle.
Sprite& AddPart(SceneObject& object, std::string_view name, int width, int height, int depth);

// A part of the screen whose content scrolls under the finger.
Panel& AddScrollView(SceneObject& object, Vector2 size = {600, 400});

}  // namespace DefaultLook
