#pragma once
// The component being constructed, for members that register with it or want to know whose they are.
#include <utility>

#include "Component.h"

struct Construction {
    Construction(SceneObject& object, const ComponentType& type)
        : object(&object), type(&type), outer(std::exchange(now, this)) {}
    ~Construction() { now = outer; }
    void Began(Component& component) {
        made = &component;
        tail = &component.members_;
    }

    SceneObject* object;
    const ComponentType* type;
    Component* made = nullptr;
    Member** tail = nullptr;
    const Member* group = nullptr;
    Construction* outer;
    static inline Construction* now = nullptr;
};
