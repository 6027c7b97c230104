#include "DefaultBuild.h"

#include "Box.h"
#include "Button.h"
#include "DefaultLook.h"
#include "Label.h"
#include "Panel.h"
#include "ScrollView.h"
#include "Sprite.h"

static bool HasParts(const Component& component) {
    for (auto* member = component.Members(); member; member = member->next)
        if (member->kind <= Member::kTemplate)
            return true;
    return false;
}

// ---- What is there already

DefaultBuild::DefaultBuild(const SceneObject& top) {
    Remember(top);
}

void DefaultBuild::Remember(const SceneObject& object) {
    for (auto* child : object.Children()) {
        names_[child->name].push_back(child);
        if (child->Find<ScrollView>() || child->Find<Grid>() || child->Find<Table>())
            lists_.push_back(child);
        Remember(*child);
    }
}

static bool HasPart(const SceneObject& object, const std::string& name) {
    return std::any_of(object.Components().begin(), object.Components().end(), [&](const Component* component) {
        const Member* member = component->FindMember(name);
        return member && member->kind <= Member::kTemplate;
    });
}

// Each object belongs to the nearest one above that has such a member: the icon of a cell isn't its window's.
static bool BelongsTo(const SceneObject& above, const SceneObject& object, const std::string& member) {
    const auto* parent = object.GetParent();
    while (parent && parent != &above && !HasPart(*parent, member))
        parent = parent->GetParent();
    return parent == &above;
}

SceneObject* DefaultBuild::FindNamed(const SceneObject& above, const std::string& name,
                                     const std::string& member) const {
    const auto named = names_.find(name);
    SceneObject* found = nullptr;
    if (named != names_.end())
        for (auto* object : named->second) {
            if (!BelongsTo(above, *object, member))
                continue;
            if (found)
                throw Mistake("'" + name + "' may be that in '" + found->GetParent()->name + "' or that in '" +
                              object->GetParent()->name + "'");
            found = object;
        }
    return found;
}

AnyRef DefaultBuild::FindIn(SceneObject& object, const ComponentType& type) {
    std::vector<SceneObject*> objects{&object};
    for (std::size_t i = 0; i < objects.size(); ++i) {
        if (const AnyRef found = objects[i]->FindAny(type); found.pointer)
            return found;
        objects.insert(objects.end(), objects[i]->Children().begin(), objects[i]->Children().end());
    }
    throw Mistake("'" + object.name + "' has no " + type.name);
}

bool DefaultBuild::HasNamed(const SceneObject& above, const std::string& name) const {
    const auto named = names_.find(name);
    return named != names_.end() && std::any_of(named->second.begin(), named->second.end(),
                                                [&](const auto* object) { return object->IsBelow(above); });
}

// Not in a template, which is off.
static bool IsSeenBelow(const SceneObject& object, const SceneObject& above) {
    return &object == &above || (object.IsActive() && object.GetParent() && IsSeenBelow(*object.GetParent(), above));
}

// A layout names a list once: its table, grid and scroll view serve the members of their kinds, where it is the only
// one.
AnyRef DefaultBuild::FindListPart(const ComponentType& type, const SceneObject& object) const {
    AnyRef found;
    for (const auto* list : lists_)
        if (const AnyRef part = list->FindAny(type);
            part.component && !dynamic_cast<RectWidget*>(part.component) && IsSeenBelow(*list, object)) {
            if (found.pointer)
                return {};
            found = part;
        }
    return found;
}

// What bears the name of the member, else what stands beside it: no widget, and no template. A frame calls its title
// so.
void DefaultBuild::FindPart(BoundMember& bound, SceneObject& object) const {
    if (bound.IsSet())
        return;
    const std::string name = bound.FullName();
    auto* named = FindNamed(object, name, name);
    if (!named && (name == "titleLabel" || name == "windowTitleLabel"))
        named = FindNamed(object, "title", name);
    if (named) {
        bound.ref = FindIn(*named, bound.type());
        return;
    }
    if (bound.optional && &bound.type() == &TypeOf<Button>() && name != "button")
        return;  // a small one that isn't there; the one beside is all of the entry
    const AnyRef beside = bound.kind == Member::kBound ? object.FindAny(bound.type()) : AnyRef{};
    if (beside.component && beside.component != bound.owner && !dynamic_cast<RectWidget*>(beside.component))
        bound.ref = beside;
}

// Those with its name and a number, else the children of the one with its name.
void DefaultBuild::FindParts(ListMember& list, SceneObject& object) const {
    if (!list.refs.empty())
        return;
    const std::string name = list.FullName();
    while (auto* item = FindNamed(object, name + std::to_string(list.refs.size()), name))
        list.refs.push_back(FindIn(*item, list.type()));
    if (auto* holder = list.refs.empty() ? FindNamed(object, name, name) : nullptr)
        for (auto* child : holder->Children())
            list.refs.push_back(FindIn(*child, list.type()));
}

