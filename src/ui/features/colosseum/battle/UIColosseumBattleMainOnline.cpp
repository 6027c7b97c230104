/*
 * Runs the battle window for a player, a spectator or a replay. Initialize picks one of two sets
 * of panels by the viewer's role, fills it from the manager's IDAndFlag, and then follows the
 * manager's events for broken towers, hiding the display and the result. Those events and the
 * server's time stops all work on the same menu, timer and speed control. The ways out end either
 * in Finish, which asks the manager to leave, or in GiveUp, which asks it to retire. Most methods
 * use the manager without a null test, so they need a running battle.
 */
#include "UIColosseumBattleMainOnline.h"

#include "battle/colosseum/ColosseumCameraControl.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "ui/features/colosseum/battle/UIColosseumAntenna.h"
#include "ui/features/colosseum/battle/UIColosseumBattleEndMessage.h"
#include "ui/features/colosseum/battle/UIColosseumBattleSpeedContoroller.h"
#include "ui/features/colosseum/battle/UIColosseumCameraChangeController.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumChatStamp.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/features/colosseum/battle/UIColosseumFadeUI.h"
#include "ui/features/colosseum/battle/UIColosseumNorwendCrisisNotification.h"
#include "ui/features/colosseum/battle/UIColosseumPlayerInfo.h"
#include "ui/features/colosseum/battle/UIColosseumReplayDecks.h"
#include "ui/features/colosseum/battle/UIColosseumTimerControllerOnline.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumBattleMainOnline);

using namespace Norwend::Zoz;
using Viewer = ColosseumManager::Viewer;

void UIColosseumBattleMainOnline::Initialize() {
    const auto manager = ColosseumManager::GetInstance();
    // The manager is tested first, so a call made too early doesn't use up the flag and a later
    // one still sets the window up. A second call during the same battle returns here, which keeps
    // the events below from being followed twice.
    if (!manager || std::exchange(isInitialized_, true))
        return;
    const bool isPlayer = manager->Role() == Viewer::Player;
    coloseumUIRootObject->SetActive(isPlayer);
    replayUIRootObject->SetActive(!isPlayer);
    // HiddenUI turns these objects off, so a window that is used again has to turn them on here.
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(hiddenObjectList), true);
    battleSpeedController->GetObject().SetActive(manager->Role() == Viewer::Replay);
    menuObject->SetActive(false);
    retireButtonObject->SetActive(isPlayer);
    leaveButtonObject->SetActive(!isPlayer);
    colosseumTimerControllerOnline->Initialize(*this);
    colosseumCameraChangeController->Initialize();
    colosseumAntenna->Initialize();
    colosseumBattleEndMessage->GetObject().SetActive(false);
    battleSpeedController->Reset();
    crisisNotification->InitializeUI();
    ShowFumbleGuard();
    isPlayer ? ShowPlayer() : ShowWatcher();
    // Shows the score as it stands, since towers may have fallen before this window opened. It
    // reads which root object is active, so it must come after the roots are set above.
    OnBreakTower();
    Follow(manager->OnBreakTower, &UIColosseumBattleMainOnline::OnBreakTower);
    Follow(manager->OnHiddenUI, &UIColosseumBattleMainOnline::HiddenUI);
    Follow(manager->OnBattleResult, &UIColosseumBattleMainOnline::OnBattleResult);
    // A result that came in before the line above followed the event would otherwise never start
    // the end message. This stays last because OnBattleResult uses the timer, the cards and the
    // speed control prepared above.
    if (manager->IDAndFlag->MatchResult)
        OnBattleResult();
}
void UIColosseumBattleMainOnline::ShowPlayer() {
    const auto& match = *ColosseumManager::GetInstance()->IDAndFlag;
    colosseumCardsController->Initialize(*this);
    playerInfo->SetInfo(match.PlayerInfo, match.TeamID, match.PlayerTeamInfo);
    // Without a team, the opponent's panel gets only his player info. ShowWatcher passes the teams
    // of both sides.
    enemyInfo->SetInfo(match.EnemyInfo);
    colosseumElixirGaugeOnline->InitializeUI(match.TeamID);
    if (match.ColosseumType == ColosseumIDAndFlag::Kind::tutorial)
        UITutorialControl::RequestColosseumTutorial(UITutorialControl::Colosseum);
}
void UIColosseumBattleMainOnline::ShowWatcher() {
    const auto& match = *ColosseumManager::GetInstance()->IDAndFlag;
    // Teams are numbered 1 and 2, and 0 means that the watcher has none. Then team 1 goes on the
    // left, and 3 - left gives the other side: 3 - 1 = 2, or 3 - 2 = 1 when TeamID is 2.
    const std::uint32_t left = match.TeamID ? match.TeamID : 1;
    replayPlayerInfo->SetInfo(match.PlayerInfo, left, match.PlayerTeamInfo);
    replayEnemyInfo->SetInfo(match.EnemyInfo, 3 - left, match.EnemyTeamInfo);
    fadeUI->Initialize();
    replayDecks->Initialize();
    colosseumReplayElixirGaugeOnline[0].InitializeUI(left);
    colosseumReplayElixirGaugeOnline[1].InitializeUI(3 - left);
}

// A player gets one gauge, a watcher two with the left team's first. The pointers belong to this
// window, so a caller must not keep them longer than it lives.
std::vector<UIColosseumElixirGaugeOnline*> UIColosseumBattleMainOnline::GetElixirGauge() const {
    if (ColosseumManager::Role() == Viewer::Player)
        return {colosseumElixirGaugeOnline.Get()};
    return {&colosseumReplayElixirGaugeOnline[0], &colosseumReplayElixirGaugeOnline[1]};
}

