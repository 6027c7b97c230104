/*
 * Set keeps the code in the public ItemCode before it reaches NOT_BUILT.
 */
#include "UIEvolutedNorwendPartsInfo.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEvolutedNorwendPartsInfo::Set(std::uint64_t itemCode) {
    ItemCode = itemCode;
    NOT_BUILT("UIEvolutedNorwendPartsInfo::Set");
}

COMPONENT(UIEvolutedNorwendPartsInfo);
