#pragma once
#include "masterdata/Rows.h"
#include "ui/features/inventory/ItemDetailWindow.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Toggle;
class UIEquipmentSkillList;
class UISmithingMaterials;

// A piece of equipment: what it adds, its skills, and what it is made of. The smithy may be opened from here.
class UIEquipmentLibraryDetailWindow : public ItemDetailWindow {
public:
    using Item = Ptr<const NorwendData::ItemData>;
    // Opened over the smithy for another piece, it shows the former one again after its end.
    void SetUp(Item item, bool isFromWindowClose);
    void TemporirityDisplay(bool show) override;

private:
    void OnShown() override;
    void OnHidden() override;
    void UpdateCreateEquipmentButtonState();
    void OnSelectDescription() { ShowTab(0); }
    void OnSelectStatus() { ShowTab(1); }
    void OnSelectSkill() { ShowTab(2); }
    void ShowTab(std::size_t tab);
    void OpenEquipmentSmithingWindow();
    void OnClickEquipmentBoard();

    BoundList<::Toggle> toggles{"toggles", 3};
    Bound<SceneObject> description{"description"}, statuses{"statuses"};  // one of these three is seen
    Bound<UIEquipmentSkillList> skills{"skills"};
    Bound<Label> hpValue{"hpValue"}, physicsAtkValue{"physicsAtkValue"}, physicsDefValue{"physicsDefValue"},
        magicAtkValue{"magicAtkValue"}, magicDefValue{"magicDefValue"};
    Bound<UISmithingMaterials> smithing{"smithing"};
    Bound<Button> createEquipmentButton{"createEquipmentButton"}, equipmentBoardButton{"equipmentBoardButton"};

    Handler onDescription_{"OnSelectDescription", this, &UIEquipmentLibraryDetailWindow::OnSelectDescription, Absent};
    Handler onStatus_{"OnSelectStatus", this, &UIEquipmentLibraryDetailWindow::OnSelectStatus, Absent};
    Handler onSkill_{"OnSelectSkill", this, &UIEquipmentLibraryDetailWindow::OnSelectSkill, Absent};
    Handler onSmithing_{"OpenEquipmentSmithingWindow", this,
                        &UIEquipmentLibraryDetailWindow::OpenEquipmentSmithingWindow, Absent};
    Handler onBoard_{"OnClickEquipmentBoard", this, &UIEquipmentLibraryDetailWindow::OnClickEquipmentBoard, Absent};
    ScreenHold screen_;

    Item itemData_, cacheData_;
    bool isOpenEquipSmithingWindow_ = false;
};
