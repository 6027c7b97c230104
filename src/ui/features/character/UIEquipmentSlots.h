#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "masterdata/Forward.h"

class Toggle;

namespace NorwendData {
struct CharacterData;
}

// Switches for the weapons that a model holds: the main one, the other one, or both together.
class UIEquipmentSlots : public NorwendBehaviour {
public:
    enum Slot { Main, Sub, All };
    BoundList<::Toggle> slots{"slots", 3};  // in their order
    Event<bool> OnClickMainSlot, OnClickSubSlot, OnClickAllSlot;

    // The switches that make sense for the character; what it wears may hide a weapon in any case.
    void ShowSlotButtons(const NorwendData::CharacterData& charaData, bool isHideForceMainWeapon,
                         bool isHideForceSubWeapon);
    void HideSlotButtons();
    void SetSlotState(Slot slot, bool state);  // without telling anybody

private:
    void OnClickSlot1Toggle() { OnClickMainSlot.Raise(IsOn(Main)); }
    void OnClickSlot2Toggle() { OnClickSubSlot.Raise(IsOn(Sub)); }
    void OnClickSlotAllToggle();
    bool IsOn(Slot slot) const;
    Handler onClickMain_{"OnClickSlot1Toggle", this, &UIEquipmentSlots::OnClickSlot1Toggle, Absent},
        onClickSub_{"OnClickSlot2Toggle", this, &UIEquipmentSlots::OnClickSlot2Toggle, Absent},
        onClickAll_{"OnClickSlotAllToggle", this, &UIEquipmentSlots::OnClickSlotAllToggle, Absent};
};
