/*
 * Builds a ColosseumFormation of its own from the player's record and slots, and fills the window
 * from it. Selecting a page runs SaveActiveTeamID, which switches the active team, shows its
 * average cost and goes back to the first member; a click on a slot goes straight to
 * OpenCaracterInfo. Both read formationInfo without a check, so Setup has to come first.
 */
#include "UIUserInformationTeamWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "protocol/colosseum_team_struct.h"
#include "protocol/field_player_information_struct.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/colosseum/UIColosseumDeckPages.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::ColosseumRegulationUtility;
using Norwend::Zoz::TextOf;

COMPONENT(UIUserInformationTeamWindow);

void UIUserInformationTeamWindow::Setup(
    std::uint32_t activeTeamID, const Norwend::Network::mission_protocol::field_player_information_struct& player_info,
    const Formation::Records& slotsData, bool isColosseum) {
    MarkedPortrait::Mark(*this, player_info.account_id);
    titleLabel->text = TextOf(isColosseum ? "DIC_PLAYER_DETAIL_COLOSSEUM_DECK" : "DIC_PLAYER_DETAIL_DUEL_DECK");
    // Sized by the number of records, and kept in a member because the callbacks below use it long
    // after Setup has returned.
    formationInfo =
        Shared<Formation>::Make(static_cast<std::uint32_t>(slotsData.size()), activeTeamID, player_info, slotsData);
    // An id that matches no team falls back to team 1. Even that one may be missing, which is why
    // the methods below test for null again.
    if (!formationInfo->GetActiveTeam())
        formationInfo->UpdateActiveTeamId(1);
    // Connected once formationInfo exists, so that a selection reported while the pages are set up
    // finds it.
    decks->onSelect = {this, &UIUserInformationTeamWindow::SaveActiveTeamID};
    decks->SetupDeck(*formationInfo, {.onClickSlot = {this, &UIUserInformationTeamWindow::OpenCaracterInfo}});
    // Team ids count from 1 and pages from 0: team 3 is on page 2.
    const int active = static_cast<int>(formationInfo->ActiveTeamId) - 1;
    decks->TurnTo(active);
    // Called directly so that cost, name and stats are filled for the starting page without
    // relying on TurnTo to report it.
    SaveActiveTeamID(active);
}

void UIUserInformationTeamWindow::SaveActiveTeamID(int index) {
    formationInfo->UpdateActiveTeamId(static_cast<std::uint32_t>(index) + 1);
    const auto team = formationInfo->GetActiveTeam();
    averageCostLabel->text = team ? std::to_string(ColosseumRegulationUtility::CalculateAverageCost(*team)) : "";
    OpenCaracterInfo(0);
}

void UIUserInformationTeamWindow::OpenCaracterInfo(int place) {
    const auto team = formationInfo->GetActiveTeam();
    // Each link may be missing: the team, the slot, or the character in it. All three end as a
    // null character, which clears the name and hides the stats.
    const auto slot = team ? (*team)[place] : nullptr;
    const auto character = slot ? slot->InventoryInfo : nullptr;
    UIUtility::SetActive(characterStats, static_cast<bool>(character));
    characterNameLabel->text = character ? character->Name : "";
    if (character)
        characterStats->SetUpForOthers(character, UICharacterStats::AbilityCharacterType::PartyCharacter);
}
