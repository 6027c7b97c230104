/*
 * Declares the battle window, which holds two sets of panels side by side and uses one of them for
 * each battle. Other code reaches it through the few public methods: Initialize to start, the
 * getters for the cards, timer and gauges, and StopTime when the battle halts. What the user does
 * arrives through the handlers at the end, which call the private methods. Two flags carry its
 * state between calls, one for the setup and one for an open question.
 */
#pragma once
#include "ui/windows/WindowBase.h"

// Only the names are needed here, as the members are Bound and the getters return references or
// pointers. Whoever calls into one of these parts has to include its header.
class UIColosseumAntenna;
class UIColosseumBattleEndMessage;
class UIColosseumBattleSpeedContoroller;
class UIColosseumCameraChangeController;
class UIColosseumCardsController;
class UIColosseumElixirGaugeOnline;
class UIColosseumFadeUI;
class UIColosseumNorwendCrisisNotification;
class UIColosseumPlayerInfo;
class UIColosseumReplayDecks;
class UIColosseumTimerControllerOnline;

// The display of a card battle. Its player has a hand of cards; whoever watches another match or a replay sees both.
class UIColosseumBattleMainOnline : public WindowBase {
public:
    void Initialize();  // once for each battle

    UIColosseumCardsController& GetCardsController() const { return *colosseumCardsController; }
    UIColosseumTimerControllerOnline& GetTimerControl() const { return *colosseumTimerControllerOnline; }
    std::vector<UIColosseumElixirGaugeOnline*> GetElixirGauge() const;  // those that are seen
    void StopTime(bool isStopped);                                      // the server's too; nobody can leave meanwhile

private:
    // Lets the next Initialize run in full when the same window is shown for another battle.
    void OnHidden() override { isInitialized_ = false; }
    void ShowPlayer();
    void ShowWatcher();
    void OnBreakTower();
    void HiddenUI();
    void OnBattleResult();
    void ShowFumbleGuard();
    void SetFumbleGuard(bool isOn);
    // Each button states the value it wants instead of toggling, so pressing one twice does no
    // harm.
    void OnClickFumbleGuardOn() { SetFumbleGuard(true); }
    void OnClickFumbleGuardOff() { SetFumbleGuard(false); }
    void OnClickMenu();
    void OnBackButtonEvent();
    void CloseMenu();

    // ---- Out of the battle. The first one counts.
    void ShareColosseum() { Finish(true); }
    void RetryColosseum();
    void EndColosseum() { Finish(false); }
    void RetireColosseum();
    // This and FightOn have no handler below. They are reached only as the two answers to the
    // question that RetireColosseum opens.
    void GiveUp();
    void FightOn() { isAskingToGiveUp_ = false; }
    void Finish(bool doShareReplay);
    void StopReplay();

    Bound<UIColosseumCardsController> colosseumCardsController{"colosseumCardsController"};
    Bound<UIColosseumTimerControllerOnline> colosseumTimerControllerOnline{"colosseumTimerControllerOnline"};
    Bound<UIColosseumElixirGaugeOnline> colosseumElixirGaugeOnline{"colosseumElixirGaugeOnline"};
    // The gauges of a watcher: index 0 is the left team, index 1 the other. GetElixirGauge gives
    // them in the same order.
    BoundList<UIColosseumElixirGaugeOnline> colosseumReplayElixirGaugeOnline{"colosseumReplayElixirGaugeOnline", 2};
    Bound<UIColosseumBattleEndMessage> colosseumBattleEndMessage{"colosseumBattleEndMessage"};
    Bound<UIColosseumAntenna> colosseumAntenna{"colosseumAntenna"};
    Bound<UIColosseumCameraChangeController> colosseumCameraChangeController{"colosseumCameraChangeController"};
    // The first two panels are filled for a player, the last two for a watcher. OnBreakTower has
    // to choose the same pair.
    Bound<UIColosseumPlayerInfo> playerInfo{"playerInfo"}, enemyInfo{"enemyInfo"}, replayPlayerInfo{"replayPlayerInfo"},
        replayEnemyInfo{"replayEnemyInfo"};
    Bound<UIColosseumBattleSpeedContoroller> battleSpeedController{"battleSpeedController"};
    Bound<UIColosseumReplayDecks> replayDecks{"replayDecks"};
    Bound<UIColosseumFadeUI> fadeUI{"fadeUI"};
    Bound<UIColosseumNorwendCrisisNotification> crisisNotification{"crisisNotification"};
    Bound<SceneObject> coloseumUIRootObject{"coloseumUIRootObject"}, replayUIRootObject{"replayUIRootObject"};
    Bound<SceneObject> objFumbleGuardOn{"objFumbleGuardOn"}, objFumbleGuardOff{"objFumbleGuardOff"};
    // The button and the menu it opens are separate objects: StopTime hides the button during a
    // stop and brings it back after. Of the last two, a player sees the one for retiring and a
    // watcher the one for leaving.
    Bound<SceneObject> menuButton{"menuButton"}, menuObject{"menuObject"}, retireButtonObject{"retireButtonObject"},
        leaveButtonObject{"leaveButtonObject"};
    BoundList<SceneObject> hiddenObjectList{"hiddenObjectList", 0};

    using Me = UIColosseumBattleMainOnline;
    Handler onClickFumbleGuardOn_{"OnClickFumbleGuardOn", this, &Me::OnClickFumbleGuardOn},
        onClickFumbleGuardOff_{"OnClickFumbleGuardOff", this, &Me::OnClickFumbleGuardOff},
        shareColosseum_{"ShareColosseum", this, &Me::ShareColosseum},
        retryColosseum_{"RetryColosseum", this, &Me::RetryColosseum},
        endColosseum_{"EndColosseum", this, &Me::EndColosseum},
        retireColosseum_{"RetireColosseum", this, &Me::RetireColosseum},
        onClickMenu_{"OnClickMenu", this, &Me::OnClickMenu};
    BackHandler onBackButtonEvent_{"OnBackButtonEvent", this, &Me::OnBackButtonEvent, Absent};
    // isAskingToGiveUp_ is true from the opening of the give-up dialog until one of its answers,
    // and tells CloseMenu that the open dialog is this window's.
    bool isInitialized_ = false, isAskingToGiveUp_ = false;
};
