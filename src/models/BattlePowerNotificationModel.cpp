/*
 * The one method does nothing but pass its own name to NOT_BUILT.
 */
#include "BattlePowerNotificationModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

void BattlePowerNotificationModel::NotifyNorwendDelayed() {
    NOT_BUILT("BattlePowerNotificationModel::NotifyNorwendDelayed");
}

}  // namespace Norwend::Models
