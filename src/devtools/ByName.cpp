/*
 * Looks through the scene anew at each call and keeps nothing: classes come from ShownOfClass,
 * plain objects from a walk down the active children.
 */
#include "ByName.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/SceneObject.h"
#include "ui/widgets/FindButton.h"

std::vector<Component*> ByName::AllShown(const SceneObject& top, std::string_view className) {
    return ShownOfClass(top, className);
}

// Nothing below an inactive child is looked at, and the name of the starting object itself doesn't
// count.
static bool HasActive(const SceneObject& above, std::string_view name) {
    return std::ranges::any_of(above.Children(), [name](const SceneObject* child) {
        return child->IsActive() && (child->name == name || HasActive(*child, name));
    });
}
bool ByName::IsSeen(const SceneObject& top, std::string_view name) {
    return (top.IsActiveInHierarchy() && HasActive(top, name)) || !AllShown(top, name).empty();
}

bool ByName::Call(const SceneObject& top, std::string_view target) {
    // Without a dot, the whole target serves as both class and handler name, as npos + 1 is 0.
    const auto dot = target.rfind('.');
    for (const auto* component : AllShown(top, target.substr(0, dot)))
        if (const auto* handler = component->FindHandler(target.substr(dot + 1))) {
            (*handler)();
            return true;
        }
    return false;
}
