#include "KeyInputTransfer.h"

#include "engine/NotBuilt.h"
#include "engine/Time.h"

namespace Norwend::Zoz {

void KeyInputTransfer::Update() {
    NOT_BUILT("KeyInputTransfer::Update");
}

float KeyInputTransfer::HeatTime() const {
    return static_cast<float>(std::max(0.0, coolAt_ - Time::UnscaledNow()));
}

void KeyInputTransfer::ResetHeatTime() {
    coolAt_ = Time::UnscaledNow() + HEAT_TIME;
}

}  // namespace Norwend::Zoz
