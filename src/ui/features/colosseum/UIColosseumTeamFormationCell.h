#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Models {
class ColosseumFormationSlot;
}

// A place of a team for card battles, with who stands there.
class UIColosseumTeamFormationCell : public NorwendBehaviour {
public:
    struct Options {
        std::uint64_t regulationId = 0;
        std::uint32_t additionalCost = 0;
        bool isIgnoreEmpty = false, shouldUseDeckCost = false, isRentalDuel = false;
    };
    void SetUp(int index, const Norwend::Models::ColosseumFormationSlot& slot, const Options& options);
};
