/*
 * Answers questions about accessories from the loaded master data: equipment, abilities and their
 * limits, recycling and levels. The level functions build on one another: GetLevelData finds the
 * row reached with an amount of experience, and the level, the next row, the remainder and the
 * progress are derived from it. No results are kept between calls.
 */
#include "Accessories.h"

#include <limits>

#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/Pattern.h"
#include "engine/TextFormat.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/AccessoryLevelData.h"
#include "masterdata/AccessoryRecyleData.h"

using namespace NorwendData;
using namespace Norwend::Zoz;

namespace Norwend::Zoz {

Ptr<const AccessoryEquipmentData> AccessoryEquipmentTableHelper::GetItem(std::uint64_t code) {
    return Tables().PartialData->AccessoryEquipmentTable.Find(code);
}

// Types come in the order of their first appearance in the table, each once.
std::vector<std::uint32_t> AccessoryAbilityTableHelper::GetAvailableEffectTypes() {
    std::vector<std::uint32_t> types;
    for (const auto& ability : AllRows(Tables().PartialData->AccessoryAbilityTable))
        if (!Contains(types, ability->effectType))
            types.push_back(ability->effectType);
    return types;
}
std::string AccessoryAbilityTableHelper::GetAbilityName(std::uint32_t effectType) {
    // Compiled once, at the first call. The grade signs are not in the character class, so the
    // first group stops before them: "AbcⅡ" gives "Abc". The pattern isn't tied to the end, so
    // text after the grade is dropped as well.
    static const Pattern graded(R"(^([\p{L}\p{M}\p{Nd}\p{Pc}]+)(Ⅰ|Ⅱ|Ⅲ))");
    const std::string_view name =
        OrEmpty(FirstRow(Tables().PartialData->AccessoryAbilityTable, &AccessoryAbilityData::effectType, effectType))
            .name;
    if (const auto groups = graded.Match(name))
        return std::string((*groups)[1]);
    // An empty name passes silently; one that breaks the pattern is logged and returned whole.
    if (!name.empty())
        Log::Warning(FormatText("{0}は命名規則に従っていません", name));
    return std::string(name);
}

Ptr<const AccessoryRecyleData> AccessoryRecycleTableHelper::GetRecycleData(std::uint32_t srcGroupID) {
    return FirstRow(Tables().PartialData->AccessoryRecycleTable, &AccessoryRecyleData::srcGroupID, srcGroupID);
}

}  // namespace Norwend::Zoz

std::uint32_t AccessoryLevelHelper::MaxLevel() {
    // The number of rows serves as the highest level, which holds while levels run from 1 without
    // gaps.
    return static_cast<std::uint32_t>(Tables().PartialData->AccessoryLevelTable.size());
}
Ptr<const AccessoryLevelData> AccessoryLevelHelper::GetLevelData(std::uint32_t totalExp) {
    // The last match in table order counts, so the rows must stand in order of rising totalExp.
    // Below the first threshold there is no row.
    const auto reached = AllRows(Tables().PartialData->AccessoryLevelTable,
                                 [&](const Data& level) { return level.totalExp <= totalExp; });
    return reached.empty() ? nullptr : reached.back();
}
std::uint32_t AccessoryLevelHelper::GetLevel(std::uint32_t totalExp) {
    return OrEmpty(GetLevelData(totalExp)).level;
}
Ptr<const AccessoryLevelData> AccessoryLevelHelper::GetNextLevelData(std::uint32_t totalExp) {
    return Tables().PartialData->AccessoryLevelTable.Find(GetLevel(totalExp) + 1);
}
std::uint32_t AccessoryLevelHelper::GetCurrentLevelRemainderExp(std::uint32_t totalExp) {
    return totalExp - OrEmpty(GetLevelData(totalExp)).totalExp;
}
std::uint32_t AccessoryLevelHelper::GetNextLevelNeedDiffExp(std::uint32_t totalExp) {
    const auto next = GetNextLevelData(totalExp);
    // The width of the current level, not what is still missing: with thresholds 100 and 300, a
    // total of 150 gives 200. The remainder is then 50 and the progress 0.25.
    return next ? next->totalExp - OrEmpty(GetLevelData(totalExp)).totalExp : 0;
}
float AccessoryLevelHelper::GetExpProgressRate(std::uint32_t totalExp) {
    const std::uint32_t need = GetNextLevelNeedDiffExp(totalExp);
    return need ? static_cast<float>(GetCurrentLevelRemainderExp(totalExp)) / static_cast<float>(need) : 1;
}

float AccessoryAbilityLimitTableHelper::GetLimitValue(std::uint32_t effectType) {
    return Tables().PartialData->AccessoryAbilityLimitTable.Find(effectType, std::numeric_limits<float>::infinity());
}
