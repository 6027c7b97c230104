#include "ComponentType.h"

#include <map>

static std::map<std::string_view, const ComponentType*>& AllTypes() {
    static std::map<std::string_view, const ComponentType*> types;
    return types;
}

ComponentRegistration::ComponentRegistration(const ComponentType& type) {
    AllTypes()[type.name] = &type;
}

const ComponentType* FindType(std::string_view name) {
    const auto found = AllTypes().find(name);
    return found == AllTypes().end() ? nullptr : found->second;
}

const ComponentType& ComponentTypeOf(SceneObject*) {  // so that members can point to a plain object
    static constexpr ComponentType type{"SceneObject", 0, 0, nullptr, nullptr};
    return type;
}

const ComponentType& ComponentTypeOf(Component*) {  // any component
    static constexpr ComponentType type{"Component", sizeof(Component), 0, nullptr,
                                        [](Component* component) -> void* { return component; }};
    return type;
}
