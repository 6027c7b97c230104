/*
 * Declares the result window and the cell it repeats for its items. The window keeps the cells but
 * not the items; what a later click needs is held by the cell itself.
 */
#pragma once
#include "masterdata/Views.h"
#include "models/OrderedMap.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIItemDataIcon;

class UIInstanceDungeonResultItemCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::INorwendItemData& item, std::uint32_t count);

private:
    void OnClickMe();
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> labelName{"labelName"}, labelNum{"labelNum"};
    Handler onClickMe_{"OnClickMe", this, &UIInstanceDungeonResultItemCell::OnClickMe};
    // Kept from Setup, because the click comes long after the window's sorted list is gone.
    NorwendData::INorwendItemData item_;
};

// Items with their counts, under a title: the rarest first.
class UIInstanceDungeonResultWindow : public WindowBase {
public:
    // The keys are item codes and the values are counts. It can be called again with another list.
    void Setup(const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists, const std::string& titleName);

private:
    void OnClickClose() { Close(); }
    Template<UIInstanceDungeonResultItemCell> cellTemplate{"cellTemplate"};
    Bound<Label> labelTitle{"labelTitle"};
    Bound<SceneObject> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView"};
    BackHandler onClickClose_{"OnClickClose", this, &UIInstanceDungeonResultWindow::OnClickClose};
    CellList<UIInstanceDungeonResultItemCell> createCellList;
};
