#include "EquipmentSynthesisCells.h"

#include "UICommonSynthesisSelectResultWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipmentSynthesisMaterialCell);
COMPONENT(UIEquipmentSynthesisSelectResultCell);

using namespace Norwend::Zoz;

void UIEquipmentSynthesisMaterialCell::SetEditable(bool isEditable) {
    isEditable_ = isEditable;
    UIUtility::SetActive(disableFilterObject, !isEditable);
    WhyGrey::EnableButton(place, isEditable, "DIC_WHY_FILL_FIRST_PLACE");
}

// ---- A result

void UIEquipmentSynthesisSelectResultCell::Show(const Outcome& outcome) {
    outcome_ = outcome;
    const auto& pieces = ItemTableHelper::GetItemByGroupId(outcome.GroupId);
    const bool isSub = !pieces.empty() && pieces.front()->equipSlot;
    UIUtility::SetActive(itemInfoRootObject, outcome.GroupId && outcome.TargetRarity);
    itemTypeDescription->text =
        FormatText(TextOf(outcome.PartsCategory ? "DIC_PARTS_SYNTHESIS_WINDOW_SELECT_RESULT_FORMAT"
                          : isSub               ? "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SELECT_RESULT_SUB_FORMAT"
                                                : "DIC_EQUIPMENT_SYNTHESIS_WINDOW_SELECT_RESULT_MAIN_FORMAT"),
                   outcome.TargetRarity);
    probabilityLabel->text = FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), outcome.Probability);
    UIUtility::SetActive(disableFilterObject, !IsPossible());
    UIUtility::SetActive(randomIconObject, outcome.IsRandom);
}
void UIEquipmentSynthesisSelectResultCell::Clear() {
    Setup({});
    Show({});
}
void UIEquipmentSynthesisSelectResultCell::Setup(const Item& item) {
    item_ = item;
    UIUtility::SetActive(icon, static_cast<bool>(item));
    if (item)
        icon->Setup(item);
}

void UIEquipmentSynthesisSelectResultCell::OnClickIcon() {
    if (outcome_.IsRandom || !IsPossible())
        return;
    if (item_)
        return OnSelectItem({});
    using Window = UICommonSynthesisSelectResultWindow;
    WindowManager::CreateAndOpen<Window>(
        {this, [this](Window& window) {
             window.Setup(static_cast<std::uint32_t>(outcome_.TargetRarity), outcome_.GroupId, outcome_.PartsCategory);
             window.OnSelectItemNotify = {this, &UIEquipmentSynthesisSelectResultCell::OnSelectItem};
         }});
}
void UIEquipmentSynthesisSelectResultCell::OnSelectItem(const Item& item) {
    Setup(item);
    OnUpdateResultCellNotify();
}
