/*
 * Declares the detail view for equipment, which tells whether it fits an item, fills itself from
 * it, and handles its dismantling and smithing buttons.
 */
#pragma once
#include "UIItemDetailPanel.h"

class UIEquipmentSkillList;
class UISmithingMaterials;

// A piece of equipment: what it adds, the skills it lends, and what it is made of.
class UIEquipmentDetailPanel : public UIItemDetailPanel {
public:
    // Ask this before Initialize, which casts to equipment by reference and throws for another
    // kind.
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;

private:
    void OnClickDismantleButton();
    void OpenEquipmentSmithingWindow();

    Bound<Label> hpValue{"hpValue"}, physicsAtkValue{"physicsAtkValue"}, physicsDefValue{"physicsDefValue"},
        magicAtkValue{"magicAtkValue"}, magicDefValue{"magicDefValue"};
    Bound<UIEquipmentSkillList> skills{"skills"};
    Bound<UISmithingMaterials> smithing{"smithing"};
    Bound<Button> createEquipmentButton{"createEquipmentButton"}, sellItemButton{"sellItemButton"},
        mergeItemButton{"mergeItemButton"}, dismantleButton{"dismantleButton"};
    Bound<SceneObject> notSynthesizableObj{"notSynthesizableObj", Absent};

    using Me = UIEquipmentDetailPanel;
    // Its button is shown for pieces with a dismantling code, inside an inventory window that
    // allows dismantling.
    Handler onDismantle_{"OnClickDismantleButton", this, &Me::OnClickDismantleButton, Absent};
    Handler onSmithing_{"OpenEquipmentSmithingWindow", this, &Me::OpenEquipmentSmithingWindow, Absent};
};
