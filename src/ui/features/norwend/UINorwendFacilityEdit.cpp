#include "UINorwendFacilityEdit.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UINorwendFacilityEdit::ClearSelectedFacilityObject() {
    NOT_BUILT("UINorwendFacilityEdit::ClearSelectedFacilityObject");
}

COMPONENT(UINorwendFacilityEdit);
