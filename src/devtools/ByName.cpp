#include "ByName.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/SceneObject.h"

static std::string_view LastName(std::string_view name) {
    return name.substr(name.rfind(':') == name.npos ? 0 : name.rfind(':') + 1);
}

Component* ByName::FindShown(const SceneObject& top, std::string_view className) {
    for (auto* component : top.FindAllBelow<Component>())
        if (component->IsShown() && LastName(component->Type().name) == className)
            return component;
    return nullptr;
}

bool ByName::IsSeen(const SceneObject& top, std::string_view name) {
    const auto* object = top.FindDescendant(name);
    return (object && object->IsActiveInHierarchy()) || FindShown(top, name);
}

static bool PressButton(const SceneObject& window, std::string_view name) {
    for (auto* button : window.FindAllBelow<Button>())
        if (button->GetObject().name == name && button->IsShown()) {
            button->OnClick();
            return true;
        }
    return false;
}

bool ByName::Press(const SceneObject& top, std::string_view target) {
    const auto dot = target.rfind('.');
    const auto* component = FindShown(top, target.substr(0, dot));
    if (!component || dot == target.npos)
        return false;
    const auto name = target.substr(dot + 1);
    const auto* handler = component->FindHandler(name);
    if (!handler)
        return PressButton(component->GetObject(), name);
    (*handler)();
    return true;
}
