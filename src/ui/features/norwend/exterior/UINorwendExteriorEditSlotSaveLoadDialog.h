#pragma once
#include "UINorwendExteriorSlotInfo.h"

// Lets the player choose the slot into which the Norwend's exterior is saved, or from which it is loaded.
class UINorwendExteriorEditSlotSaveLoadDialog : public NorwendBehaviour {
public:
    using Slot = UINorwendExteriorSlotInfo::Slot;
    using Slots = Norwend::Models::NorwendExteriorSlotModel::Slots;

    void SetUpSave(const Slots& slots);
    void SetUpLoad(const Slots& slots, const Callback<>& resetAction);  // which runs after a load

private:
    void SetUp(const char* title, const Slots& slots,
               void (UINorwendExteriorEditSlotSaveLoadDialog::*apply)(const Slot&));
    void SendNorwendSlotSave(const Slot& info);
    void SendNorwendSlotLoad(const Slot& info);
    void OnClickClose();

    BoundList<UINorwendExteriorSlotInfo> exteriorSlotInfos{"exteriorSlotInfos", 3};
    Bound<Label> saveLoadLabel{"saveLoadLabel"};
    Handler onClickClose_{"OnClickClose", this, &UINorwendExteriorEditSlotSaveLoadDialog::OnClickClose};
    Callback<> resetUI;
};
