#include "EnigmaModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool EnigmaModel::IsNowEnigmaMode() const {
    return NOT_BUILT("EnigmaModel::IsNowEnigmaMode");
}

}  // namespace Norwend::Models
