/*
 * Declares a cell whose category and slot are settings, while its content comes from the preset
 * given to Setup.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/norwendbattle/NorwendBattlePresetInfo.h"

class Label;
class Sprite;
class UIItemDataIcon;

// A place of the Norwend, and what the player has put there.
class UINorwendBattleEquipLoadSlotCellSetting : public NorwendBehaviour {
public:
    using Category = NorwendData::NorwendBattlePartsCategory;
    using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;
    using Preset = Norwend::Models::NorwendBattlePresetInfo;

    // Setup reads slotId only when this is none of Base, Body and Cover.
    Setting<Category> partsCategory{"partsCategory"};
    Setting<Slot> slotId{"slotId"};  // of parts
    Category PartsCategory() const { return partsCategory; }
    Slot SlotID() const { return slotId; }

    void Setup(const Preset& preset);
    // Hands over the whole cell and not just its slot, since the receiver tells base, body and
    // cover apart by their category.
    Callback<const UINorwendBattleEquipLoadSlotCellSetting&> onClick;
    void OnClickCell() { onClick(*this); }

private:
    void Show(Ptr<const NorwendData::IconData> icon, const std::string& name);
    void SetupPartInfo(std::uint32_t serial);

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel", Absent};
    Bound<Sprite> typeIcon{"typeIcon", Absent};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleEquipLoadSlotCellSetting::OnClickCell, Absent};
};
