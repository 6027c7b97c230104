#pragma once
#include "ui/windows/WindowBase.h"

// Duvar, the player's assistant, tells what has happened. While he tells of a battle, much else has to wait.
class UINorwendAlertDuvar : public WindowBase {
public:
    static bool IsBattleEventStacked();
    static void ShowWaitDuvar();
    // What the player has touched, while he has something to say: he reports it afterwards. False: whoever asks does.
    static bool StackMoveDuvar(std::uint32_t objectId, std::uint32_t eventId);
    static bool StackEventDuvar(std::uint32_t objectId, std::uint32_t eventId);
    static bool StackObjectTouchDuvar(std::uint32_t objectId);
};
