#pragma once
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "models/inventory/StackItemInventoryInfo.h"

// What can be done with a thing of the inventory, as its row and its details offer it.
namespace InventoryActions {

using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
bool CanMerge(const NorwendData::INorwendItemData& item);  // the Norwend has what it takes
bool IsAcceptedQuest(const NorwendData::StackItem& item);  // it can't be taken on again
void OpenInfo(const ItemInfo& item, bool isUsable);        // to use it, or to sell some
void Merge(const ItemInfo& item);                          // or gives it to the synthesis of anima
// To use a stacked thing, or to read about it. `onUse`: in place of what the server is usually asked.
void OpenStackItem(const Shared<Norwend::Models::StackItemInventoryInfo>& item, const Callback<>& onUse = {});

}  // namespace InventoryActions
