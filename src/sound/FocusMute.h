#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// Keeps the game silent while the player works in another window, if he likes that.
class FocusMute : public NorwendBehaviour {
private:
    void OnWake() override;
    void OnFocus(bool hasFocus);
};

}  // namespace Norwend::Zoz