// ---- What goes on

void UIColosseumBattleMainOnline::OnBreakTower() {
    const auto& match = *ColosseumManager::GetInstance()->IDAndFlag;
    // The active root tells which pair of panels is in use, so the role isn't asked again.
    const bool isPlayer = coloseumUIRootObject->IsActive();
    (isPlayer ? playerInfo : replayPlayerInfo)->UpdateTowerBrakeScore(match.PlayerScore);
    (isPlayer ? enemyInfo : replayEnemyInfo)->UpdateTowerBrakeScore(match.EnemyScore);
}
// Clears the display without ending the battle: unlike OnBattleResult, it starts no end message.
// Initialize is what turns these objects on again.
void UIColosseumBattleMainOnline::HiddenUI() {
    colosseumCardsController->TakeBack();
    CloseMenu();
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(hiddenObjectList), false);
    coloseumUIRootObject->SetActive(false);
    replayUIRootObject->SetActive(false);
    colosseumTimerControllerOnline->RequestStopTimer();
    battleSpeedController->Reset();
}
void UIColosseumBattleMainOnline::OnBattleResult() {
    colosseumCardsController->TakeBack();
    CloseMenu();
    // A replay may be paused or running at another speed when its result comes, so the time scale
    // goes back to 1 before the end message counts down.
    battleSpeedController->Reset();
    colosseumTimerControllerOnline->RequestStopTimer();
    colosseumBattleEndMessage->CountDownStart();
}

void UIColosseumBattleMainOnline::StopTime(bool isStopped) {
    const auto manager = ColosseumManager::GetInstance();
    // Once there is a result the timer has been stopped for good. A late StopTime(false) would set
    // it running again behind the end message.
    if (!manager || manager->IDAndFlag->MatchResult)
        return;
    manager->OnRequestStopTime(isStopped);
    if (isStopped) {
        // An open menu, or the question about giving up, would otherwise stay usable during the
        // stop.
        CloseMenu();
        colosseumTimerControllerOnline->RequestStopTimer();
    } else {
        colosseumTimerControllerOnline->RequestPlayTimer();
    }
    menuButton->SetActive(!isStopped);
}

// ---- What the player can change

void UIColosseumBattleMainOnline::OnClickMenu() {
    menuObject->SetActive(!menuObject->IsActive());
}
// The stamps lie over all of this, and have no key of their own.
void UIColosseumBattleMainOnline::OnBackButtonEvent() {
    const auto stamps = WindowManager::GetWindow<UIColosseumChatStamp>();
    // The back key goes to the stamps first. Only when their window is absent, or had nothing to
    // put away, does it open or close the menu.
    if (!stamps || !stamps->PutAway())
        OnClickMenu();
}
void UIColosseumBattleMainOnline::CloseMenu() {
    menuObject->SetActive(false);
    // The dialog manager is shared, so the dialog is forced shut only while this window's own
    // question is open. Otherwise some other dialog could be closed.
    if (isAskingToGiveUp_)
        CommonDialogManager::ForceClose();
}
void UIColosseumBattleMainOnline::SetFumbleGuard(bool isOn) {
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->IsFumbleGuard = isOn;
    // The buttons are drawn from what the camera holds, not from isOn. With no such camera the
    // setting is dropped and the display says off.
    ShowFumbleGuard();
}
void UIColosseumBattleMainOnline::ShowFumbleGuard() {
    const auto* camera = CameraUtil::Control<ColosseumCameraControl>();
    const bool isOn = camera && camera->IsFumbleGuard;
    objFumbleGuardOn->SetActive(isOn);
    objFumbleGuardOff->SetActive(!isOn);
}

// ---- Out of the battle

void UIColosseumBattleMainOnline::StopReplay() {
    // The speed goes back first, because a paused replay has a time scale of 0 and that would
    // outlast it. For a player or a spectator this changes nothing, as their speed control is
    // never shown.
    battleSpeedController->Reset();
    const auto manager = ColosseumManager::GetInstance();
    if (manager->RootReplayController->IsReplay)
        manager->RootReplayController->ForceFinishReplay();
}
void UIColosseumBattleMainOnline::Finish(bool doShareReplay) {
    const auto manager = ColosseumManager::GetInstance();
    StopReplay();
    // The end message may still be counting down, so it is stopped before the manager is asked to
    // leave.
    colosseumBattleEndMessage->Stop();
    manager->OnRequestLeaving(doShareReplay);
}
void UIColosseumBattleMainOnline::RetryColosseum() {
    // The flag must be set before EndColosseum, because Finish sends the leaving request at once
    // and whoever handles it could otherwise miss the wish to retry.
    ColosseumManager::GetInstance()->IDAndFlag->RetryFlag = true;
    EndColosseum();
}
void UIColosseumBattleMainOnline::RetireColosseum() {
    menuObject->SetActive(false);
    // Nothing is given up yet: the answer comes later, through GiveUp or FightOn. Both clear
    // isAskingToGiveUp_, so CloseMenu stops treating the dialog as its own.
    CommonDialogManager::Open_YesNo(TextOf("DIC_COLOSSEUM_GIVE_UP"), {this, &UIColosseumBattleMainOnline::GiveUp},
                                    {this, &UIColosseumBattleMainOnline::FightOn});
    isAskingToGiveUp_ = true;
}
void UIColosseumBattleMainOnline::GiveUp() {
    isAskingToGiveUp_ = false;
    StopReplay();
    // Only the request is sent here. Finish isn't called, so the end message and the leaving
    // request are left alone.
    ColosseumManager::GetInstance()->OnRequestRetire();
}
