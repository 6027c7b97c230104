#pragma once
#include "SceneObject.h"

// Parameters that may be missing, for helpers that then do nothing: made of a reference, pointer, checked reference or
// given member, whether it points to anything or not.

template <class T>
class Maybe {
public:
    Maybe(std::nullptr_t) {}
    Maybe(T* target) : target_(target) {}
    Maybe(T& target) : target_(&target) {}
    template <class U>
    Maybe(const Ref<U>& target) : target_(target.Get()) {}
    template <class U>
    Maybe(const Bound<U>& target) : target_(target.Get()) {}

    explicit operator bool() const { return target_; }
    T* operator->() const { return target_; }
    T& operator*() const { return *target_; }
    T* Get() const { return target_; }

private:
    T* target_ = nullptr;
};

// The same for a scene object, which any of its components stands for.
class MaybeObject {
public:
    MaybeObject(std::nullptr_t) {}
    MaybeObject(SceneObject* object) : object_(object && !object->IsDestroyed() ? object : nullptr) {}
    MaybeObject(SceneObject& object) : MaybeObject(&object) {}
    MaybeObject(const Component* component) : MaybeObject(component ? &component->GetObject() : nullptr) {}
    MaybeObject(const Component& component) : MaybeObject(component.GetObject()) {}
    template <class U>
    MaybeObject(const Ref<U>& target) : MaybeObject(target.Get()) {}
    MaybeObject(const BoundMember& member)
        : MaybeObject(!member.IsSet()        ? nullptr
                      : member.ref.component ? &member.ref.component->GetObject()
                                             : static_cast<SceneObject*>(member.ref.pointer)) {}

    explicit operator bool() const { return object_; }
    SceneObject* operator->() const { return object_; }
    SceneObject& operator*() const { return *object_; }
    SceneObject* Get() const { return object_; }

private:
    SceneObject* object_ = nullptr;
};
