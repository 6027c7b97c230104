/*
 * Turns total experience into the share of the way from the current level to the next.
 */
#include "LevelGauge.h"

#include "masterdata/CharacterExpData.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Models {

float LevelGauge(std::uint32_t expCode, std::uint64_t totalExp) {
    using Levels = Zoz::CharacterExpTableHelper;
    const auto now = Levels::GetCharacterLevelParamByNowTotalExp(expCode, totalExp),
               next = now ? Levels::GetCharacterLevelParamByLevel(expCode, now->level + 1) : nullptr;
    // Also keeps the unsigned difference below from being zero or wrapping.
    if (!next || next->totalExp <= now->totalExp)
        return 1;
    // Between 100 and 300, a total of 150 gives 0.25.
    return static_cast<float>(totalExp - now->totalExp) / static_cast<float>(next->totalExp - now->totalExp);
}

}  // namespace Norwend::Models
