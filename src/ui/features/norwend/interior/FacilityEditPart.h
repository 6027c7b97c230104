#pragma once
#include "core/NorwendBehaviour.h"

class UINorwendFacilityEdit;

// One subject of the editor of facilities.
class FacilityEditPart : public NorwendBehaviour {
protected:
    UINorwendFacilityEdit& Editor() const;
};
