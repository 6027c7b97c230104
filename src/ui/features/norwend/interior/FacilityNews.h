#pragma once
#include "FacilityEditPart.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"

namespace Norwend::Network::mission_protocol {
struct norwend_facility_diff_struct;
}

// What changes while the editor is open: the facilities on the floor follow, and what is selected is so no more when it
// isn't what it was.
class FacilityNews : public FacilityEditPart {
private:
    using Inventory = Norwend::Models::ItemInventoryModel;
    using Things = Inventory::List<Norwend::Models::OtherItemInventoryInfo>;
    using Stacks = Inventory::List<Norwend::Models::StackItemInventoryInfo>;
    using StackRecords = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    using Changes = std::vector<Norwend::Network::mission_protocol::norwend_facility_diff_struct>;

    void OnShown() override;
    bool LevelHasChanged() const;
    void OnLevel();
    void OnUpdateNorwendExp() { OnLevel(); }
    void OnUpdateSelfNorwend() { OnLevel(); }
    void OnUpdateFacilityInstall();
    void OnUpdateNorwendFacility(const Changes& changes);
    void OnUpdateOtherItemInventoryInfo();
    void OnUpdateStackItemInventoryInfo();
    void OnEvoluationNewItem();
    void OnNotifyEquipSmithingComplete();
    void OnNotifyActiveAnimaConverter(const Norwend::Models::AnimaConverterModel::InProgress& progress);
    void OnNotifyActiveTraining();
    void OnTrained(std::uint32_t facility, std::uint32_t character, std::uint32_t experience);
    void OnShortened(std::uint32_t result);  // an evolution or a training
};
