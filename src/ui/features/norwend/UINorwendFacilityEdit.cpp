#include "UINorwendFacilityEdit.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UINorwendFacilityEdit::ClearSelectedFacilityObject() {
    NOT_BUILT("UINorwendFacilityEdit::ClearSelectedFacilityObject");
}
bool UINorwendFacilityEdit::HasFacilityObject(std::uint32_t) const {
    return NOT_BUILT("UINorwendFacilityEdit::HasFacilityObject");
}
void UINorwendFacilityEdit::SelectFacilityObject(std::uint32_t) {
    NOT_BUILT("UINorwendFacilityEdit::SelectFacilityObject");
}
void UINorwendFacilityEdit::CheckIsBeastDeleted(const std::vector<std::uint32_t>&) {
    NOT_BUILT("UINorwendFacilityEdit::CheckIsBeastDeleted");
}
void UINorwendFacilityEdit::OnSelectedItemFromOutSide(const Norwend::Models::ItemInventoryInfo&) {
    NOT_BUILT("UINorwendFacilityEdit::OnSelectedItemFromOutSide");
}

COMPONENT(UINorwendFacilityEdit);
