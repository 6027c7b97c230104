#include "UIAccessoryDetailPanel.h"

#include "UIInventoryCellBase.h"
#include "UIInventoryWindowBase.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Accessories.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "ui/features/accessory/UIAccessoryCommonInfo.h"
#include "ui/features/accessory/UIAccessoryCompositionWindow.h"
#include "ui/features/accessory/UIAccessoryEnhanceWindow.h"
#include "ui/features/accessory/UIAccessoryMark.h"
#include "ui/features/accessory/UIAccessorySynthesisWindow.h"
#include "ui/widgets/UIFavoriteButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryDetailPanel);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

bool UIAccessoryDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const AccessoryInventoryInfo*>(&item) != nullptr;
}
Shared<AccessoryInventoryInfo> UIAccessoryDetailPanel::Accessory() const {
    return std::dynamic_pointer_cast<AccessoryInventoryInfo>(itemInfo_);
}

void UIAccessoryDetailPanel::Initialize(const ItemInfo& item) {
    itemInfo_ = item;
    const auto accessory = Accessory();
    slot_ = accessory->EquippedSlotId();
    info->Setup(accessory);
    markButton->SetMark(accessory->mark);
    ShowButtons();
}

Shared<AccessoryInventoryInfo> UIAccessoryDetailPanel::Current() const {
    const auto shown = Accessory();
    const auto& inventory = ItemInventoryModel::Get();
    if (!shown)
        return nullptr;
    if (!shown->IsEquiped()) {
        const auto* free = inventory.AccessoryInventoryDic.Find(shown->Serial);
        return free ? *free : nullptr;
    }
    const auto wearer = inventory.GetCharacterFromSerial(shown->EquippedCharacterSerial);
    const auto worn = wearer && slot_ < wearer->Accessories().size() ? wearer->Accessories()[slot_] : nullptr;
    return worn && worn->ItemCode == shown->ItemCode ? worn : nullptr;
}

// While materials are picked for a synthesis, nothing else is done with them.
void UIAccessoryDetailPanel::ShowButtons() {
    const auto accessory = Accessory();
    const bool isWorn = accessory->IsEquiped(), isFree = !accessory->favorite && !isWorn && !IsOverOthers;
    const bool isPicking = IsOverOthers || AccessorySynthesisModel::Get().IsSynthesisMode();
    const bool isCombinable =
        isFree && accessory->Rarity() <= SynthesisEnableMaxRarity && AccessoryHelper::IsInstalledFacility() &&
        AccessoryRecycleTableHelper::GetRecycleData(Norwend::Zoz::OrEmpty(accessory->Data()).recycleSrcGroupID);
    favoriteButton->ApplyLockSprite(accessory->favorite);
    UIUtility::SetActive(favoriteButton, isWorn || !IsOverOthers);
    UIUtility::SetActive(removeButton, isWorn);
    UIUtility::SetActive(sellButton, isFree);
    UIUtility::SetActive(synthesisButton, isCombinable);
    UIUtility::SetActive(enhanceButton, !isWorn && !isPicking && !accessory->IsMaxLevel());
    UIUtility::SetActive(composeButton, !isWorn && !isPicking && accessory->Rarity() >= 2);
    const bool hasFacility = AccessoryHelper::ValidateFacilityFunction(*accessory, false);
    for (const auto& button : {enhanceButton.Get(), composeButton.Get()})  // a touch tells what is missing
        WidgetExtensions::SetColorState(*button, hasFacility ? Button::State::Normal : Button::State::Disabled, true);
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
        [accessory = Accessory()](UIAccessorySynthesisWindow& window) {
            window.Setup(accessory);
            window.ActionOnClose = &RedrawSynthesis;
        },
        WindowIndex::AdvancedInventoryWindow);
}

void UIAccessoryDetailPanel::OnRemoveItem() {
    const auto accessory = Accessory();
    if (!accessory->IsEquiped())
        return;
    waiting_.Begin();
    AccessoryRequestHelper::RequestEquip(
        accessory->EquippedCharacterSerial, slot_, 0,
        {this, [this, wearer = accessory->EquippedCharacterSerial](std::uint32_t result) {
             waiting_.End();
             if (result)
                 CommonDialogManager::Open_Ok(TextOf("DIC_ACCESSORIES_EQUIP_REQUEST_ERROR"));
             else
                 BattlePowerNotificationModel::Get().NotifyCharacter(wearer);
         }});
}

// ---- Kept and marked ones

// While it waits, the wearer may have changed: only an answer for what was asked counts.
void UIAccessoryDetailPanel::OnClickFavorite() {
    const auto asked = Accessory();
    const std::uint32_t wearer = asked->EquippedCharacterSerial, slot = slot_;
    const bool isFavorite = !asked->favorite;
    if (asked->IsEquiped())
        AccessoryRequestHelper::RequestFavoriteEquipmentAccessory(
            wearer, slot, isFavorite,
            {this, [=, this](bool isDone, std::uint32_t character, std::uint32_t place, bool isKept) {
                 if (isDone && character == wearer && place == slot + 1)
                     OnFavorite(asked, isKept);
             }});
    else
        AccessoryRequestHelper::RequestFavoriteInventoryAccessory(
            asked->Serial, isFavorite, {this, [=, this](bool isDone, std::uint32_t serial, bool isKept) {
                                            if (isDone && serial == asked->Serial)
                                                OnFavorite(asked, isKept);
                                        }});
}
void UIAccessoryDetailPanel::OnFavorite(const AccessoryInfo& accessory, bool isFavorite) {
    accessory->favorite = isFavorite;
    if (accessory == Accessory())
        ShowButtons();
    ItemInventoryModel::Get().PushUpdateAccessoryInfo();
}

void UIAccessoryDetailPanel::OnClickMark() {
    WindowManager::CreateAndOpen<UIAccessoryMarkWindow>({this, [this](UIAccessoryMarkWindow& window) {
                                                             window.Setup({this, &Me::OnMark});
                                                         }});
}
void UIAccessoryDetailPanel::OnMark(std::uint32_t mark) {
    auto& accessory = *Accessory();
    if (std::exchange(accessory.mark, mark) == mark)
        return;
    markButton->SetMark(mark);
    NetworkManager::SenderCL([&](auto& sender) {
        if (accessory.IsEquiped())
            sender.C2A_request_mark_equipment_accessory(accessory.EquippedCharacterSerial, slot_ + 1, mark);
        else
            sender.C2A_request_mark_inventory_accessory(accessory.Serial, mark);
    });
}
