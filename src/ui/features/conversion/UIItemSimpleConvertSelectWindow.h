#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;
class UIItemDataIcon;

// Something that the player can turn into another thing.
class UIItemSimpleConvertSelectCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::ItemSimpleConvertData& data);

private:
    void OnClickConvertButton();
    Bound<Label> itemNameLabel{"itemNameLabel"}, itemCountLabel{"itemCountLabel"},
        itemDescriptionLabel{"itemDescriptionLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Handler onClickConvert_{"OnClickConvertButton", this, &UIItemSimpleConvertSelectCell::OnClickConvertButton, Absent};
    Ptr<const NorwendData::ItemSimpleConvertData> convertData_;
};

// All of them.
class UIItemSimpleConvertSelectWindow : public WindowBase {
public:
    void Setup();

private:
    void OnClickClose() { Close(); }
    Bound<Table> tableView{"tableView"};
    Template<UIItemSimpleConvertSelectCell> cellTemplate{"cellTemplate"};
    CellList<UIItemSimpleConvertSelectCell> cells_;
    Bound<SceneObject> notHaveConvertibleItemObj{"notHaveConvertibleItemObj"};
    BackHandler onClickClose_{"OnClickClose", this, &UIItemSimpleConvertSelectWindow::OnClickClose};
};
