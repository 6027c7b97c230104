/*
 * Declares the row that stands for one exterior in the list. The row decides nothing itself: it
 * keeps a slot and three callbacks, and a click calls the matching one with the slot or its
 * number. The callbacks must therefore be set before the buttons are used.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/norwend/NorwendExteriorSlotModel.h"

class Button;
class Label;
class Sprite;

// One saved exterior of the Norwend, or the one that it has now.
class UINorwendExteriorSlotInfo : public NorwendBehaviour {
public:
    using Slot = Shared<Norwend::Models::NorwendExteriorSlotInfo>;
    Slot SlotInfo;  // null: the exterior of now
    // The owner decides what apply means: UINorwendExteriorSlots opens the dialog for the
    // description in a saved row, and ends the preview in the row of now.
    Callback<const Slot&> OnUpdateApply, OnPreview;
    Callback<std::int64_t> OnUpdateDuelNorwendParts;  // number of the slot; 0: the exterior of now

    void SetUp(const Slot& info, const Callback<const Slot&>& apply, const Callback<const Slot&>& preview = {},
               const Callback<std::int64_t>& duel = {});
    // For the row of now; it doesn't touch SlotInfo, the description or OnPreview.
    void SetUpCurrent(const Callback<const Slot&>& apply, const Callback<std::int64_t>& duel);
    void UpdateDescription(const std::string& description);
    void PressedButtonSprite(bool isPressed);
    // Null where the row has no such sprite, so callers must check it.
    Sprite* GetBackGroundSprite() const { return checkBoxBackGround.Get(); }

private:
    // Passes null in the row of now, so the callback given there must not read the slot.
    void OnClickApplyButton() { OnUpdateApply(SlotInfo); }
    void OnClickPreviewButton() { OnPreview(SlotInfo); }
    void OnClickDuelButton();

    Bound<Label> descriptionLabel{"descriptionLabel"};
    Bound<Button> changeButton{"changeButton"}, descriptionChangeButton{"descriptionChangeButton", Absent};
    Setting<std::string> pressedSpriteName{"pressedSpriteName"}, unPressedSpriteName{"unPressedSpriteName"};
    Bound<Sprite> checkBoxBackGround{"checkBoxBackGround", Absent};
    Handler onClickApplyButton_{"OnClickApplyButton", this, &UINorwendExteriorSlotInfo::OnClickApplyButton, Absent};
    Handler onClickPreviewButton_{"OnClickPreviewButton", this, &UINorwendExteriorSlotInfo::OnClickPreviewButton,
                                  Absent};
    Handler onClickDuelButton_{"OnClickDuelButton", this, &UINorwendExteriorSlotInfo::OnClickDuelButton, Absent};
};
