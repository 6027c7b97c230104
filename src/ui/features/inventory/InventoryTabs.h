#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "masterdata/StackItem.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/InventorySortKey.h"
#include "models/inventory/InventoryTabType.h"

// The pages of the inventory, in the order of their buttons, and what each of them offers.
struct InventoryTab {
    enum class Category { None, Norwend, Others };
    using Type = Norwend::Models::InventoryTabType;
    using FilterType = Norwend::Models::InventoryFilterModel::FilterType;
    using StackCategory = NorwendData::StackItem::Category;
    using SortKeys = std::vector<Norwend::Models::InventorySortKey>;

    Type type = Type::None;
    std::optional<std::int32_t> token;  // the kind that a synthesis takes from here
    Category category = Category::None;
    FilterType filterType = FilterType::None;
    StackCategory stackCategory = StackCategory::None;
    bool canSellMany = false;
    std::string_view tutorialKey = "";
    SortKeys sortKeys{};  // none: it has no button for them
    std::string_view whyEmpty = "There's nothing here.";

    std::string WhyEmpty() const;
    static const std::vector<InventoryTab>& All();
    static const InventoryTab& Of(Type type);  // one that offers nothing where there is no such page
};
