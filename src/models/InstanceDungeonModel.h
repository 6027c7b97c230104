#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// Dungeons that are made for one party.
class InstanceDungeonModel : public Model<InstanceDungeonModel> {
public:
    bool IsNowInstanceDungeon() const;  // the player is in one
};

}  // namespace Norwend::Models
