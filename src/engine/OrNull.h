#pragma once
#include "SceneObject.h"

// Parameters that may be missing, for helpers that then do nothing: made of a reference, pointer, checked reference or
// given member, whether it points to anything or not.

template <class T>
class OrNull {
public:
    OrNull(std::nullptr_t) {}
    OrNull(T* target) : target_(target) {}
    OrNull(T& target) : target_(&target) {}
    template <class U>
    OrNull(const Ref<U>& target) : target_(target.Get()) {}
    template <class U>
    OrNull(const Bound<U>& target) : target_(target.Get()) {}

    explicit operator bool() const { return target_; }
    T* operator->() const { return target_; }
    T& operator*() const { return *target_; }
    T* Get() const { return target_; }

private:
    T* target_ = nullptr;
};

// The same for a scene object, which any of its components stands for.
class ObjectOrNull {
public:
    ObjectOrNull(std::nullptr_t) {}
    ObjectOrNull(SceneObject* object) : object_(object && !object->IsDestroyed() ? object : nullptr) {}
    ObjectOrNull(SceneObject& object) : ObjectOrNull(&object) {}
    ObjectOrNull(const Component* component) : ObjectOrNull(component ? &component->GetObject() : nullptr) {}
    ObjectOrNull(const Component& component) : ObjectOrNull(component.GetObject()) {}
    template <class U>
    ObjectOrNull(const Ref<U>& target) : ObjectOrNull(target.Get()) {}
    ObjectOrNull(const BoundMember& member)
        : ObjectOrNull(!member.IsSet()        ? nullptr
                       : member.ref.component ? &member.ref.component->GetObject()
                                              : static_cast<SceneObject*>(member.ref.pointer)) {}

    explicit operator bool() const { return object_; }
    SceneObject* operator->() const { return object_; }
    SceneObject& operator*() const { return *object_; }
    SceneObject* Get() const { return object_; }

private:
    SceneObject* object_ = nullptr;
};
