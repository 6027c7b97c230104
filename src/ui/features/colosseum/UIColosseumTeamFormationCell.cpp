#include "UIColosseumTeamFormationCell.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/NotBuilt.h"
#include "masterdata/GameSettings.h"
#include "models/colosseum/ColosseumFormation.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::ColosseumFormationSlot;

COMPONENT(UIColosseumTeamFormationCell);

void UIColosseumTeamFormationCell::SetUp(int index, const ColosseumFormationSlot& slot, const Options& options) {
    index_ = index;
    serial_ = slot.InventoryInfo ? slot.InventoryInfo->Serial : 0;
    const bool isFilled = options.isIgnoreEmpty || !slot.IsEmpty();
    UIUtility::SetActive(character, isFilled);
    UIUtility::SetActive(characterName, isFilled);
    UIUtility::SetActive(baseObject, !isFilled);
    UIUtility::SetActive(costUpContainer, options.additionalCost != 0);
    UIUtility::SetActive(deckCostLabel, isFilled && options.shouldUseDeckCost);
    UIUtility::SetActive(mercenaryFrame, slot.InventoryInfo && slot.InventoryInfo->IsMercenary());
    UIUtility::SetActive(legendFrame,
                         slot.InventoryInfo && Norwend::Zoz::OrEmpty(slot.InventoryInfo->Data).isLegendCharacter);
    UIUtility::SetActive(buggEffectObject, false);
    UIUtility::SetActive(abstentionEffectObject, false);
    if (options.regulationId && !options.isRentalDuel)
        NOT_BUILT("ColosseumRegulationUtility");
    if (isFilled && slot.InventoryInfo)
        ShowCharacter(slot, options);
}

void UIColosseumTeamFormationCell::ShowCharacter(const ColosseumFormationSlot& slot, const Options& options) {
    const auto& info = *slot.InventoryInfo;
    const auto& data = Norwend::Zoz::OrEmpty(info.Data);
    uiIcon->ShowLevel = true;
    uiIcon->SetupWithLevel(data, static_cast<int>(info.Level));
    characterName->text = info.Name;
    const auto highest = Norwend::Zoz::GameSettings::Get<std::uint32_t>("COLOSSEUM_ELIXIR_MAX", 0, "0");
    UIUtility::SetLabelText(colosseumCostLabel, std::min(data.colosseumCost + options.additionalCost, highest));
    UIUtility::SetLabelText(deckCostLabel, data.deckCost);
}
