#pragma once
#include "core/NorwendBehaviour.h"

class NorwendObjectData;

// Lets the player look through a large object of a battle that hides somebody.
class BattleTransmissionObjectController : public NorwendBehaviour {
public:
    void SetupAndActive(int layerMask, bool backStepCheck);  // whom it shall not hide; 0: the player's own side
    void SwitchShader();                                     // to one that can fade
    void OnModelSwitch() { SwitchShader(); }
    void OnResetModel() { SwitchShader(); }

private:
    void OnShown() override;
    void OnFrame() override;
    bool HidesSomebody() const;

    Ref<NorwendObjectData> objectData_;
    int overrideLayerMask_ = 0;
    float workTime_ = 0;
    bool backStepCheck_ = false, isFaded_ = false;
};
