#include "SynthesisModel.h"

#include <algorithm>

#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/Enums.h"
#include "ui/features/synthesis/UIEquipmentSynthesisWindow.h"
#include "ui/features/synthesis/UIExEquipmentSynthesisWindow.h"
#include "ui/features/synthesis/UIItemSynthesisWindow.h"
#include "ui/features/synthesis/UINorwendPartsSynthesisWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

SynthesisModel::SynthesisModel() {
    On(&DispatcherClient::A2C_response_recycleitem, &SynthesisModel::OnRecycleItem);
    On(&DispatcherClient::A2C_response_recycle_equipment, &SynthesisModel::OnRecycleEquipment);
    On(&DispatcherClient::A2C_response_reinforce_item, &SynthesisModel::OnReinforceItem);
    On(&DispatcherClient::A2C_response_item_convert, &SynthesisModel::OnItemConvert);
}

void SynthesisModel::SetInventorySynthesisMode(bool isOn) {
    isInventorySynthesisMode_ = isOn;
    if (!isOn)
        SynthesisGroupId = 0;
}

void SynthesisModel::StartInventorySynthesisMode(UIInventoryWindowBase& inventory, std::uint64_t groupId,
                                                 const Codes& itemCodes) {
    SetInventorySynthesisMode(false);
    if (CurrentItemSynthesisWindow)
        ItemSynthesisLimitLevel = GetItemSynthesisLimitLevel(*CurrentItemSynthesisWindow);
    ItemSynthesisItemCodes = itemCodes;
    if (std::any_of(itemCodes.begin(), itemCodes.end(), [](std::uint64_t code) { return code != 0; })) {
        SetInventorySynthesisMode(true);
        SynthesisGroupId = groupId;
        const Tab tab = GetInventoryTabBySynthesisItemCode(itemCodes);
        if (tab != Tab::None && tab != inventory.CurrentTabType()) {
            inventory.ToggleTab(tab, true);
            return;
        }
    }
    inventory.ShowInventoryByTab(inventory.CurrentTabType(), true);
}

void SynthesisModel::EndInventorySynthesisMode() {
    SetInventorySynthesisMode(false);
    const auto inventory = WindowManager::GetOpenedInventoryWindow();
    if (inventory && inventory->CurrentTabType() != Tab::None) {
        ItemInventoryModel::Get().Refresh();
        inventory->ShowAllTabs(inventory->CurrentCategory());
    }
    ItemSynthesisItemCodes.clear();
}

void SynthesisModel::ClearSynthesisWindow() {
    const Window index = CurrentItemSynthesisWindow;
    if (!index)
        return;
    if (const auto items = WindowManager::GetWindow<UIItemSynthesisWindow>(*index))
        items->ClearAll();
    else if (const auto equipment = WindowManager::GetWindow<UIEquipmentSynthesisWindow>(*index))
        equipment->ClearAll();
    else if (const auto conversion = WindowManager::GetWindow<UIExEquipmentSynthesisWindow>(*index))
        conversion->Clear();
    else if (const auto parts = WindowManager::GetWindow<UINorwendPartsSynthesisWindow>(*index))
        parts->Clear();
}

// ---- Tabs

SynthesisModel::Tab SynthesisModel::GetInventoryTabBySynthesisItemCode(const Codes& itemCodes) {
    return itemCodes.empty() ? Tab::None : UIInventoryWindowBase::CodeToBelongTab(itemCodes.front());
}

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
    if (std::find(std::begin(kTabs), std::end(kTabs), tab) == std::end(kTabs))
        return {};
    if (tab == Tab::Others || !SynthesisGroupId)
        return {tab};
    return {tab, OthersIfOwned([this](const NorwendData::StackItem& item) {
                return item.category == NorwendData::StackItem::Category::Other && item.groupId == SynthesisGroupId;
            })};
}
SynthesisModel::Tabs SynthesisModel::GetSynthesisEquipmentInventoryTabs() {
    const auto groups = Zoz::ItemTableHelper::GetEquipmentsGroupID();
    return {Tab::Equipment, OthersIfOwned([&](const NorwendData::StackItem& item) {
                return std::find(groups.begin(), groups.end(), item.groupId) != groups.end();
            })};
}
SynthesisModel::Tabs SynthesisModel::GetCurrentSynthesisInventoryTabs() const {
    return GetSynthesisInventoryTabs(GetInventoryTabBySynthesisItemCode(ItemSynthesisItemCodes));
}

}  // namespace Norwend::Models
