/*
 * Declares the window that lists the presets, the cell for one of them and the window that renames
 * it. Cell and rename window know a preset only by its index and go to CookingModel for the rest,
 * so neither holds a copy that could grow old. What one of them saves is seen by the other at its
 * next load.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/cooking/CookingModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class UIItemDataIcon;

// Six who often eat together.
class UICookingPresetCell : public NorwendBehaviour {
public:
    void Setup(int index);

private:
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;

    void Refresh();
    void OnClickIcon(std::size_t place);
    void OnSelectCharacter(std::size_t place, const Character& character);
    void OnClickRename();
    void OnClickSet();

    Bound<Label> presetIndexLabel{"presetIndexLabel"}, presetNameLabel{"presetNameLabel"};
    // places, icons and the serials of a preset go by the same number: place 2 is button 2, icon 2
    // and serial 2. Their sizes and order have to agree.
    BoundList<Button> places{"places", Norwend::Models::CookingModel::MaxCharacterCount};
    BoundList<UIItemDataIcon> icons{"icons", Norwend::Models::CookingModel::MaxCharacterCount};  // on these
    Bound<Button> selectButton{"selectButton"};
    Handler onRename_{"OnClickRename", this, &UICookingPresetCell::OnClickRename, Absent},
        onSet_{"OnClickSet", this, &UICookingPresetCell::OnClickSet, Absent};
    // Counts from 0 and is the key for loading and saving, so it must be set by Setup before a
    // click is handled.
    int index_ = 0;
};

// The player's presets for the kitchen. They belong to the device.
class UICookingPresetSelectWindow : public WindowBase {
public:
    void Setup();

private:
    void OnClickClose() { Close(); }

    Bound<SceneObject> table{"table"};
    Template<UICookingPresetCell> presetCellTemplate{"presetCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UICookingPresetSelectWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CookingConfirmWindow}};
    CellList<UICookingPresetCell> cells_;
};

// Changes the title of one preset. Nothing is stored until the name has passed the checks in
// OnClickApprove, and cancelling only closes the window.
class UICookingPresetRenameWindow : public WindowBase {
public:
    // The callback is called after a new title is saved, and not on cancel.
    void Setup(int index, const Callback<>& onChangePresetName);

private:
    void OnUpdateField();
    void OnClickApprove();
    void OnClickCancel() { Close(); }

    Bound<InputField> input{"input"};
    Handler onUpdate_{"OnUpdateField", this, &UICookingPresetRenameWindow::OnUpdateField, Absent},
        onApprove_{"OnClickApprove", this, &UICookingPresetRenameWindow::OnClickApprove};
    BackHandler onCancel_{"OnClickCancel", this, &UICookingPresetRenameWindow::OnClickCancel};
    int index_ = 0;
    Callback<> onChangePresetName_;
};
