#pragma once
#include "NorwendValues.h"
#include "core/WindowIndex.h"
#include "ui/features/inventory/ItemDetailWindow.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"

// What a part, a facility or a cover of the Norwend is, and what it adds.
class UINorwendPartsInfo : public ItemDetailWindow {
public:
    virtual void Set(std::uint64_t itemCode, bool isEquip);

private:
    void OnClickHelp();
    void OnClickDescription();

    Bound<Label> itemLvLabel{"itemLvLabel", Absent};
    Bound<SceneObject> levelRow{"levelRow", Absent};  // of what has levels
    Bound<SceneObject> subListItemGrid{"subListItemGrid", Absent};
    Template<UINorwendPartsInfoListItem> subListItemTemplate{"subListItemTemplate", Absent};
    Bound<SceneObject> facilityButtons{"facilityButtons", Absent};  // to what explains a facility
    Bound<SceneObject> descriptionButton{"OnClickDescription", Absent};
    Handler onHelp_{"OnClickHelp", this, &UINorwendPartsInfo::OnClickHelp, Absent},
        onDescription_{"OnClickDescription", this, &UINorwendPartsInfo::OnClickDescription, Absent};

    WhileShown screen_{this, {WindowIndex::PackItemDetailWindow}};
    CellList<UINorwendPartsInfoListItem> subListItems;
    std::string webViewHelpPageUrl;
    std::uint64_t descriptionBundleId = 0;
};
