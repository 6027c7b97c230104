#pragma once
#include <string_view>
#include <vector>

class Component;
class SceneObject;

// How scripts and tests speak of what is on the screen: by the names of classes, without their namespace.
namespace ByName {

std::vector<Component*> AllShown(const SceneObject& top, std::string_view className);
bool IsSeen(const SceneObject& top, std::string_view name);  // a shown component of that class, or an object
// Calls a handler that has no button, such as "CommonDialog.OnBackButton"; false while nothing that is shown has it.
// Buttons are pressed by a ButtonPress.
bool Call(const SceneObject& top, std::string_view target);

}  // namespace ByName
