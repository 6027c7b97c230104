#pragma once
#include "models/norwend/NorwendExteriorSlotModel.h"
#include "ui/windows/CommunicationWaiting.h"

// Where the parts for the battle come from: the player's Norwend as it is now, or one of its saved exteriors.
class UINorwendBattleImportPresetDialog : public NorwendBehaviour {
public:
    using Parts = std::vector<Norwend::Network::mission_protocol::equip_norwend_parts_struct>;
    Callback<const Parts&> onChosen;

private:
    using Model = Norwend::Models::NorwendExteriorSlotModel;

    void Request(std::uint32_t slot);
    void OnRecvNorwendExteriorSlot(const Model::Slots& infos);
    void OnClickPresetField() { Request(0); }
    void OnClickPreset1() { Request(1); }
    void OnClickPreset2() { Request(2); }
    void OnClickPreset3() { Request(3); }
    void OnClickClose() { GetObject().SetActive(false); }
    void OnShown() override;

    using Me = UINorwendBattleImportPresetDialog;
    Handler onField_{"OnClickPresetField", this, &Me::OnClickPresetField},
        on1_{"OnClickPreset1", this, &Me::OnClickPreset1}, on2_{"OnClickPreset2", this, &Me::OnClickPreset2},
        on3_{"OnClickPreset3", this, &Me::OnClickPreset3}, onClose_{"OnClickClose", this, &Me::OnClickClose};

    std::optional<std::uint32_t> requestedSlotNo;  // 0: as it is now
    CommunicationWaiting::Hold waiting_;
};
