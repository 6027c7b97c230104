/*
 * Shows a stored team as cells and, if a regulation code is given, marks whether its members suit
 * those rules. The team is turned into a battle formation first, because the checks of the rules
 * want one.
 */
#include "UITeamCells.h"

#include "engine/ComponentType.h"
#include "models/formation/RegulationUtility.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::PlayerPrefsFormationController;
using Norwend::Zoz::RegulationUtility;

COMPONENT(UITeamCell);
COMPONENT(UITeamCells);

void UITeamCells::Show(const Norwend::Zoz::PlayerPrefsFormationData& team, std::uint64_t regulationCode) {
    const auto formation = PlayerPrefsFormationController::PlayerPrefsFormationToBattleFormation(team);
    cells_.Show(GetObject(), rootCharacterItem, team.Slots, [&](UITeamCell& cell, const auto& slot) {
        const auto character = slot.InventoryInfo();
        cell.Setup(character);
        UIUtility::SetActive(cell.elementIcon, character != nullptr);
        UIUtility::SetActive(cell.roleIcon, character != nullptr);
        // The test for an empty slot keeps its serial from being compared with that of the leader.
        cell.SetLeaderIcon(!slot.IsEmpty() && slot.Serial == team.LeaderSerial);
        // An empty slot gets 0, and 0 turns both marks off without asking the rules.
        const std::uint64_t rules = character ? regulationCode : 0;
        cell.validityFilter->SetActive(rules &&
                                       RegulationUtility::IsSafeRegulation(rules, character.get(), formation[0]));
        cell.invalidityFilter->SetActive(rules &&
                                         RegulationUtility::IsUnsafeRegulation(rules, character.get(), formation[0]));
    });
}
void UITeamCells::Clear() {
    Show({});
}
