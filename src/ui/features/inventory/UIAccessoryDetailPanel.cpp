#include "UIAccessoryDetailPanel.h"

#include "UIInventoryCellBase.h"
#include "UIInventoryWindowBase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "ui/features/accessory/UIAccessoryCommonInfo.h"
#include "ui/features/accessory/UIAccessoryCompositionWindow.h"
#include "ui/features/accessory/UIAccessoryEnhanceWindow.h"
#include "ui/features/accessory/UIAccessorySynthesisWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryDetailPanel);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

bool UIAccessoryDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const AccessoryInventoryInfo*>(&item) != nullptr;
}
Shared<AccessoryInventoryInfo> UIAccessoryDetailPanel::Accessory() const {
    return std::dynamic_pointer_cast<AccessoryInventoryInfo>(itemInfo_);
}

void UIAccessoryDetailPanel::Initialize(const ItemInfo& item) {
    itemInfo_ = item;
    const auto accessory = Accessory();
    const auto parameter = UIInventoryCellBase::ParameterOf(item);
    info->Setup(accessory);
    const bool isWorn = accessory->IsEquiped();
    UIUtility::SetActive(composeButton, !isWorn);
    UIUtility::SetActive(enhanceButton, !isWorn);
    UIUtility::SetActive(synthesisButton, !isWorn);
    UIUtility::SetActive(removeButton, isWorn);
    UIUtility::SetActive(sellButton, parameter.isSellable);
    UIUtility::EnableButton(enhanceButton, !accessory->IsMaxLevel());
}

// ---- What is done with it

static void Redraw(WindowBase&) {
    if (const auto inventory = WindowManager::GetOpenedInventoryWindow())
        inventory->UpdateCurrentTabDisplay(false);
}
static void RedrawAfter(WindowBase& window) {
    window.ActionOnClose = &Redraw;
}
static void RedrawSynthesis(WindowBase& window) {
    if (const auto inventory = WindowManager::GetOpenedInventoryWindow())
        AccessorySynthesisModel::Get().UpdateInventoryTabs(*inventory);
    Redraw(window);
}

void UIAccessoryDetailPanel::OnClickedComposeItem() {
    UIAccessoryCompositionWindow::Create(Accessory(), &RedrawAfter);
}
void UIAccessoryDetailPanel::OnClickedEnhanceItem() {
    UIAccessoryEnhanceWindow::Create(Accessory(), &RedrawAfter);
}
void UIAccessoryDetailPanel::OnClickedSynthesis() {
    WindowManager::CreateAndOpen<UIAccessorySynthesisWindow>(
        WindowIndex::AccessorySynthesisWindow, WindowIndex::AdvancedInventoryWindow,
        [accessory = Accessory()](UIAccessorySynthesisWindow& window) {
            window.Setup(accessory);
            window.ActionOnClose = &RedrawSynthesis;
        });
}

// By its wearer and place as they are now: the record is made anew with each of his updates.
void UIAccessoryDetailPanel::OnRemoveItem() {
    const auto accessory = Accessory();
    if (!accessory->IsEquiped())
        return;
    waiting_.Begin();
    AccessoryRequestHelper::RequestEquip(
        accessory->EquippedCharacterSerial, accessory->EquippedSlotId(), 0,
        {this, [this, wearer = accessory->EquippedCharacterSerial](std::uint32_t result) {
             waiting_.End();
             if (result)
                 CommonDialogManager::Open_Ok(TextOf("DIC_ACCESSORIES_EQUIP_REQUEST_ERROR"));
             else
                 BattlePowerNotificationModel::Get().NotifyCharacter(wearer);
         }});
}
