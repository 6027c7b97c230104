#include "ComponentType.h"

#include <unordered_map>

#include "AllTypes.h"

namespace {

struct Types {
    std::unordered_map<std::string_view, const ComponentType*> all;
    std::unordered_map<std::string_view, const ComponentType*> lastNames;  // without namespaces; null: several bear it
};
Types& Registry() {
    static Types types;
    return types;
}

}  // namespace

ComponentRegistration::ComponentRegistration(const ComponentType& type) {
    auto& [all, lastNames] = Registry();
    const std::string_view name = type.name;
    all[name] = &type;
    if (const auto colon = name.rfind(':'); colon != name.npos)
        if (const auto [known, isNew] = lastNames.try_emplace(name.substr(colon + 1), &type);
            !isNew && known->second != &type)
            known->second = nullptr;
}

const ComponentType* FindType(std::string_view name) {
    const auto& [all, lastNames] = Registry();
    for (const auto* types : {&all, &lastNames})
        if (const auto found = types->find(name); found != types->end())
            return found->second;
    return nullptr;
}

std::vector<const ComponentType*> AllTypes() {
    std::vector<const ComponentType*> types;
    for (const auto& [name, type] : Registry().all)
        types.push_back(type);
    return types;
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
