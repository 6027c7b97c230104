/*
 * Fills the places of one team with a cell each; the team's slots are kept so that a later
 * ShowStatus can mark the same cells by them.
 */
#include "UIColosseumTeamFormationList.h"

#include "engine/ComponentType.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "ui/widgets/UIUtility.h"

using Rules = Norwend::Zoz::ColosseumRegulationUtility;

COMPONENT(UIColosseumTeamFormationList);

void UIColosseumTeamFormationList::SetUp(const Team& team, const Options& options) {
    // ShowStatus pairs cell i with slot i of this copy.
    slots_ = team.FormationSlots;
    cells_.Show(formationTable, formationCellBase, slots_, [&](UIColosseumTeamFormationCell& cell, const Slot& slot) {
        const auto* member = slot.InventoryInfo.get();
        cell.OnClickCellEvent = options.onClickSlot;
        // Places count from 1 in the data and from 0 here: slot 1 becomes 0.
        cell.SetUp(static_cast<int>(slot.Slot) - 1, slot,
                   {.regulationId = options.regulationId,
                    .additionalCost = options.hasDoublesCost ? Rules::AdditionalCost(member, team) : 0,
                    .isIgnoreEmpty = member && member->ItemCode,  // somebody lent has no serial
                    .shouldUseDeckCost = options.shouldUseDeckCost});
    });
}
