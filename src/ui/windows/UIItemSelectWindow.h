#pragma once
#include "WindowBase.h"
#include "engine/Event.h"
#include "masterdata/Views.h"

class Label;
class ScrollView;
class Table;
class UIItemDataIcon;

class UIItemSelectCell : public NorwendBehaviour {
public:
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> possessionCountLabel{"possessionCountLabel"};
    Event<const NorwendData::INorwendItemData&> OnSelectNotify;

    void Setup(const NorwendData::INorwendItemData& itemData, int possessionCount);

private:
    void OnClickSelect() { OnSelectNotify.Raise(NorwendData::INorwendItemData(itemData_)); }
    Handler onClickSelect_{"OnClickSelect", this, &UIItemSelectCell::OnClickSelect};
    NorwendData::INorwendItemData itemData_;
};

// Lets the player choose one of the things that he owns.
class UIItemSelectWindow : public WindowBase {
public:
    Template<UIItemSelectCell> cellTemplate{"cellTemplate"};
    Bound<Table> cellTable{"cellTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> existItemRoot{"existItemRoot", Absent}, unExistItemRoot{"unExistItemRoot", Absent};
    Bound<Label> descriptionLabel{"descriptionLabel"};
    Event<const NorwendData::INorwendItemData&> OnSelectItemNotify;  // once for each opening

    // What the player has none of is left out. Without a message the window has its own.
    void Setup(const std::vector<NorwendData::INorwendItemData>& dataList, const std::string& descriptionMessage = {});
    void Close() override;

private:
    void OnSelectCell(const NorwendData::INorwendItemData& data);
    void DeleteRows();
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIItemSelectWindow::OnClickClose};
};
