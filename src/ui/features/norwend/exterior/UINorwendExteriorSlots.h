/*
 * Declares the list of saved exteriors with its preview, its dialogs and the choice for duels.
 * Requests go out through NorwendExteriorSlotModel and answers come back as events, so the rows
 * change on an event and not on the click. It must sit below a UINorwendExteriorEdit, whose view
 * mode, message and model it drives.
 */
#pragma once
#include "UINorwendExteriorSlotInfo.h"

class UINorwendExteriorEdit;
class UINorwendExteriorEditDescriptionDialog;
class UINorwendExteriorEditSlotSaveLoadDialog;

namespace Norwend::Models {
class UserFlagCategory;
}

// The saved exteriors, beside the editor of the Norwend: they are looked at, saved, loaded, named and chosen for duels.
class UINorwendExteriorSlots : public NorwendBehaviour {
public:
    using Slot = UINorwendExteriorSlotInfo::Slot;
    using Slots = Norwend::Models::NorwendExteriorSlotModel::Slots;

    void ResetPreviewMode();  // the player's own exterior is seen again
    // Relies on saved slots having numbers other than 0.
    bool IsPreviewMode() const { return previewSlot != 0; }
    void OnClickSaveCancel();
    void CloseDialog();

private:
    void OnShown() override;
    void OnHidden() override;
    UINorwendExteriorEdit& Editor() const;
    void OnUpdateNorwendExteriorSlotInfo(const Slots& infos);
    void OnUpdateNorwendExteriorDescription(const Slot& info);
    void OnExteriorPreview(const Slot& slotInfo);
    // Unlike ResetPreviewMode, it doesn't draw the model again.
    void ResetDefaultUI();
    void OnResetUINorwendModel();
    void SetupChangeDescriptionDialog(const Slot& slotInfo);
    // Takes 0 for the exterior of now, as the rows send it.
    void SendDuelNorwendParts(std::int64_t slotNo);
    void OnUpdateDuelPartSet(Norwend::Models::UserFlagCategory& userFlagCategory);
    void ShowPressed();
    void OnClickSaveExterior();
    void OnClickLoadNorwendSlotInfo();
    void OnClickSaveNorwendSlotInfo();

    Bound<UINorwendExteriorSlotInfo> currentSlotInfo{"currentSlotInfo"};  // the exterior of now
    // A fixed set of rows; those without a saved slot are hidden.
    BoundList<UINorwendExteriorSlotInfo> exteriorSlotInfos{"exteriorSlotInfos", 3};
    Bound<UINorwendExteriorEditDescriptionDialog> descriptionDialog{"descriptionDialog"};
    Bound<UINorwendExteriorEditSlotSaveLoadDialog> saveLoadDialog{"saveLoadDialog"};
    Bound<Sprite> selectedDuelCheckSprite{"selectedDuelCheckSprite"};
    Handler onClickSaveExterior_{"OnClickSaveExterior", this, &UINorwendExteriorSlots::OnClickSaveExterior};
    Handler onClickSaveCancel_{"OnClickSaveCancel", this, &UINorwendExteriorSlots::OnClickSaveCancel};
    Handler onClickLoadNorwendSlotInfo_{"OnClickLoadNorwendSlotInfo", this,
                                        &UINorwendExteriorSlots::OnClickLoadNorwendSlotInfo};
    Handler onClickSaveNorwendSlotInfo_{"OnClickSaveNorwendSlotInfo", this,
                                        &UINorwendExteriorSlots::OnClickSaveNorwendSlotInfo};

    // The last list received, kept even when the view didn't open for it; both dialogs are set up
    // from it.
    Slots slotInfos;
    std::uint32_t previewSlot = 0;  // 0: none is looked at
    // Cleared by the next list, whether or not that opens the view, and by hiding.
    bool isAsked_ = false;          // the player waits for the list
};
