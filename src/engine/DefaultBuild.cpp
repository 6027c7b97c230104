#include "DefaultBuild.h"

#include "Button.h"
#include "Panel.h"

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
    if (type.create) {
        Component& component = object.Construct(type);
        component.OnDefaultBuild();
        Fill(component);
    }
    return object;
}

void DefaultBuild::FillBound(BoundMember& bound, SceneObject& object, Parts& parts) {
    if (bound.optional || bound.IsSet())
        return;
    bound.ref = Above(object, bound.type());
    if (bound.ref.pointer)
        return;
    auto& child = Make(object, bound.FullName(), bound.type(), true);
    bound.ref = child.FindAny(bound.type());
    parts.push_back(&child);
}

void DefaultBuild::FillList(ListMember& list, SceneObject& object, Parts& parts) {
    if (!list.refs.empty() || Above(object, list.type()).pointer)
        return;
    for (int i = 0; i < list.count; ++i) {
        auto& child = Make(object, list.FullName() + std::to_string(i), list.type(), true);
        list.refs.push_back(child.FindAny(list.type()));
        parts.push_back(&child);
    }
}

void DefaultBuild::AddButton(Handler& handler, Component& component, Parts& parts) {
    auto& object = component.GetObject();
    const auto name = handler.FullName();
    if (!handler.hasButton || object.FindChild(name))
        return;
    auto& child = Make(object, name, TypeOf<Button>(), true);
    child.Get<Button>().onClick.list.push_back({{&component, &component, component.GetLife()}, name});
    parts.push_back(&child);
}

// How much place an object takes around its own.
static Vector2 Extent(const SceneObject& object) {
    auto* panel = object.Find<Panel>();
    if (const RectWidget* rect = panel && panel->clips ? panel : static_cast<RectWidget*>(object.Find<Widget>()))
        return {rect->LocalRect().width, rect->LocalRect().height};
    Vector2 extent;
    for (auto* child : object.Children()) {
        const Vector2 size = Extent(*child);
        const Vector3 place = child->LocalPosition();
        extent.x = std::max(extent.x, 2 * std::abs(place.x) + size.x);
        extent.y = std::max(extent.y, 2 * std::abs(place.y) + size.y);
    }
    return extent;
}

// Tables and lists ask a cell how large it is.
void DefaultBuild::GiveSize(SceneObject& cell) {
    if (cell.Find<RectWidget>())
        return;
    const Vector2 extent = Extent(cell);
    if (extent.x > 0 && extent.y > 0)
        cell.Add<Widget>().SetSize(static_cast<int>(extent.x), static_cast<int>(extent.y));
}

// Side by side in rows, about as wide as a screen is against its height, around the middle of their parent.
static void Arrange(const std::vector<SceneObject*>& parts) {
    constexpr float kGap = 10, kShape = 16 / 9.0f;
    std::vector<Vector2> sizes;
    float area = 0, widest = 0;
    for (auto* part : parts) {
        const Vector2 size = Extent(*part) + Vector2{kGap, kGap};
        sizes.push_back(size);
        area += size.x * size.y;
        widest = std::max(widest, size.x);
    }
    const float width = std::max(widest, std::sqrt(area * kShape));

    float x = 0, y = 0, rowHeight = 0;
    std::vector<Vector2> corners;
    for (const Vector2 size : sizes) {
        if (x + size.x > width + 1) {
            y -= std::exchange(rowHeight, 0.0f);
            x = 0;
        }
        corners.push_back({x, y});
        x += size.x;
        rowHeight = std::max(rowHeight, size.y);
    }
    const Vector2 middle{width / 2, (y - rowHeight) / 2};
    for (std::size_t i = 0; i < parts.size(); ++i)
        parts[i]->SetLocalPosition(corners[i] + Vector2{sizes[i].x / 2, -sizes[i].y / 2} - middle);
}

void DefaultBuild::Fill(Component& component) {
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
                AddButton(static_cast<Handler&>(*member), component, parts);
                break;
            default:
                break;
        }
    if (!parts.empty())
        Arrange(parts);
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
        DefaultBuild::GiveSize(source);
        ref = source.FindAny(type());
    }
    return ref.component ? ref.component->GetObject() : *static_cast<SceneObject*>(ref.pointer);
}

void* TemplateMember::CopyUnder(SceneObject& parent) {
    return Copy(Source(), parent).FindAny(type()).pointer;
}
