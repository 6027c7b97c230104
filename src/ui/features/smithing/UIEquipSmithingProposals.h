#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/smithing/EquipSmithingInfos.h"

class PopupList;
class UICountChooser;

// Orders that the smithy has put together by itself: how many of them the player takes, and a look at each.
class UIEquipSmithingProposals : public NorwendBehaviour {
public:
    using Proposal = Norwend::Models::SmithingProductQueueInfo;
    Callback<> OnChange;

    void Begin();  // for a new order
    void Setup();  // with those that there are now; the one that is looked at stays
    int Count() const;
    std::vector<Proposal> Taken() const;
    std::uint32_t SelectedMaterialPoint() const;  // with the bonus; 0 without any
    std::string PointText() const;                // of all that are taken

private:
    void OnChangedCraftResultPopup() { OnChange(); }
    Bound<UICountChooser> duplicateCount{"duplicateCount"};
    Bound<PopupList> craftResultPopup{"craftResultPopup"};
    Handler onChangedPopup_{"OnChangedCraftResultPopup", this, &UIEquipSmithingProposals::OnChangedCraftResultPopup,
                            Absent};
};
