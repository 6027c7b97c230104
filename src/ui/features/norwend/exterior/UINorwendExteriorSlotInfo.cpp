/*
 * Fills the row of one exterior and passes its clicks on to the callbacks that its owner has set.
 * A row for a saved slot goes through SetUp, which ends in SetUpCurrent; the row for the exterior
 * of now needs the latter alone and so keeps a null slot.
 */
#include "UINorwendExteriorSlotInfo.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UINorwendExteriorSlotInfo);

void UINorwendExteriorSlotInfo::SetUp(const Slot& info, const Callback<const Slot&>& apply,
                                      const Callback<const Slot&>& preview, const Callback<std::int64_t>& duel) {
    SlotInfo = info;
    UpdateDescription(info->Description);
    // A body code of 0 marks a slot in which nothing is saved, so both buttons are greyed with
    // that reason.
    WhyGrey::EnableButton(changeButton, info->EquipBodyCode != 0, "DIC_WHY_NOTHING_SAVED");
    WhyGrey::EnableButton(descriptionChangeButton, info->EquipBodyCode != 0, "DIC_WHY_NOTHING_SAVED");
    OnPreview = preview;
    SetUpCurrent(apply, duel);
}

void UINorwendExteriorSlotInfo::SetUpCurrent(const Callback<const Slot&>& apply, const Callback<std::int64_t>& duel) {
    OnUpdateApply = apply;
    // An empty callback keeps the earlier one, whereas apply and preview are replaced even by
    // empty ones.
    if (duel)
        OnUpdateDuelNorwendParts = duel;
}

void UINorwendExteriorSlotInfo::UpdateDescription(const std::string& description) {
    UIUtility::SetLabelText(descriptionLabel, description);
}

void UINorwendExteriorSlotInfo::PressedButtonSprite(bool isPressed) {
    if (changeButton)
        changeButton->SetNormalSprite(isPressed ? pressedSpriteName : unPressedSpriteName);
}

void UINorwendExteriorSlotInfo::OnClickDuelButton() {
    // The name comes from the label and not from the slot, so the question also works in the row
    // without a slot.
    const std::string question =
        FormatText(Norwend::Zoz::TextOf("DIC_NORWEND_DUEL_PARTS_SET_MSG"), descriptionLabel->text.Get());
    CommonDialogManager::Open_OkCancel(question,
                                       {this, [this] { OnUpdateDuelNorwendParts(SlotInfo ? SlotInfo->SlotNo : 0); }});
}
