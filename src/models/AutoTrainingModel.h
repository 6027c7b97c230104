#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// Facilities that train characters while the player is away.
class AutoTrainingModel : public Model<AutoTrainingModel> {
public:
    bool IsCharacterInTrainingProgress(std::uint32_t characterSerial) const;
};

}  // namespace Norwend::Models
