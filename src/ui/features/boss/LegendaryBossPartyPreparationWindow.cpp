/*
 * Gathers a party before a boss battle and keeps the screen in step with the server. Initialize
 * sends the requests; each answer arrives in OnTeamData, which rebuilds the members, decides
 * whether the window may stay, and redraws the boss and the cells. The buttons mostly send
 * requests and leave the redrawing to the next answer. DailyBossManager holds the state shared
 * with other screens: the selected boss, the saved teams and whether a team breaks the rules.
 */
#include "LegendaryBossPartyPreparationWindow.h"

#include <algorithm>

#include "LegendaryBossPartyMemberInfoCell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_legendaryboss_team_member_status.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(LegendaryBossPartyPreparationWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Status = Norwend::Network::mission_protocol::enum_legendaryboss_team_member_status;

void LegendaryBossPartyPreparationWindow::OpenFor(std::uint32_t bossCode, NorwendData::BossDifficulty difficulty,
                                                  std::uint32_t mode) {
    using Window = LegendaryBossPartyPreparationWindow;
    const auto setUp = [=](Window& window) { window.Initialize(bossCode, difficulty, mode); };
    WindowManager::CreateAndOpen<Window>(setUp);
}
void LegendaryBossPartyPreparationWindow::OnShown() {
    const auto bosses = DailyBossManager::GetInstance();
    if (!bosses)
        return;
    using Me = LegendaryBossPartyPreparationWindow;
    // The full data and the updates take the same path, as OnTeamData rebuilds everything from the
    // manager's list.
    Follow(bosses->OnCompleteRecvLegendaryBossTeamData, &Me::OnTeamData);
    Follow(bosses->OnCompleteRecvUpdateLegendaryBossTeamData, &Me::OnTeamData);
    Follow(bosses->OnSaveBattleFormationData, &Me::OnSaveFormation);
    // Goes straight to Close and not through OnClickClose, which would tell the server that the
    // player is no longer ready.
    Follow(bosses->OnBattleStarted, &Me::Close);
    Follow(bosses->OnError, &Me::OnError);
    Follow(FieldPartyModel::Get().ActionUpdatePartyInfoFieldMenu, &Me::OnPartyChanged);
}
// What the party fights is told by the server, also to its leader.
void LegendaryBossPartyPreparationWindow::Initialize(std::uint32_t bossCode, NorwendData::BossDifficulty difficulty,
                                                     std::uint32_t mode) {
    const auto bosses = DailyBossManager::GetInstance();
    const auto& party = FieldPartyModel::Get();
    // With code 0, the first answer that names a boss counts as new and makes OnTeamData send the
    // player's team. An old reason to close has to go too, or OnFrame would act on it.
    bossCode_ = 0;
    boss_.reset();
    reasonToClose_ = nullptr;
    bossLabel->text = "";
    bossIcon->Clear();
    for (auto& cell : memberCells)
        cell.SetUpEmptyCell();
    // Only a leader or somebody alone announces the boss. Other members just ask for the team data
    // and learn from it what is fought.
    if (!party.isJoiningParty() || party.IsLeader())
        bosses->RequestLegendaryBossBeginReady(bossCode, difficulty, mode);
    bosses->RequestLegendaryBossTeamData();
}

// ---- What the server tells

