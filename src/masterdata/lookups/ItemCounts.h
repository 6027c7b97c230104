#pragma once
#include "masterdata/ItemCountData.h"
#include "masterdata/lookups/Items.h"

namespace Norwend::Zoz {

// Rewards and costs: a number of one item. What the tables don't know is an item without a name.
struct ItemCountDataExtensions {
    static Ptr<const NorwendData::StackItem> GetStackItem(const NorwendData::ItemCountData& self) {
        return StackedItemTableHelper::GetStackItem(self.code, true);
    }
    static NorwendData::INorwendItemData GetItemData(const NorwendData::ItemCountData& self) {
        return ItemTableHelper::GetItemData(self.code, true);
    }
};

// The same number of the same item: for comparing lists, as std::equal does.
struct ItemCountDataParameterComparer {
    bool operator()(const NorwendData::ItemCountData& a, const NorwendData::ItemCountData& b) const {
        return a.code == b.code && a.count == b.count;
    }
};

}  // namespace Norwend::Zoz
