#include "DefaultBuild.h"

#include "Button.h"
#include "DefaultLook.h"
#include "Label.h"
#include "Panel.h"

static bool HasParts(const Component& component) {
    for (auto* member = component.Members(); member; member = member->next)
        if (member->kind <= Member::kTemplate)
            return true;
    return false;
}

// ---- What is there already

static bool HasPart(const SceneObject& object, const std::string& name) {
    return std::any_of(object.Components().begin(), object.Components().end(), [&](const Component* component) {
        const Member* member = component->FindMember(name);
        return member && member->kind <= Member::kTemplate;
    });
}

// Each object belongs to the nearest one above that has such a member: the icon of a cell isn't its window's.
static bool BelongsTo(const SceneObject& above, const SceneObject& object, const std::string& member) {
    const auto* parent = object.GetParent();
    while (parent != &above && !HasPart(*parent, member))
        parent = parent->GetParent();
    return parent == &above;
}

SceneObject* DefaultBuild::FindNamed(const SceneObject& above, const std::string& name, const std::string& member) {
    SceneObject* found = nullptr;
    std::vector<const SceneObject*> objects{&above};
    for (std::size_t i = 0; i < objects.size(); ++i)
        for (auto* child : objects[i]->Children()) {
            objects.push_back(child);
            if (child->name != name || !BelongsTo(above, *child, member))
                continue;
            if (found)
                throw Mistake("'" + name + "' may be that in '" + found->GetParent()->name + "' or that in '" +
                              child->GetParent()->name + "'");
            found = child;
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

// What bears the name of the member, else what stands beside it: no widget, and no template.
void DefaultBuild::FindPart(BoundMember& bound, SceneObject& object) {
    if (bound.IsSet())
        return;
    const std::string name = bound.FullName();
    if (auto* named = FindNamed(object, name, name)) {
        bound.ref = FindIn(*named, bound.type());
        return;
    }
    const AnyRef beside = bound.kind == Member::kBound ? object.FindAny(bound.type()) : AnyRef{};
    if (beside.component && !dynamic_cast<RectWidget*>(beside.component))
        bound.ref = beside;
}

// Those with its name and a number, else the children of the one with its name.
void DefaultBuild::FindParts(ListMember& list, SceneObject& object) {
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

// ---- What isn't

// A member whose class stands above points there: a cell's way back to its window, not another window.
AnyRef DefaultBuild::Above(SceneObject& from, const ComponentType& type) {
    if (type.cast)
        for (auto* object = &from; object; object = object->GetParent())
            if (const AnyRef found = object->FindAny(type); found.pointer && HasParts(*found.component))
                return found;
    return {};
}

SceneObject& DefaultBuild::Make(SceneObject& parent, std::string_view name, const ComponentType& type, bool active) {
    if (auto* part = DefaultLook::AddKitPart(parent, name, type.name, {{"text", DefaultLook::CaptionOf(name)}}, active))
        return *part;
    auto& object = parent.AddChild(name);
    object.active_ = active;
    if (type.create) {
        Component& component = object.Construct(type);
        component.OnDefaultBuild();
        const Vector2 size = Fill(component);
        // Tables and lists ask a cell how large it is, and a touch on a window doesn't go through.
        auto* panel = object.Find<Panel>();
        if (size != Vector2{} && panel && !panel->clips)
            DefaultLook::AddFrame(object.AddChild("Frame"), size);
        else if (size != Vector2{} && !object.Find<RectWidget>())
            DefaultLook::AddFrame(object, size);
    }
    return object;
}

// In the frame of a window, else beside the others in the object itself.
SceneObject& DefaultBuild::AddPart(SceneObject& object, const char* room, const std::string& name,
                                   const ComponentType& type, Parts& parts) {
    auto* frame = object.FindDescendant(room);
    auto& part = Make(frame ? *frame : object, name, type, true);
    if (!frame) {
        parts.push_back(&part);
    } else if (auto* label = part.Find<Label>()) {
        Color ink;
        ParseSetting(ink, Kit::Theme().at("ink"));
        label->color = ink;
    }
    return part;
}

void DefaultBuild::FillBound(BoundMember& bound, SceneObject& object, Parts& parts) {
    FindPart(bound, object);
    if (bound.optional || bound.IsSet())
        return;
    bound.ref = Above(object, bound.type());
    if (!bound.ref.pointer)
        bound.ref = AddPart(object, "Parts", bound.FullName(), bound.type(), parts).FindAny(bound.type());
}

void DefaultBuild::FillList(ListMember& list, SceneObject& object, Parts& parts) {
    FindParts(list, object);
    if (!list.refs.empty() || Above(object, list.type()).pointer)
        return;
    for (int i = 0; i < list.count; ++i)
        list.refs.push_back(
            AddPart(object, "Parts", list.FullName() + std::to_string(i), list.type(), parts).FindAny(list.type()));
}

void DefaultBuild::AddButton(const Handler& handler, SceneObject& object, Parts& parts) {
    const auto name = handler.FullName();
    if (handler.hasButton && !object.FindDescendant(name))
        AddPart(object, "Buttons", name, TypeOf<Button>(), parts);  // which calls what its name says
}

// How much place an object takes around its own.
static Vector2 Extent(const SceneObject& object) {
    auto* panel = object.Find<Panel>();
    if (const RectWidget* rect = panel && panel->clips ? panel : static_cast<RectWidget*>(object.Find<Widget>()))
        return {rect->LocalRect().width, rect->LocalRect().height};
    Vector2 extent;
    for (auto* child : object.Children()) {
        const Vector2 size = Extent(*child);
        const Vector3 place = child->LocalPosition(), scale = child->LocalScale();
        extent.x = std::max(extent.x, 2 * std::abs(place.x) + size.x * scale.x);
        extent.y = std::max(extent.y, 2 * std::abs(place.y) + size.y * scale.y);
    }
    return extent;
}

// Places of parts that stand side by side in rows; returns the height of them all.
static float Flow(const std::vector<Vector2>& sizes, float width, std::vector<Vector2>& corners) {
    float x = 0, y = 0, rowHeight = 0;
    corners.clear();
    for (const Vector2 size : sizes) {
        if (x + size.x > width) {
            y += std::exchange(rowHeight, 0.0f);
            x = 0;
        }
        corners.push_back({x, y});
        x += size.x;
        rowHeight = std::max(rowHeight, size.y);
    }
    return y + rowHeight;
}

// Fills a block of about the screen's shape around the middle of the parent, large parts last. What is larger than the
// screen gets smaller. What has no size, such as things of the world, stays where it is.
Vector2 DefaultBuild::Arrange(Parts& parts) {
    constexpr float kGap = 10;
    constexpr Vector2 kScreen{1900, 1060};
    std::erase_if(parts, [](auto* part) { return Extent(*part) == Vector2{}; });
    if (parts.empty())
        return {};
    std::stable_partition(parts.begin(), parts.end(), [](auto* part) { return Extent(*part).y <= 120; });
    std::vector<Vector2> sizes, corners;
    float area = 0, width = 0;
    for (auto* part : parts) {
        sizes.push_back(Extent(*part) + Vector2{kGap, kGap});
        area += sizes.back().x * sizes.back().y;
        width = std::max(width, sizes.back().x);
    }
    width = std::max(width, std::sqrt(area * kScreen.x / kScreen.y)) + 1;
    float height = Flow(sizes, width, corners);
    while (height > width * kScreen.y / kScreen.x) {
        width *= 1.1f;
        height = Flow(sizes, width, corners);
    }

    const float scale = std::min({1.0f, kScreen.x / width, kScreen.y / height});
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const Vector2 middle = corners[i] + sizes[i] / 2;
        parts[i]->SetLocalPosition(Vector2{middle.x - width / 2, height / 2 - middle.y} * scale);
        if (scale < 1)
            parts[i]->SetLocalScale({scale, scale, 1});
    }
    return Vector2{width, height} * scale;
}

Vector2 DefaultBuild::Fill(Component& component) {
    auto& object = component.GetObject();
    Parts parts;
    for (auto* member = component.Members(); member; member = member->next)
        switch (member->kind) {
            case Member::kBound:
                FillBound(static_cast<BoundMember&>(*member), object, parts);
                break;
            case Member::kList:
                FillList(static_cast<ListMember&>(*member), object, parts);
                break;
            case Member::kHandler:
                AddButton(static_cast<Handler&>(*member), object, parts);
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
    return Arrange(parts);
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
