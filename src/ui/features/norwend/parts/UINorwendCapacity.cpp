/*
 * Shows how full the quarters are, as two numbers and a gauge, and follows the inventory while on
 * show.
 */
#include "UINorwendCapacity.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendCapacity);

using Norwend::Models::ItemInventoryModel;

void UINorwendCapacity::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UINorwendCapacity::OnInventoryUpdated);
    // The event tells only of later changes, so the first values are filled in here.
    OnInventoryUpdated();
}
void UINorwendCapacity::OnInventoryUpdated() {
    const auto& inventory = ItemInventoryModel::Get();
    const auto count = inventory.CharacterCount();
    const auto capacity = inventory.CharacterLimit + ItemInventoryModel::MonsterLimit();
    countLabel->text = AmountText(count);
    capacityLabel->text = AmountText(capacity);
    // 30 of 120 gives 0.25; no room at all gives 0 instead of dividing by it.
    UIUtility::SetProgressBarValue(gauge, capacity ? static_cast<float>(count) / static_cast<float>(capacity) : 0);
}
