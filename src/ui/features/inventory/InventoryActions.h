#pragma once
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"

// What can be done with a thing of the inventory, as its row and its details offer it.
namespace InventoryActions {

using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
bool CanMerge(const NorwendData::INorwendItemData& item);  // the Norwend has what it takes
bool IsAcceptedQuest(const NorwendData::StackItem& item);  // it can't be taken on again
void OpenInfo(const ItemInfo& item, bool isUsable);        // to use it, or to sell some
void Merge(const ItemInfo& item);                          // or gives it to the synthesis of anima

}  // namespace InventoryActions
