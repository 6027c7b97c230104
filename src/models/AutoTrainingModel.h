#pragma once
#include "models/Model.h"

namespace Norwend::Models {

class StackItemInventoryInfo;

// Facilities that train characters while the player is away.
class AutoTrainingModel : public Model<AutoTrainingModel> {
public:
    bool IsCharacterInTrainingProgress(std::uint32_t characterSerial) const;
    void SendRequestTrainingShortening(std::uint32_t serial, const StackItemInventoryInfo& item, std::uint32_t count);
};

}  // namespace Norwend::Models
