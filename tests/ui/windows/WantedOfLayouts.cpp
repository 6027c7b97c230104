#include "WantedOfLayouts.h"

#include <filesystem>
#include <sstream>

#include "engine/AllTypes.h"
#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/DefaultLook.h"
#include "ui/windows/BackHandler.h"

namespace {

struct Base {
    const ComponentType* type;
    std::ptrdiff_t offset;  // in the component
};
const std::vector<Base>& BasesOf(const Component& component) {
    static const auto types = AllTypes();
    static std::map<const ComponentType*, std::vector<Base>> known;
    const auto [bases, isNew] = known.try_emplace(&component.Type());
    const auto* start = reinterpret_cast<const char*>(&component);
    for (const auto* type : isNew ? types : std::vector<const ComponentType*>())
        if (const void* base = type->cast ? type->cast(const_cast<Component*>(&component)) : nullptr)
            bases->second.push_back({type, static_cast<const char*>(base) - start});
    return bases->second;
}

std::string NameOf(const Component& component, const Member& member) {
    const auto place = reinterpret_cast<const char*>(&member) - reinterpret_cast<const char*>(&component);
    const ComponentType* declares = &component.Type();
    for (const auto& [type, start] : BasesOf(component))
        if (place >= start && static_cast<std::size_t>(place - start) < type->size &&
            (type->size < declares->size || (type->size == declares->size && declares == &component.Type())))
            declares = type;
    std::string name = std::string(declares->name) + "." + member.FullName();
    for (std::size_t dot = 0; (dot = name.find('.', dot + 1)) != name.npos;)  // a layout may use fewer rows of a list
        if (const auto end = name.find('.', dot + 1); end != name.npos && std::isdigit(name[dot + 1]))
            name.replace(dot + 1, end - dot - 1, "N");
    return name;
}

// What a layout leaves out stands in such an object, for the code.
bool IsSeen(const AnyRef& part) {
    if (!IsAlive(part.life))
        return false;
    const auto* object = part.component ? &part.component->GetObject() : static_cast<SceneObject*>(part.pointer);
    while (object && object->name != "Unseen")
        object = object->GetParent();
    return !object;
}

std::set<std::string> CalledByClips() {
    std::set<std::string> names;
    for (const auto& file : std::filesystem::recursive_directory_iterator(AppFolders::Content()))
        if (file.path().extension() == ".anim") {
            std::istringstream text(Files::Read(file.path()));
            for (std::string line, word, time, handler; std::getline(text, line);)
                if (std::istringstream words(line); words >> word >> time >> handler && word == "call")
                    names.insert(handler);
        }
    return names;
}

}  // namespace

bool& WantedOfLayouts::IsGiven(const Component& component, const Member& member) {
    const auto offset = reinterpret_cast<const char*>(&member) - reinterpret_cast<const char*>(&component);
    bool*& known = members_[{&component.Type(), offset}];
    if (!known)
        known = &isGiven_[NameOf(component, member)];
    return *known;
}

void WantedOfLayouts::Look(const Component& component, const Member& member) {
    switch (member.kind) {
        case Member::kBound:
            if (bool& isGiven = IsGiven(component, member); !isGiven)
                isGiven = IsSeen(static_cast<const BoundMember&>(member).ref);
            break;
        case Member::kList:
            if (const auto& list = static_cast<const ListMember&>(member); list.count) {  // else it may be empty
                bool& isGiven = IsGiven(component, member);
                for (const auto& part : list.refs)
                    isGiven |= IsSeen(part);
            }
            break;
        case Member::kTemplate:
            if (const auto& cell = static_cast<const BoundMember&>(member); !cell.IsSet() && cell.type().create)
                cells_.insert(&cell.type());
            break;
        case Member::kHandler:
            IsGiven(component, member) |= BackHandler::Of(component) == &member;
            break;
        case Member::kCalls:
            for (const auto& call : static_cast<const Calls&>(member).list)
                if (const auto* handler =
                        IsAlive(call.target.life) ? call.target.component->FindHandler(call.handler) : nullptr)
                    IsGiven(*call.target.component, *handler) = true;
            break;
        default:
            break;
    }
}
void WantedOfLayouts::Look(const SceneObject& layout) {
    for (const auto* component : layout.FindAllBelow<Component>(true))
        for (const auto* member = component->Members(); member; member = member->next)
            Look(*component, *member);
}
void WantedOfLayouts::LookAtCells(SceneObject& parent) {
    while (!cells_.empty())
        for (const auto* type : std::exchange(cells_, {}))
            if (seenCells_.insert(type).second)
                Look(Build(parent, type->name, *type, false));
}

std::set<std::string> WantedOfLayouts::NeverGiven() const {
    const auto called = CalledByClips();
    std::set<std::string> names;
    for (const auto& [name, isGiven] : isGiven_)
        if (!isGiven && !called.contains(name.substr(name.rfind('.') + 1)))
            names.insert(name);
    return names;
}
