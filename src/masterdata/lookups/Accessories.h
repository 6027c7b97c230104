#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

struct AccessoryEquipmentTableHelper {
    static const auto& Table() { return Tables().PartialData->AccessoryEquipmentTable; }
    static Ptr<const NorwendData::AccessoryEquipmentData> GetItem(std::uint64_t code);
};

struct AccessoryAbilityTableHelper {
    static const auto& Table() { return Tables().PartialData->AccessoryAbilityTable; }
    static std::vector<std::uint32_t> GetAvailableEffectTypes();
    // Without its grade: the names of abilities end in Ⅰ, Ⅱ or Ⅲ.
    static std::string GetAbilityName(std::uint32_t effectType);
};

struct AccessoryRecycleTableHelper {
    static Ptr<const NorwendData::AccessoryRecyleData> GetRecycleData(std::uint32_t srcGroupID);
};

}  // namespace Norwend::Zoz

// All accessories share one table of levels. Outside of it there is no level, no next one and no progress.
struct AccessoryLevelHelper {
    using Data = NorwendData::AccessoryLevelData;
    static const auto& Table() { return Norwend::Zoz::Tables().PartialData->AccessoryLevelTable; }
    static std::uint32_t MaxLevel();
    static Ptr<const Data> GetLevelData(std::uint32_t totalExp);
    static std::uint32_t GetLevel(std::uint32_t totalExp);
    static Ptr<const Data> GetNextLevelData(std::uint32_t totalExp);
    static std::uint32_t GetCurrentLevelRemainderExp(std::uint32_t totalExp);
    static std::uint32_t GetNextLevelNeedDiffExp(std::uint32_t totalExp);
    static float GetExpProgressRate(std::uint32_t totalExp);  // 1 at the last level
};

struct AccessoryAbilityLimitTableHelper {
    static const auto& Table() { return Norwend::Zoz::Tables().PartialData->AccessoryAbilityLimitTable; }
    static float GetLimitValue(std::uint32_t effectType);  // endless when there is no limit
};
