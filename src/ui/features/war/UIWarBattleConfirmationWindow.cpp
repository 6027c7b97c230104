/*
 * Sets the player and his team beside the enemy and sends the server the player's answer: start
 * alone, start open to others, join, or cancel. Setup stores the enemy and fills both sides,
 * OnShown settles the button and the mark, and the click handlers act on that state. While
 * isAwaited_ is set an answer is still owed, so Close sends a cancel; OnClickStart clears the flag
 * once its request has gone out. Leaving to edit the team goes through Close too, and ComeBack
 * restores the visit afterwards.
 */
#include "UIWarBattleConfirmationWindow.h"

#include <algorithm>

#include "UIWarFieldEffectListWindow.h"
#include "UIWarSide.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarTableData.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/features/formation/UITeamFormationList.h"
#include "ui/features/formation/UITeamFormationViewWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWarBattleConfirmationWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Answer = Norwend::Network::mission_protocol::enum_response_war_team_confirm;

void UIWarBattleConfirmationWindow::Setup(const WarModel::Enemy& enemyDetailInfo, bool isInBattle) {
    enemyDetailInfo_ = enemyDetailInfo;
    // Only a battle under way makes the server wait: with isInBattle false, closing the window
    // later sends no cancel.
    isInBattle_ = isAwaited_ = isInBattle;
    SetUISelfInfo();
    SetUIEnemyInfo();
    startLabel->SetActive(!isInBattle);
    allowJoinRoot->SetActive(!isInBattle);
    battleJoinLabel->SetActive(isInBattle);
}
void UIWarBattleConfirmationWindow::OnShown() {
    WindowBase::OnShown();
    Follow(ChatLogModel::Get().OnUpdateSelfIcon, &Me::UpdateSelfIcon);
    // Settled at each showing, since an earlier visit may have left the button disabled. The mark
    // shows the last choice, which Setup doesn't reset.
    ShowStartButton();
    allowJoinMark->SetActive(allowBattlejoin_);
}
void UIWarBattleConfirmationWindow::Close() {
    // The flag is cleared in the same step as it is read, so a second Close sends no second
    // cancel.
    if (std::exchange(isAwaited_, false))
        WarModel::Get().RequestStartBattle(Answer::cancel);
    WindowBase::Close();
}

// ---- The player's side

void UIWarBattleConfirmationWindow::SetUISelfInfo() {
    auto& war = WarModel::Get();
    ally->Show(war.AllyGroupSpecies, war.AllyGroupName);
    ally->ShowRemaining(war.AllyCharacterCount, war.AllyCharacterTotalCount);
    selfBattleRecordLabel->text = WarModel::GetBattleRecordString2(war.SelfWinCount, war.SelfLoseCount);
    selfRankingLabel->text = WarModel::GetRankingString(war.SelfRanking);
    selfNameLabel->text = UserInfoModel::Get().Name;
    selfScoreLabel->text = AmountText(war.SelfScore);
    // Attacks beyond the maximum count as the maximum: with 7 made of 5 allowed, 5 - 5 leaves 0
    // and not a number below it.
    battleTimesRemaingLabel->text = WarModel::GetRemaingingPeopleString(
        war.AttackCountMax - std::min(war.AttackCount, war.AttackCountMax), war.AttackCountMax);
    if (war.WarData)
        currentplayerConnecting->text =
            WarModel::GetRemaingingPeopleString(war.NumOfPlayersHasJoined, war.WarData->groupMemberCount);
    ShowTeam();
    UpdateSelfIcon();
    ShowBuffs(selfEffectCellList_, *selfBattleBuffGrid, war.AllyConditionList, war.SelfFieldEffectInfoList);
}
void UIWarBattleConfirmationWindow::ShowTeam() {
    if (const auto team = WarModel::Get().GetAttackFormationTeam())
        selfTeamDeckCell->Setup(team, TeamEditMode::WarAtk);
    else
        selfTeamDeckCell->SetupAsEmpty();
}
void UIWarBattleConfirmationWindow::UpdateSelfIcon() {
    selfIcon->Set(WarModel::SelfIconData());
}

