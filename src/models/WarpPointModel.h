#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// The places that the player may travel to at once.
class WarpPointModel : public Model<WarpPointModel> {
public:
    bool IsWarping() const;
    bool IsActiveWarpPoint(std::uint32_t warpPointId) const;  // the player may travel there
};

}  // namespace Norwend::Models
