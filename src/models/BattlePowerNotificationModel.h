#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// Tells the player when something has changed a battle power.
class BattlePowerNotificationModel : public Model<BattlePowerNotificationModel> {
public:
    void NotifyNorwendDelayed();  // once the server has told the Norwend anew
};

}  // namespace Norwend::Models
