#pragma once
#include <map>

#include "masterdata/Rows.h"

// Boards, effects and slots of equipment, and what smiths make it of.

namespace Norwend::Zoz {

struct EquipmentBoardTableHelper {
    static Rows<NorwendData::EquipmentBoardData> GetEquipmentBoardData(std::uint32_t code);  // by slot
    static Ptr<const NorwendData::EquipmentBoardEffectData> GetEquipmentBoardEffectData(std::uint32_t code);
    static NorwendData::List<NorwendData::EquipmentBoardEffectData> GetEquipmentBoardEffectDataList();
};

struct EquipmentEffectTableHelper {
    // Those of this battle, or else those of every battle.
    static Rows<NorwendData::EquipmentEffectTableData> GetEquipmentEffects(
        std::uint32_t personCode, NorwendData::EquipmentEffectTargetType targetType, std::uint32_t modelId,
        std::uint32_t battleCode);
};

enum class EnhanceGrade { None, Bronze, Silver, Gold, Rainbow };

// `slot` is a slot of the protocol. Heroes and beasts have a table each.
struct EquipmentSlotEnhanceTableHelper {
    using Data = NorwendData::EquipmentSlotEnhanceData;
    static const auto& Table() { return Tables2().EquipmentSlotEnhanceTable; }
    static NorwendData::List<Data> GetSlotEnhanceDatas(std::uint32_t code);
    static EnhanceGrade GetEnhanceGrade(std::uint32_t level);
    static Ptr<const Data> GetEquipmentSlotEnhanceData(std::uint64_t baseCharacterCode, std::uint32_t slot,
                                                       std::uint32_t level);
    static float GetEnhanceRate(std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level);
    // The steps from `level` to `targetLevel`, or only the next one.
    static Rows<Data> GetEquipmentSlotEnhanceDatas(std::uint64_t baseCharacterCode, std::uint32_t slot,
                                                   std::uint32_t level, std::optional<std::uint32_t> targetLevel = {});
    static Rows<Data> GetHeroEquipmentSlotEnhanceDatas(std::uint32_t slot, std::uint32_t nowLevel,
                                                       std::optional<std::uint32_t> targetLevel = {});
    static Rows<Data> GetBeastEquipmentSlotEnhanceDatas(std::uint32_t slot, std::uint32_t nowLevel,
                                                        std::optional<std::uint32_t> targetLevel = {});
};

struct EquipmentSlotEnhanceGroupTableHelper {
    static const auto& Table() { return Tables2().EquipmentSlotEnhanceGroupTable; }
    static Ptr<const NorwendData::EquipmentSlotEnhanceGroupData> GetEquipmentSlotEnhanceGroupData(
        std::uint32_t groupId);
};

// ---- Smithing and costs

struct EquipProductMaterialTableHelper {
    using CharactersByMaterial = std::map<std::uint64_t, std::vector<std::uint64_t>>;
    // The base codes of those whose equipment is made of a kind of material.
    static const CharactersByMaterial& AllMaterialTypeCharacterBaseCodeDic();
    static std::vector<std::uint64_t> GetCharacterBaseCodeFromMaterialType(std::uint64_t materialType);
};

struct EquipProductTableHelper {
    static NorwendData::List<NorwendData::EquipProductData> GetEquipProductData(std::uint64_t characterBaseCode);
};

struct AuxEquipmentCostPatternTableHelper {
    static Ptr<const NorwendData::AuxiliaryEquipmentCostPatternData> GetCostPatternData(std::uint32_t costPatternCode);
    static std::optional<std::uint32_t> GetCostCode(std::uint32_t auxEquipmentCostPatternCode, std::uint32_t level);
};

struct CompositionGoldCostRateTableHelper {
    static Ptr<const NorwendData::CompositionGoldCostRateData> GetCompositionGoldCostRateData(std::int32_t rarity);
};

}  // namespace Norwend::Zoz
