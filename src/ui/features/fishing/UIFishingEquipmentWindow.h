/*
 * Pairs a cell for one rod or bait with a window that uses such cells in two roles: two fixed ones
 * for what is equipped and a list of the choices. Both roles go through the same Setup and report
 * a tap through the callback passed to it. The window's equipmentType decides which kind the list
 * offers, and the two Choose handlers switch it.
 */
#pragma once
#include "masterdata/Views.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;
class UIItemDataIcon;

// A rod or bait; a tap equips it.
class UIFishingEquipmentCell : public NorwendBehaviour {
public:
    enum class EquipmentType { Rod, Bait };
    void Setup(const NorwendData::INorwendItemData& item, EquipmentType type, const Callback<>& onChange);

private:
    void OnClickEquipment();
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Sprite> spriteItemType{"spriteItemType"};
    Bound<Label> labelName{"labelName"}, labelInfo{"labelInfo"};
    Setting<std::string> strSpriteItemTypeRod{"strSpriteItemTypeRod"}, strSpriteItemTypeBait{"strSpriteItemTypeBait"};
    Handler onClickEquipment_{"OnClickEquipment", this, &UIFishingEquipmentCell::OnClickEquipment};

    // Kept from Setup for the tap, which passes only this code to FieldFishing.
    std::uint64_t code_ = 0;
    EquipmentType equipmentType = EquipmentType::Rod;
    Callback<> changeEquipmentAction;
};

// What the player fishes with, and what else he has to choose from.
class UIFishingEquipmentWindow : public WindowBase {
public:
    using EquipmentType = UIFishingEquipmentCell::EquipmentType;
    void SetUp(EquipmentType type, const Callback<>& onChange);

private:
    void RefreshEquipmentList();
    void RefreshEquipmentPlanList();
    void OnChangeEquipment();
    template <EquipmentType type>
    void Choose() {
        // std::exchange stores the new kind and returns the old one. Choosing bait while rods are
        // listed returns Rod, which differs from Bait, so the list is rebuilt; choosing bait again
        // returns Bait and does nothing.
        if (std::exchange(equipmentType, type) != type)
            RefreshEquipmentPlanList();
    }
    void OnClickCancel();

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> table{"table"};
    Bound<SceneObject> objNotItemLeft{"objNotItemLeft"}, objItemBait{"objItemBait"}, objNotItemBait{"objNotItemBait"},
        objLightEquipmentRod{"objLightEquipmentRod"}, objLightEquipmentBait{"objLightEquipmentBait"};
    Bound<Label> labelEquipmentTitle{"labelEquipmentTitle"};
    Template<UIFishingEquipmentCell> cellBase{"cellBase"};
    Bound<UIFishingEquipmentCell> equipmentCellRod{"equipmentCellRod"}, equipmentCellBait{"equipmentCellBait"};
    using Me = UIFishingEquipmentWindow;
    Handler onClickEquipmentRod_{"OnClickEquipmentRod", this, &Me::Choose<EquipmentType::Rod>};
    Handler onClickEquipmentBait_{"OnClickEquipmentBait", this, &Me::Choose<EquipmentType::Bait>};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};

    CellList<UIFishingEquipmentCell> cells;
    EquipmentType equipmentType = EquipmentType::Rod;
    Callback<> changeEquipmentAction;
};
