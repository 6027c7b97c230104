#pragma once
#include "models/Model.h"

namespace Norwend::Models {

class ShopModel : public Model<ShopModel> {
public:
    void SchedulePopupIfNeeded(std::uint64_t baseCharacterCode);  // goods for a character that is new to the player
};

}  // namespace Norwend::Models
