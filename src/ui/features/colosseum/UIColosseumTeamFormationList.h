#pragma once
#include "models/colosseum/ColosseumFormation.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCell.h"
#include "ui/widgets/CellList.h"

class Arrangement;

// A deck for card battles, place by place.
class UIColosseumTeamFormationList : public NorwendBehaviour {
public:
    using Slot = Norwend::Models::ColosseumFormationSlot;
    using Team = Norwend::Models::ColosseumFormationTeam;
    struct Options {
        std::uint64_t regulationId = 0;
        bool shouldUseDeckCost = false;
        bool hasDoublesCost = true;
        Callback<int> onClickSlot{};
    };
    void SetUp(const Team& team, const Options& options);
    // What a tap on each place would do. The function gets the slot.
    template <class F>
    void ShowStatus(F statusOf) {
        for (std::size_t i = 0; i < cells_.size(); ++i)
            if (cells_[i].mark)
                cells_[i].mark->Show(statusOf(slots_[i]));
    }

private:
    Bound<Arrangement> formationTable{"formationTable"};
    Template<UIColosseumTeamFormationCell> formationCellBase{"formationCellBase"};
    CellList<UIColosseumTeamFormationCell> cells_;
    std::vector<Slot> slots_;
};
