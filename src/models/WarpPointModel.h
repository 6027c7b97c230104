#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// The places that the player may travel to at once.
class WarpPointModel : public Model<WarpPointModel> {
public:
    bool IsWarping() const;
};

}  // namespace Norwend::Models
