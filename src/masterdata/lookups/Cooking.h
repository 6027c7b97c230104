/*
 * Declares static lookups for cooking that hold no state and read the tables on each call. Most
 * start from a dish code or from a character's base code, and the pointers they return may be
 * null.
 */
#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

struct CookingTableHelper {
    using Dish = NorwendData::CookingData;
    static const auto& CookingTable() { return Tables2().CookingTable; }
    static const auto& CookingPreferencesTable() { return Tables2().CookingPreferencesTable; }
    static const auto& CookingMaterialGroupTable() { return Tables2().CookingMaterialGroupTable; }
    static const auto& CookingMaterialCategoryTable() { return Tables2().CookingMaterialCategoryTable; }
    // Normal1 and Normal2 stand for the first and second entry of a character's normal foods. They
    // differ in position only and have the same eating effect.
    enum class PreferencesType { Favorite, Normal1, Normal2, Hate };
    static Ptr<const Dish> GetCookingData(std::uint32_t code);

    // What a character likes, by its base code.
    static Ptr<const NorwendData::CookingPreferencesData> GetCookingPreferencesData(std::uint64_t baseCharacterCode);
    // The result can go straight into GetEatEffectValue, which accepts an empty one.
    static std::optional<PreferencesType> GetCookingDataToPreferences(std::uint64_t baseCharacterCode,
                                                                      Ptr<const Dish> cookingData);
    static std::uint32_t GetEatEffectValue(std::optional<PreferencesType> preferences);
    // The reverse of GetCookingDataToPreferences. Null if the character has no taste row.
    static Ptr<const Dish> GetPreferencesCookingData(std::uint64_t baseCharacterCode, PreferencesType preferences);
    static Ptr<const Dish> GetFavoriteCookingData(std::uint64_t baseCharacterCode) {
        return GetPreferencesCookingData(baseCharacterCode, PreferencesType::Favorite);
    }
    static Ptr<const Dish> GetHateCookingData(std::uint64_t baseCharacterCode) {
        return GetPreferencesCookingData(baseCharacterCode, PreferencesType::Hate);
    }
    static Rows<Dish> GetNormalsCookingData(std::uint64_t baseCharacterCode);

    static Ptr<const NorwendData::CookingMaterialCategoryData> GetMaterialCategoryData(std::uint32_t cookingGroup);
    static Ptr<const NorwendData::CookingMaterialGroupData> GetMaterialGroupData(std::uint32_t groupCode);
    // Returns a reference rather than a pointer; test it with IsEmpty to learn whether an icon was
    // found.
    static const NorwendData::IconData& GetMaterialCategoryIcon(std::uint32_t cookingMaterialCategory);
};

}  // namespace Norwend::Zoz
