/*
 * Extends the base display with a production icon, which is hidden when the item has none.
 */
#include "UIPurchaseNorwendPartsInfo.h"

#include "engine/ComponentType.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIPurchaseNorwendPartsInfo);

using namespace Norwend::Zoz;

void UIPurchaseNorwendPartsInfo::Set(std::uint64_t itemCode, bool isEquip) {
    UINorwendPartsExteriorInfo::Set(itemCode, isEquip);
    const auto part = NorwendPartsTableHelper::GetItem(itemCode);
    // A code that is not in the parts table is looked up as a facility; OrEmpty keeps the read
    // valid when that finds nothing either.
    const auto icon =
        part ? part->productionIcon : OrEmpty(NorwendFacilityTableHelper::GetItem(itemCode)).productionIcon;
    UIUtility::SetActive(productionIcon, icon && !icon->IsEmpty());
    if (productionIcon)
        productionIcon->Set(icon);
}
