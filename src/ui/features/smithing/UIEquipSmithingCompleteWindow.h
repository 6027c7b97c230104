#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// A piece that has come from the smithy. A touch tells more of it.
class UIEquipSmithingCompleteItemCell : public NorwendBehaviour {
public:
    using Item = Ptr<const NorwendData::ItemData>;
    Callback<Item> onClick;
    void Setup(Item itemData);

private:
    void OnClick() override { onClick(itemData_); }
    Bound<UIItemDataIcon> icon{"icon"};
    Item itemData_;
};

// What the smithy has made.
class UIEquipSmithingCompleteWindow : public WindowBase {
public:
    void Setup(const std::vector<std::uint64_t>& itemCodes);

private:
    void ClearAll();
    void OpenDetail(UIEquipSmithingCompleteItemCell::Item itemData);
    void OnHidden() override;
    void OnClickDetailConFirm();
    void OnClickConfirmationButton() { Close(); }

    Bound<SceneObject> cellTable{"cellTable"};
    Template<UIEquipSmithingCompleteItemCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> detailRoot{"detailRoot"};
    Bound<Label> detailNameLabel{"detailNameLabel"}, defaultAwakeLevelLabel{"defaultAwakeLevelLabel"};
    Bound<UIItemDataIcon> detailIcon{"detailIcon"};
    BoundList<Label> statusLabels{"statusLabels", 8};
    using Me = UIEquipSmithingCompleteWindow;
    Handler onDetail_{"OnClickDetailConFirm", this, &Me::OnClickDetailConFirm, Absent};
    BackHandler onConfirm_{"OnClickConfirmationButton", this, &Me::OnClickConfirmationButton};
    WhileShown screen_{this, {ScreenState::EffectBlur}};
    std::vector<Ref<UIEquipSmithingCompleteItemCell>> cellList;
};
