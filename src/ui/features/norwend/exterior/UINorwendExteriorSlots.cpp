/*
 * Runs the list of saved exteriors beside the editor. A click asks the server for the list; the
 * answer arrives through the model, switches the editor to SWITCH_BODY and fills the rows. A
 * preview changes just the model on the screen, and previewSlot ties together the message, the
 * pressed buttons and the way back to the player's own exterior. The exterior for duels is kept as
 * a user flag, and the check mark moves when that flag is reported, not when the request is sent.
 */
#include "UINorwendExteriorSlots.h"

#include "UINorwend.h"
#include "UINorwendExteriorEdit.h"
#include "UINorwendExteriorEditDescriptionDialog.h"
#include "UINorwendExteriorEditSlotSaveLoadDialog.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using VIEW_MODE = UINorwendExteriorEdit::VIEW_MODE;

COMPONENT(UINorwendExteriorSlots);

// Needs an editor above this object; the result is used without a check.
UINorwendExteriorEdit& UINorwendExteriorSlots::Editor() const {
    return *GetObject().FindAbove<UINorwendExteriorEdit>();
}

void UINorwendExteriorSlots::OnShown() {
    auto& model = NorwendExteriorSlotModel::Get();
    Follow(model.OnRecvNorwendExteriorSlot, &UINorwendExteriorSlots::OnUpdateNorwendExteriorSlotInfo);
    Follow(model.OnRecvChangeNorwendExteriorDescription, &UINorwendExteriorSlots::OnUpdateNorwendExteriorDescription);
    Follow(UserFlagModel::Get().OnUpdateFlags, &UINorwendExteriorSlots::OnUpdateDuelPartSet);
    if (const auto field = FieldManager::GetInstance())
        Follow(field->Norwends->NotifyResetUINorwendModel, &UINorwendExteriorSlots::OnResetUINorwendModel);
    CloseDialog();
}
void UINorwendExteriorSlots::OnHidden() {
    previewSlot = 0;
    // An answer that comes after hiding no longer counts as asked for, so it can't pull the editor
    // out of another view.
    isAsked_ = false;
}

// ---- The list

void UINorwendExteriorSlots::OnClickSaveExterior() {
    // Set before the request goes out, so that the answer finds it however soon it comes.
    isAsked_ = true;
    NorwendExteriorSlotModel::Get().SendRequestGetNorwendExterior();
}

// It comes again after each save. Whoever has turned to something else meanwhile isn't called back.
void UINorwendExteriorSlots::OnUpdateNorwendExteriorSlotInfo(const Slots& infos) {
    // Stored before the return below, because the dialogs for saving and loading read it later.
    slotInfos = infos;
    const auto mode = Editor().CurrentViewMode();
    const bool isFree = mode == VIEW_MODE::CORE || mode == VIEW_MODE::NONE;  // no part is in his hand
    // The exchange stands first so that it runs for each list: a request is used up even if the
    // player is busy by then. A list that was asked for opens the view from CORE or NONE; in
    // SWITCH_BODY any new list refreshes the rows.
    if (!(std::exchange(isAsked_, false) && isFree) && mode != VIEW_MODE::SWITCH_BODY)
        return;
    Editor().ChangeViewMode(VIEW_MODE::SWITCH_BODY);
    const Callback<std::int64_t> duel(this, &UINorwendExteriorSlots::SendDuelNorwendParts);
    currentSlotInfo->SetUpCurrent({this, [this](const Slot&) { ResetPreviewMode(); }}, duel);
    // New rows end a running preview, whose slot may have changed with this list.
    ResetPreviewMode();
    for (std::size_t i = 0; i < exteriorSlotInfos.size(); ++i) {
        // With two infos, rows 0 and 1 are filled and the remaining ones hidden. Infos beyond the
        // number of rows aren't shown.
        UIUtility::SetActive(exteriorSlotInfos[i], i < infos.size());
        if (i < infos.size())
            exteriorSlotInfos[i].SetUp(infos[i], {this, &UINorwendExteriorSlots::SetupChangeDescriptionDialog},
                                       {this, &UINorwendExteriorSlots::OnExteriorPreview}, duel);
    }
    // Comes after the rows are filled, because the mark finds its row by the slot number.
    OnUpdateDuelPartSet(*NorwendExteriorSlotModel::DuelPartsSetCategory());
}

void UINorwendExteriorSlots::OnClickSaveCancel() {
    ResetPreviewMode();
    Editor().ChangeViewMode(VIEW_MODE::CORE);
}

// ---- A look at one of them, of which the server hears nothing

