#include "UIAccessoryDetailPanel.h"

#include "UIInventoryCellBase.h"
#include "UIInventoryWindowBase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Accessories.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryNews.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/accessory/UIAccessoryCommonInfo.h"
#include "ui/features/accessory/UIAccessoryCompositionWindow.h"
#include "ui/features/accessory/UIAccessoryEnhanceWindow.h"
#include "ui/features/accessory/UIAccessoryMark.h"
#include "ui/features/accessory/UIAccessorySynthesisWindow.h"
#include "ui/widgets/UIFavoriteButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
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
    const auto wearer = ItemInventoryModel::Get().GetCharacterFromSerial(accessory->EquippedCharacterSerial);
    UIUtility::SetActive(wearerLabel, wearer != nullptr);
    if (wearer)
        wearerLabel->text = FormatText(TextOf("DIC_ACCESSORIES_WORN_BY"), wearer->Name);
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
    const bool isForBowl = SynthesisModel::Get().IsChoosingFirstItem(), isForOthers = IsOverOthers || isForBowl;
    const bool isWorn = accessory->IsEquiped(), isFree = !accessory->favorite && !isWorn && !isForOthers;
    const bool isPicking = isForOthers || AccessorySynthesisModel::Get().IsSynthesisMode();
    const bool isCombinable =
        isFree && accessory->Rarity() <= SynthesisEnableMaxRarity && AccessoryHelper::IsInstalledFacility() &&
        AccessoryRecycleTableHelper::GetRecycleData(Norwend::Zoz::OrEmpty(accessory->Data()).recycleSrcGroupID);
    favoriteButton->ApplyLockSprite(accessory->favorite);
    UIUtility::SetActive(favoriteButton, isWorn || !IsOverOthers);
    UIUtility::SetActive(removeButton, isWorn && !isForBowl);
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
    if (Accessory()->IsEquiped())
        Start(TakeOff(Accessory()->EquippedCharacterSerial));
}
Routine UIAccessoryDetailPanel::TakeOff(std::uint32_t wearer) {
    const Answer answer = AccessoryRequestHelper::RequestEquip(wearer, slot_, 0);
    const InventoryNews news(answer, &ItemInventoryModel::OnUpdateCharacterInventoryInfo);
    co_await answer;
    if (!answer.Worked({}, "DIC_ACCESSORIES_EQUIP_REQUEST_ERROR"))
        co_return;
    co_await news;
    BattlePowerNotificationModel::Get().NotifyCharacter(wearer);
}

// ---- Kept and marked ones

void UIAccessoryDetailPanel::OnClickFavorite() {
    Start(ChangeFavorite(Accessory()));
}
Routine UIAccessoryDetailPanel::ChangeFavorite(AccessoryInfo accessory) {
    using Helper = AccessoryRequestHelper;
    const bool isFavorite = !accessory->favorite;
    const Answer answer =
        accessory->IsEquiped()
            ? Helper::RequestFavoriteEquipmentAccessory(accessory->EquippedCharacterSerial, slot_, isFavorite)
            : Helper::RequestFavoriteInventoryAccessory(accessory->Serial, isFavorite);
    co_await answer;
    if (answer.Worked())
        OnFavorite(accessory, isFavorite);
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
    if (Accessory()->mark != mark)
        Start(Mark(Accessory(), mark));
}
Routine UIAccessoryDetailPanel::Mark(AccessoryInfo accessory, std::uint32_t mark) {
    using Helper = AccessoryRequestHelper;
    const Answer answer = accessory->IsEquiped()
                              ? Helper::RequestMarkEquipmentAccessory(accessory->EquippedCharacterSerial, slot_, mark)
                              : Helper::RequestMarkInventoryAccessory(accessory->Serial, mark);
    co_await answer;
    if (!answer.Worked())
        co_return;
    accessory->mark = mark;
    if (accessory == Accessory())
        markButton->SetMark(mark);
}
