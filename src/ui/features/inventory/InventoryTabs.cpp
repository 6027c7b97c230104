/*
 * Describes the inventory's pages in one fixed table and answers questions about them. The table
 * is built on the first call of All and then lives as long as the program, so references to its
 * entries stay valid. Of searches it by type, and WhyEmpty gives the text for a page without
 * entries, which for equipment depends on the facilities installed at that moment.
 */
#include "InventoryTabs.h"

#include "core/constants/UserFlagKey.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_norwendfacility_effect_type.h"

using Effect = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;
using Norwend::Models::NorwendFacilityInstallModel;
using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TextOf;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

const std::vector<InventoryTab>& InventoryTab::All() {
    using Key = Norwend::Models::InventorySortKey;
    // Shared by several pages, each of which gets its own copy. It must be declared before the
    // table that reads it.
    static const SortKeys kStacked{Key::Default, Key::Rarity, Key::Count};
    // The values go by position, in the order of the struct's fields, so a new field in the middle
    // would shift them. Fields left out keep their defaults: NorwendFacility names just three, and
    // so has no filter, no sort keys and the general text for an empty page. The empty braces of
    // Accessory mean that it has no token.
    static const std::vector<InventoryTab> tabs{
        {Type::Equipment, Token::equipment, Category::Others, FilterType::Equipment, StackCategory::None, true,
         UserFlagKey::IndexTutorialMenuWarehounseWeapon, kStacked},
        {Type::Accessory,
         {},
         Category::Others,
         FilterType::Accessory,
         StackCategory::None,
         true,
         UserFlagKey::IndexTutorialMenuWarehounseAccessory,
         {Key::Default, Key::Level, Key::Rarity, Key::GetedAt},
         "No accessories yet. Heroes wear them beside their weapons."},
        {Type::Materials, Token::material, Category::Others, FilterType::Materials, StackCategory::Material, true,
         UserFlagKey::IndexTutorialMenuWarehounseMaterial, kStacked, "No materials yet. You gather them in the field."},
        {Type::Rune, Token::rune, Category::Others, FilterType::None, StackCategory::Rune, true, "", kStacked,
         "No runes yet. Shops sell them, and dungeons hide some."},
        {Type::Evolution, Token::evolution, Category::Others, FilterType::None, StackCategory::Evolution, true, "",
         kStacked, "Nothing yet. What takes heroes beyond their limits comes here."},
        {Type::Anima, Token::anima, Category::Others, FilterType::Anima, StackCategory::None, false, "", kStacked,
         "No anima yet. It makes heroes stronger: talk to those on board, and they'll give you some."},
        {Type::Others, Token::stack, Category::Others, FilterType::None, StackCategory::Other, true, "", kStacked},
        {Type::NorwendFacility, Token::norwend_facilities, Category::Norwend},
        {Type::NorwendParts,
         Token::norwend_parts,
         Category::Norwend,
         FilterType::NorwendParts,
         StackCategory::None,
         false,
         "",
         {Key::Default, Key::Level, Key::Rarity, Key::Count, Key::Equipment, Key::GetedAt}},
        {Type::NorwendBody, Token::norwend_body, Category::Norwend},
        {Type::NorwendCover, Token::norwend_cover, Category::Norwend},
    };
    return tabs;
}

static std::string WhereEquipmentComesFrom() {
    const auto workbenches = NorwendFacilityInstallModel::GetInstalledFacilityListByType(Effect::product_equipment);
    // With several workbenches the floor of the first one is named. The inner call puts the floor
    // into its own text, and the outer call puts that into the sentence.
    return workbenches.empty()
               ? "All you have is worn. A Workbench in your wagon makes more."
               : FormatText("All you have is worn. Your Workbench ({0}) makes more.",
                            FormatText(TextOf("DIC_NORWEND_FACILITY_FLOOR_FORMAT"), workbenches.front().grid.floor));
}
std::string InventoryTab::WhyEmpty() const {
    // Worked out at each call, because a workbench may have been installed since the last one.
    return type == Type::Equipment ? WhereEquipmentComesFrom() : std::string(whyEmpty);
}

const InventoryTab& InventoryTab::Of(Type type) {
    for (const InventoryTab& tab : All())
        if (tab.type == type)
            return tab;
    // An unknown type gets this shared entry with its default values, so callers always receive a
    // valid reference and needn't test for null.
    static const InventoryTab none;
    return none;
}
