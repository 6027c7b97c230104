#include "InventoryTabs.h"

#include "core/Constants.h"

using Norwend::Models::UserFlagKey;

const std::vector<InventoryTab>& InventoryTab::All() {
    using Key = Norwend::Models::InventorySortKey;
    static const SortKeys kStacked{Key::Default, Key::Rarity, Key::Count, Key::GetedAt};
    static const std::vector<InventoryTab> tabs{
        {Type::Equipment, Category::Others, FilterType::Equipment, StackCategory::None, true,
         UserFlagKey::IndexTutorialMenuWarehounseWeapon, kStacked},
        {Type::Accessory,
         Category::Others,
         FilterType::Accessory,
         StackCategory::None,
         true,
         UserFlagKey::IndexTutorialMenuWarehounseAccessory,
         {Key::Default, Key::Level, Key::Rarity, Key::GetedAt}},
        {Type::Materials, Category::Others, FilterType::Materials, StackCategory::Material, true,
         UserFlagKey::IndexTutorialMenuWarehounseMaterial, kStacked},
        {Type::Rune, Category::Others, FilterType::None, StackCategory::Rune, true, "", kStacked},
        {Type::Evolution, Category::Others, FilterType::None, StackCategory::Evolution, true, "", kStacked},
        {Type::Anima, Category::Others, FilterType::Anima, StackCategory::None, false, "", kStacked},
        {Type::Others, Category::Others, FilterType::None, StackCategory::Other, true, "", kStacked},
        {Type::NorwendFacility, Category::Norwend},
        {Type::NorwendParts,
         Category::Norwend,
         FilterType::NorwendParts,
         StackCategory::None,
         false,
         "",
         {Key::Default, Key::Level, Key::Rarity, Key::Count, Key::Equipment, Key::GetedAt}},
        {Type::NorwendBody, Category::Norwend},
        {Type::NorwendCover, Category::Norwend},
    };
    return tabs;
}

const InventoryTab& InventoryTab::Of(Type type) {
    for (const InventoryTab& tab : All())
        if (tab.type == type)
            return tab;
    static const InventoryTab none;
    return none;
}
