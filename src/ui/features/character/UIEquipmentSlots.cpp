#include "UIEquipmentSlots.h"

#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEquipmentSlots);

bool UIEquipmentSlots::IsOn(Slot slot) const {
    return slots[slot].IsOn();
}

void UIEquipmentSlots::ShowSlotButtons(const NorwendData::CharacterData& charaData, bool isHideForceMainWeapon,
                                       bool isHideForceSubWeapon) {
    const auto& person = NorwendData::OrEmpty(charaData.personData);
    constexpr int kAlone = 1, kTogether = 2;  // how the character's weapons are switched
    const int main = person.showsMainModel, sub = person.showsSubModel;
    const bool isMainLeft = main == kTogether && isHideForceSubWeapon,
               isSubLeft = sub == kTogether && isHideForceMainWeapon;
    const bool shown[] = {isMainLeft || (main == kAlone && !isHideForceMainWeapon),
                          isSubLeft || (sub == kAlone && !isHideForceSubWeapon),
                          (main == kTogether || sub == kTogether) && !isHideForceMainWeapon && !isHideForceSubWeapon};
    for (std::size_t i = 0; i < std::size(shown); ++i)
        UIUtility::SetActive(slots.Get(i), shown[i]);
}

void UIEquipmentSlots::HideSlotButtons() {
    UIUtility::SetActiveObjects(slots, false);
}

void UIEquipmentSlots::SetSlotState(Slot slot, bool state) {
    UIUtility::SetToggleValue(slots.Get(slot), state, false);
}

void UIEquipmentSlots::OnClickSlotAllToggle() {
    const bool isOn = IsOn(All);
    SetSlotState(Main, isOn);
    SetSlotState(Sub, isOn);
    OnClickAllSlot.Raise(isOn);
}
