#pragma once
#include "core/NorwendBehaviour.h"

class NorwendBattleBattleData;

// A wagon that can be looked through: the player's own one is, while it hides an opponent from him.
class NorwendBattleTransmissionController : public NorwendBehaviour {
public:
    void SwitchShader();  // to one that can fade
    void FadeOut();
    void FadeIn();

private:
    void OnShown() override;
    void OnFrame() override;
    bool HidesOpponent() const;

    Setting<float> alpha{"alpha", 0.35f};  // what is left of it
    Ref<NorwendBattleBattleData> objectData_;
    float nextLook_ = 0;
    bool isFaded_ = false;
};
