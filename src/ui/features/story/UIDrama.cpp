/*
 * Registers the window's component; both static calls go straight to NOT_BUILT with their own
 * names.
 */
#include "UIDrama.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

bool UIDrama::IsDramaModeAndUIActived() {
    return NOT_BUILT("UIDrama::IsDramaModeAndUIActived");
}

void UIDrama::Play(std::int32_t, std::int32_t, const Callback<>&) {
    NOT_BUILT("UIDrama::Play");
}

COMPONENT(UIDrama);
