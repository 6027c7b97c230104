#pragma once
#include <utility>

#include "SceneObject.h"

// While one of these lives, what is hidden below its object comes back soon: the components go on hearing what they
// follow, so that they miss nothing. Their routines end as always.
class ShortAbsence {
public:
    explicit ShortAbsence(const SceneObject& object) : outer_(std::exchange(object_, &object)) {}
    ~ShortAbsence() { object_ = outer_; }
    ShortAbsence(const ShortAbsence&) = delete;
    static bool IsOf(const SceneObject* object) {
        while (object && object_ && object != object_)
            object = object->GetParent();
        return object && object_;
    }

private:
    const SceneObject* const outer_;
    static inline const SceneObject* object_ = nullptr;
};
