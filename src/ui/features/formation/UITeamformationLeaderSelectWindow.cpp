/*
 * Lets the player choose which hero of a team leads it. The window's SetUp makes a cell for each
 * slot, and a tapped cell sends its serial to OnClickdSlot, which moves the leader icon and notes
 * the choice. Only OnConfirmButton turns that into the result, read from IsCanceled and
 * SelectedLeaderSerial, and passes it to the dungeon model.
 */
#include "UITeamformationLeaderSelectWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UITeamformationLeaderSelectCell);
COMPONENT(UITeamformationLeaderSelectWindow);

using Norwend::Zoz::LeaderSkillTableHelper;
using Norwend::Zoz::OrEmpty;

// ---- One of them

static constexpr int kPictures = 174;  // the group of their toggles

// A slot holds a hero, a monster or nobody, and only a hero gets a toggle. The other two show
// their own notice instead.
void UITeamformationLeaderSelectCell::SetUp(const Slot& slot, bool isLeader) {
    const auto owned = slot.InventoryInfo();
    const bool isHero = owned && !owned->IsMonster;
    // Serial 0 stands for nobody, and OnTapped relies on it to ignore an empty place.
    serial_ = owned ? owned->Serial : 0;
    UIUtility::SetActive(characterCell, static_cast<bool>(owned));
    if (owned) {
        characterCell->Setup(owned, false,
                             {.isSelected = isHero && isLeader,
                              .toggleGroup = kPictures,
                              .onTap = {this, [this](UICharacterCellBase&) { toggle->Set(true); }}});
        characterCell->SetButtonActive(isHero);
        characterCell->SetLeaderIcon(isLeader);
    }
    const auto skill =
        isHero ? LeaderSkillTableHelper::GetLeaderSkillData(OrEmpty(OrEmpty(owned->Data).skill).leaderSkillCode)
               : nullptr;
    // A hero without a leader skill gets a text that says so, while a monster or an empty place
    // gets none.
    skillTitleLabel->text = skill    ? skill->name.Str()
                            : isHero ? Norwend::Zoz::TextOf("DIC_TEAM_FORMATION_LEADER_SKILL_NONE")
                                     : "";
    skillDescriptionLabel->text = skill ? skill->description.Str() : "";
    UIUtility::SetActive(disableMonsterObj, owned && owned->IsMonster);
    UIUtility::SetActive(freePlaceObj, !owned);
    UIUtility::SetActive(toggle, isHero);
    toggle->Set(isHero && isLeader, false);
}

void UITeamformationLeaderSelectCell::OnTapped() {
    // A toggle that has just gone off is ignored, so only the newly chosen cell reports.
    if (!toggle->IsOn() || !serial_)
        return;
    characterCell->toggle->Set(true, false);
    OnClickCellEvent(serial_);
}

// ---- All of them

void UITeamformationLeaderSelectWindow::SetUp(const Team& team) {
    // Cancelled is the starting state, so leaving without confirming needs no further step.
    IsCanceled = true;
    SelectedLeaderSerial = curSelectedLeaderSerial_ = team.LeaderSerial;
    cells_.Show(teamTable, formationSelectCellBase, team.FormationSlots,
                [&](UITeamformationLeaderSelectCell& cell, const auto& slot) {
                    cell.OnClickCellEvent = {this, &UITeamformationLeaderSelectWindow::OnClickdSlot};
                    // Without the test for an empty slot, one whose serial equals LeaderSerial,
                    // say both 0, would be marked as leader.
                    cell.SetUp(slot, !slot.IsEmpty() && slot.Serial == team.LeaderSerial);
                });
    teamTable->Reposition();
}

void UITeamformationLeaderSelectWindow::OnClickdSlot(std::uint32_t serial) {
    // The choice is only provisional here; SelectedLeaderSerial keeps the old leader until it is
    // confirmed.
    curSelectedLeaderSerial_ = serial;
    for (const auto& cell : cells_)
        cell->characterCell->SetLeaderIcon(cell->Serial() == serial);
}

void UITeamformationLeaderSelectWindow::OnConfirmButton() {
    // Both results are written before Close, so they are already right for anything that reads
    // them as the window closes.
    IsCanceled = false;
    SelectedLeaderSerial = curSelectedLeaderSerial_;
    Close();
    Norwend::Models::InstanceDungeonModel::Get().SetCurrentLeaderInfo(SelectedLeaderSerial);
}
