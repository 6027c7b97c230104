#include "UIColosseumTeamFormationList.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "ui/widgets/UIUtility.h"

using Rules = Norwend::Zoz::ColosseumRegulationUtility;

COMPONENT(UIColosseumTeamFormationList);

void UIColosseumTeamFormationList::OnRemoved() {
    UIUtility::DeleteObjects(cells_);
}

void UIColosseumTeamFormationList::SetUp(const Team& team, const Options& options) {
    UIUtility::DeleteObjects(cells_);
    slots_ = team.FormationSlots;
    for (const Slot& slot : slots_) {
        auto& cell = *UIUtility::Instantiate(formationTable, formationCellBase);
        UIUtility::SetActive(cell, true);
        cells_.emplace_back(cell);
        const auto* member = slot.InventoryInfo.get();
        cell.OnClickCellEvent = options.onClickSlot;
        cell.SetUp(static_cast<int>(slot.Slot) - 1, slot,
                   {.regulationId = options.regulationId,
                    .additionalCost = options.hasDoublesCost ? Rules::AdditionalCost(member, team) : 0,
                    .isIgnoreEmpty = member && member->ItemCode,  // somebody lent has no serial
                    .shouldUseDeckCost = options.shouldUseDeckCost});
    }
    formationTable->Reposition();
}
