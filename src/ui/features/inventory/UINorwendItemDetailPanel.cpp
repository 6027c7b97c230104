/*
 * Handles bodies, covers and other items in the detail panel, recognising them by their runtime
 * type. After the base class has filled the common part, the cell parameter's Disabled flag
 * decides both whether the build button can be pressed and which text it bears, so the two can't
 * disagree.
 */
#include "UINorwendItemDetailPanel.h"

#include "UIInventoryCellBase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendItemDetailPanel);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

bool UINorwendItemDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const NorwendBodyInventoryInfo*>(&item) ||
           dynamic_cast<const NorwendCoverInventoryInfo*>(&item) || dynamic_cast<const OtherItemInventoryInfo*>(&item);
}

void UINorwendItemDetailPanel::Initialize(const ItemInfo& item) {
    UIItemDetailPanel::Initialize(item);
    const bool isUsed = UIInventoryCellBase::ParameterOf(item).Disabled;
    UIUtility::EnableButton(buildButton, !isUsed);
    buildButtonLabel->text =
        TextOf(isUsed ? "DIC_INVENTORY_CELL_BUTTON_BUILD_ALREADY" : "DIC_INVENTORY_CELL_BUTTON_BUILD");
}
