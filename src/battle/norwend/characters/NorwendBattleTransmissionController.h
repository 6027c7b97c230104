#pragma once
#include "characters/looks/TransmissionController.h"

// A wagon that can be looked through: the player's own one is, while it hides an opponent from him.
class NorwendBattleTransmissionController : public TransmissionController {
public:
    NorwendBattleTransmissionController() : TransmissionController({.pause = 0.2f, .alpha = 0.35f, .fadeSpeed = 6}) {}

private:
    bool HidesSomebody() const override;
};
