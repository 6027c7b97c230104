/*
 * Fills the detail view of one piece of equipment and decides which of its buttons are offered.
 * Initialize writes the stats, hands the master data to the skill and material lists, then sets
 * the buttons from the synthesis state, the smithing facility and the surrounding inventory
 * window. The click handlers open the dismantling or the smithing window.
 */
#include "UIEquipmentDetailPanel.h"

#include "InventoryActions.h"
#include "UIInventoryCellBase.h"
#include "UIInventoryWindowBase.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/anima/UIAnimaConverterSetWindow.h"
#include "ui/features/equipment/UIEquipmentSkillList.h"
#include "ui/features/smithing/UIEquipSmithingTopMenu.h"
#include "ui/features/smithing/UISmithingMaterials.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipmentDetailPanel);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

bool UIEquipmentDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const EquipmentInventoryInfo*>(&item) != nullptr;
}

void UIEquipmentDetailPanel::Initialize(const ItemInfo& item) {
    UIItemDetailPanel::Initialize(item);
    // The cast is by reference and throws for another kind of item, so Shows has to have said yes
    // first.
    const auto data = dynamic_cast<const EquipmentInventoryInfo&>(*item).Data;
    if (!data)
        return;
    hpValue->text = AmountText(data->baseParam->vitality);
    physicsAtkValue->text = AmountText(data->baseParam->atk);
    physicsDefValue->text = AmountText(data->baseParam->def);
    magicAtkValue->text = AmountText(data->baseParam->matk);
    magicDefValue->text = AmountText(data->baseParam->mdef);
    skills->SetUp(*data);
    smithing->SetUp(*data);

    // The same rule the inventory cells use, so panel and list agree on what merges. The mark for
    // what can't be merged is its exact opposite.
    const bool canMerge = UIInventoryCellBase::ParameterOf(item).isUseMergeItemButton;
    const auto* inventory = GetObject().FindAbove<UIInventoryWindowBase>();  // which may still be opening
    UIUtility::SetActive(sellItemButton, data->sellable);
    ShowButton(
        *createEquipmentButton, !WindowManager::IsActiveWindow(WindowIndex::EquipSmithingCraftWindow),
        EquipSmithingModel::Get().ValidateFacilityFunction(false) && !SynthesisModel::Get().IsInventorySynthesisMode());
    // Without an inventory window above, dismantling is not offered.
    UIUtility::SetActive(dismantleButton, data->dismantlingCode && inventory && inventory->IsDismantleEquipment);
    ShowButton(*mergeItemButton, canMerge, canMerge && InventoryActions::CanMerge(*data));
    UIUtility::SetActive(notSynthesizableObj, !canMerge);
}

void UIEquipmentDetailPanel::OnClickDismantleButton() {
    // The lambda holds its own shared pointer, so the piece stays alive however late the window is
    // set up.
    WindowManager::CreateAndOpen<UIAnimaConverterSetWindow>(
        [piece = std::dynamic_pointer_cast<EquipmentInventoryInfo>(itemInfo_)](UIAnimaConverterSetWindow& window) {
            window.SetupDismantle(piece);
        });
}
void UIEquipmentDetailPanel::OpenEquipmentSmithingWindow() {
    // Asked again at the press, so the smithing window stays shut during a synthesis whatever the
    // button looked like.
    if (SynthesisModel::Get().IsInventorySynthesisMode())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_NOT_FROM_SYNTHESIS_MODE"));
    EquipSmithingModel::Get().OpenEquipSmithingWindow();
}
