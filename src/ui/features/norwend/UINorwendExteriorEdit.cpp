/*
 * Accepts an item for the body, the cover or the parts without reading it: each of these calls
 * only passes its own name to NOT_BUILT.
 */
#include "UINorwendExteriorEdit.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UINorwendExteriorEdit::AddNorwendBody(const ItemInventoryInfo&) {
    NOT_BUILT("UINorwendExteriorEdit::AddNorwendBody");
}
void UINorwendExteriorEdit::ChangeNorwendCover(const ItemInventoryInfo&) {
    NOT_BUILT("UINorwendExteriorEdit::ChangeNorwendCover");
}
void UINorwendExteriorEdit::AddNorwendParts(const ItemInventoryInfo&) {
    NOT_BUILT("UINorwendExteriorEdit::AddNorwendParts");
}

COMPONENT(UINorwendExteriorEdit);
