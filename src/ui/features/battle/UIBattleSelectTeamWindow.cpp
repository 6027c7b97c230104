/*
 * Asks which team goes into a battle and sees that the question gets one answer. SetUp either
 * builds a button per team and starts the clock or, when there is nothing to ask, answers at once
 * with the team already selected. A tap, the end of the time, a cancel and the closing of the
 * window all meet in EndChoice, which lets the first through by clearing isAsked_. The derived
 * window adds the check mark, the action at the end of the time and what declining means.
 */
#include "UIBattleSelectTeamWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldTouch.h"
#include "field/ways/AutopilotManager.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_response_battle_visit.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using Norwend::Zoz::AutopilotManager;
using Norwend::Zoz::Config;
using Norwend::Zoz::FieldBattles;
using Norwend::Zoz::FieldManager;

COMPONENT(UIBattleSelectTeamButton);
COMPONENT(UIBattleNormalSelectTeamWindow);

// ---- One team

void UIBattleSelectTeamButton::SetUp(UIBattleSelectTeamWindow& owner, const Team& team) {
    owner_ = owner;
    formationId_ = team.FormationId;
    teamNoLabel->text = std::to_string(formationId_);
    // Team numbers start at 1 and the names are looked up from 0: formation 3 asks for name 2.
    UIUtility::SetLabelText(teamNameLabel, BattleFormationModel::GetTeamName(static_cast<int>(formationId_) - 1));
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    const auto leader = owned.Get(team.LeaderSerial);
    // The leader comes first, then the others in slot order. Slots whose serial isn't among the
    // owned characters are left out, and the test for empty keeps a comma from the front if the
    // leader isn't found.
    std::string members = leader ? leader->Name : "";
    for (const auto& slot : team.FormationSlots)
        if (const auto one = owned.Get(slot.Serial); one && slot.Serial != team.LeaderSerial)
            members += (members.empty() ? "" : ", ") + one->Name;
    UIUtility::SetLabelText(membersLabel, members);
    if (leader && leader->Data)
        itemDataIcon->SetupWithLevel(*leader->Data, static_cast<int>(leader->Level));
    else
        itemDataIcon->Clear();
}
// Called after SetUp and UpdateSelectState in ShowTeams. isLocked_ isn't cleared again, so a
// locked button stays locked for as long as it lives.
void UIBattleSelectTeamButton::SetupAsDisabled() {
    UIUtility::SetActive(disableRoot, true);
    UIUtility::SetActive(normalRoot, false);
    UIUtility::SetActive(buttonToggle->activeSprite, false);
    buttonToggle->SetEnabled(false);
    isLocked_ = true;
}
void UIBattleSelectTeamButton::UpdateSelectState(std::uint32_t selectedTeamNo) {
    buttonToggle->Set(formationId_ == selectedTeamNo, false);
}
void UIBattleSelectTeamButton::OnClickThis() {
    if (isLocked_)
        Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::Denied);
    else if (owner_)
        owner_->CallSlectButtonUpdate(formationId_);
}

// ---- The choice

// The teams that can fight where the player is; null before the server has told them.
static Shared<BattleFormation> TeamsHere() {
    auto& dungeon = InstanceDungeonModel::Get();
    if (dungeon.IsNowInstanceDungeon()) {
        const auto own = dungeon.GetCurrentBattleFormation();
        return own ? Shared<BattleFormation>::Make(*own) : nullptr;
    }
    const auto& enigma = EnigmaModel::Get();
    return enigma.IsNowEnigmaMode() ? enigma.GetFormation() : BattleFormationModel::Get().BattleFormationInfo;
}

void UIBattleSelectTeamWindow::SetUp(bool doCheckConfig, const Teams& teams, bool doSelectForce) {
    const bool hasSingleTeam =
        EnigmaModel::Get().IsNowEnigmaMode() || InstanceDungeonModel::Get().IsNowInstanceDungeon();
    const auto formation = TeamsHere();
    // Must be set before CloseAndRequest below; otherwise EndChoice would take the question as
    // answered and no team would be requested.
    isAsked_ = true;
    selectedTeamNo = formation ? formation->ActiveFormationId : 0;
    // The player has asked not to be asked. Then his active team goes, even if other teams were
    // given; otherwise the first of the given ones is preselected.
    const bool isKnown = doCheckConfig && Config::GetGameConfig().IsNoBattleSelectTeam.value();
    if (!isKnown && !teams.empty())
        selectedTeamNo = teams.front().FormationId;
    // The order matters: formation is dereferenced only once the middle test has ruled out that
    // both it and the teams are missing.
    if (isKnown || (teams.empty() && !formation) ||
        !ShowTeams(teams.empty() ? formation->FormationTeams : teams, hasSingleTeam, doSelectForce)) {
        CloseAndRequest();
        GetObject().SetActive(false);  // whoever isn't asked doesn't see the question go
        return;
    }
    HoldField(true);
    limitTimeCount_ = selectTimeLimitSecond;
    // If the window isn't open yet, the clock waits for Opened, so the time for opening isn't
    // taken from the player.
    isTimeCount_ = IsOpend();
    ShowTime();
}

