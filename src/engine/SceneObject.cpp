#include "SceneObject.h"

#include <algorithm>
#include <array>
#include <limits>

#include "Box.h"
#include "Construction.h"
#include "Scene.h"
#include "SceneGuard.h"

SceneObject::SceneObject(Scene& scene, std::string_view name, SceneObject* parent)
    : name(name), scene_(scene), parent_(parent) {
    if (parent) {
        parent->children_.push_back(this);
        layer = parent->layer;
    }
}

SceneObject::~SceneObject() {
    for (auto* component : components_)
        delete component;
    for (auto* child : children_)
        delete child;
}

// ---- Components

Component& SceneObject::Construct(const ComponentType& type) {
    if (!type.create)
        throw std::logic_error(std::string(type.name) + " can't be made by itself");
    const Construction construction(*this, type);
    Component* made = type.create();
    components_.push_back(made);
    return *made;
}

Component& SceneObject::Add(const ComponentType& type) {
    Component& component = Construct(type);
    if (IsActiveInHierarchy())
        component.UpdateShown();
    return component;
}

// Finds out once for each pair of types whether the one is the other, and where in it: the tree is searched many
// thousand times a frame.
static void* Cast(Component& component, const ComponentType& wanted) {
    struct Answer {
        const ComponentType *from, *to;
        std::ptrdiff_t offset;  // kNo: it is none
    };
    constexpr std::ptrdiff_t kNo = std::numeric_limits<std::ptrdiff_t>::min();
    static std::array<Answer, 4096> answers;
    const ComponentType& type = component.Type();
    const auto key = (reinterpret_cast<std::uintptr_t>(&type) * 31 + reinterpret_cast<std::uintptr_t>(&wanted)) / 8;
    Answer& answer = answers[key % answers.size()];
    auto* const start = reinterpret_cast<char*>(&component);
    if (answer.from != &type || answer.to != &wanted) {
        const auto* found = static_cast<char*>(wanted.cast(&component));
        answer = {&type, &wanted, found ? found - start : kNo};
    }
    return answer.offset == kNo ? nullptr : start + answer.offset;
}

AnyRef SceneObject::FindAny(const ComponentType& type) const {
    if (!type.cast)
        return {const_cast<SceneObject*>(this), nullptr, GetLife()};
    for (auto* component : components_)
        if (component->type_ == &type && !component->dead_)
            return {type.cast(component), component, component->GetLife()};
    for (auto* component : components_)
        if (void* pointer = component->dead_ ? nullptr : Cast(*component, type))
            return {pointer, component, component->GetLife()};
    return {};
}

std::vector<void*> SceneObject::AllBelow(const ComponentType& type, bool inactiveToo, bool first) const {
    std::vector<void*> found;
    CollectBelow(type, inactiveToo, first, found);
    return found;
}

void SceneObject::CollectBelow(const ComponentType& type, bool inactiveToo, bool first,
                               std::vector<void*>& found) const {
    if (!active_ && !inactiveToo)
        return;
    for (auto* component : components_)
        if (void* pointer = component->dead_ ? nullptr : Cast(*component, type)) {
            found.push_back(pointer);
            if (first)
                return;
        }
    for (auto* child : children_) {
        child->CollectBelow(type, inactiveToo, first, found);
        if (first && !found.empty())
            return;
    }
}

// ---- The tree

SceneObject& SceneObject::AddChild(std::string_view childName) {
    return *new SceneObject(scene_, childName, this);
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    const auto slash = path.find('/');
    const auto head = path.substr(0, slash);
    for (auto* child : children_)
        if (child->name == head)
            return slash == path.npos ? child : child->FindChild(path.substr(slash + 1));
    return nullptr;
}

SceneObject* SceneObject::FindDescendant(std::string_view wanted) const {
    for (auto* child : children_) {
        if (child->name == wanted)
            return child;
        if (auto* found = child->FindDescendant(wanted))
            return found;
    }
    return nullptr;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (auto* object = this; object; object = object->parent_)
        if (object == &other)
            return true;
    return false;
}

