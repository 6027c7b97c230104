/*
 * Shows one team in a menu in one of three states: with a team, empty, or defeated, which means
 * set up with no team and yet not empty. Show sets the state for both ways of setting up, and
 * Setup then adds members, marks and the count of survivors if there is a team.
 */
#include "UITeamDeckViewCell.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "models/war/WarModel.h"
#include "ui/features/formation/UITeamFormationList.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UITeamDeckViewCell);

void UITeamDeckViewCell::Show(Ptr<const Team> team, bool isEmpty) {
    team_ = team ? std::optional(*team) : std::nullopt;
    isEmpty_ = isEmpty;
    // Reset here because Setup returns early without a team, and a reused cell would keep its
    // former count.
    alive_ = 0;
    UIUtility::SetActive(normalRoot, static_cast<bool>(team));
    // IsDefeated reads team_ and isEmpty_, so both must be set by now.
    UIUtility::SetActive(allDeafeatedRoot, IsDefeated());
    UIUtility::SetActive(emptySprite, isEmpty);
}
void UITeamDeckViewCell::SetupAsEmpty() {
    Show(nullptr, true);
}

void UITeamDeckViewCell::Setup(Ptr<const Team> team, TeamEditMode mode, const HpData& hpData, std::uint32_t bp) {
    Show(team, false);
    if (!team)
        return;
    UITeamFormationViewCell::Setup(*team, hpData, bp, mode);
    if (mode == TeamEditMode::WarAtk)
        teamFormationList->ShowStatus([](const auto& slot) {
            using Status = UITeamFormationList::Status;
            return Norwend::Models::WarModel::Get().IsCharacterUsed(slot.Serial) ? Status::Disabled : Status::Normal;
        });
    const auto isInTeam = [&](const auto& one) {
        return std::any_of(team->FormationSlots.begin(), team->FormationSlots.end(),
                           [&](const auto& slot) { return !slot.IsEmpty() && slot.Serial == one.Serial; });
    };
    // Members without an entry in hpData are not counted, so an empty list gives 0. With three
    // entries, one dead and one from another team, the result is 1.
    alive_ = static_cast<int>(
        std::count_if(hpData.begin(), hpData.end(), [&](const auto& one) { return !one.IsDead() && isInTeam(one); }));
}