void LegendaryBossPartyPreparationWindow::OnTeamData() {
    const auto bosses = DailyBossManager::GetInstance();
    wait_.End();
    members_.clear();
    for (const auto& record : bosses->LegendaryBossTeamInfoList)
        members_.emplace_back(record);
    // The leader gets the first cell, and the others keep the server's order.
    std::stable_partition(members_.begin(), members_.end(), [](const auto& one) { return one.IsPartyLeader; });
    bosses->ReflectLegendaryBossPartySelectedData();
    // Set on every answer, so a good one that comes while the window is hidden withdraws an
    // earlier reason. With a reason, the boss and cells stay as they were until OnFrame closes the
    // window.
    reasonToClose_ = ReasonToClose();
    if (reasonToClose_)
        return;
    // Compared before bossCode_ is overwritten. The team is sent once for each change of boss, not
    // after every answer.
    const bool isNew = bossCode_ != bosses->CurrentPartySelectedBossCode;
    bossCode_ = bosses->CurrentPartySelectedBossCode;
    boss_ = BossInfo::Find(bosses->CurrentBossType, bossCode_, bosses->CurrentPartySelectedDifficulty);
    ShowBoss();
    ShowMembers();
    if (isNew)
        SendUseFormation();
}
// Gives the key of the text to show, or null if the window may stay. The leader who can't join is
// checked first, because he would also fail the last test and get the general text.
const char* LegendaryBossPartyPreparationWindow::ReasonToClose() const {
    const auto leader =
        std::find_if(members_.begin(), members_.end(), [](const auto& one) { return one.IsPartyLeader; });
    const auto self = std::find_if(members_.begin(), members_.end(), [](const auto& one) { return one.IsSelf; });
    if (leader != members_.end() && leader != self && leader->Status == Status::no_joinarea)
        return "DIC_LEGENDARYBOSS_LEADER_STATUS_ISVALID";
    const auto& bosses = *DailyBossManager::GetInstance();
    // In a challenge for two, for example, a third member closes the window.
    if (bosses.IsBossChallenge && members_.size() > bosses.MaxMemberCount())
        return "DIC_LEGENDARYBOSS_STATUS_LOCKED";
    // Both the leader and the player must be in the list and either ready or able to become so.
    // The comparisons with end() come first, as they guard the access after them.
    const bool mayFight = leader != members_.end() && leader->MayFight() && self != members_.end() && self->MayFight();
    return mayFight ? nullptr : "DIC_LEGENDARYBOSS_STATUS_LOCKED";
}
// Not while the player is elsewhere, such as with his team.
void LegendaryBossPartyPreparationWindow::OnFrame() {
    if (!reasonToClose_ || IsTemporarilyHidden())
        return;
    // The reason is cleared as it is read, so the dialog opens only once.
    CommonDialogManager::Open_Ok(TextOf(std::exchange(reasonToClose_, nullptr)), {}, true);
    Close();
}
void LegendaryBossPartyPreparationWindow::OnPartyChanged() {
    DailyBossManager::GetInstance()->RequestLegendaryBossTeamData();
}

void LegendaryBossPartyPreparationWindow::ShowBoss() {
    static constexpr const char* kModes[] = {"DIC_PARTYBOSSMENU_SOLO", "DIC_PARTYBOSSMENU_DUO",
                                             "DIC_PARTYBOSSMENU_TRIO"};
    const std::uint32_t mode = DailyBossManager::GetInstance()->CurrentPartyBossType;
    // Modes count from 1: mode 2 takes kModes[1]. Mode 0 and anything above 3 leave the label
    // empty.
    areaBossPartyModeLabel->text = mode && mode <= std::size(kModes) ? TextOf(kModes[mode - 1]) : std::string();
    bossLabel->text = boss_ ? boss_->name : "";
    if (boss_ && boss_->character)
        bossIcon->Setup(*boss_->character);
    else
        bossIcon->Clear();
}
void LegendaryBossPartyPreparationWindow::ShowMembers() {
    const std::uint64_t rules = boss_ ? OrEmpty(boss_->battle).regulationCode : 0;
    auto& bosses = *DailyBossManager::GetInstance();
    // In a challenge for two with one member, the first cell shows him, the second is a free
    // place, and the rest are hidden. Otherwise all cells count as places.
    const std::size_t places = bosses.IsBossChallenge ? bosses.MaxMemberCount() : memberCells.size();
    bool areSafe = true;
    for (std::size_t i = 0; i < memberCells.size(); ++i) {
        auto& cell = memberCells[i];
        if (i >= members_.size()) {
            cell.SetUpEmptyCell(i < places);
            continue;
        }
        // The call comes first and its result is merged afterwards, so every cell is filled even
        // after one has failed.
        areSafe &= cell.SetUpCell(members_[i], rules);
        cell.onReady = {this, &LegendaryBossPartyPreparationWindow::OnReady};
        cell.onChangeFormation = {this, &LegendaryBossPartyPreparationWindow::OnChangeFormation};
    }
    // Covers the whole party: one member with an empty or forbidden team is enough, and OnReady
    // then keeps the player from getting ready.
    bosses.HasUnsafeRegulation = !areSafe;
}

