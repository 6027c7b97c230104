/*
 * Gives as the hour whatever NOT_BUILT returns for this method.
 */
#include "GameDateTimeManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

int GameDateTimeManager::NowHour() const {
    return NOT_BUILT("GameDateTimeManager::NowHour");
}

}  // namespace Norwend::Zoz