void SceneObject::SetParent(SceneObject& parent, bool keepWorldPose) {
    if (dead_ || parent.IsBelow(*this))
        return;
    if (parent.dead_) {  // which takes it along
        DestroyNow();
        return;
    }
    const Pose world = WorldPose();
    Box::ContentChanged(*this);
    std::erase(parent_->children_, this);
    parent.children_.push_back(this);
    parent_ = &parent;
    if (keepWorldPose) {
        const Pose above = parent.WorldPose();
        const auto divide = [](float value, float by) { return by == 0.0f ? 0.0f : value / by; };
        pose_.scale = {divide(world.scale.x, above.scale.x), divide(world.scale.y, above.scale.y),
                       divide(world.scale.z, above.scale.z)};
        SetPosition(world.position);
        SetRotation(world.rotation);
    }
    if (active_)
        UpdateShown();
    Box::ContentChanged(*this);
}

int SceneObject::SiblingIndex() const {
    if (!parent_)
        return 0;
    const auto& siblings = parent_->children_;
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!parent_ || dead_)
        return;
    auto& siblings = parent_->children_;
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
    Box::ContentChanged(*this);
}

// ---- Activity

// Callbacks may change the list meanwhile: it is looked at again from the start when something before has gone. What is
// called does nothing the second time.
template <class T, class F>
static void VisitAll(const std::vector<T*>& list, F visit) {
    for (std::size_t i = 0; i < list.size(); ++i) {
        T* const item = list[i];
        visit(*item);
        if (i >= list.size() || list[i] != item)
            i = static_cast<std::size_t>(-1);
    }
}

bool SceneObject::IsActiveInHierarchy() const {
    for (auto* object = this; object; object = object->parent_)
        if (!object->active_ || object->dead_)
            return false;
    return true;
}

void SceneObject::SetActive(bool on) {
    if (active_ == on || dead_)
        return;
    active_ = on;
    // What a handler switches off while all around it hides is told here: nobody goes through what is off later.
    if (!on || !parent_ || parent_->IsActiveInHierarchy())
        UpdateShown();
    Box::ContentChanged(*this);
}

void SceneObject::Wake() {
    VisitAll(components_, [](Component& component) { component.Wake(); });
}

void SceneObject::UpdateShown() {  // the tree wakes whole, then is shown
    if (IsActiveInHierarchy())
        WakeActive();
    ShowActive();
}

void SceneObject::WakeActive() {
    Wake();
    VisitAll(children_, [](SceneObject& child) {
        if (child.active_)
            child.WakeActive();
    });
}

void SceneObject::ShowActive() {
    VisitAll(components_, [](Component& component) { component.UpdateShown(); });
    VisitAll(children_, [](SceneObject& child) {
        if (child.active_)
            child.ShowActive();
    });
}

void SceneObject::Destroy() {
    if (!std::exchange(doomed_, true))
        scene_.doomedObjects_.push_back(this);
}

void SceneObject::DestroyNow() {
    if (dead_)
        return;
    Remove();
    Box::ContentChanged(*this);
    if (parent_)
        std::erase(parent_->children_, this);
    scene_.deadObjects_.push_back(this);
}

void SceneObject::Remove() {
    if (std::exchange(dead_, true))
        return;
    VisitAll(children_, [](SceneObject& child) { child.Remove(); });
    VisitAll(components_, [](Component& component) { component.Remove(); });
    EndLife();
}

// ---- Place

Pose SceneObject::WorldPose() const {
    Pose world = pose_;
    for (auto* above = parent_; above; above = above->parent_) {
        const Pose& p = above->pose_;
        world.position = p.position + p.rotation * Scale(p.scale, world.position);
        world.rotation = p.rotation * world.rotation;
        world.scale = Scale(p.scale, world.scale);
    }
    return world;
}

void SceneObject::SetPosition(Vector3 position) {
    pose_.position = parent_ ? parent_->ToLocal(position) : position;
}

void SceneObject::SetRotation(const Quaternion& rotation) {
    pose_.rotation = parent_ ? parent_->Rotation().Inverse() * rotation : rotation;
}

void SceneObject::LookAt(Vector3 point, Vector3 up) {
    const Vector3 direction = point - Position();
    if (direction.SquaredLength() > 0.0f)
        SetRotation(Quaternion::Look(direction, up));
}

Vector3 SceneObject::ToWorld(Vector3 localPoint) const {
    const Pose world = WorldPose();
    return world.position + world.rotation * Scale(world.scale, localPoint);
}

Vector3 SceneObject::ToLocal(Vector3 worldPoint) const {
    const Pose world = WorldPose();
    const Vector3 turned = world.rotation.Inverse() * (worldPoint - world.position);
    const auto divide = [](float value, float by) { return by == 0.0f ? 0.0f : value / by; };
    return {divide(turned.x, world.scale.x), divide(turned.y, world.scale.y), divide(turned.z, world.scale.z)};
}
