/*
 * Declares the preset window and the cell it repeats for each preset. A cell holds its preset and
 * hands itself to the callback when clicked, while the window alone decides which cell is marked.
 * The preset of the marked cell is what gets requested on confirmation.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class UIItemDataIcon;

// One of the player's Norwends for the battle.
class UINorwendBattlePresetListCell : public NorwendBehaviour {
public:
    using Preset = Norwend::Models::NorwendBattleModel::Preset;

    void Setup(const Preset& presetInfo, bool isEquipped, const Callback<UINorwendBattlePresetListCell&>& onClick);
    // Changes the mark only; the window has to update selectedCell itself.
    void SetSelected(bool selected);
    // Public because the window reads PresetSlot from it when it sends the request.
    Preset PresetInfo;

private:
    // Passing the cell itself spares the window a search by index. Setup must have stored the
    // callback before.
    void OnClickCell() { onClick_(*this); }

    Bound<Label> nameLabel{"nameLabel"};
    Bound<UIItemDataIcon> norwendBaseIcon{"norwendBaseIcon"}, norwendHouseIcon{"norwendHouseIcon"},
        weaponIconMain{"weaponIconMain"}, weaponIconTop{"weaponIconTop"}, weaponIconSub{"weaponIconSub"},
        coverIcon{"coverIcon"};
    // Filled in order from Accessory_0 onwards.
    BoundList<UIItemDataIcon> acessoryIcons{"acessoryIcons", 5};
    Bound<Sprite> norwendRoleIcon{"norwendRoleIcon", Absent}, actionSkillIcon{"actionSkillIcon", Absent};
    Bound<SceneObject> selectedRootObj{"selectedRootObj"}, equippededRootObj{"equippededRootObj"};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattlePresetListCell::OnClickCell, Absent};
    Callback<UINorwendBattlePresetListCell&> onClick_;
};

// The player chooses with which Norwend he goes into battles.
class UINorwendBattlePresetListWindow : public WindowBase {
public:
    // Hears whether another one is used from now on. Before that the player may be asked about changes of the last one.
    void Setup(const Callback<bool>& onClosed, bool askBeforeConfirmation);

private:
    using Cell = UINorwendBattlePresetListCell;

    void OnHidden() override;
    void OnClickCell(Cell& cell);
    void OnClickConfim();
    void OnClickCancel();
    void RequestChange();
    void OnRecvUsePresetSlotChanged();

    Bound<SceneObject> table{"table"};
    Template<Cell> cell{"cell"};
    Handler onClickConfirm_{"OnClickConfim", this, &UINorwendBattlePresetListWindow::OnClickConfim};
    BackHandler onClickCancel_{"OnClickCancel", this, &UINorwendBattlePresetListWindow::OnClickCancel};
    WhileShown screen_{this, {WindowIndex::NorwendBattleRoomWindow}};

    CellList<Cell> cells;
    // Empty until a cell is selected, and OnClickConfim does nothing in that state. At most one
    // cell is marked at a time.
    Ref<Cell> selectedCell;
    // Gets true once the model has confirmed the change, and false when the player cancels.
    Callback<bool> onClosed_;
    bool askBeforeConfirmation_ = false;
};