bool DefaultBuild::AddCall(Calls& calls, SceneObject& from, const std::string& handler, SceneObject* argument) {
    for (auto* object = &from; object; object = object->GetParent())
        for (auto* component : object->Components())
            if (component->FindHandler(handler)) {
                static_cast<Handler*>(component->FindMember(handler))->hasButton = false;  // it needs no default one
                calls.list.push_back({{component, component, component->GetLife()}, handler, argument});
                return true;
            }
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

// ---- What isn't

AnyRef DefaultBuild::Add(SceneObject& object, Rooms& rooms, const std::string& name, const ComponentType& type) {
    if (!rooms.parts) {
        rooms.parts = &object.AddChild("Unseen");
        auto& panel = static_cast<Panel&>(rooms.parts->Construct(TypeOf<Panel>()));
        panel.alpha = 0;
        panel.clips = true;
        panel.clipSize = Vector2{};
    }
    if (&type == &TypeOf<Label>())
        return DefaultLook::AddLabel(*rooms.parts, name).FindAny(type);
    auto& part = Make(*rooms.parts, name, type, true);
    if (&type == &TypeOf<Sprite>() || &type == &TypeOf<TextureWidget>() || &type == &TypeOf<Widget>())
        part.Get<Widget>().SetSize(0, 0);  // there is nothing to see yet
    if (const auto* panel = part.Find<Panel>(); panel && !panel->clips)
        part.active_ = false;  // a window in a window is opened by its code
    return part.FindAny(type);
}

void DefaultBuild::FillBound(BoundMember& bound, SceneObject& object, Rooms& rooms) const {
    FindPart(bound, object);
    if (bound.optional || bound.IsSet())
        return;
    bound.ref = FindListPart(bound.type(), object);
    if (!bound.ref.pointer)
        bound.ref = Above(object, bound.type());
    if (!bound.ref.pointer)
        bound.ref = Add(object, rooms, bound.FullName(), bound.type());
}

void DefaultBuild::FillList(ListMember& list, SceneObject& object, Rooms& rooms) const {
    FindParts(list, object);
    if (!list.refs.empty() || Above(object, list.type()).pointer)
        return;
    for (int i = 0; i < list.count; ++i)
        list.refs.push_back(Add(object, rooms, list.FullName() + std::to_string(i), list.type()));
}

void DefaultBuild::Fill(Component& component, Rooms& rooms) const {
    auto& object = component.GetObject();
    for (auto* member = component.Members(); member; member = member->next)
        switch (member->kind) {
            case Member::kBound:
                FillBound(static_cast<BoundMember&>(*member), object, rooms);
                break;
            case Member::kList:
                FillList(static_cast<ListMember&>(*member), object, rooms);
                break;
            case Member::kHandler:
                if (static_cast<Handler&>(*member).hasButton && !HasNamed(object, member->FullName()))
                    Make(*rooms.buttons, member->FullName(), TypeOf<Button>(), true);  // which calls it by its name
                break;
            case Member::kTemplate:
                FindPart(static_cast<BoundMember&>(*member), object);
                break;
            case Member::kCalls:
                if (auto& calls = static_cast<Calls&>(*member); calls.list.empty() && dynamic_cast<Button*>(&component))
                    AddCall(calls, object, object.name);
                break;
            default:
                break;
        }
}

void DefaultBuild::FillDrawn(Component& component) const {
    auto& object = component.GetObject();
    auto* content = object.FindChild("Frame/Content");
    Rooms rooms{nullptr, content ? content : &object};
    Fill(component, rooms);
}

SceneObject& DefaultBuild::Make(SceneObject& parent, std::string_view name, const ComponentType& type, bool active) {
    if (auto* part = DefaultLook::AddKitPart(parent, name, type.name, {{"text", DefaultLook::CaptionOf(name)}}, active))
        return *part;
    auto& object = parent.AddChild(name);
    object.active_ = active;
    if (!type.create)
        return object;
    Component& component = object.Construct(type);
    component.OnDefaultBuild();
    auto *parts = object.FindDescendant("Parts"), *buttons = object.FindDescendant("Buttons");
    Rooms rooms{parts ? parts : &object, buttons ? buttons : &object};
    const auto before = object.Children().size();
    DefaultBuild(object).Fill(component, rooms);
    if (!parts && object.Children().size() > before)
        DefaultLook::AddBox(object);
    return object;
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
        if (auto* box = source.Find<Box>())
            box->ArrangeAlone();  // whoever copies it asks how large it is
        ref = source.FindAny(type());
    }
    return ref.component ? ref.component->GetObject() : *static_cast<SceneObject*>(ref.pointer);
}

void* TemplateMember::CopyUnder(SceneObject& parent) {
    return Copy(Source(), parent).FindAny(type()).pointer;
}
