/*
 * Chooses the person who helps on the facility floors and registers the window as a component. The
 * choice is static and needs no open window. The remaining methods keep no state: each passes its
 * own name to NOT_BUILT, and HasFacilityObject returns what that yields.
 */
#include "UINorwendFacilityEdit.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Characters.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendInventoryInfos.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

Ptr<const NorwendData::PersonTableData> UINorwendFacilityEdit::GetFacilityDuvarPersonData() {
    const auto body = FieldNorwends::NorwendBodyInfo();
    if (!body)
        return nullptr;
    const bool isGuided =
        UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuAdventureGuide);
    // The body's own person is taken only if the flag is set and the body has its data; with the
    // flag unset, or set but without data, the id from the game settings is used.
    return PersonTableHelper::GetPersonData(
        isGuided && body->Data ? body->Data->personCode : GameSettingsHelper::NorwendFacilityScholerPersonID());
}

void UINorwendFacilityEdit::ClearSelectedFacilityObject() {
    NOT_BUILT("UINorwendFacilityEdit::ClearSelectedFacilityObject");
}
void UINorwendFacilityEdit::ChangeFloorToFacilityExist(std::uint32_t) {
    NOT_BUILT("UINorwendFacilityEdit::ChangeFloorToFacilityExist");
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
