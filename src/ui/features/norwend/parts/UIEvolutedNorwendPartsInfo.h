/*
 * Declares a window that compares two stages of an item, with the values of both in a list whose
 * rows are made from a template.
 */
#pragma once
#include "NorwendValues.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// A part or facility before and after its evolution.
class UIEvolutedNorwendPartsInfo : public WindowBase {
public:
    void Set(std::uint64_t itemCode);  // a part's code before it, a facility's after it
    // The code last given to Set, kept even if no row is found for it.
    std::uint64_t ItemCode = 0;

private:
    // Defined in the .cpp file and instantiated there, where Set calls it with both kinds of row.
    template <class Row>
    void Show(const Row& before, const Row& after);
    void OnBackButtonEvent() { Close(); }

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> partsName{"partsName"}, descriptionLabel{"descriptionLabel"}, beforeLvLabel{"beforeLvLabel"},
        afterLvLabel{"afterLvLabel"}, beforeLvMaxLabel{"beforeLvMaxLabel"}, afterLvMaxLabel{"afterLvMaxLabel"};
    Bound<SceneObject> paramGrid{"paramGrid"};
    Template<UINorwendPartsEvolutionConfirmationListItem> subInfoListExteriorItem{"subInfoListExteriorItem"};
    BackHandler onBack_{"OnBackButtonEvent", this, &UIEvolutedNorwendPartsInfo::OnBackButtonEvent};
    CellList<UINorwendPartsEvolutionConfirmationListItem> values_;
};
