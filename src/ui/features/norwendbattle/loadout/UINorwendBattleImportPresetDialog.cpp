#include "UINorwendBattleImportPresetDialog.h"

#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::Zoz::FieldManager;

COMPONENT(UINorwendBattleImportPresetDialog);

void UINorwendBattleImportPresetDialog::OnShown() {
    requestedSlotNo.reset();
    Follow(Model::Get().OnRecvNorwendExteriorSlot, &Me::OnRecvNorwendExteriorSlot);
}

void UINorwendBattleImportPresetDialog::Request(std::uint32_t slot) {
    requestedSlotNo = slot;
    if (Norwend::Zoz::NetworkManager::ExistSender())
        waiting_.Begin();
    Model::Get().SendRequestGetNorwendExterior();
}

void UINorwendBattleImportPresetDialog::OnRecvNorwendExteriorSlot(const Model::Slots& infos) {
    const auto slot = std::exchange(requestedSlotNo, std::nullopt);
    const auto field = FieldManager::GetInstance();
    if (!slot)
        return;
    if (*slot == 0 && field && field->Self)
        onChosen(Parts(field->Self->NorwendInfo.equipparts));
    else if (*slot > 0 && *slot <= infos.size())
        onChosen(Parts(infos[*slot - 1]->EquipNorwendParts));
    OnClickClose();
}