// First what holds for all of a side, then what is on this player alone.
void UIWarBattleConfirmationWindow::ShowBuffs(Buffs& cells, SceneObject& grid,
                                              const std::vector<WarModel::GlobalCondition>& conditions,
                                              const Effects& effects) {
    struct Buff {
        Shared<WarFieldEffectInfo> effect;
        bool isGood;
    };
    std::vector<Buff> buffs;
    // A condition at exactly 1 or without a passive code gets no cell. Above 1 it counts as good,
    // below 1 as bad: 2 points the arrow up, 0 points it down.
    for (const auto& condition : conditions)
        if (condition.currentValue != 1 && condition.passiveCode)
            buffs.push_back({std::make_shared<WarFieldEffectInfo>(condition.passiveCode), condition.currentValue > 1});
    // An effect without skill data counts as good here, but its cell then hides itself, as it does
    // for an effect that isn't enabled.
    for (const auto& effect : effects)
        buffs.push_back({std::make_shared<WarFieldEffectInfo>(effect),
                         !effect.PassiveSkillData || effect.PassiveSkillData->isBuff});
    cells.Show(grid, effectCellTemplate, buffs,
               [](UIWarBattleConfirmationBuffCell& cell, const Buff& buff) { cell.Setup(buff.effect, buff.isGood); });
}

// ---- The enemy's

void UIWarBattleConfirmationWindow::SetUIEnemyInfo() {
    const auto& war = WarModel::Get();
    const auto& info = *enemyDetailInfo_;
    const auto effect = war.GetFieldEffectInfo(info.DefensePlayerId);
    enemyDefenesEffectCell->GetObject().SetActive(static_cast<bool>(effect));
    enemyNoEffectLabel->SetActive(!effect);
    if (effect)
        enemyDefenesEffectCell->SetupEffect(effect);
    enemy->Show(war.EnemyGroupSpecies, war.EnemyGroupName);
    enemy->ShowRemaining(war.EnemyCharacterCount, war.EnemyCharacterTotalCount);
    enemyBattleRecordLabel->text = WarModel::GetBattleRecordString2(info.WinCount, info.LoseCount);
    enemyRankingLabel->text = WarModel::GetRankingString(info.Ranking);
    enemyNameLabel->text = info.PlayerName();
    enemyCharacterRemainingLabel->text =
        WarModel::GetRemaingingPeopleString(info.AliveCharacterCount, info.TotalCharacterCount);
    enemyIcon->Set(info.Icon);
    ShowEnemyTeam();
    // A copy, because the erase would otherwise take entries out of the enemy's own list. Effects
    // with FensePassiveId get no cell in the grid.
    Effects effects = info.WarFieldEffectInfoList;
    std::erase_if(effects, [](const auto& one) { return one.PassiveCode == WarModel::FensePassiveId; });
    ShowBuffs(enemyEffectCellList_, *enemyBattleBuffGrid, war.EnemyConditionList, effects);
}

// The first of his teams in which somebody still stands, with how many effects are on each.
void UIWarBattleConfirmationWindow::ShowEnemyTeam() {
    const auto& info = *enemyDetailInfo_;
    const auto& teams = info.DefenseFormationTeams;
    // Finds the character in a slot by its serial. A slot with serial 0 matches nobody, so it
    // doesn't count as somebody standing.
    const auto characterAt = [&](const auto& slot) {
        return std::find_if(info.CharacterInfoList.begin(), info.CharacterInfoList.end(),
                            [&](const auto& one) { return slot.Serial && one.Serial == slot.Serial; });
    };
    const auto stands = [&](const auto& slot) {
        const auto character = characterAt(slot);
        return character != info.CharacterInfoList.end() && !character->HpData.IsDead();
    };
    const auto team = std::find_if(teams.begin(), teams.end(), [&](const auto& one) {
        return std::any_of(one.FormationSlots.begin(), one.FormationSlots.end(), stands);
    });
    allDefeatedObj->SetActive(team == teams.end());
    enemyTeamDeckCell->GetObject().SetActive(team != teams.end());
    if (team == teams.end())
        return;
    // The position in the list also picks the team's BP. If the third team is the first still
    // standing, index is 2, and a list with only two values gives 0.
    const auto index = static_cast<std::size_t>(team - teams.begin());
    MarkedPortrait::Mark(*enemyTeamDeckCell, info.PlayerName());
    enemyTeamDeckCell->Setup(&*team, TeamEditMode::EnemyView, info.GetCharacterHpData(),
                             index < info.TeamBPList.size() ? info.TeamBPList[index] : 0);
    enemyTeamDeckCell->teamFormationList->ShowFront([&](const auto& slot) {
        const auto character = characterAt(slot);
        return character != info.CharacterInfoList.end() && character->EffectCount
                   ? FormatText(TextOf("DIC_CMN_FORMAT_MAGNIFICATION"), character->EffectCount)
                   : std::string();
    });
}

