#pragma once
#include "ui/windows/WindowBase.h"

// Duvar, the player's assistant, tells what has happened. While he tells of a battle, much else has to wait.
class UINorwendAlertDuvar : public WindowBase {
public:
    static bool IsBattleEventStacked();
    static void ShowWaitDuvar();
};
