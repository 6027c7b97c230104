/*
 * Offers the saved slots for either saving or loading and acts on the chosen one after the player
 * confirms. SetUpSave and SetUpLoad share one SetUp and differ in the title and in the method that
 * it ties to the entries. A save goes to the slot model, a load to the Norwends of the field, and
 * both then close the dialog.
 */
#include "UINorwendExteriorEditSlotSaveLoadDialog.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Dialog = UINorwendExteriorEditSlotSaveLoadDialog;

COMPONENT(UINorwendExteriorEditSlotSaveLoadDialog);

void Dialog::SetUpSave(const Slots& slots) {
    SetUp("DIC_NORWEND_EXTERIOR_SLOT_SAVE_MSG", slots, &Dialog::SendNorwendSlotSave);
}
void Dialog::SetUpLoad(const Slots& slots, const Callback<>& resetAction) {
    // Only a load calls this. A save leaves the stored callback alone.
    resetUI = resetAction;
    SetUp("DIC_NORWEND_EXTERIOR_SLOT_LOAD_MSG", slots, &Dialog::SendNorwendSlotLoad);
}

void Dialog::SetUp(const char* title, const Slots& slots, void (Dialog::*apply)(const Slot&)) {
    GetObject().SetActive(true);
    UIUtility::SetLabelText(saveLoadLabel, TextOf(title));
    // Goes over the widgets, not the slots: with three widgets and two slots the third is hidden,
    // and slots beyond the last widget are not shown.
    for (std::size_t i = 0; i < exteriorSlotInfos.size(); ++i) {
        UIUtility::SetActive(exteriorSlotInfos[i], i < slots.size());
        if (i < slots.size())
            exteriorSlotInfos[i].SetUp(slots[i], {this, apply});
    }
}

// An empty slot does nothing when chosen. The lambda copies info, because the reference may be
// gone by the time the player answers.
void Dialog::SendNorwendSlotSave(const Slot& info) {
    if (info)
        CommonDialogManager::Open_OkCancel(
            FormatText(TextOf("DIC_NORWEND_SAVE_CONFIRMATION_DIALOG_MSG"), info->Description),
            {this, [this, info] {
                 NorwendExteriorSlotModel::Get().SendRequestSaveNorwendExterior(*info);
                 OnClickClose();
             }});
}

void Dialog::SendNorwendSlotLoad(const Slot& info) {
    if (info)
        CommonDialogManager::Open_OkCancel(
            FormatText(TextOf("DIC_NORWEND_LOAD_CONFIRMATION_DIALOG_MSG"), info->Description),
            {this, [this, info] {
                 // The body goes by its serial and the cover by its code. If there is no field,
                 // just this request is left out.
                 if (const auto field = FieldManager::GetInstance())
                     field->Norwends->SendRequestNorwendExterior(info->EquipBodySerial, info->EquipCoverCode,
                                                                 info->EquipNorwendParts);
                 BattlePowerNotificationModel::Get().NotifyNorwendDelayed();
                 resetUI();
                 OnClickClose();
             }});
}

void Dialog::OnClickClose() {
    GetObject().SetActive(false);
}