// ---- What the player does

void UIWarBattleConfirmationWindow::OnClickStart() {
    // Joining comes first: in a battle under way the mark has no say. Otherwise the mark decides,
    // set for multi_start and cleared for single_start.
    const auto answer = isInBattle_        ? Answer::join_battle
                        : allowBattlejoin_ ? Answer::multi_start
                                           : Answer::single_start;
    // When the request is refused nothing changes: the button stays as it is, and a later Close
    // still sends a cancel that is owed.
    if (!WarModel::Get().RequestStartBattle(answer))
        return;
    isAwaited_ = false;  // answered, and only once
    UIUtility::EnableButton(startButton, false);
    Start(OfferAgain());
}
void UIWarBattleConfirmationWindow::ShowStartButton() {
    const auto& war = WarModel::Get();
    WhyGrey::EnableButton(startButton, war.AttackCount < war.AttackCountMax, "DIC_WHY_WAR_ATTACKS");
}
// Nobody tells when no battle comes of it: somebody else may have beaten him just now.
Routine UIWarBattleConfirmationWindow::OfferAgain() {
    constexpr float kPatience = 5;
    co_await Seconds(kPatience);
    // Counted again rather than simply enabled, so the button stays grey if the attacks have been
    // used up during the five seconds.
    ShowStartButton();
}
void UIWarBattleConfirmationWindow::OnClickAllowBreakIn() {
    allowBattlejoin_ = !allowBattlejoin_;
    allowJoinMark->SetActive(allowBattlejoin_);
}

void UIWarBattleConfirmationWindow::OnClickEditTeam() {
    // isAwaited_ is copied now, because the Close below clears it. Read on the way back it would
    // be false, and ComeBack would open the window without asking the server.
    const auto comeBack = [this, wasInBattle = isAwaited_] { ComeBack(wasInBattle); };
    WindowManager::ShowCharacterWindow({this, [=, this](CharacterWindow& window) {
                                            window.teams->ShowWarAttackFormation(WarModel::Get().GetAttackFormation());
                                            window.ActionOnClose = WayBack::To({this, comeBack});
                                        }});
    Close();
}
// Leaving has ended the visit, so the server has to be asked for it again.
void UIWarBattleConfirmationWindow::ComeBack(bool wasInBattle) {
    if (wasInBattle)
        return WarModel::Get().ReuqestBattleJoin();
    // No battle was waiting, so what Setup filled in is kept; only the team is drawn again, since
    // it may have been edited.
    Open();
    ShowTeam();
}
void UIWarBattleConfirmationWindow::OnClickAutoReorganizeSelfDeck() {
    const auto reorganize = [this] {
        WarModel::Get().SetRecommandTeamDeck();
        ShowTeam();
    };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_WAR_MENU_DIALOG_AUTO_DECK"), {this, reorganize});
}

void UIWarBattleConfirmationWindow::OnClickAllyGroupList() {
    // Closed first, so that a cancel that is owed goes out before the request for the member list.
    Close();
    WarModel::Get().RequestGroupMemberInfo(WarModel::Get().AllyGroupID);
}
void UIWarBattleConfirmationWindow::OnClickEnemyGroupList() {
    Close();
    WarModel::Get().RequestGroupMemberInfo(WarModel::Get().EnemyGroupID);
}
void UIWarBattleConfirmationWindow::OnClickEnemyTeamView() {
    using Window = UITeamFormationViewWindow;
    // The enemy is captured by itself and not through this window, so the callback shows the one
    // chosen now even if Setup has stored another since.
    WindowManager::CreateAndOpen<Window>([info = enemyDetailInfo_](Window& window) {
        MarkedPortrait::Mark(window, info->PlayerName());
        window.Setup(info->DefenseFormationTeams, info->GetCharacterHpData(), info->TeamBPList);
        window.SetupCharaCountLabel(true, info->AliveCharacterCount, info->TotalCharacterCount);
    });
}
