/*
 * Keeps the open editor in step with the models and the server. OnShown subscribes to their
 * signals, and the handlers bring the facilities on the floor up to date, then open the menu of
 * the selected one again or drop the selection. A new Norwend level is treated apart: it sets
 * IsRemakeAll on the editor, as the floor itself is then out of date. Other changes touch single
 * facilities or their list.
 */
#include "FacilityNews.h"

#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "UINorwendFacilityEdit.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "models/TheField.h"
#include "models/character/AutoTrainingModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwend_facility_diff_struct.h"
#include "ui/features/character/UITrainingResultDialog.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(FacilityNews);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_inventory_type;
using Norwend::Network::mission_protocol::enum_result_state;
using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

void FacilityNews::OnShown() {
    using Me = FacilityNews;
    auto& inventory = Inventory::Get();
    Follow(inventory.OnUpdateOtherItemInventoryInfo, &Me::OnUpdateOtherItemInventoryInfo);
    Follow(inventory.OnUpdateStackItemInventoryInfo, &Me::OnUpdateStackItemInventoryInfo);
    Follow(InventoryRequests::Get().OnEvoluationNewItem, &Me::OnEvoluationNewItem);
    Follow(NorwendFacilityInstallModel::Get().OnUpdateFacilityInstall, &Me::OnUpdateFacilityInstall);
    Follow(EquipSmithingModel::Get().OnNotifyEquipSmithingComplete, &Me::OnNotifyEquipSmithingComplete);
    Follow(AnimaConverterModel::Get().OnNotifyActiveAnimaConverter, &Me::OnNotifyActiveAnimaConverter);
    Follow(AutoTrainingModel::Get().OnNotifyActiveTraining, &Me::OnNotifyActiveTraining);
    Follow(AutoTrainingModel::Get().OnNotifyAutoTrainingComplete, &Me::OnTrained);
    // The field may be missing, and the rest is then still followed.
    if (const auto field = FieldManager::GetInstance()) {
        Follow(field->NotifyUpdateNorwendExp, &Me::OnUpdateNorwendExp);
        Follow(field->Norwends->NotifyUpdateSelfNorwend, &Me::OnUpdateSelfNorwend);
        Follow(field->Norwends->NotifyUpdateNorwendFacility, &Me::OnUpdateNorwendFacility);
    }
    // This returns early, so whatever doesn't need the server's receiver has to be subscribed
    // above it.
    if (!NetworkManager::ExistReceiver())
        return;
    auto& server = NetworkManager::GetInstance()->GetReceiver();
    Follow(server.A2C_response_stackeditem_shortening_evolution, &Me::OnShortened);
    Follow(server.A2C_response_training_shortening, &Me::OnShortened);
}

// ---- The Norwend

bool FacilityNews::LevelHasChanged() const {
    const auto self = TheField::Self();
    const auto level = self ? self->NorwendLevelData : nullptr;
    // Compares the player's current row with the one the floors were built from, by pointer.
    // Without a player or a row nothing counts as changed, so the floor isn't rebuilt for lack of
    // data.
    return level && level != Editor().floors->NorwendLevelData();
}
void FacilityNews::OnLevel() {
    if (LevelHasChanged())
        Editor().IsRemakeAll = true;
}
void FacilityNews::OnUpdateFacilityInstall() {
    // With a new level, updating the list would place facilities on a floor that is about to be
    // replaced, so only the rebuild is asked for.
    if (LevelHasChanged())
        Editor().IsRemakeAll = true;
    else
        Editor().floors->UpdateFacilityList();
    // The request takes a mask with one bit for each inventory type, and here only the bit for
    // characters is set.
    if (NorwendFacilityInstallModel::Get().Granted().MonsterWarehouse)
        Inventory::Get().RequestItemInventory(1u << enum_inventory_type::character);
}
void FacilityNews::OnUpdateNorwendFacility(const Changes& changes) {
    auto& editor = Editor();
    for (const auto& change : changes)
        if (auto* facility = editor.floors->FindInstalled(change.new_facility.serial)) {
            // The old record goes along so that the sign can be given both states. Changes to
            // facilities that aren't installed on this floor are passed over.
            facility->Set(change.new_facility, &change.old_facility);
            // An open menu would still show the old record, so the selection is dropped.
            if (editor.SelectedFacilityObject() == facility)
                editor.Select(nullptr);
        }
}

// ---- The inventory

void FacilityNews::OnUpdateOtherItemInventoryInfo() {
    auto& editor = Editor();
    for (const auto& facility : editor.floors->ObjectInstallList)
        if (facility) {
            // The order matters: CheckCanEvolution reads the row and the completion time that
            // UpdateInventoryInfo sets.
            facility->UpdateInventoryInfo();
            facility->CheckCanEvolution();
        }
    editor.guide->OnOwned();
    const auto selected = editor.SelectedFacilityObject();
    // What the player holds in his hand stays selected, or this news would break off his move.
    if (!selected || selected->IsEdited)
        return;
    // These menus are opened again to show the new state, as the player may still be at work in
    // them. Any other selection is dropped.
    if (selected->IsKind(Type::anima_converter) || editor.IsEvolution())
        editor.OpenSelectedMenu();
    else
        editor.Select(nullptr);
}
void FacilityNews::OnUpdateStackItemInventoryInfo() {
    // Stacked items can change whether an evolution is affordable, but not the facility itself, so
    // models and signs are left alone.
    for (const auto& facility : Editor().floors->ObjectInstallList)
        if (facility)
            facility->CheckCanEvolution();
}
void FacilityNews::OnEvoluationNewItem() {
    Editor().OpenSelectedMenu();
}

// ---- What facilities work at

void FacilityNews::OnNotifyEquipSmithingComplete() {
    Editor().ClearSelectedFacilityObject();
}
void FacilityNews::OnNotifyActiveAnimaConverter(const AnimaConverterModel::InProgress& progress) {
    const auto selected = Editor().SelectedFacilityObject();
    // No progress at all counts like a finished one: in both cases the converter's menu shows work
    // that is over.
    if (selected && selected->IsKind(Type::anima_converter) && (!progress || progress->IsComplete()))
        Editor().ClearSelectedFacilityObject();
}
void FacilityNews::OnNotifyActiveTraining() {
    const auto selected = Editor().SelectedFacilityObject();
    if (selected && selected->IsUsingTrainingFacility())
        Editor().OpenSelectedMenu();  // somebody may have helped
}
void FacilityNews::OnTrained(std::uint32_t facility, std::uint32_t character, std::uint32_t experience) {
    // Training that brought nothing, or a character the player doesn't own, is passed over without
    // closing his menu.
    if (!experience || !Inventory::Get().IsOwnedCharacter(character))
        return;
    BattlePowerNotificationModel::Get().NotifyCharacter(character);
    // The selection goes first, so the result doesn't open over the menu of a training that has
    // ended.
    Editor().ClearSelectedFacilityObject();
    WindowManager::CreateAndOpen<UITrainingResultDialog>([=](UITrainingResultDialog& dialog) {
        // The values are captured by copy, and the character is looked up only when the dialog is
        // set up.
        dialog.SetUp(Inventory::Get().GetCharacterFromSerial(character), experience, facility);
    });
}
void FacilityNews::OnShortened(std::uint32_t result) {
    // After a failure the menu stays open, since nothing has been shortened.
    if (result == enum_result_state::success)
        Editor().ClearSelectedFacilityObject();
}
