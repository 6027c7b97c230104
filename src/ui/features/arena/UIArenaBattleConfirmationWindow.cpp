/*
 * Shows both sides of a coming arena battle and starts it. Setup keeps a copy of the opponent,
 * which the enemy's side and the start of the battle read, so it has to run before either is used.
 * The player's own side is read afresh from ArenaModel whenever the window is shown again or the
 * team is rebuilt, and without a team or a current season the window closes itself. A start goes
 * through StartBattle, which may raise a warning first; accepting that calls StartBattle again
 * with the warning left out.
 */
#include "UIArenaBattleConfirmationWindow.h"

#include "UIArenaOpponentWindow.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "models/arena/ArenaModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/features/war/UIWarBattleConfirmationBuffCell.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIArenaBattleConfirmationSide);
COMPONENT(UIArenaBattleConfirmationWindow);

using namespace Norwend::Models;
using Norwend::Zoz::Config;

// The flag may be null and the name empty: SetupSelfInfo passes just that when the player has no
// rank info.
void UIArenaBattleConfirmationSide::ShowGuild(Ptr<const NorwendData::GuildFlagData> flag, const std::string& name) {
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildLabel, flag, name);
}

void UIArenaBattleConfirmationWindow::Setup(const Opponent& opponent) {
    opponent_ = opponent;
    // Setup may run again for another opponent, so a warning left open is hidden first.
    warningWindow->SetActive(false);
    SetupSelfInfo();
    SetupEnemyInfo();
}
// The player may come back from changing his team.
void UIArenaBattleConfirmationWindow::OnShown() {
    // Before the first Setup there is no opponent and nothing to refresh.
    if (opponent_)
        SetupSelfInfo();
}

void UIArenaBattleConfirmationWindow::SetupSelfInfo() {
    auto& arena = ArenaModel::Get();
    const auto team = arena.GetAttackFormationTeam();
    // Both are read through pointers below, so the window closes before it would touch a null one.
    if (!team || !arena.CurrentArenaInfo)
        return Close();
    // Even with a season this may be null. Name, rank and guild then stay blank, while the attack
    // score still comes from the season.
    const auto& own = arena.CurrentArenaInfo->SelfRankInfo;
    self->nameLabel->text = own ? own->AccountName : "";
    self->rankLabel->text = own ? ArenaModel::GetRankString(own->Rank) : "";
    self->scoreLabel->text = AmountText(arena.CurrentArenaInfo->SelfAttackScore);
    self->ShowGuild(own ? own->FlagData : nullptr, own ? own->GuildName : "");
    self->deckView->Setup(team, TeamEditMode::ArenaAtk);
    usedCharaCountValueLabe->text = std::to_string(arena.ParticipatedCharacaterList.size());
    charaCountMaxLabel->text = "/" + AmountText(ItemInventoryModel::Get().CharacterCount());
}
void UIArenaBattleConfirmationWindow::SetupEnemyInfo() {
    const auto& arena = ArenaModel::Get();
    MarkedPortrait::Mark(*enemy, opponent_->AccountId);
    enemy->nameLabel->text = opponent_->AccountName;
    enemy->rankLabel->text = ArenaModel::GetRankString(opponent_->Rank);
    enemy->scoreLabel->text = AmountText(opponent_->Score);
    defeatScoreLabel->text = AmountText(opponent_->DefeatScore);
    enemy->ShowGuild(opponent_->FlagData, opponent_->GuildName);
    enemy->deckView->Setup(&opponent_->Team, TeamEditMode::ArenaDefense, {}, opponent_->Bp);
    // The enemy's skill is taken from the season, not from the opponent. Without one the cell is
    // hidden and not set up.
    const auto skill = arena.CurrentArenaInfo ? arena.CurrentArenaInfo->EnemyPasssiveSkillData : nullptr;
    enemyBuff->GetObject().SetActive(static_cast<bool>(skill));
    if (skill)
        enemyBuff->Setup(skill, true);
}

// ---- The player's team

void UIArenaBattleConfirmationWindow::OnClickEditTeam() {
    // The lambda holds the formation itself and not this window, which closes below.
    const auto team = ArenaModel::Get().GetAttackFormation();
    WindowManager::ShowCharacterWindow([team](CharacterWindow& window) {
        window.teams->ShowArenaFormation(team, TeamEditMode::ArenaAtk);
        // Once the editor closes, this window opens again, and OnShown reads the changed team.
        window.ActionOnClose = WayBack::To(+[] { WindowManager::Open(WindowIndex::ArenaBattleConfirmationWindow); });
    });
    Close();
}
void UIArenaBattleConfirmationWindow::OnClickAutoRecognizeTeam() {
    if (ArenaModel::Get().ReCreateAttackFomration())
        SetupSelfInfo();
    else
        Close();
}
void UIArenaBattleConfirmationWindow::OnClickEnemyTeamView() {
    UIArenaOpponentContainer::ShowTeam(*opponent_);
}

// ---- The battle. Who has attacked before is of no use, which the player is warned of.

void UIArenaBattleConfirmationWindow::OnClickStart() {
    StartBattle(Config::GetGameConfig().ShowArenaParticipateCharaWarning.value());
}
void UIArenaBattleConfirmationWindow::StartBattle(bool warns) {
    const auto warn = [this] {
        // The box starts unticked at each warning, whatever was ticked the last time.
        warningCheck->Set(false, false);
        warningWindow->SetActive(true);
    };
    const auto leave = [this] {
        Close();
        WindowManager::Close(WindowIndex::ArenaOpponentWindow);
        ArenaModel::RequestOpenArenaTopMenu();
    };
    // With warns false the first callback is empty, so an accepted warning does not come up a
    // second time.
    ArenaModel::Get().ReqeustStartBattle(*opponent_, warns ? Callback<>(this, warn) : Callback<>(), {this, leave});
}
void UIArenaBattleConfirmationWindow::OnClickParticipateCharaWarningOK() {
    warningWindow->SetActive(false);
    StartBattle(false);
}
void UIArenaBattleConfirmationWindow::OnClickParticipateCharaWarningCancel() {
    warningWindow->SetActive(false);
}
void UIArenaBattleConfirmationWindow::OnClickParticipateCharaCheckBox() {
    // A tick means no more warnings, so the setting is its opposite: ticked stores false. It is
    // stored at the tick, so Cancel does not take it back.
    Config::GetGameConfig().ShowArenaParticipateCharaWarning.SetValue(!warningCheck->IsOn());
}
