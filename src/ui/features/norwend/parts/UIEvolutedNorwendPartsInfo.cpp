/*
 * Finds the two table rows that an item code stands for and shows them side by side. Set tries the
 * code as a part first and then as a facility; Show handles both kinds of row alike. A code that
 * is neither changes only ItemCode and leaves the labels as they were.
 */
#include "UIEvolutedNorwendPartsInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEvolutedNorwendPartsInfo);

using namespace Norwend::Zoz;

void UIEvolutedNorwendPartsInfo::Set(std::uint64_t itemCode) {
    ItemCode = itemCode;
    if (const auto part = NorwendPartsTableHelper::GetItem(itemCode)) {
        const auto next = NorwendPartsTableHelper::GetItem(part->evolutionCode);
        // A part without a next stage stands on both sides, so its levels and values come out
        // equal.
        Show(*part, next ? *next : *part);
    } else if (const auto facility = NorwendFacilityTableHelper::GetItem(itemCode)) {
        // The code is that of the result here, so the row before it is looked up backwards.
        const auto source = NorwendFacilityTableHelper::GetEvolutionSourceData(itemCode);
        Show(source ? *source : *facility, *facility);
    }
}

template <class Row>
void UIEvolutedNorwendPartsInfo::Show(const Row& before, const Row& after) {
    icon->Setup(after);
    partsName->text = after.name.Str();
    descriptionLabel->text = after.description.Str();
    beforeLvLabel->text = std::to_string(before.level);
    afterLvLabel->text = std::to_string(after.level);
    beforeLvMaxLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), before.maxLevel);
    afterLvMaxLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), after.maxLevel);
    auto values = CompareValues(before, after);
    // What ends at 0 gets no row: 0 to 0 and 5 to 0 go, while 0 to 5 stays.
    std::erase_if(values, [](const auto& value) { return !value.After; });
    values_.Show(paramGrid, subInfoListExteriorItem, values,
                 [](UINorwendPartsEvolutionConfirmationListItem& row, const auto& value) { row.Set(value); });
}
