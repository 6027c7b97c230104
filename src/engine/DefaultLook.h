#pragma once
#include <string>
#include <string_view>

#include "Kit.h"
#include "Maths.h"

class Panel;
class SceneObject;
class Sprite;

// How widgets look before a layout draws them: plain plates with their names.
namespace DefaultLook {

std::string CaptionOf(std::string_view name);  // of a handler or class: "OnClickBuyAll" is "Buy all"

// A part of the kit, of which no callback has run; null when it has none of that name.
SceneObject* AddKitPart(SceneObject& parent, std::string_view name, std::string_view part, const Kit::Values& values,
                        bool active = true);

// A text on a window; without the kit's part, since some classes have hundreds.
SceneObject& AddLabel(SceneObject& parent, std::string_view name);
// A background that can be touched, with a text on it.
Sprite& AddPlate(SceneObject& object, std::string_view caption);
// Puts the parts of an object that nobody has drawn in order, on a plate.
void AddBox(SceneObject& object);
// A small part of a widget, such as the mark of a toggle.
Sprite& AddPart(SceneObject& object, std::string_view name, int width, int height, int depth);

// A part of the screen whose content scrolls under the finger.
Panel& AddScrollView(SceneObject& object, Vector2 size = {600, 400});

}  // namespace DefaultLook
