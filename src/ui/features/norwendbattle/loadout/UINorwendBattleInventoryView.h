#pragma once
#include <functional>
#include <optional>
#include <set>

#include "UINorwendBattleEquipLoadCharacter.h"
#include "engine/Callback.h"
#include "engine/OrNull.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/TableRows.h"

class Button;
class Label;
class Sprite;
class UIInventorySortButton;
class UIItemDataIcon;
class UINorwendBattlePartCompatibilityDisplay;
class UINorwendBattlePartEdit;
class UINorwendBattlePartParameterView;

// One of the parts that fit.
class UINorwendBattleEqiupLoadInventoryCell : public NorwendBehaviour {
public:
    using Part = Norwend::Models::NorwendBattleModel::PartInfo;

    void Setup(const Part& part, const Callback<const Part&>& onClick);
    void SetAsSelected(bool selected);
    void SetAsEquiping(bool equiping);
    std::uint32_t PartSerial() const { return exntendInventoryPartInfo ? exntendInventoryPartInfo->Serial : 0; }
    // How a weapon shoots; nothing for other parts.
    static void ShowBulletType(OrNull<Sprite> sprite, const Norwend::Models::NorwendBattlePartExtendData& part);

private:
    void OnClickCell() { onClick_(exntendInventoryPartInfo); }

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<SceneObject> selectedRootObj{"selectedRootObj"}, equipingRootObj{"equipingRootObj"};
    Bound<Sprite> typeIcon{"typeIcon", Absent};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleEqiupLoadInventoryCell::OnClickCell, Absent};
    Part exntendInventoryPartInfo;
    Callback<const Part&> onClick_;
};

// The owned parts that fit into one place of the Norwend. A touched one is tried on at once; the player keeps it, or
// everything stays as it was.
class UINorwendBattleInventoryView : public NorwendBehaviour {
public:
    using Part = Norwend::Models::NorwendBattleModel::PartInfo;
    using Character = UINorwendBattleEquipLoadCharacter;
    using Preset = Character::Preset;
    using PartInfo = Character::PartInfo;
    using Slot = Character::Slot;

    Callback<const PartInfo&> onConfirm;  // with its place on the Norwend
    Callback<> onRemove, onCancel;

    void Open(Character& norwend, const Preset& preset, Slot slot);
    void Close();
    void OnClickSelectInventoryCancel();
    Button* ConfirmButton() const { return confirmButton.Get(); }
    std::vector<Part> GetSortedPartsArray() const;
    std::uint32_t SerialBefore() const { return partBefore ? partBefore->Serial : 0; }  // what hangs at the place
    // The first that is seen whose part no other place has, and that fits; null: none.
    SceneObject* FreeCell(const std::function<bool(std::uint32_t serial)>& fits) const;

    // A part for a place, where its row recommends it until the player moves it.
    static PartInfo MakeSetInfo(const Part& part, Slot slot);

private:
    void ShowList(bool fromStart);
    void OnClickInventoryCell(const Part& part);
    void ShowSelected();
    void OpenPartEdit();
    void RequestViewCharaReposition(Vector3 position);
    void RequestViewCharaRotation(Vector3 rotation);
    bool CanConfirm() const;

    void OnClickInventoryConfirm();
    void OnClickInventoryRemove();
    void OnClickOpenParamDetail();
    void OnSortButtonChange();
    void OnClickSortOrderChange();
    void StoreSorting() const;

    Bound<CarouselTableView> inventoryTableView{"inventoryTableView"};
    Template<UINorwendBattleEqiupLoadInventoryCell> partsInventoryCellTemplate{"partsInventoryCellTemplate"};
    Bound<SceneObject> emptyLabel{"emptyLabel", Absent};
    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<Label> selectingPartLvLabel{"selectingPartLvLabel"}, selectingPartNameLabel{"selectingPartNameLabel"},
        selectingPartDescriptionLabel{"selectingPartDescriptionLabel"};
    Bound<UINorwendBattlePartCompatibilityDisplay> partCompatibilityDisplay{"partCompatibilityDisplay"};
    Bound<UINorwendBattlePartParameterView> parameterView{"parameterView"};
    Bound<UINorwendBattlePartEdit> partEdit{"partEdit"};
    Bound<Button> confirmButton{"confirmButton"}, removeButton{"removeButton", Absent};
    using Me = UINorwendBattleInventoryView;
    Handler onConfirm_{"OnClickInventoryConfirm", this, &Me::OnClickInventoryConfirm, Absent},
        onRemove_{"OnClickInventoryRemove", this, &Me::OnClickInventoryRemove, Absent},
        onCancel_{"OnClickSelectInventoryCancel", this, &Me::OnClickSelectInventoryCancel},
        onDetail_{"OnClickOpenParamDetail", this, &Me::OnClickOpenParamDetail},
        onSort_{"OnSortButtonChange", this, &Me::OnSortButtonChange, Absent},
        onSortOrder_{"OnClickSortOrderChange", this, &Me::OnClickSortOrderChange, Absent};

    TableRows<Part, UINorwendBattleEqiupLoadInventoryCell> rows_;
    Ref<Character> viewNorwendCharacter;
    Slot currentSlotId = Slot::Main_Weapon;
    std::vector<Part> partsList;                 // by their codes
    std::set<std::uint32_t> equipingSerialList;  // in any place
    Part equipingExtendInventoryPartInfo;        // in this place; null for none
    Part selectingExtendInventoryPartInfo;       // that was touched last; null for none
    std::optional<PartInfo> viewPart;            // that the Norwend shows in this place
    std::optional<PartInfo> partBefore;
};
