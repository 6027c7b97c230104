/*
 * Puts together from the tables what a character needs for smithing, which items it can make and
 * what a number of points is enough for. Both constructors of the character's info end in one
 * setter that fills everything but the name. The lists of materials by kind are built once in a
 * cache and shared: the rarity filter reads from them which rarities exist.
 */
#include "EquipSmithingInfos.h"

#include <algorithm>
#include <unordered_map>

#include "masterdata/CharacterData.h"
#include "masterdata/EquipProductData.h"
#include "masterdata/EquipProductMaterialData.h"
#include "masterdata/ItemCategoryData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"

namespace Norwend::Models {

const Zoz::Rows<NorwendData::StackItem>& SmithingMaterialsOfType(std::uint64_t materialType) {
    using ByType = std::unordered_map<std::uint64_t, Zoz::Rows<NorwendData::StackItem>>;
    static Zoz::TableCache<ByType> cache;
    auto& byType = cache.Get([] {
        ByType items;
        for (const auto& item : Zoz::AllRows(Zoz::Tables().StackedItemTable))
            items[item->materialType].push_back(item);
        // Callers rely on this order: the first row is taken as the best of its kind. Rows with
        // equal points keep the order of the table.
        for (auto& [type, rows] : items)
            std::stable_sort(rows.begin(), rows.end(),
                             [](const auto& a, const auto& b) { return a->productPoint > b->productPoint; });
        return items;
    });
    // A kind without items gets an empty list here, so the returned reference is valid for it too.
    return byType[materialType];
}

// An unknown kind gives an empty row, so the constructors that use this need no check of their
// own.
static const NorwendData::ItemCategoryData& CategoryOf(std::uint64_t materialType) {
    return Zoz::OrEmpty(Zoz::Tables().ItemCategoryTable.Find(materialType));
}

EquipSmithingMaterialInfo::EquipSmithingMaterialInfo(std::uint64_t type, std::uint32_t count)
    : MaterialType(type),
      Amount(count),
      MaterialTypeName(CategoryOf(type).typeName.Str()),
      MaterialTypeIcon(CategoryOf(type).iconData) {}

// ---- Characters

EquipSmithingCharacterPositionInfo::EquipSmithingCharacterPositionInfo(const CharacterInventoryInfo& characterinfo)
    : DisplayName(characterinfo.Name) {
    SetEquipSmithingCharacterPositionInfo(characterinfo.Data);
}
EquipSmithingCharacterPositionInfo::EquipSmithingCharacterPositionInfo(
    Ptr<const NorwendData::CharacterData> characterData)
    : DisplayName(Zoz::OrEmpty(characterData).name.Str()) {
    SetEquipSmithingCharacterPositionInfo(characterData);
}

// There are three outcomes. Without a row MaterialInfos stays unset; with a row but no equipGroup
// it is set but empty, and the products aren't looked up; otherwise all is filled. Code that reads
// MaterialInfos must therefore check that it is set, and can't take that as proof that something
// can be made.
void EquipSmithingCharacterPositionInfo::SetEquipSmithingCharacterPositionInfo(
    Ptr<const NorwendData::CharacterData> characterData) {
    CharacterData = characterData;
    CharacterBaseCode = Zoz::OrEmpty(characterData).baseCharacterCode;
    MaterialData = Zoz::Tables().EquipProductMaterialTable.Find(CharacterBaseCode);
    if (!MaterialData)
        return;
    MaterialInfos.emplace();
    if (!MaterialData->equipGroup)
        return;
    const auto& row = *MaterialData;
    // The row has six fixed pairs of columns. A type of 0 is an unused pair and is skipped,
    // wherever it stands among the six.
    for (const auto& [type, count] : {std::pair{row.materialType1, row.materialCount1},
                                      {row.materialType2, row.materialCount2},
                                      {row.materialType3, row.materialCount3},
                                      {row.materialType4, row.materialCount4},
                                      {row.materialType5, row.materialCount5},
                                      {row.materialType6, row.materialCount6}})
        if (type)
            MaterialInfos->emplace_back(type, count);
    ProductDataList = Zoz::Tables().EquipProductTable.Find(row.equipGroup);
    ProducibleItemList = Zoz::ItemTableHelper::GetCharacterProducibleItems(CharacterBaseCode);
}

std::vector<std::uint64_t> EquipSmithingCharacterPositionInfo::ProductCodeList() const {
    std::vector<std::uint64_t> codes;
    for (const auto& item : ProducibleItemList)
        codes.push_back(item->code);
    return codes;
}
Ptr<const NorwendData::EquipProductData> EquipSmithingCharacterPositionInfo::GetEquipProductData(
    std::uint32_t materialPoint) const {
    Ptr<const NorwendData::EquipProductData> best;
    // The list needn't be sorted. With steps at 10, 20 and 40, 25 points give the step at 20, and
    // 5 points give null. Of two equal steps the first is kept.
    for (const auto& product : ProductDataList)
        if (product.equipPoint <= materialPoint && (!best || product.equipPoint > best->equipPoint))
            best = &product;
    return best;
}
bool EquipSmithingCharacterPositionInfo::IsCraftable(std::uint32_t materialPoint) const {
    // Reaching a step isn't enough: at least one rarity in it must have a rate other than 0. Too
    // few points lead to the empty row, which has no rates.
    const auto& rates = Zoz::OrEmpty(GetEquipProductData(materialPoint)).rarity;
    return std::any_of(rates.begin(), rates.end(), [](const auto& rate) { return rate.value != 0; });
}

bool EquipSmithingCharacterPositionInfo::Needs(std::uint64_t materialType) const {
    return MaterialInfos && std::any_of(MaterialInfos->begin(), MaterialInfos->end(),
                                        [=](const auto& material) { return material.MaterialType == materialType; });
}

// ---- Rarities

MaterialTypeRarityInfo::MaterialTypeRarityInfo(std::uint64_t materialType)
    : MaterialType(materialType),
      Icon(CategoryOf(materialType).iconData),
      TypeName(CategoryOf(materialType).typeName.Str()) {
    // At first every existing rarity is taken. The map is sorted by rarity, so its last key is the
    // highest; without any items CurrentRarity stays 0.
    for (const auto& item : SmithingMaterialsOfType(materialType))
        RarityInfoDict[item->rarity] = true;
    if (!RarityInfoDict.empty())
        CurrentRarity = RarityInfoDict.rbegin()->first;
}
// With the rarities 1, 2 and 4, a choice of 2 leaves 1 and 2 taken and 4 not. The number needn't
// be among the existing ones, since it is only compared.
void MaterialTypeRarityInfo::SetupRarity(std::uint32_t rarity) {
    CurrentRarity = rarity;
    for (auto& [each, isTaken] : RarityInfoDict)
        isTaken = each <= rarity;
}

}  // namespace Norwend::Models
