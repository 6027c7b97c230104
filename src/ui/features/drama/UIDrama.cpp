#include "UIDrama.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

bool UIDrama::IsDramaModeAndUIActived() {
    return NOT_BUILT("UIDrama::IsDramaModeAndUIActived");
}

COMPONENT(UIDrama);
