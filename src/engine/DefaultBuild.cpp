#include "DefaultBuild.h"

#include "Widgets.h"

static bool HasParts(const Component& component) {
    for (auto* member = component.Members(); member; member = member->next)
        if (member->kind <= Member::kTemplate)
            return true;
    return false;
}

// A member whose class stands above points there: a cell's way back to its window, not another window.
AnyRef DefaultBuild::Above(SceneObject& from, const ComponentType& type) {
    if (type.cast)
        for (auto* object = &from; object; object = object->GetParent())
            if (const AnyRef found = object->FindAny(type); found.pointer && HasParts(*found.component))
                return found;
    return {};
}

SceneObject& DefaultBuild::Make(SceneObject& parent, std::string_view name, const ComponentType& type, bool active) {
    auto& object = parent.AddChild(name);
    object.active_ = active;
    if (type.create)
        Fill(object.Construct(type));
    return object;
}

AnyRef DefaultBuild::ChildOrAbove(SceneObject& parent, std::string_view name, const ComponentType& type) {
    if (const AnyRef above = Above(parent, type); above.pointer)
        return above;
    auto& child = Make(parent, name, type, true);
    Place(child);
    return child.FindAny(type);
}

void DefaultBuild::FillList(ListMember& list, SceneObject& object) {
    if (!list.refs.empty() || Above(object, list.type()).pointer)
        return;
    for (int i = 0; i < list.count; ++i) {
        auto& child = Make(object, list.FullName() + std::to_string(i), list.type(), true);
        Place(child);
        list.refs.push_back(child.FindAny(list.type()));
    }
}

void DefaultBuild::AddButton(Handler& handler, Component& component) {
    auto& object = component.GetObject();
    const auto name = handler.FullName();
    if (!handler.hasButton || object.FindChild(name))
        return;
    auto& child = object.AddChild(name);
    auto& button = static_cast<Button&>(child.Construct(TypeOf<Button>()));
    button.onClick.list.push_back({{&component, &component, component.GetLife()}, name});
    Place(child);
}

void DefaultBuild::Fill(Component& component) {
    auto& object = component.GetObject();
    for (auto* member = component.Members(); member; member = member->next)
        switch (member->kind) {
            case Member::kBound: {
                auto& bound = static_cast<BoundMember&>(*member);
                if (!bound.optional && !bound.IsSet())
                    bound.ref = ChildOrAbove(object, bound.FullName(), bound.type());
                break;
            }
            case Member::kList:
                FillList(static_cast<ListMember&>(*member), object);
                break;
            case Member::kHandler:
                AddButton(static_cast<Handler&>(*member), component);
                break;
            default:
                break;
        }
}

// Columns from the top left, so that each part can be seen and pressed.
void DefaultBuild::Place(SceneObject& object) {
    constexpr int kRows = 16;
    constexpr float kColumnWidth = 220, kRowHeight = 50;
    const int index = object.SiblingIndex();
    object.SetLocalPosition({static_cast<float>(index / kRows) * kColumnWidth,
                             -static_cast<float>(index % kRows) * kRowHeight});
}

SceneObject& Build(SceneObject& parent, std::string_view name, const ComponentType& type, bool active) {
    auto& object = DefaultBuild::Make(parent, name, type, false);
    object.Wake();
    if (active)
        object.SetActive(true);
    return object;
}

SceneObject& TemplateMember::Source() {
    if (!IsSet()) {
        auto& source = DefaultBuild::Make(owner->GetObject(), FullName(), type(), false);
        ref = source.FindAny(type());
    }
    return ref.component ? ref.component->GetObject() : *static_cast<SceneObject*>(ref.pointer);
}

void* TemplateMember::CopyUnder(SceneObject& parent) {
    return Copy(Source(), parent).FindAny(type()).pointer;
}