// False when there is nothing to choose. Empty teams don't count.
bool UIBattleSelectTeamWindow::ShowTeams(const Teams& teams, bool hasSingleTeam, bool doSelectForce) {
    UIUtility::DeleteObjects(displayingBtnList);
    auto& model = BattleFormationModel::Get();
    for (const auto& team : teams) {
        // Where a single team counts, the first one that isn't empty is shown and the rest are
        // passed over.
        if (team.IsAllEmpty() || (hasSingleTeam && !displayingBtnList.empty()))
            continue;
        auto& button = *UIUtility::Instantiate(buttonRootGrid, teamButtonTemplate);
        UIUtility::SetActive(button, true);
        button.SetUp(*this, team);
        button.UpdateSelectState(selectedTeamNo);
        if (!hasSingleTeam && !model.IsTeamFormationUnclocked(static_cast<int>(team.FormationId) - 1))
            button.SetupAsDisabled();
        displayingBtnList.emplace_back(button);
    }
    buttonRootGrid->Reposition();
    // Locked teams are in the list too: one open and one locked team are still a question, but a
    // lone team isn't, unless the place or doSelectForce demands it.
    return hasSingleTeam || doSelectForce || displayingBtnList.size() > 1;
}

void UIBattleSelectTeamWindow::CallSlectButtonUpdate(std::uint32_t teamNo) {
    selectedTeamNo = teamNo;
    for (const auto& button : displayingBtnList)
        if (button)
            button->UpdateSelectState(selectedTeamNo);
    CloseAndRequest();
}
bool UIBattleSelectTeamWindow::EndChoice() {
    isTimeCount_ = false;
    return std::exchange(isAsked_, false);
}
void UIBattleSelectTeamWindow::CloseAndRequest() {
    if (!EndChoice())
        return;
    // The request goes out before Close. Closed then finds the question answered and doesn't
    // decline.
    RequestSelectTeam();
    Close();
}
void UIBattleSelectTeamWindow::RequestSelectTeam() {
    Norwend::Zoz::FieldBattles::SelectTeam(selectedTeamNo);
}

// ---- The time to choose

void UIBattleSelectTeamWindow::Opened() {
    WindowBase::Opened();
    // An answer given before the window was open leaves the clock stopped.
    isTimeCount_ = isAsked_;
}
void UIBattleSelectTeamWindow::EndWithoutChoice() {
    if (EndChoice())
        Decline();
}
void UIBattleSelectTeamWindow::Closed() {
    // Closed from elsewhere with the question open, this counts as declining.
    EndWithoutChoice();
    WindowBase::Closed();
}
void UIBattleSelectTeamWindow::OnHidden() {
    UIUtility::DeleteObjects(displayingBtnList);
    // Lets go of the field however the window disappears; it does nothing if the field wasn't
    // held.
    HoldField(false);
}
void UIBattleSelectTeamWindow::OnFrame() {
    if (!isTimeCount_)
        return;
    limitTimeCount_ = std::max(limitTimeCount_ - Time::Delta(), 0.0f);
    ShowTime();
    if (limitTimeCount_ > 0)
        return;
    // Stopped first, so TimeOutAction is called once and not on each later frame.
    isTimeCount_ = false;
    TimeOutAction();
}
void UIBattleSelectTeamWindow::ShowTime() {
    // Rounds up, except for the last tenth: 4.2 shows 5, 4.05 shows 4, and 0.05 already shows 0.
    timeCountLabel->text = std::to_string(static_cast<int>(limitTimeCount_ + 0.9f));
}

// Nothing in the field can be touched meanwhile.
void UIBattleSelectTeamWindow::HoldField(bool hold) {
    const auto field = FieldManager::GetInstance();
    // The field is told only of a change, so repeated calls don't pile up. Without a field
    // holdsField_ stays as it was.
    if (field && std::exchange(holdsField_, hold) != hold)
        field->OnUnableInteractiveFromEventSceneCommand(hold);
}

// ---- For a monster

void UIBattleNormalSelectTeamWindow::SetUp() {
    // Cleared before the base SetUp, which may answer at once through CloseAndRequest; a mark left
    // from last time would then be saved as a wish.
    checkMarkSprite->Set(false, false);
    UIBattleSelectTeamWindow::SetUp();
    // HasChoice counts the buttons, so it is asked after the base has made them.
    UIUtility::SetLabelText(titleLabel, HasChoice() ? "Who's going into battle?" : "Ready to fight?");
}
void UIBattleNormalSelectTeamWindow::CloseAndRequest() {
    // The end of the time comes this way too, so a mark set by then is saved as if the player had
    // tapped.
    if (auto& isNotAsked = Config::GetGameConfig().IsNoBattleSelectTeam; checkMarkSprite->IsOn())
        isNotAsked.SetValue(true);
    UIBattleSelectTeamWindow::CloseAndRequest();
}
void UIBattleNormalSelectTeamWindow::Decline() {
    using Answer = Norwend::Network::mission_protocol::enum_response_battle_visit;
    // The visit is called off, and the autopilot is stopped as well, so it doesn't go on after the
    // refusal.
    FieldBattles::VisitBattle(Answer::cancel);
    AutopilotManager::StopAndTell();
    if (const auto field = FieldManager::GetInstance())
        field->Touches->LeaveAlone();
}
void UIBattleNormalSelectTeamWindow::OnClickCancel() {
    // Declines before closing; Closed calls it again, but by then EndChoice returns false.
    EndWithoutChoice();
    Close();
}
