#include "UIAdvancedInventoryItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Models::AccessoryInventoryInfo;
using Norwend::Zoz::TextOf;

COMPONENT(UIAdvancedInventoryItemCell);

void UIAdvancedInventoryItemCell::Initialize(const ItemInfo& item, const CellParameter& parameter) {
    UIInventoryCellBase::Initialize(item, parameter);
    ShowIcon(*itemIcon, parameter);
    itemIcon->ShowCollider = false;
    UIUtility::SetActive(itemCountLabel, parameter.Count.has_value());
    if (parameter.Count)
        itemCountLabel->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT3"), *parameter.Count);
    ShowDisableFilter(parameter.Disabled);
    ToggleSelect(parameter.IsSelected);
    SetSelectNum(selectNum_);
    ShowNew(parameter.isNew);
}

bool UIAdvancedInventoryItemCell::CanSellMany(const ItemInfo& item) {
    return ParameterOf(item).isSellable && !std::dynamic_pointer_cast<AccessoryInventoryInfo>(item);
}
void UIAdvancedInventoryItemCell::InitializeForSellMany(const ItemInfo& item) {
    CellParameter parameter = ParameterOf(item);
    parameter.Disabled = !CanSellMany(item);
    Initialize(item, parameter);
}

void UIAdvancedInventoryItemCell::ShowDisableFilter(bool isDisable) {
    isDisabled_ = isDisable;
    UIUtility::SetActive(disabledFilter, isDisable);
}

// ---- Being chosen

void UIAdvancedInventoryItemCell::ToggleSelect(bool isSelected) {
    isSelected_ = isSelected;
    UIUtility::SetActive(toggleFrameObject, isSelected_ && !isSelectableMany_);
}
void UIAdvancedInventoryItemCell::SwitchSelectMode(bool isSelectableMany) {
    isSelectableMany_ = isSelectableMany;
    ToggleSelect(isSelected_);
    if (!isSelectableMany)
        SetSelectNum({});
}
void UIAdvancedInventoryItemCell::SetSelectNum(std::optional<int> number) {
    selectNum_ = number;
    itemIcon->ShowManuallySelectFrame = number.has_value();
    itemIcon->ShowSelectNumber = number.has_value();
    if (number)
        itemIcon->SetupSelectNumber(*number);
}

void UIAdvancedInventoryItemCell::OnClickButton() {
    if (isDisabled_)
        return CommonDialogManager::Open_Ok(TextOf("DIC_WHY_NOT_THIS_ONE"));
    ExecClickEvent();
}
