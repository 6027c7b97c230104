/*
 * Fills the detail window of a Norwend item by looking its code up among both the parts and the
 * facilities. Either kind is reduced to one level text and one list of values, which the same rows
 * then show. A facility also leaves its help page and description id in fields that the click
 * handlers read later, so Set has to come before them.
 */
#include "UINorwendPartsInfo.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

COMPONENT(UINorwendPartsInfo);

using namespace Norwend::Zoz;

void UINorwendPartsInfo::Set(std::uint64_t itemCode, bool isEquip) {
    const auto part = NorwendPartsTableHelper::GetItem(itemCode);
    const auto facility = NorwendFacilityTableHelper::GetItem(itemCode);
    std::string level = "-";
    NorwendValues values;
    if (part) {
        level = std::to_string(part->level);
        // The part stands on both sides of the comparison, as no next level is shown here; the
        // rows below read only After.
        values = CompareValues(*part, *part);
    } else if (facility) {
        // requiredBlock is the side of a square: 3 makes 9 blocks.
        const std::uint32_t blocks = facility->requiredBlock * facility->requiredBlock;
        level = facility->maxLevel == 1 ? TextOf("DIC_SKILL_PARAM_EMPTY") : std::to_string(facility->level);
        values = CompareValues(*facility, *facility);
        // Put in front, so that the size is read before the other values.
        values.insert(values.begin(), {TextOf("DIC_PARAM_REQUIRED_BLOCK"), blocks, blocks});
        webViewHelpPageUrl = facility->webViewHelpPage.Str();
        descriptionBundleId = facility->descriptionBundleId;
    }
    itemIcon->ShowEquipmentIcon = isEquip;
    // A code without item data skips only this step; level, buttons and values are still shown.
    if (ItemTableHelper::ExistItemData(itemCode))
        ShowWithPossession(ItemTableHelper::GetItemData(itemCode, true));
    UIUtility::SetLabelText(itemLvLabel, level);
    UIUtility::SetActive(levelRow, part || (facility && facility->maxLevel > 1));
    UIUtility::SetActive(facilityButtons, static_cast<bool>(facility));
    // A part leaves descriptionBundleId as the last facility set it, so the id alone is not enough
    // and the facility is tested too.
    UIUtility::SetActive(descriptionButton, facility && descriptionBundleId);
    if (subListItemGrid)
        subListItems.Show(subListItemGrid, subListItemTemplate, values, [](auto& row, const NorwendValue& value) {
            row.Set(value.Caption, AmountText(value.After));
        });
}

void UINorwendPartsInfo::OnClickHelp() {
    // The slash is added only when there is a page, so an empty one adds nothing to the address.
    UIWebViewWindow::OpenWindow(
        UIWebView::GetUrl(UIWebViewUrlType::NorwendParts, webViewHelpPageUrl.empty() ? "" : "/" + webViewHelpPageUrl));
}
void UINorwendPartsInfo::OnClickDescription() {
    UINorwendFacilityDescriptionWindow::Create(descriptionBundleId, {});
}
