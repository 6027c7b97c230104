#include "ByName.h"

#include "engine/ComponentType.h"
#include "engine/SceneObject.h"

static std::string_view LastName(std::string_view name) {
    return name.substr(name.rfind(':') == name.npos ? 0 : name.rfind(':') + 1);
}

std::vector<Component*> ByName::AllShown(const SceneObject& top, std::string_view className) {
    auto found = top.FindAllBelow<Component>();
    std::erase_if(found, [&](const Component* component) {
        return !component->IsShown() || LastName(component->Type().name) != className;
    });
    return found;
}

bool ByName::IsSeen(const SceneObject& top, std::string_view name) {
    const auto* object = top.FindDescendant(name);
    return (object && object->IsActiveInHierarchy()) || !AllShown(top, name).empty();
}

bool ByName::Call(const SceneObject& top, std::string_view target) {
    const auto dot = target.rfind('.');
    for (const auto* component : AllShown(top, target.substr(0, dot)))
        if (const auto* handler = component->FindHandler(target.substr(dot + 1))) {
            (*handler)();
            return true;
        }
    return false;
}
