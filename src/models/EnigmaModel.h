#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// The guild's enigma: a season's areas, bosses and treasures.
class EnigmaModel : public Model<EnigmaModel> {
public:
    bool IsNowEnigmaMode() const;  // the player is in one of its areas
};

}  // namespace Norwend::Models
