/*
 * Rounds remaining health down to tenths: 57 percent gives 0.5, 3 percent 0.1.
 */
#include "FormationCharacterHpData.h"

#include <cmath>

namespace Norwend::Zoz {

float FormationCharacterHpData::HunderedFloorHPRate() const {
    const float rate = HpRate / 100;
    return rate > 0 && rate < 0.1f ? 0.1f : std::floor(rate * 10) / 10;
}

}  // namespace Norwend::Zoz
