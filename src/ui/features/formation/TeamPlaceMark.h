#pragma once
#include "core/NorwendBehaviour.h"

// Over a place of a team that is edited: what a tap there would do.
class TeamPlaceMark : public NorwendBehaviour {
public:
    enum class Status { Normal, Join, Replace, Move, Cancel, Remove, Disabled };
    void Show(Status status);

private:
    BoundList<SceneObject> messages{"messages", 5};  // in the order of Status, from Join on
    Bound<SceneObject> disabledMask{"disabledMask", Absent};
};
