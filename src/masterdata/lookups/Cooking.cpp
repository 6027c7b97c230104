/*
 * Looks up dishes, the tastes of characters and cooking materials in the master tables. A
 * character's base code leads to a row of food codes, which is read in two directions: from a dish
 * to the kind of preference, and from a kind of preference to the dish. The first result feeds
 * GetEatEffectValue, which turns it into the value set in the game settings.
 */
#include "Cooking.h"

#include "masterdata/CookingData.h"
#include "masterdata/CookingMaterialGroupData.h"
#include "masterdata/CookingPreferencesData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemCategoryData.h"
#include "masterdata/StackItem.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const CookingData> CookingTableHelper::GetCookingData(std::uint32_t code) {
    return Tables2().CookingTable.Find(code);
}
Ptr<const CookingPreferencesData> CookingTableHelper::GetCookingPreferencesData(std::uint64_t baseCharacterCode) {
    return Tables2().CookingPreferencesTable.Find(baseCharacterCode);
}

// Empty when the character has no taste row, the dish is null or the dish is not among the
// character's tastes. Favorite is tested first, then Hate, then the normal ones, so a code listed
// twice gets the earlier kind.
std::optional<CookingTableHelper::PreferencesType> CookingTableHelper::GetCookingDataToPreferences(
    std::uint64_t baseCharacterCode, Ptr<const Dish> cookingData) {
    const auto tastes = GetCookingPreferencesData(baseCharacterCode);
    if (!tastes || !cookingData)
        return std::nullopt;
    if (cookingData->code == tastes->favoriteFoodCode)
        return PreferencesType::Favorite;
    if (cookingData->code == tastes->hateFoodCode)
        return PreferencesType::Hate;
    const auto& normals = tastes->normalFoodsCode;
    // The position in the list decides between Normal1 and Normal2. The size check is needed
    // because a row may list fewer than two normal foods.
    for (const auto& [index, type] : {std::pair(0u, PreferencesType::Normal1), {1u, PreferencesType::Normal2}})
        if (index < normals.size() && normals[index] == cookingData->code)
            return type;
    return std::nullopt;
}
// A dish without a preference has no effect, hence 0. Both normal kinds share one value through
// the default case.
std::uint32_t CookingTableHelper::GetEatEffectValue(std::optional<PreferencesType> preferences) {
    if (!preferences)
        return 0;
    switch (*preferences) {
        case PreferencesType::Favorite:
            return GameSettingsHelper::CookingFavoriteEffectValue();
        case PreferencesType::Hate:
            return GameSettingsHelper::CookingHateEffectValue();
        default:
            return GameSettingsHelper::CookingNormalEffectValue();
    }
}
Ptr<const CookingData> CookingTableHelper::GetPreferencesCookingData(std::uint64_t baseCharacterCode,
                                                                     PreferencesType preferences) {
    const auto tastes = GetCookingPreferencesData(baseCharacterCode);
    if (!tastes)
        return nullptr;
    switch (preferences) {
        case PreferencesType::Favorite:
            return GetCookingData(tastes->favoriteFoodCode);
        case PreferencesType::Hate:
            return GetCookingData(tastes->hateFoodCode);
        default:
            // The comparison serves as the index: false is 0 for Normal1 and true is 1 for
            // Normal2.
            return GetCookingData(tastes->normalFoodsCode.Get(preferences == PreferencesType::Normal2));
    }
}
// Codes without a dish are skipped, so the list can be shorter than the row's and a position in it
// does not tell Normal1 from Normal2.
Rows<CookingData> CookingTableHelper::GetNormalsCookingData(std::uint64_t baseCharacterCode) {
    Rows<Dish> dishes;
    for (const std::uint32_t code : OrEmpty(GetCookingPreferencesData(baseCharacterCode)).normalFoodsCode)
        if (const auto dish = GetCookingData(code))
            dishes.push_back(dish);
    return dishes;
}

Ptr<const CookingMaterialCategoryData> CookingTableHelper::GetMaterialCategoryData(std::uint32_t cookingGroup) {
    return Tables2().CookingMaterialCategoryTable.Find(cookingGroup);
}
// Searches by the `group` field and returns the first row that has it.
Ptr<const CookingMaterialGroupData> CookingTableHelper::GetMaterialGroupData(std::uint32_t groupCode) {
    return FirstRow(Tables2().CookingMaterialGroupTable, &CookingMaterialGroupData::group, groupCode);
}
// The icon is borrowed from the stacked items of the category: each item's materialType leads to
// an item category, and the first icon that is present and not empty wins. If none is found, a
// default record is returned, so the caller gets a reference in either case.
const IconData& CookingTableHelper::GetMaterialCategoryIcon(std::uint32_t cookingMaterialCategory) {
    for (const auto& item :
         AllRows(Tables().StackedItemTable, &StackItem::cookingMaterialCategory, cookingMaterialCategory))
        if (const auto& icon = DatabaseAsset::GetInstance().GetItemCategoryData(item->materialType).iconData;
            icon && !icon->IsEmpty())
            return *icon;
    return kStart<IconData>;
}

}  // namespace Norwend::Zoz
