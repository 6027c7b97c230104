#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// The elite dungeons of the world's areas.
class EliteDungeonModel : public Model<EliteDungeonModel> {
public:
    bool IsNowEliteDungeon() const;  // the player is in one
};

}  // namespace Norwend::Models