// ---- The player's team. Who has none for this boss yet takes the one that he walks with.

BattleFormationTeam LegendaryBossPartyPreparationWindow::GetUseBattleFormationTeam() {
    const auto bosses = DailyBossManager::GetInstance();
    const auto saved = bosses->GetFormationData(bossCode_);
    Team team;
    if (saved && saved->IsValid()) {
        const auto formation = DailyBossManager::PlayerPrefsFormationToBattleFormation(*saved);
        if (const auto first = formation.GetActiveFormation())
            team = *first;
    } else if (const auto active = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam()) {
        team = *active;
    }
    // Repairs before saving, so that what is stored and what is sent are the same.
    const bool isRepaired = team.CheckAndRepairInValidSlot();
    if (isRepaired || !saved || !saved->IsValid())
        bosses->SaveFormationData(bossCode_, boss_ ? boss_->name : "", team);
    return team;
}
void LegendaryBossPartyPreparationWindow::SendUseFormation() {
    const Team team = GetUseBattleFormationTeam();
    DailyBossManager::GetInstance()->RequestLegendaryBossUseFormation(
        BattleFormationModel::ConvertBattleFormationTeamToStruct(&team));
}
void LegendaryBossPartyPreparationWindow::OnSaveFormation() {
    // Until an answer has named a boss there is none to send a team for.
    if (bossCode_)
        SendUseFormation();
}
void LegendaryBossPartyPreparationWindow::OnChangeFormation() {
    const auto saved = DailyBossManager::GetInstance()->GetFormationData(bossCode_);
    if (!saved || !boss_ || !boss_->battle)
        return;
    DailyBossManager::GetInstance()->BeginEditing(bossCode_, boss_->name);
    const auto formation = Shared<Formation>::Make(DailyBossManager::PlayerPrefsFormationToBattleFormation(*saved));
    // The name and battle are copied into the callback, since boss_ may be replaced by another
    // answer or reset. The edited team comes back through OnSaveFormation, not through this call.
    WindowManager::ShowCharacterWindow([=, name = boss_->name, battle = boss_->battle](CharacterWindow& window) {
        window.teams->ShowLegendaryBossFormation(formation, name, battle);
    });
}

// ---- Buttons

void LegendaryBossPartyPreparationWindow::OnReady() {
    const auto bosses = DailyBossManager::GetInstance();
    const auto self = std::find_if(members_.begin(), members_.end(), [](const auto& one) { return one.IsSelf; });
    if (self == members_.end())
        return;
    // Holds back only those who want to become ready; withdrawing stays possible.
    if (!self->IsReady() && bosses->HasUnsafeRegulation)
        return CommonDialogManager::Open_Ok(TextOf("DIC_LEGENDARYBOSS_ERROR_CANT_CONTAINS_DUPLICATE_CHARACTER"));
    // A leader who isn't ready starts the battle instead of changing his status. If he is already
    // ready, the button takes that back, as it does for the others.
    if (self->IsPartyLeader && !self->IsReady()) {
        bosses->ReflectLegendaryBossPartySelectedData();  // reminders may have asked for another boss meanwhile
        return bosses->BattleStart();
    }
    // The wait ends in OnTeamData, when the server's answer brings the new status.
    wait_.BeginForAnswer();
    bosses->RequestLegendaryBossChangeStatus(
        static_cast<std::uint32_t>(self->IsReady() ? Status::ready_wait : Status::ready));
}
void LegendaryBossPartyPreparationWindow::OnError() {
    CommonDialogManager::Open_Ok(TextOf("DIC_LEGENDARYBOSS_ERROR_CANT_START_BATTLE"), {}, true);
}
void LegendaryBossPartyPreparationWindow::OnClickClose() {
    const auto bosses = DailyBossManager::GetInstance();
    // Withdraws the player's readiness before the window goes, so the party doesn't go on counting
    // him as ready.
    bosses->RequestLegendaryBossChangeStatus(static_cast<std::uint32_t>(Status::ready_wait));
    bosses->ResetPartyBossType();
    Close();
}
void LegendaryBossPartyPreparationWindow::OnClickChat() {
    UIChatWindow::ToggleChatWindow();
}
