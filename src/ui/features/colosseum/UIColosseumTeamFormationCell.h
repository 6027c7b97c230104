#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "ui/features/formation/TeamPlaceMark.h"

class Label;
class UIItemDataIcon;

namespace Norwend::Models {
class ColosseumFormationSlot;
}

// A place of a deck for card battles, with who stands there.
class UIColosseumTeamFormationCell : public NorwendBehaviour {
public:
    struct Options {
        std::uint64_t regulationId = 0;    // marks who breaks it or profits from it
        std::uint32_t additionalCost = 0;  // of somebody who stands there twice
        bool isIgnoreEmpty = false, shouldUseDeckCost = false;
    };
    Bound<SceneObject> character{"character"}, baseObject{"baseObject", Absent};  // one of them is seen
    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    Bound<Label> characterName{"characterName"}, colosseumCostLabel{"colosseumCostLabel", Absent},
        deckCostLabel{"deckCostLabel", Absent};
    Bound<SceneObject> deckCostContainer{"deckCostContainer", Absent};  // with the word beside it
    Bound<SceneObject> costUpContainer{"costUpContainer", Absent}, mercenaryFrame{"mercenaryFrame", Absent},
        legendFrame{"legendFrame", Absent};
    Bound<SceneObject> buggEffectObject{"buggEffectObject", Absent},
        abstentionEffectObject{"abstentionEffectObject", Absent};
    Bound<TeamPlaceMark> mark{"mark", Absent};
    Callback<int> OnClickCellEvent;  // the place

    void SetUp(int index, const Norwend::Models::ColosseumFormationSlot& slot, const Options& options);

private:
    void ShowCharacter(const Norwend::Models::ColosseumFormationSlot& slot, const Options& options);
    void OnClickCell() { OnClickCellEvent(index_); }
    Handler onClickCell_{"OnClickCell", this, &UIColosseumTeamFormationCell::OnClickCell, Absent};
    int index_ = 0;
};