static std::string PreviewText(const NorwendExteriorSlotInfo& slot) {
    return FormatText(TextOf("DIC_NORWEND_PREVIEW_MESSAGE"), slot.Description);
}

// Draws the body, cover and parts of the slot at the level that the player's Norwend has now, or
// at 0 while there is no player. The number is set before ShowPressed, which reads it.
void UINorwendExteriorSlots::OnExteriorPreview(const Slot& slotInfo) {
    const auto self = TheField::Self();
    previewSlot = slotInfo->SlotNo;
    Editor().SetMessage(PreviewText(*slotInfo));
    Editor().uiNorwend->ResetUIModel(slotInfo->EquipBodyCode, self ? self->NorwendLevel : 0, slotInfo->EquipCoverCode,
                                     slotInfo->EquipNorwendParts);
    ShowPressed();
}

void UINorwendExteriorSlots::ResetPreviewMode() {
    // Read first, since ResetDefaultUI clears the number. The player's own model is drawn again
    // just when a preview had replaced it.
    const bool wasPreview = IsPreviewMode();
    ResetDefaultUI();
    if (wasPreview)
        Editor().uiNorwend->ShowOwn();
}
// Resets the message and the buttons but not the model, which is enough when the model has already
// been reset elsewhere.
void UINorwendExteriorSlots::ResetDefaultUI() {
    previewSlot = 0;
    Editor().SetMessage("");
    ShowPressed();
}

// The server has changed the player's own, which is seen from now on.
void UINorwendExteriorSlots::OnResetUINorwendModel() {
    if (IsPreviewMode())
        ResetDefaultUI();
}

// Presses the button of what is seen now. With previewSlot 2 that is the row of slot 2; with 0 it
// is the row of now.
void UINorwendExteriorSlots::ShowPressed() {
    currentSlotInfo->PressedButtonSprite(!IsPreviewMode());
    for (auto& one : exteriorSlotInfos)
        one.PressedButtonSprite(IsPreviewMode() && one.SlotInfo && one.SlotInfo->SlotNo == previewSlot);
}

// ---- Dialogs

void UINorwendExteriorSlots::OnClickLoadNorwendSlotInfo() {
    saveLoadDialog->SetUpLoad(slotInfos, {this, &UINorwendExteriorSlots::ResetPreviewMode});
}
void UINorwendExteriorSlots::OnClickSaveNorwendSlotInfo() {
    saveLoadDialog->SetUpSave(slotInfos);
}
void UINorwendExteriorSlots::SetupChangeDescriptionDialog(const Slot& slotInfo) {
    descriptionDialog->SetUp(slotInfo->Description, slotInfo->SlotNo);
}

void UINorwendExteriorSlots::CloseDialog() {
    UIUtility::SetActive(descriptionDialog, false);
    UIUtility::SetActive(saveLoadDialog, false);
}

void UINorwendExteriorSlots::OnUpdateNorwendExteriorDescription(const Slot& info) {
    for (auto& one : exteriorSlotInfos)
        if (one.SlotInfo && one.SlotInfo->SlotNo == info->SlotNo) {
            one.UpdateDescription(info->Description);
            // The message of the preview quotes the description, so it has to change along with
            // the row.
            if (previewSlot == info->SlotNo)
                Editor().SetMessage(PreviewText(*info));
        }
}

// ---- The one for duels

void UINorwendExteriorSlots::SendDuelNorwendParts(std::int64_t slotNo) {
    NorwendExteriorSlotModel::Get().SendDuelNorwendParts(slotNo);
}

void UINorwendExteriorSlots::OnUpdateDuelPartSet(UserFlagCategory& userFlagCategory) {
    // The event reports other categories of flags too; they are told apart by address.
    if (&userFlagCategory != NorwendExteriorSlotModel::DuelPartsSetCategory().Get())
        return;
    const std::int64_t value = userFlagCategory.GetValue(NorwendExteriorSlotModel::DuelPartsSetIndex());
    // 0 stands for the exterior of now. A number that no row has leaves chosen null, and the mark
    // stays where it was.
    const UINorwendExteriorSlotInfo* chosen = value == 0 ? currentSlotInfo.Get() : nullptr;
    for (const auto& one : exteriorSlotInfos)
        if (value != 0 && one.SlotInfo && one.SlotInfo->SlotNo == value)
            chosen = &one;
    if (auto* place = chosen ? chosen->GetBackGroundSprite() : nullptr) {
        selectedDuelCheckSprite->GetObject().SetParent(place->GetObject());
        // Set after the new parent, because the position is relative to it; zero puts the mark at
        // the origin of that sprite.
        selectedDuelCheckSprite->GetObject().SetLocalPosition({});
    }
}
