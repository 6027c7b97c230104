/*
 * Asks for the saved exteriors after a press on a slot and hands the parts from the answer to
 * onChosen. The press leaves its number in requestedSlotNo and the answer takes it out, so a
 * second answer only ends the waiting.
 */
#include "UINorwendBattleImportPresetDialog.h"

#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UINorwendBattleImportPresetDialog);

void UINorwendBattleImportPresetDialog::OnShown() {
    requestedSlotNo.reset();
    Follow(Model::Get().OnRecvNorwendExteriorSlot, &Me::OnRecvNorwendExteriorSlot);
}

void UINorwendBattleImportPresetDialog::Request(std::uint32_t slot) {
    requestedSlotNo = slot;
    if (Norwend::Zoz::NetworkManager::ExistSender())
        waiting_.BeginForAnswer();
    Model::Get().SendRequestGetNorwendExterior();
}

// What isn't there can't be chosen: the player is asked again.
void UINorwendBattleImportPresetDialog::OnRecvNorwendExteriorSlot(const Model::Slots& infos) {
    const auto slot = std::exchange(requestedSlotNo, std::nullopt);
    const auto self = Norwend::Models::TheField::Self();
    waiting_.End();
    if (!slot)
        return;
    const bool isOwn = *slot == 0;
    // Saved slots count from 1: with two entries, slot 3 gives 3 > 2, so the message comes and the
    // dialog stays open.
    if (isOwn ? !self : *slot > infos.size())
        return CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_NORWEND_EXTERIOR_SLOT_LOAD_MSG"));
    const Parts parts = isOwn ? self->NorwendInfo.equipparts : infos[*slot - 1]->EquipNorwendParts;
    OnClickClose();
    onChosen(parts);
}
