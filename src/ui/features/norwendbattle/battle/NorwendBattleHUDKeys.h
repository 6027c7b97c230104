#pragma once
#include "NorwendBattleHUDPart.h"

// What keys and a mouse do in a battle, besides driving: weapons, windows, maps and wheels. The mouse is a finger until
// the player wants to turn and fire with it.
class NorwendBattleHUDKeys : public NorwendBattleHUDPart {
private:
    void OnFrame() override;
    void OnHidden() override;
    void ShowWhatIsHeld(bool isFree);
    void Fire();
    void HoldMouse(bool isHeld);

    bool isFree_ = false;  // the Norwend heard of keys in the last frame, too
    bool turnsWithMouse_ = false, isTeamResultHeld_ = false, isMapHeld_ = false;
    bool isFireKeyFresh_ = true;  // not that which has sent a line of text
};
