/*
 * Keeps the accessories chosen for merging and sends them to the server. The first one put in
 * fixes the recycle row and the possible results; later ones only fill cells. Whether a synthesis
 * is under way is not stored but worked out from Materials and the inventory, so RemoveMaterial
 * and UpdateMaterials test it again after erasing and reset the rest when no owned material is
 * left.
 */
#include "AccessorySynthesisModel.h"

#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/lookups/Accessories.h"
#include "models/ResultTexts.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

using Tab = InventoryTabType;

AccessorySynthesisModel::AccessorySynthesisModel() {
    On(&DispatcherClient::A2C_response_accessory_recycle, &AccessorySynthesisModel::OnAccessoryRecycle);
}

void AccessorySynthesisModel::Reset() {
    CellIndex = 0;
    RecycleData = {};
    DestAccessories.clear();
    Materials.Clear();
}

std::uint32_t AccessorySynthesisModel::SelectedmaterialNum() const {
    const auto& owned = ItemInventoryModel::Get().AccessoryInventoryDic;
    std::uint32_t count = 0;
    for (const auto& [cell, accessory] : Materials)
        count += owned.Contains(accessory->Serial);
    return count;
}

// ---- Choosing

// False when nothing can be made of it.
bool AccessorySynthesisModel::SetRecycle(const AccessoryInventoryInfo& accessory) {
    const auto row = Zoz::AccessoryRecycleTableHelper::GetRecycleData(Zoz::OrEmpty(accessory.Data()).recycleSrcGroupID);
    if (!row)
        return false;
    RecycleData = *row;
    // RecycleData is already overwritten here, so a false result leaves half a choice behind.
    // AddMaterial clears it with Reset.
    DestAccessories = Zoz::AllRows(Zoz::OrEmpty(Zoz::Tables().PartialData).AccessoryEquipmentTable,
                                   &NorwendData::AccessoryEquipmentData::recycleDestGroupID, RecycleData.destGroupID);
    return !DestAccessories.empty();
}

void AccessorySynthesisModel::AddMaterial(const Accessory& accessory) {
    if (!accessory)
        return;
    // Only the first accessory looks up the row. While an owned one is chosen, the row and the
    // results stay as they are.
    if (!IsSynthesisMode() && !SetRecycle(*accessory)) {
        Reset();
        return;
    }
    Materials[CellIndex] = accessory;
    OnRefresh.Raise();
}
void AccessorySynthesisModel::RemoveMaterial(std::uint32_t cellIndex) {
    Materials.Erase(cellIndex);
    if (!IsSynthesisMode())
        Reset();
    OnRefresh.Raise();
}

void AccessorySynthesisModel::UpdateMaterials() {
    const auto& owned = ItemInventoryModel::Get().AccessoryInventoryDic;
    std::vector<std::uint32_t> lost;
    for (const auto& [cell, accessory] : Materials) {
        // Finding the serial is not enough: an entry that no longer equals the chosen one counts
        // as lost too.
        const auto* now = owned.Find(accessory->Serial);
        if (!now || *now != accessory)
            lost.push_back(cell);
    }
    // The cells are gathered first so that Materials does not change while it is being walked.
    for (const std::uint32_t cell : lost)
        Materials.Erase(cell);
    if (!IsSynthesisMode())
        Reset();
    if (!lost.empty())
        OnRefresh.Raise();
}

void AccessorySynthesisModel::SendRequestAccessoryRecycle() {
    std::vector<std::uint32_t> serials;
    for (const auto& [cell, accessory] : Materials)
        serials.push_back(accessory->Serial);
    if (!serials.empty())
        AskOnce([&](SenderClient& sender) { sender.C2A_request_accessory_recycle(serials); });
}
void AccessorySynthesisModel::OnAccessoryRecycle(std::uint32_t result,
                                                 const Network::mission_protocol::accessory_item_struct& accessory) {
    // Runs whatever the result is, so a refused request counts as answered just like an accepted
    // one.
    Answered();
    if (!TellRefusal(result))
        OnRcvAccessorySynthesis.Raise(accessory);
}

// ---- The inventory, where accessories are picked

AccessorySynthesisModel::Tabs AccessorySynthesisModel::GetInventoryTabs() {
    return {Tab::Accessory};
}
AccessorySynthesisModel::Tabs AccessorySynthesisModel::GetIncludingSyntheicTabs() {
    return {Tab::Accessory, Tab::Materials, Tab::Evolution, Tab::Rune};
}

}  // namespace Norwend::Models
