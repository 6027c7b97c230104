/*
 * Finds the rows behind equipment boards, equipment effects, slot enhancement and smithing, and
 * works out some answers from them, such as which levels lie ahead of a slot or which characters
 * use a material. Slot lookups by character first turn the base code into its kind, which selects
 * the hero or the beast code, and then filter the rows under that code by slot and level. The
 * material index is built from two tables and kept in a cache, while the other lookups read the
 * tables on each call.
 */
#include "Equipment.h"

#include <algorithm>

#include "masterdata/AuxiliaryEquipmentCostPatternData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EquipProductMaterialData.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/EquipmentEffectTableData.h"
#include "masterdata/EquipmentSlotEnhanceData.h"
#include "masterdata/EquipmentSlotEnhanceGroupData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using Token = Network::mission_protocol::enum_item_code_token;

Rows<EquipmentBoardData> EquipmentBoardTableHelper::GetEquipmentBoardData(std::uint32_t code) {
    auto slots = AllRows(Tables().EquipmentBoardTable.Find(code));
    // The sort works on the collected row pointers, not on the table itself, and being stable it
    // keeps table order among rows with the same slotCode.
    std::stable_sort(slots.begin(), slots.end(),
                     [](const auto& a, const auto& b) { return a->slotCode < b->slotCode; });
    return slots;
}
Ptr<const EquipmentBoardEffectData> EquipmentBoardTableHelper::GetEquipmentBoardEffectData(std::uint32_t code) {
    return FirstRow(GetEquipmentBoardEffectDataList(), &EquipmentBoardEffectData::equipmentBoardCode, code);
}
List<EquipmentBoardEffectData> EquipmentBoardTableHelper::GetEquipmentBoardEffectDataList() {
    return Tables().EquipmentBoardEffectTable;
}

Rows<EquipmentEffectTableData> EquipmentEffectTableHelper::GetEquipmentEffects(std::uint32_t personCode,
                                                                               EquipmentEffectTargetType targetType,
                                                                               std::uint32_t modelId,
                                                                               std::uint32_t battleCode) {
    // Effects are looked up by base person, so the person code is reduced first; the search then
    // narrows by target type and model.
    const auto effects = Tables()
                             .PartialData->EquipmentEffectTable.Find(PersonTableHelper::ToBasePersonCode(personCode))
                             .Find(static_cast<std::uint32_t>(targetType))
                             .Find(modelId);
    const auto ofBattle = AllRows(effects, &EquipmentEffectTableData::battleCode, battleCode);
    // Rows of the battle replace the general ones of battleCode 0 and aren't added to them. With
    // rows A and B for 0 and C for 7, battle 7 gives only C and battle 8 gives A and B.
    return ofBattle.empty() ? AllRows(effects, &EquipmentEffectTableData::battleCode, 0u) : ofBattle;
}

// ---- Slots

static std::int32_t KindOf(std::uint64_t baseCharacterCode) {
    return DataUtility::ToCodeToken(DataUtility::BaseCodeToCode(baseCharacterCode));
}
static Rows<EquipmentSlotEnhanceData> Steps(std::uint32_t code, std::uint32_t slot, std::uint32_t level,
                                            std::optional<std::uint32_t> targetLevel) {
    return AllRows(EquipmentSlotEnhanceTableHelper::GetSlotEnhanceDatas(code),
                   [&](const EquipmentSlotEnhanceData& row) {
                       // Excludes the current level and includes the target: level 3 with target 6
                       // gives the rows of 4, 5 and 6, and without a target just 4. A target at or
                       // below the level gives nothing.
                       return row.slot == slot && row.level > level && row.level <= targetLevel.value_or(level + 1);
                   });
}

