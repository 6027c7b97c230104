#pragma once
#include <utility>

#include "SceneObject.h"

// While one of these lives, what is hidden below its object comes back soon: the components go on hearing what they
// follow, so that they miss nothing. Their routines end as always. Once it comes back, another one lives that `isOver`.
//
// A part of a window that begins anew with each opening asks first, so that the player finds what he has left:
//
//     void UICharacterStats::OnShown() {
//         if (!ShortAbsence::IsOver(&GetObject()))
//             abilityList->ShowDetails(false);
class ShortAbsence {
public:
    explicit ShortAbsence(const SceneObject& object, bool isOver = false)
        : outer_(std::exchange(now_, {&object, isOver})) {}
    ~ShortAbsence() { now_ = outer_; }
    ShortAbsence(const ShortAbsence&) = delete;
    static bool IsOf(const SceneObject* object) { return !now_.isOver && IsBelow(object); }   // in OnHidden
    static bool IsOver(const SceneObject* object) { return now_.isOver && IsBelow(object); }  // in OnShown

private:
    struct Absence {
        const SceneObject* object;
        bool isOver;
    };
    static bool IsBelow(const SceneObject* object) {
        while (object && now_.object && object != now_.object)
            object = object->GetParent();
        return object && now_.object;
    }
    const Absence outer_;
    static inline Absence now_{};
};
