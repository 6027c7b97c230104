#include "UIAccessoryEnhanceWindow.h"

#include "UIAccessoryCommonInfo.h"
#include "UIAccessoryPicker.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Accessories.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/inventory/InventoryNews.h"
#include "protocol/accessory_item_struct.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryEnhanceWindow);
COMPONENT(UIAccessoryEnhanceResultWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIAccessoryEnhanceWindow::Create(const Accessory& accessory, const Callback<WindowBase&>& onOpen) {
    if (AccessoryHelper::ValidateFacilityFunction(*accessory, true))
        WindowManager::CreateAndOpen<UIAccessoryEnhanceWindow>([=](UIAccessoryEnhanceWindow& window) {
            window.Setup(accessory);
            onOpen(window);
        });
}

void UIAccessoryEnhanceWindow::Setup(const Accessory& baseAccessory) {
    model_.emplace(baseAccessory);
    infoView->Setup(baseAccessory);
    baseLevelLabel->text = std::to_string(baseAccessory->Level());
    enhancedMaxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), OrEmpty(baseAccessory->Data()).maxLevel);
    picker->OnChanged = {this, &Me::OnSelectingMaterialsChanged};
    picker->CanTakeMore = {this, &Me::CanTakeMore};
    picker->Show(model_->MaterialCandidates);
}

// ---- The chosen ones, in their order

void UIAccessoryEnhanceWindow::OnSelectingMaterialsChanged() {
    model_->Materials = picker->Chosen();
    enhancedLevelLabel->text = std::to_string(model_->EnhancedLevel());
    enhancedExpGauge->SetValue(model_->EnhancedExpProgressRate());
    const auto& chosen = model_->Materials;
    materials_.Show(materialTable, accessoryMaterialCell, chosen, [](UIItemDataIcon& icon, const auto& accessory) {
        UIAccessoryCommonInfo::ShowIcon(icon, *accessory);
    });
    ListPlace::StartUnlessSeen(*materialScroll);
    UIUtility::SetActive(emptyMaterial, chosen.empty());
    price->Show(model_->CostGold(), model_->IsEnhanceableIgnoreGold()
                                        ? ""
                                        : TextOf(model_->BaseAccessory->IsMaxLevel()  ? "DIC_WHY_HIGHEST_LEVEL"
                                                 : model_->MaterialCandidates.empty() ? "DIC_WHY_LACKING"
                                                                                      : "DIC_WHY_CHOOSE_ACCESSORY"));
}

// ---- Growing

void UIAccessoryEnhanceWindow::OnSubmitButtonClicked() {
    if (!price->Pay())
        return;
    if (model_->ShouldMaterialRarityWarning())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_ACCESSORIES_ENHANCE_MATERIAL_RARITY_CONFIRM"),
                                           {this, &Me::ExecuteEnhance});
    else
        ExecuteEnhance();
}
void UIAccessoryEnhanceWindow::ExecuteEnhance() {
    Start(Enhance());
}
Routine UIAccessoryEnhanceWindow::Enhance() {
    const std::uint32_t before = model_->BaseExp();
    std::vector<std::uint32_t> serials;
    for (const auto& material : model_->Materials)
        serials.push_back(material->Serial);
    const auto answer = AccessoryRequestHelper::RequestEnhance(model_->BaseAccessory->Serial, serials);
    const InventoryNews news(answer, &ItemInventoryModel::OnUpdateAccessoryInventoryInfo);
    co_await answer;
    const bool isDone = answer.Worked({}, "DIC_ACCESSORIES_ENHANCE_REQUEST_ERROR");
    if (isDone)
        co_await news;
    Close();
    if (isDone)
        UIAccessoryEnhanceResultWindow::Create(Accessory::Make(std::get<1>(*answer)), before);
}

// ---- The result

void UIAccessoryEnhanceResultWindow::Create(const Accessory& enhancedAccessory, std::uint32_t beforeTotalExp) {
    WindowManager::CreateAndOpen<UIAccessoryEnhanceResultWindow>(
        [=](UIAccessoryEnhanceResultWindow& window) { window.Setup(*enhancedAccessory, beforeTotalExp); });
}

void UIAccessoryEnhanceResultWindow::Setup(const AccessoryInventoryInfo& accessory, std::uint32_t beforeTotalExp) {
    const auto& data = OrEmpty(accessory.Data());
    const std::uint32_t beforeLevel = AccessoryLevelHelper::GetLevel(beforeTotalExp);
    nameLabel->text = data.name.Str();
    UIAccessoryCommonInfo::ShowIcon(*icon, accessory);
    addExpLabel->text = AmountText(accessory.Exp - std::min(accessory.Exp, beforeTotalExp));
    beforeLevelLabel->text = std::to_string(beforeLevel);
    afterLevelLabel->text = std::to_string(accessory.Level());
    expGauge->SetValue(accessory.IsMaxLevel() ? 1 : AccessoryLevelHelper::GetExpProgressRate(accessory.Exp));
    const std::string unlocked = GetUnlockAbilitiesMessage(accessory, beforeLevel);
    unlockAbilitiesLabel->text = unlocked;
    UIUtility::SetActive(unlockAbilitiesLabel, !unlocked.empty());
}

std::string UIAccessoryEnhanceResultWindow::GetUnlockAbilitiesMessage(const AccessoryInventoryInfo& enhancedAccessory,
                                                                      std::uint32_t beforeLevel) {
    std::string message;
    for (const auto& ability : AccessoryEnhanceModel::GetActivateAbilities(enhancedAccessory.Abilities, beforeLevel,
                                                                           enhancedAccessory.Level()))
        message += (message.empty() ? "" : "\n") +
                   FormatText(TextOf("DIC_ACCESSORIES_ENHANCE_UNLOCKED_ABILITY"), OrEmpty(ability->Data()).name);
    return message;
}
