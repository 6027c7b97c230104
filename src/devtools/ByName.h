#pragma once
#include <string_view>

class Component;
class SceneObject;

// How scripts and tests speak of what is on the screen: by the names of classes, without their namespace.
namespace ByName {

Component* FindShown(const SceneObject& top, std::string_view className);
bool IsSeen(const SceneObject& top, std::string_view name);  // a shown component of that class, or an object
// "UIShopWindow.OnClickBuy" calls that handler of a shown window, "CommonDialog.Ok" presses its button of that name;
// false while there is none.
bool Press(const SceneObject& top, std::string_view target);

}  // namespace ByName