List<EquipmentSlotEnhanceData> EquipmentSlotEnhanceTableHelper::GetSlotEnhanceDatas(std::uint32_t code) {
    return Tables2().EquipmentSlotEnhanceTable.Find(code);
}
EnhanceGrade EquipmentSlotEnhanceTableHelper::GetEnhanceGrade(std::uint32_t level) {
    if (level == 0)
        return EnhanceGrade::None;
    // Each limit belongs to the lower grade, and the tests rely on the limits rising. With limits
    // 10, 20 and 30, level 10 is Bronze, 11 is Silver and 31 is Rainbow.
    if (level <= GameSettingsHelper::EquipmentSlotEnhanceBronzeLevel())
        return EnhanceGrade::Bronze;
    if (level <= GameSettingsHelper::EquipmentSlotEnhanceSilverLevel())
        return EnhanceGrade::Silver;
    return level <= GameSettingsHelper::EquipmentSlotEnhanceGoldLevel() ? EnhanceGrade::Gold : EnhanceGrade::Rainbow;
}
Ptr<const EquipmentSlotEnhanceData> EquipmentSlotEnhanceTableHelper::GetEquipmentSlotEnhanceData(
    std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level) {
    // Here every kind other than character uses the beast code, whereas
    // GetEquipmentSlotEnhanceDatas gives no rows for kinds that are neither character nor monster.
    const std::uint32_t code = KindOf(baseCharacterCode) == Token::character
                                   ? GameSettingsHelper::HeroEquipmentSlotEnhanceCode()
                                   : GameSettingsHelper::BeastEquipmentSlotEnhanceCode();
    return FirstRow(GetSlotEnhanceDatas(code), [&](const Data& row) { return row.slot == slot && row.level == level; });
}
float EquipmentSlotEnhanceTableHelper::GetEnhanceRate(std::uint64_t baseCharacterCode, std::uint32_t slot,
                                                      std::uint32_t level) {
    return OrEmpty(GetEquipmentSlotEnhanceData(baseCharacterCode, slot, level)).enhanceRate;
}
Rows<EquipmentSlotEnhanceData> EquipmentSlotEnhanceTableHelper::GetEquipmentSlotEnhanceDatas(
    std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level,
    std::optional<std::uint32_t> targetLevel) {
    switch (KindOf(baseCharacterCode)) {
        case Token::character:
            return GetHeroEquipmentSlotEnhanceDatas(slot, level, targetLevel);
        case Token::monster:
            return GetBeastEquipmentSlotEnhanceDatas(slot, level, targetLevel);
        default:
            return {};
    }
}
Rows<EquipmentSlotEnhanceData> EquipmentSlotEnhanceTableHelper::GetHeroEquipmentSlotEnhanceDatas(
    std::uint32_t slot, std::uint32_t nowLevel, std::optional<std::uint32_t> targetLevel) {
    return Steps(GameSettingsHelper::HeroEquipmentSlotEnhanceCode(), slot, nowLevel, targetLevel);
}
Rows<EquipmentSlotEnhanceData> EquipmentSlotEnhanceTableHelper::GetBeastEquipmentSlotEnhanceDatas(
    std::uint32_t slot, std::uint32_t nowLevel, std::optional<std::uint32_t> targetLevel) {
    return Steps(GameSettingsHelper::BeastEquipmentSlotEnhanceCode(), slot, nowLevel, targetLevel);
}
Ptr<const EquipmentSlotEnhanceGroupData> EquipmentSlotEnhanceGroupTableHelper::GetEquipmentSlotEnhanceGroupData(
    std::uint32_t groupId) {
    // The match is on requiredGroupId, so the row found is the one that requires groupId, not the
    // one that bears it.
    return FirstRow(Tables2().EquipmentSlotEnhanceGroupTable, &EquipmentSlotEnhanceGroupData::requiredGroupId, groupId);
}

// ---- Smithing and costs

const EquipProductMaterialTableHelper::CharactersByMaterial&
EquipProductMaterialTableHelper::AllMaterialTypeCharacterBaseCodeDic() {
    // Building compares the product rows with each material type in turn, so the result is cached.
    static TableCache<CharactersByMaterial> cache;
    return cache.Get([] {
        CharactersByMaterial characters;
        // Collects the material types as keys first. Type 0 is left out, since otherwise each
        // product row with a 0 in a material column would be listed under it.
        for (const auto& item : AllRows(Tables().StackedItemTable))
            if (item->materialType)
                characters.try_emplace(item->materialType);
        // One combined test per type adds a character at most once to a type's list: a row with
        // materials 5, 5 and 9 goes once under 5 and once under 9. A type that no stacked item has
        // isn't indexed.
        for (const auto& [baseCode, row] : Tables().EquipProductMaterialTable)
            for (auto& [type, codes] : characters)
                if (row && (row->materialType1 == type || row->materialType2 == type || row->materialType3 == type ||
                            row->materialType4 == type || row->materialType5 == type || row->materialType6 == type))
                    codes.push_back(baseCode);
        return characters;
    });
}
std::vector<std::uint64_t> EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(
    std::uint64_t materialType) {
    const auto& characters = AllMaterialTypeCharacterBaseCodeDic();
    const auto found = characters.find(materialType);
    // Returns a copy, and an empty list for a type that isn't indexed.
    return found == characters.end() ? std::vector<std::uint64_t>() : found->second;
}

List<EquipProductData> EquipProductTableHelper::GetEquipProductData(std::uint64_t characterBaseCode) {
    const auto row = Tables().EquipProductMaterialTable.Find(characterBaseCode);
    // The character's row only gives the equipGroup, which is the key to the products.
    return row ? Tables().EquipProductTable.Find(row->equipGroup) : List<EquipProductData>();
}

Ptr<const AuxiliaryEquipmentCostPatternData> AuxEquipmentCostPatternTableHelper::GetCostPatternData(
    std::uint32_t costPatternCode) {
    return Tables().PartialData2->AuxiliaryEquipmentCostPatternTable.Find(costPatternCode);
}
std::optional<std::uint32_t> AuxEquipmentCostPatternTableHelper::GetCostCode(std::uint32_t auxEquipmentCostPatternCode,
                                                                             std::uint32_t level) {
    const auto costs = OrEmpty(GetCostPatternData(auxEquipmentCostPatternCode)).costCodePerLevel;
    // Contains is asked first, so that a missing level gives no value and can't be mistaken for a
    // cost code.
    return costs.Contains(level) ? std::optional(costs.Find(level)) : std::nullopt;
}

Ptr<const CompositionGoldCostRateData> CompositionGoldCostRateTableHelper::GetCompositionGoldCostRateData(
    std::int32_t rarity) {
    return Tables().CompositionGoldCostRate.Find(rarity);
}

}  // namespace Norwend::Zoz
