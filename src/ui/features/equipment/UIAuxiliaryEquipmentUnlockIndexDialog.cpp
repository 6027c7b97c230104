#include "UIAuxiliaryEquipmentUnlockIndexDialog.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/shop/UISellGoldItemWindow.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIAuxiliaryEquipmentUnlockIndexDialog);

void UIAuxiliaryEquipmentUnlockIndexDialog::OnWake() {
    pages->OnUpdateSelectEffect.Add(this, &UIAuxiliaryEquipmentUnlockIndexDialog::OnPage);
}
void UIAuxiliaryEquipmentUnlockIndexDialog::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIAuxiliaryEquipmentUnlockIndexDialog::OnUpdateInventory);
    OnUpdateInventory();
}
void UIAuxiliaryEquipmentUnlockIndexDialog::OnUpdateInventory() {
    for (auto& model : models_)
        model.UpdateCosts();
    UpdateCostDisplay();
}

void UIAuxiliaryEquipmentUnlockIndexDialog::Setup(std::uint32_t unlockIndexCount, const std::vector<Model>& models,
                                                  const Callback<const Model&>& onSelectUnlock) {
    if (models.empty())
        return Close();
    models_.clear();
    for (const auto& model : models)
        models_.push_back(model);
    onSelectUnlock_ = onSelectUnlock;
    currentPatternIndex_ = 0;
    UpdateCostDisplay();
    descriptionLabel->text =
        FormatText(TextOf("DIC_EQUIP_AUXILIARY_UNLOCK_INDEX_DESCRIPTION_FORMAT"), unlockIndexCount);
}

// ---- The ways to pay

void UIAuxiliaryEquipmentUnlockIndexDialog::UpdateCostDisplay() {
    UIUtility::DeleteObjects(patternCells_);
    auto& root = pages->centerSnap->GetObject();
    std::vector<SceneObject*> shown;
    for (const auto& model : models_) {
        auto& page = patternCell.Copy(root);
        page.SetActive(true);
        for (const auto& cost : model.CostItems()) {
            auto& cell = *UIUtility::Instantiate(page, costItemTemplate);
            cell.GetObject().SetActive(true);
            cell.Setup(cost.ItemData, cost.RequireCount, cost.PossessionCount(), false);
        }
        shown.push_back(&page);
        patternCells_.emplace_back(page);
    }
    const auto chosen = static_cast<int>(currentPatternIndex_);
    pages->Initialize(shown);
    pages->ScrollToIndex(chosen);
    UpdateUnlockState();
}
void UIAuxiliaryEquipmentUnlockIndexDialog::OnPage(int index) {
    currentPatternIndex_ = static_cast<std::size_t>(index);
    UpdateUnlockState();
}

void UIAuxiliaryEquipmentUnlockIndexDialog::UpdateUnlockState() {
    if (currentPatternIndex_ >= models_.size())
        return;
    const auto& model = models_[currentPatternIndex_];
    UIUtility::SetActive(choiceNote, models_.size() > 1);
    choiceNote->text = FormatText(TextOf("DIC_CMN_WAY_TO_PAY"), currentPatternIndex_ + 1, models_.size());
    const bool isGoldShort = model.IsUnlockableIgnoreGold() && !model.IsUnlockable();
    goldAmountLabel->text = AmountText(model.CostGold.RequireCount);
    goldAmountLabel->color = model.CostGold.IsAchived() ? goldLabelDefaultColor.Get() : Color{1, 0, 0, 1};
    WhyGrey::EnableButton(unlockButton, model.IsUnlockableIgnoreGold(), "DIC_WHY_LACKING");
    unlockButtonLabel->text = TextOf(isGoldShort ? "DIC_CMN_GOLD" : "DIC_EQUIP_AUXILIARY_UNLOCK_INDEX_UNLOCK_BUTTON");
}

void UIAuxiliaryEquipmentUnlockIndexDialog::OnClickUnlock() {
    auto& model = models_.at(currentPatternIndex_);
    model.UpdateCosts();
    if (model.IsUnlockable())
        onSelectUnlock_(model);
    else if (model.IsUnlockableIgnoreGold())
        UISellGoldItemWindow::OpenSellGoldItemWindow(
            model.CostGold.RequireCount - std::min(model.CostGold.RequireCount, model.CostGold.PossessionCount()));
}
