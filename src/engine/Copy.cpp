#include <algorithm>

#include "SceneObject.h"

// Copies a tree in two rounds: first the objects and bare components, then what their members were given, with
// references inside the tree pointing into the copy.
class TreeCopy {
public:
    SceneObject& Make(SceneObject& source, SceneObject& parent) {
        auto& top = CopyObjects(source, parent);
        for (auto* object : sources_)
            CopyMembers(*object);
        for (auto* object : sources_)
            object->copy_ = nullptr;
        top.active_ = false;
        return top;
    }

    static void CopyMembers(const Component& source, Component& copy) {
        auto* to = copy.members_;
        for (auto* from = source.members_; from && to; from = from->next, to = to->next)
            CopyMember(*from, *to);
    }

private:
    SceneObject& CopyObjects(SceneObject& from, SceneObject& parent) {
        auto& to = parent.AddChild(from.name);
        from.copy_ = &to;
        sources_.push_back(&from);
        to.pose_ = from.pose_;
        to.active_ = from.active_;
        to.layer = from.layer;
        to.tag = from.tag;
        for (auto* component : from.components_)
            if (!component->dead_)
                to.Construct(*component->type_).enabled_ = component->enabled_;
        for (std::size_t i = 0, count = from.children_.size(); i < count; ++i)
            if (!from.children_[i]->doomed_)
                CopyObjects(*from.children_[i], to);
        return to;
    }

    static Component& Twin(const Component& component) {
        std::size_t index = 0;
        for (auto* other : component.object_->components_) {
            if (other == &component)
                break;
            index += !other->dead_;
        }
        return *component.object_->copy_->components_[index];
    }

    static AnyRef Map(const AnyRef& ref, const ComponentType& type) {
        if (!IsAlive(ref.life))
            return {};
        auto* object = ref.component ? ref.component->object_ : static_cast<SceneObject*>(ref.pointer);
        if (!object->copy_)
            return ref;  // outside
        if (!ref.component)
            return {object->copy_, nullptr, object->copy_->GetLife()};
        Component& twin = Twin(*ref.component);
        return {type.cast ? type.cast(&twin) : &twin, &twin, twin.GetLife()};
    }

    static void CopyMember(const Member& from, Member& to) {
        switch (from.kind) {
            case Member::kBound:
            case Member::kTemplate: {
                const auto& source = static_cast<const BoundMember&>(from);
                auto& target = static_cast<BoundMember&>(to);
                target.ref = Map(source.ref, source.type());
                target.optional = source.optional;
                break;
            }
            case Member::kList: {
                const auto& source = static_cast<const ListMember&>(from);
                for (const AnyRef& ref : source.refs)
                    static_cast<ListMember&>(to).refs.push_back(Map(ref, source.type()));
                break;
            }
            case Member::kSetting: {
                const auto& source = static_cast<const SettingMember&>(from);
                source.operations->copy(static_cast<SettingMember&>(to).value, source.value);
                break;
            }
            case Member::kCalls: {
                auto& calls = static_cast<Calls&>(to).list;
                calls.clear();
                for (const Calls::Call& call : static_cast<const Calls&>(from).list) {
                    auto* argument = call.argument.Get();
                    calls.push_back({Map(call.target, TypeOf<Component>()), call.handler,
                                     argument && argument->copy_ ? argument->copy_ : argument});
                }
                break;
            }
            default:
                break;
        }
    }

    static void CopyMembers(SceneObject& object) {
        std::size_t index = 0;
        for (auto* component : object.components_) {
            if (component->dead_)
                continue;
            CopyMembers(*component, *object.copy_->components_[index++]);
        }
    }

    std::vector<SceneObject*> sources_;
};

Component& Copy(const Component& source, SceneObject& object) {
    Component& copy = object.Add(source.Type());
    TreeCopy::CopyMembers(source, copy);
    return copy;
}
SceneObject& Copy(SceneObject& source, SceneObject& parent, bool active) {
    auto& top = TreeCopy().Make(source, parent);
    top.Wake();
    if (active)
        top.SetActive(true);
    return top;
}
