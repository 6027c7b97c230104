#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

class NorwendObjectData;
class UIEquipmentSlots;

namespace Norwend {
enum class SlotSwitchType;
}

// Shows and hides the weapons of a model as the player likes, here and in the field. His choice is kept for each
// character.
class EquipmentSlotsController : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Bound<UIEquipmentSlots> equipmentSlotsView{"equipmentSlotsView"};

    void Initialize(const Shared<Character>& charaInfo, NorwendObjectData& model);  // once its effects are there
    void Leave();                                                                   // there is nobody to show them for
    void ShowWeapon(Norwend::SlotSwitchType slotType, bool isShow);

private:
    void OnWake() override;
    Routine SetUp();
    void OnClickSlot1Toggle(bool toggleOn);
    void OnClickSlot2Toggle(bool toggleOn);
    void OnClickSlotAllToggle(bool toggleOn);
    void Switch(Norwend::SlotSwitchType slotType, bool isShow);
    void Keep(Norwend::SlotSwitchType slotType, bool isShow);
    void RemakeServantModel();

    Ref<NorwendObjectData> model_;
    Shared<Character> charaInfo_;
    RoutineHandle setUp_;
};
