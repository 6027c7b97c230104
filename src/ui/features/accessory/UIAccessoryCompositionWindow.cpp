#include "UIAccessoryCompositionWindow.h"

#include "UIAccessoryCommonInfo.h"
#include "UIAccessoryCompositionConfirmWindow.h"
#include "UIAccessoryPicker.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/inventory/InventoryNews.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/accessory_item_struct.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryCompositionWindow);
COMPONENT(UIAccessoryCompositionResultWindow);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

void UIAccessoryCompositionWindow::Create(const Accessory& accessory, const Callback<WindowBase&>& onOpen) {
    if (AccessoryHelper::ValidateFacilityFunction(*accessory, true))
        WindowManager::CreateAndOpen<UIAccessoryCompositionWindow>([=](UIAccessoryCompositionWindow& window) {
            window.Setup(accessory);
            onOpen(window);
        });
}
void UIAccessoryCompositionWindow::OnShown() {
    UIUtility::SetActive(confirmWindow, false);
}

void UIAccessoryCompositionWindow::Setup(const Accessory& baseAccessory) {
    model_.emplace(baseAccessory);
    baseAccessoryInfo->Setup(baseAccessory);
    picker->OnChanged = {this, &Me::OnSelectingMaterialsChanged};
    picker->Show(model_->MaterialCandidates);
}
void UIAccessoryCompositionWindow::OnSelectingMaterialsChanged() {
    const auto& chosen = picker->Chosen();
    model_->MaterialAccessory = chosen.empty() ? nullptr : chosen.front();
    if (!chosen.empty())
        materialAccessoryInfo->Setup(chosen.front());
    UIUtility::SetActive(materialAccessoryInfo, !chosen.empty());
    UIUtility::SetActive(materialEmptySymbol, chosen.empty());
    UIUtility::SetActive(overLimitWarningSymbol, model_->ContainsOverLimitPossibility());
    price->Show(model_->CostGold(),
                model_->IsComposableIgnoreGold()
                    ? ""
                    : TextOf(model_->MaterialCandidates.empty() ? "DIC_WHY_LACKING" : "DIC_WHY_CHOOSE_ACCESSORY"));
}

void UIAccessoryCompositionWindow::OnSubmitButtonClicked() {
    if (price->Pay())
        confirmWindow->Setup(*model_, {this, &Me::ExecuteCompose});
}

// What should protect the abilities may have gone meanwhile.
void UIAccessoryCompositionWindow::ExecuteCompose(std::uint64_t useItemCode, const KeptAbilities& keepAbilities) {
    if (!model_->MaterialAccessory || (useItemCode && !ItemInventoryModel::Get().HasItem(useItemCode)))
        return;
    Start(Compose(useItemCode, keepAbilities));
}
Routine UIAccessoryCompositionWindow::Compose(std::uint64_t useItemCode, KeptAbilities keepAbilities) {
    const auto answer = AccessoryRequestHelper::RequestComposite(
        model_->BaseAccessory->Serial, model_->MaterialAccessory->Serial, useItemCode, keepAbilities);
    const InventoryNews news(answer, &ItemInventoryModel::OnUpdateAccessoryInventoryInfo);
    co_await answer;
    const bool isDone = answer.Worked({}, "DIC_ACCESSORIES_COMPOSITE_REQUEST_ERROR");
    if (isDone)
        co_await news;
    Close();
    if (isDone)
        UIAccessoryCompositionResultWindow::Create(Accessory::Make(std::get<1>(*answer)));
}

void UIAccessoryCompositionResultWindow::Create(const UIAccessoryCompositionWindow::Accessory& info) {
    WindowManager::CreateAndOpen<UIAccessoryCompositionResultWindow>(
        [info](UIAccessoryCompositionResultWindow& window) { window.commonView->Setup(info); });
}
