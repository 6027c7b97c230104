#pragma once
#include <string_view>
#include <vector>

class Component;
class HitBox;
class SceneObject;

// The shown components of a class, by its name without the namespace; "UIActiveQuestFeed[Practice]" are those that have
// this word on them.
std::vector<Component*> ShownOfClass(const SceneObject& top, std::string_view name);

// What a finger touches to call a handler of a shown component, such as "UIShopWindow.OnClickBuy", or what bears that
// name below it: "CommonDialog.Ok", "UIOptionMenuWindow.soundMute/toggles1" where several bear it.
std::vector<HitBox*> FindButtons(const SceneObject& top, std::string_view target);
