/*
 * Subscribes to the server's answers about syntheses and decides which inventory tabs the player
 * sees while picking materials. The tabs follow from the item codes and the group asked for, and
 * from what he owns.
 */
#include "SynthesisModel.h"

#include "engine/Contains.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"

namespace Norwend::Models {

SynthesisModel::SynthesisModel() {
    On(&DispatcherClient::A2C_response_recycleitem, &SynthesisModel::OnRecycleItem);
    On(&DispatcherClient::A2C_response_item_convert, &SynthesisModel::OnItemConvert);
}

void SynthesisModel::SetInventorySynthesisMode(bool isOn) {
    isInventorySynthesisMode_ = isOn;
    // Without the group, GetSynthesisInventoryTabs gives the single tab again.
    if (!isOn)
        SynthesisGroupId = 0;
}

// ---- Tabs

template <class F>
static SynthesisModel::Tab OthersIfOwned(F matches) {  // what can stand in for a material lies there
    for (const auto& [code, info] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
        if (info->Data && info->Count && matches(*info->Data))
            return SynthesisModel::Tab::Others;
    return SynthesisModel::Tab::None;
}

SynthesisModel::Tabs SynthesisModel::GetSynthesisInventoryTabs(Tab tab) const {
    static constexpr Tab kTabs[] = {Tab::Equipment, Tab::NorwendParts, Tab::Rune,
                                    Tab::Materials, Tab::Evolution,    Tab::Others};
    if (!Contains(kTabs, tab))
        return {};
    if (tab == Tab::Others || !SynthesisGroupId)
        return {tab};
    // The second place is filled even without a substitute: Materials gives Materials and Others
    // if the player owns an Other item of the group, else Materials and None. Callers must expect
    // None.
    return {tab, OthersIfOwned([this](const NorwendData::StackItem& item) {
                return item.category == NorwendData::StackItem::Category::Other && item.groupId == SynthesisGroupId;
            })};
}
SynthesisModel::Tabs SynthesisModel::GetSynthesisEquipmentInventoryTabs() {
    // Fetched once, before the search through the inventory.
    const auto groups = Zoz::ItemTableHelper::GetEquipmentsGroupID();
    return {Tab::Equipment,
            OthersIfOwned([&](const NorwendData::StackItem& item) { return Contains(groups, item.groupId); })};
}
SynthesisModel::Tabs SynthesisModel::GetCurrentSynthesisInventoryTabs() const {
    return GetSynthesisInventoryTabs(GetInventoryTabBySynthesisItemCode(ItemSynthesisItemCodes));
}

}  // namespace Norwend::Models
