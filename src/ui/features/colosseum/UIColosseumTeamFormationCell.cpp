/*
 * Shows one place of a colosseum deck: SetUp switches the parts on or off for the slot and its
 * options, then ShowCharacter fills icon, name and costs if somebody is there. The place's index
 * is kept, and a tap reports it through OnClickCellEvent.
 */
#include "UIColosseumTeamFormationCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::ColosseumFormationSlot;
using Rules = Norwend::Zoz::ColosseumRegulationUtility;

COMPONENT(UIColosseumTeamFormationCell);

void UIColosseumTeamFormationCell::SetUp(int index, const ColosseumFormationSlot& slot, const Options& options) {
    index_ = index;
    // The cell reacts only if somebody listens, so OnClickCellEvent has to be set before SetUp.
    UIButtonExtentions::LetReact(*this, static_cast<bool>(OnClickCellEvent));
    const auto* member = slot.InventoryInfo.get();
    // A slot may still hold a character and yet count as empty; he is shown then only with
    // isIgnoreEmpty.
    const bool isFilled = member && (options.isIgnoreEmpty || !slot.IsEmpty());  // he may have gone
    UIUtility::SetActive(character, isFilled);
    UIUtility::SetActive(characterName, isFilled);
    UIUtility::SetActive(baseObject, !isFilled);
    UIUtility::SetActive(costUpContainer, options.additionalCost != 0);
    UIUtility::SetActive(colosseumCostLabel, isFilled);
    UIUtility::SetActive(deckCostLabel, isFilled && options.shouldUseDeckCost);
    UIUtility::SetActive(deckCostContainer, isFilled && options.shouldUseDeckCost);
    UIUtility::SetActive(mercenaryFrame, member && member->IsMercenary());
    UIUtility::SetActive(legendFrame, member && Norwend::Zoz::OrEmpty(member->Data).isLegendCharacter);
    UIUtility::SetActive(buggEffectObject, Rules::IsBuffTake(options.regulationId, member));
    UIUtility::SetActive(abstentionEffectObject, !Rules::IsSafeRegulation(options.regulationId, member));
    // Clears the mark of an earlier edit; a new one has to be put on after SetUp.
    if (mark)
        mark->Show(TeamPlaceMark::Status::Normal);
    if (isFilled)
        ShowCharacter(slot, options);
}

// Needs a slot with InventoryInfo, which isFilled guarantees. The colosseum cost includes the
// addition from the options; the deck cost is a separate value without it.
void UIColosseumTeamFormationCell::ShowCharacter(const ColosseumFormationSlot& slot, const Options& options) {
    const auto& info = *slot.InventoryInfo;
    const auto& data = Norwend::Zoz::OrEmpty(info.Data);
    uiIcon->ShowLevel = true;
    uiIcon->SetupWithLevel(data, static_cast<int>(info.Level));
    characterName->text = info.Name;
    UIUtility::SetLabelText(colosseumCostLabel, Rules::CostOf(data, options.additionalCost));
    UIUtility::SetLabelText(deckCostLabel, data.deckCost);
}
