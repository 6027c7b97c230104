#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"
#include "ui/features/skill/UISkillInfoCell.h"
#include "ui/windows/ScreenHold.h"

class Table;
class Toggle;
class UIIcon;

namespace Norwend::Models {
class EquipSmithingCharacterPositionInfo;
}

// A material that a smith needs: what kind, and how many.
class UISmithingMaterialIcon : public NorwendBehaviour {
public:
    Bound<UIIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
};

// A piece of equipment: what it adds, its skills, and what it is made of. The smithy may be opened from here.
class UIEquipmentLibraryDetailWindow : public ItemDetailWindow {
public:
    using Item = Ptr<const NorwendData::ItemData>;
    // Opened over the smithy for another piece, it shows the former one again after its end.
    void SetUp(Item item, bool isFromWindowClose);
    void TemporirityDisplay(bool show) override;

private:
    using Position = Norwend::Models::EquipSmithingCharacterPositionInfo;
    void OnShown() override;
    void OnHidden() override;
    void SetUpSmithingMaterials();
    void UpdateCreateEquipmentButtonState();
    void SetUpSkills();
    void OnSelectDescription() { ShowTab(0); }
    void OnSelectStatus() { ShowTab(1); }
    void OnSelectSkill() { ShowTab(2); }
    void ShowTab(std::size_t tab);
    void OpenEquipmentSmithingWindow();

    BoundList<::Toggle> toggles{"toggles", 3};
    Bound<SceneObject> description{"description"}, statuses{"statuses"}, skills{"skills"};  // one of them is seen
    Bound<Label> hpValue{"hpValue"}, physicsAtkValue{"physicsAtkValue"}, physicsDefValue{"physicsDefValue"},
        magicAtkValue{"magicAtkValue"}, magicDefValue{"magicDefValue"};
    Bound<Label> noSkill{"noSkill"};
    Bound<Table> skillGrid{"skillGrid"};
    Template<UISkillInfoCell> skillInfoCellPrefab{"skillInfoCellPrefab"};
    Bound<SceneObject> smithingMaterials{"smithingMaterials"}, cantProduceObj{"cantProduceObj"};
    BoundList<UISmithingMaterialIcon> smithingMaterialTypeCells{"smithingMaterialTypeCells", 6};
    Bound<Button> createEquipmentButton{"createEquipmentButton"};

    Handler onDescription_{"OnSelectDescription", this, &UIEquipmentLibraryDetailWindow::OnSelectDescription, Absent};
    Handler onStatus_{"OnSelectStatus", this, &UIEquipmentLibraryDetailWindow::OnSelectStatus, Absent};
    Handler onSkill_{"OnSelectSkill", this, &UIEquipmentLibraryDetailWindow::OnSelectSkill, Absent};
    Handler onSmithing_{"OpenEquipmentSmithingWindow", this,
                        &UIEquipmentLibraryDetailWindow::OpenEquipmentSmithingWindow, Absent};
    ScreenHold screen_;

    Item itemData_, cacheData_;
    bool isOpenEquipSmithingWindow_ = false;
    std::shared_ptr<const Position> equipmentSmithingInfo_;
    std::vector<Ref<SceneObject>> skillCells_;
};
