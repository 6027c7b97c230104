#pragma once
#include "masterdata/AccessoryRecyleData.h"
#include "masterdata/Rows.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "models/inventory/InventoryTabType.h"

class UIInventoryWindowBase;

namespace Norwend::Models {

// Several accessories of one group become one of another. The first one that the player chooses decides which.
// What opens windows stands in ui/features/inventory/InventoryModelWindows.cpp.
class AccessorySynthesisModel : public Model<AccessorySynthesisModel> {
public:
    using Accessory = Shared<AccessoryInventoryInfo>;
    using Tabs = std::vector<InventoryTabType>;

    AccessorySynthesisModel();

    Event<> OnRefresh;                                                                       // the choice has changed
    Event<const Network::mission_protocol::accessory_item_struct&> OnRcvAccessorySynthesis;  // what was made

    NorwendData::AccessoryRecyleData RecycleData;                    // all 0 while nothing is chosen
    OrderedMap<std::uint32_t, Accessory> Materials;                  // by the place in the window
    Zoz::Rows<NorwendData::AccessoryEquipmentData> DestAccessories;  // what can come out
    std::uint32_t CellIndex = 0;                                     // the place that is being filled

    void Refresh() override { OnRefresh.Raise(); }
    void Reset() override;  // tells nobody

    std::uint32_t SrcGroupID() const { return RecycleData.srcGroupID; }
    std::uint32_t SelectedmaterialNum() const;  // of those that are still owned
    bool IsSynthesisMode() const { return SelectedmaterialNum() != 0; }
    bool IsEnabledSynthesis() const { return SelectedmaterialNum() >= RecycleData.srcCount; }

    void AddMaterial(const Accessory& accessory);
    void RemoveMaterial(std::uint32_t cellIndex);
    void ClearMaterialDict() { Materials.Clear(); }
    void UpdateMaterials();  // drops what the inventory no longer has
    void SendRequestAccessoryRecycle();

    void OpenInventoryWindow() const;
    void UpdateInventoryTabs(UIInventoryWindowBase& inventory) const;
    static Tabs GetInventoryTabs();
    static Tabs GetIncludingSyntheicTabs();  // with those of other syntheses

private:
    void OnAccessoryRecycle(std::uint32_t result, const Network::mission_protocol::accessory_item_struct& accessory);
    bool SetRecycle(const AccessoryInventoryInfo& accessory);
};

}  // namespace Norwend::Models
