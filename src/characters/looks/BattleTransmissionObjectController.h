#pragma once
#include "characters/looks/TransmissionController.h"

// Lets the player look through a large object of a battle that hides somebody.
class BattleTransmissionObjectController : public TransmissionController {
public:
    BattleTransmissionObjectController() : TransmissionController({.pause = 0.7f, .alpha = 0.3f, .fadeSpeed = 2}) {}
    void SetupAndActive(int layerMask, bool backStepCheck);  // whom it shall not hide; 0: the player's own side
    void OnModelSwitch() { SwitchShader(); }
    void OnResetModel() { SwitchShader(); }

private:
    bool HidesSomebody() const override;

    int overrideLayerMask_ = 0;
    bool backStepCheck_ = false;
};
