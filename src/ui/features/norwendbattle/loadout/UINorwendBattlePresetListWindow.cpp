/*
 * Lists the player's presets, lets one be picked and asks the model to switch to it. Setup builds
 * a cell for each preset and selects the current one; a click on a cell reaches OnClickCell, which
 * moves the selection. Confirming goes to RequestChange, directly or by way of a dialog, and the
 * window closes only when the model reports the change. onClosed_ then gets true, or false after a
 * cancel.
 */
#include "UINorwendBattlePresetListWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;
using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;

COMPONENT(UINorwendBattlePresetListCell);
COMPONENT(UINorwendBattlePresetListWindow);

// ---- One of them

static void ShowIcon(UIItemDataIcon& icon, Ptr<const NorwendData::IconData> data) {
    // Clearing on null matters when a cell is set up again: an empty slot must not keep the icon
    // of the preset shown before.
    if (data)
        icon.SetupOnlyIcon(*data);
    else
        icon.Clear();
}

void UINorwendBattlePresetListCell::Setup(const Preset& presetInfo, bool isEquipped,
                                          const Callback<UINorwendBattlePresetListCell&>& onClick) {
    PresetInfo = presetInfo;
    onClick_ = onClick;
    UIUtility::SetActive(equippededRootObj, isEquipped);
    // Slots count from 0 but are shown from 1, so slot 0 gets the number 1.
    nameLabel->text =
        FormatText(TextOf("DIC_KVB_PRESET_NUMBER_FORMAT"), PresetInfo->PresetSlot + 1) + " " + PresetInfo->PresetName;

    const auto& role = OrEmpty(PresetInfo->RoleData);
    const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(role.actionSkillCode);
    UIUtility::SetSprite(norwendRoleIcon, role.roleIconName.Str(), true);
    UIUtility::SetSprite(actionSkillIcon, OrEmpty(skill).iconName.Str(), true);
    ShowIcon(*norwendBaseIcon, role.inventoryIconData);
    // The code may lead to no row; the icon is then cleared instead of the row being read.
    const auto body = NorwendTableHelper::GetNorwendTableData(PresetInfo->NorwendBodyCode);
    ShowIcon(*norwendHouseIcon, body ? NorwendData::INorwendItemData(*body).Icon : nullptr);
    ShowIcon(*coverIcon, OrEmpty(NorwendCoverTableHelper::GetNorwendCoverData(PresetInfo->NorwendCoverCode)).icon);

    // A slot without a part yields null here, and ShowIcon turns that into an empty icon.
    const auto showPart = [this](UIItemDataIcon& icon, Slot slot) {
        const auto& part = PresetInfo->FindEquipLoadDataBySlot(slot).ExtendData;
        ShowIcon(icon, part ? OrEmpty(part->NorwendPartData).icon : nullptr);
    };
    showPart(*weaponIconMain, Slot::Main_Weapon);
    showPart(*weaponIconTop, Slot::Top_Weapon);
    showPart(*weaponIconSub, Slot::Sub_Weapon);
    // Counts upwards from Accessory_0, so the accessory slots must have consecutive values in the
    // enum. Icon 2 shows the slot two after Accessory_0.
    for (std::size_t i = 0; i < acessoryIcons.size(); ++i)
        showPart(acessoryIcons[i], static_cast<Slot>(static_cast<std::size_t>(Slot::Accessory_0) + i));
}
void UINorwendBattlePresetListCell::SetSelected(bool selected) {
    UIUtility::SetActive(selectedRootObj, selected);
}

// ---- All of them

void UINorwendBattlePresetListWindow::Setup(const Callback<bool>& onClosed, bool askBeforeConfirmation) {
    onClosed_ = onClosed;
    askBeforeConfirmation_ = askBeforeConfirmation;
    // Has to be forgotten before the list is rebuilt, or the first OnClickCell would deselect a
    // cell of the previous list.
    selectedCell = nullptr;
    const auto& model = NorwendBattleModel::Get();
    const auto current = model.CurrentNorwendPreset();
    cells.Show(table, cell, model.NorwendPresets, [&](Cell& one, const auto& preset) {
        one.Setup(preset, preset == current, {this, &UINorwendBattlePresetListWindow::OnClickCell});
        // The mark is taken off before the current preset is selected; the other way round it
        // would vanish at once. If no preset equals the current one, nothing is selected and
        // confirming does nothing.
        one.SetSelected(false);
        if (preset == current)
            OnClickCell(one);
    });
}

void UINorwendBattlePresetListWindow::OnClickCell(Cell& one) {
    // The old cell is unmarked before the new one is marked, so clicking the selected cell again
    // leaves it marked.
    if (selectedCell)
        selectedCell->SetSelected(false);
    selectedCell = one;
    one.SetSelected(true);
}

void UINorwendBattlePresetListWindow::OnClickConfim() {
    if (!selectedCell)
        return;
    // The dialog receives RequestChange as its callback, so nothing is sent from here while the
    // question is open.
    if (askBeforeConfirmation_)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_EQUIP_CONFIRM_NOT_SAVED"),
                                           {this, &UINorwendBattlePresetListWindow::RequestChange});
    else
        RequestChange();
}
void UINorwendBattlePresetListWindow::RequestChange() {
    auto& model = NorwendBattleModel::Get();
    // The handler is set before the request goes out, so that the answer finds it in place. The
    // window stays open until then.
    model.onRecvUsePresetSlotChanged = {this, &UINorwendBattlePresetListWindow::OnRecvUsePresetSlotChanged};
    model.RequestChangePresetSlot(selectedCell->PresetInfo->PresetSlot);
}
void UINorwendBattlePresetListWindow::OnRecvUsePresetSlotChanged() {
    // The window closes before the listener is told, so the listener can open another one without
    // this one in the way.
    Close();
    onClosed_(true);
}
void UINorwendBattlePresetListWindow::OnClickCancel() {
    Close();
    onClosed_(false);
}
void UINorwendBattlePresetListWindow::OnHidden() {
    // The model is shared and outlives the showing of this window; a late answer must not close it
    // and report a change after it was hidden.
    NorwendBattleModel::Get().onRecvUsePresetSlotChanged = {};
}
