/*
 * Lets the player pick one of his teams and hands it to whoever opened the window. SetUp clears
 * the rows and asks for the teams; the answer comes through the event followed in OnShown, is
 * numbered in its order and becomes one row per team. Each row looks up for itself whether its
 * team is locked, and passes a click on only if it is not. The click then runs the opener's
 * callback, and the window closes.
 */
#include "UITeamDeckSelectWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "ui/widgets/StaminaMask.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;

COMPONENT(UITeamMemberIcon);
COMPONENT(UITeamDeckSelectCell);
COMPONENT(UITeamDeckSelectWindow);

// ---- One team

void UITeamMemberIcon::SetUp(const BattleFormationSlot& slot, bool isLeader) {
    const auto owned = slot.InventoryInfo();
    const auto data = slot.CharacterData();
    itemDataIcon->Setup(*data);
    itemDataIcon->ShowLeaderIcon = isLeader;
    if (elementIcon)
        elementIcon->SetAttribute(data->attribute);
    // Without an inventory entry there is no stamina to read, so he counts as fully rested (1).
    ShowStaminaMask(staminaFilterSprite, owned ? owned->Stamina.NormalizedStamina() : 1);
}

void UITeamDeckSelectCell::SetUp(const Team& team, const Callback<const Team&>& onSelectDeck) {
    team_ = team;
    onSelectDeck_ = onSelectDeck;
    const int index = static_cast<int>(team.DeckIndex);
    const auto lock = BattleFormationModel::Get().GetTeamFormationUnLockedInfo(index);
    // A team without any lock entry counts as locked too, with an empty description.
    isDeckLocked_ = !lock || !lock->unLocked;
    UIUtility::SetActive(normalRoot, !isDeckLocked_);
    UIUtility::SetActive(disabledBtnRoot, isDeckLocked_);
    disabledDescriptionLabel->text = lock ? lock->unLockedDescription : "";
    // The index counts from 0 and the label from 1, so index 0 reads "1".
    deckIndexLabel->text = std::to_string(index + 1);
    deckNameLabel->text = BattleFormationModel::GetTeamName(index);
    formationNameLabel->text =
        Norwend::Zoz::DatabaseAsset::GetInstance().GetBattleFormationData(team.FormationCode).name.Str();
    battlePowerLabel->text = AmountText(Norwend::Zoz::BattlePowerUtility::GetPartyBattlePower(&team));

    // Two passes over the slots fill the icons without gaps: for slots A, B, C with B leading, the
    // first takes B and the second A and C. If nobody matches the leader's serial, the first pass
    // takes no one.
    std::size_t next = 0;
    for (const bool isLeader : {true, false})  // who leads is the first one
        for (const auto& slot : team.FormationSlots)
            if (!slot.IsEmpty() && (slot.Serial == team.LeaderSerial) == isLeader && slot.CharacterData() &&
                next < memberIconList.size())
                memberIconList[next++].SetUp(slot, isLeader);
    // Hides the icons that were not filled, which a reused cell may still show from its former
    // team. With four members these are the icons from index 4 on.
    for (std::size_t i = 0; i < memberIconList.size(); ++i)
        UIUtility::SetActive(memberIconList.Get(i), i < next);
}

void UITeamDeckSelectCell::OnClickSelectButton() {
    if (!isDeckLocked_)
        onSelectDeck_(team_);
}

// ---- All of them

void UITeamDeckSelectWindow::SetUp(const std::string& titleText, const Callback<const Team&>& onSelectDeck) {
    titleLabel->text = titleText;
    onSelectDeck_ = onSelectDeck;
    Show({});  // he may have changed them since
    // Asked only after the rows are cleared, so that clearing can't wipe what the answer brings.
    BattleFormationModel::GetBattleFormationModel().RequestInfo();
}

void UITeamDeckSelectWindow::OnShown() {
    Follow(BattleFormationModel::GetBattleFormationModel().OnReceiveInfo, &UITeamDeckSelectWindow::OnReceiveInfo);
}

void UITeamDeckSelectWindow::OnReceiveInfo(const Shared<BattleFormation>& formation) {
    std::vector<Team> decks;
    // The size is read before the team is added, so the teams are numbered 0, 1, 2 in the order
    // they came in.
    for (const auto& team : formation->FormationTeams)
        decks.emplace_back(team, team.MaxMember, static_cast<std::uint32_t>(decks.size()));
    Show(std::move(decks));
}
void UITeamDeckSelectWindow::Show(std::vector<Team> decks) {
    rows_.Show(*tableView, teamDeckSelectCellBase, std::move(decks),
               [this](UITeamDeckSelectCell& cell, const Team& team) {
                   cell.SetUp(team, {this, &UITeamDeckSelectWindow::OnSelectDeck});
               });
}

void UITeamDeckSelectWindow::OnSelectDeck(const Team& team) {
    // The team is a reference into the clicked cell, so it is used before the window closes.
    onSelectDeck_(team);
    Close();
}
