/*
 * Applies a character's weapon visibility to a model and changes it when the player uses the slot
 * switches. Initialize keeps the character and the model and starts a routine that waits for the
 * effects, joins the kept choice with the person's data and the weapons that the outfit hides, and
 * then sets the model, the kept choice and the switches. A click keeps and shows the new choice,
 * then passes it to the servant in the field if that is the same character. Leave stops the
 * routine and lets go of both.
 */
#include "EquipmentSlotsController.h"

#include "characters/looks/CharacterModelData.h"
#include "core/Utility.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldServants.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "models/TheField.h"
#include "ui/features/character/UIEquipmentSlots.h"
#include "world/effects/EquipmentEffectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using Norwend::SlotSwitchType;
using Norwend::Utility;

COMPONENT(EquipmentSlotsController);

void EquipmentSlotsController::OnWake() {
    equipmentSlotsView->OnClickMainSlot.Add(this, &EquipmentSlotsController::OnClickSlot1Toggle);
    equipmentSlotsView->OnClickSubSlot.Add(this, &EquipmentSlotsController::OnClickSlot2Toggle);
    equipmentSlotsView->OnClickAllSlot.Add(this, &EquipmentSlotsController::OnClickSlotAllToggle);
}

void EquipmentSlotsController::Initialize(const Shared<Character>& charaInfo, NorwendObjectData& model) {
    charaInfo_ = charaInfo;
    model_ = model;
    // An earlier setup may still be waiting for its effects; left running, it would go on beside
    // the new one with the character and model changed under it.
    setUp_.Stop();
    setUp_ = Start(SetUp());
}

void EquipmentSlotsController::Leave() {
    // Stopped before the character is cleared, because SetUp reads it as soon as its wait is over.
    setUp_.Stop();
    charaInfo_ = nullptr;
    model_ = nullptr;
    equipmentSlotsView->HideSlotButtons();
}

Routine EquipmentSlotsController::SetUp() {
    const Ref<EquipmentEffectController> effects = model_->GetObject().FindAbove<EquipmentEffectController>();
    // A model with no effect controller above it passes at once.
    co_await Until([&] { return !effects || !effects->IsLoading(); });
    // The model may have gone during the wait.
    if (!model_ || !charaInfo_->Data)
        co_return;
    const auto& data = *charaInfo_->Data;
    const auto& person = OrEmpty(data.personData);
    const HiddenWeapons hidden(charaInfo_->Avatars, charaInfo_->EquipmentIds);
    const auto isKept = [&](SlotSwitchType type) {
        return Utility::GetCharacterSlotShowState(data.baseCharacterCode, type);
    };
    constexpr int kTogether = 2;  // one switch for both
    // A person's value of 0 turns the slot on whatever was kept, except that showsMainModel 2
    // stops this for the sub slot. With nothing kept on and showsSubModel 0, a showsMainModel of 1
    // gives main off and sub on, while 2 gives both off.
    const bool main = isKept(SlotSwitchType::Main) || !person.showsMainModel,
               sub = isKept(SlotSwitchType::Sub) || (!person.showsSubModel && person.showsMainModel != kTogether);
    ShowWeapon(SlotSwitchType::Main, main && !hidden.right);
    ShowWeapon(SlotSwitchType::Sub, sub && !hidden.left);
    // Keeps the choice without the outfit's part in it: a hidden weapon is off on the model while
    // its switch stays on, so another outfit can show it again.
    Keep(SlotSwitchType::Main, main);
    Keep(SlotSwitchType::Sub, sub);
    equipmentSlotsView->ShowSlotButtons(data, hidden.right, hidden.left);
    equipmentSlotsView->SetSlotState(UIEquipmentSlots::Main, main);
    equipmentSlotsView->SetSlotState(UIEquipmentSlots::Sub, sub);
    equipmentSlotsView->SetSlotState(UIEquipmentSlots::All, main || sub);
}

void EquipmentSlotsController::ShowWeapon(SlotSwitchType slotType, bool isShow) {
    if (!model_)
        return;
    FieldObjectData::ShowSlot(model_->GetWeapons(), model_->GetWeaponEffects(), static_cast<int>(slotType), isShow);
    if (const auto self = Norwend::Models::TheField::Self())
        self->UpdateSlotShowState();
}
void EquipmentSlotsController::Keep(SlotSwitchType slotType, bool isShow) {
    Utility::SetCharacterSlotShowState(OrEmpty(charaInfo_->Data).baseCharacterCode, slotType, isShow);
}

// ---- The player's choice

void EquipmentSlotsController::Switch(SlotSwitchType slotType, bool isShow) {
    // A click after Leave finds no character and changes nothing.
    if (!charaInfo_)
        return;
    Keep(slotType, isShow);
    ShowWeapon(slotType, isShow);
}
void EquipmentSlotsController::OnClickSlot1Toggle(bool toggleOn) {
    Switch(SlotSwitchType::Main, toggleOn);
    RemakeServantModel();
}
void EquipmentSlotsController::OnClickSlot2Toggle(bool toggleOn) {
    Switch(SlotSwitchType::Sub, toggleOn);
    RemakeServantModel();
}
void EquipmentSlotsController::OnClickSlotAllToggle(bool toggleOn) {
    Switch(SlotSwitchType::Main, toggleOn);
    Switch(SlotSwitchType::Sub, toggleOn);
    // Both slots are switched first, so one update of the servant covers them.
    RemakeServantModel();
}

// Who goes along in the field, if that is the same character.
void EquipmentSlotsController::RemakeServantModel() {
    const auto field = FieldManager::GetInstance();
    if (!field || !field->Self || !charaInfo_)
        return;
    const auto servant = CharacterTableHelper::GetCharacterData(field->Self->PlayerInfo.servantinfo.code);
    // Compared by baseCharacterCode, the key under which the choice is kept, so a servant with
    // another code but the same base follows too.
    if (servant && servant->baseCharacterCode == OrEmpty(charaInfo_->Data).baseCharacterCode)
        field->Servants->UpdateServantSlotShowState();
}
