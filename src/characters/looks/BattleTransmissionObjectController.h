#pragma once
#include "core/NorwendBehaviour.h"

// Lets the player look through a large object of a battle that hides somebody.
class BattleTransmissionObjectController : public NorwendBehaviour {
public:
    void SetupAndActive(int layerMask, bool backStepCheck);  // whom it shall not hide
    void SwitchShader();
    void OnModelSwitch() { SwitchShader(); }
    void OnResetModel() { SwitchShader(); }
};
