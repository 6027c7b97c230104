/*
 * Hands the update of each frame to NOT_BUILT under its name.
 */
#include "KeyInputTransfer.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void KeyInputTransfer::Update() {
    NOT_BUILT("KeyInputTransfer::Update");
}

}  // namespace Norwend::Zoz
