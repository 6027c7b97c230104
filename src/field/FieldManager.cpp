/*
 * Passes the request to stand still to NOT_BUILT, but only while a manager instance exists.
 */
#include "FieldManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void FieldManager::ForceSelfMoveStop(bool) {
    if (GetInstance())
        NOT_BUILT("FieldManager::ForceSelfMoveStop");
}

}  // namespace Norwend::Zoz
