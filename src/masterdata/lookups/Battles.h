/*
 * Declares stateless lookups in the master data for everything around a battle. Single rows come
 * back as pointers that can be null, groups as lists, maps or filtered rows that can be empty, so
 * callers check for one or the other.
 */
#pragma once

#include "masterdata/Rows.h"

// Battles: their definitions, waves, monsters, gimmicks, and which teams may take part.

namespace Norwend::Zoz {

struct BattleTableHelper {
    static Ptr<const NorwendData::BattleTableData> GetBattleTableData(std::uint32_t battleId);
};

struct BattleWaveTableHelper {
    using Data = NorwendData::BattleWaveTableData;
    // Leaves out the rows of the group that are marked as no enemy.
    static Rows<Data> GetBattleWaveDataEnemyList(std::uint64_t groupId);
    // Searches the groups in their order; rows that are no enemies aren't found, even with a
    // matching code.
    static Ptr<const Data> GetBattleWaveDataEnemy(const std::vector<std::uint64_t>& groupIdList, std::uint32_t code);
};

struct MobTableHelper {
    static Ptr<const NorwendData::MobData> GetMobData(std::uint32_t id);
    // Several monsters can share a base character; this gives the first in the table.
    static Ptr<const NorwendData::MobData> GetBaseMobData(std::uint64_t baseCharacterCode);
};

struct MobCoefficientTableHelper {
    // The coefficients of one code by level; the overload below picks a single level from them.
    static NorwendData::Map<std::int32_t, Ptr<const NorwendData::MobCoefficientData>> GetCoefficient(std::int32_t code);
    static Ptr<const NorwendData::MobCoefficientData> GetCoefficient(std::int32_t code, std::int32_t level);
};

struct GimmickTableHelper {
    static Ptr<const NorwendData::GimmickData> GetGimmickData(std::uint64_t code);
    // Needs an exact level, as nothing is interpolated between rows.
    static Ptr<const NorwendData::GimmickCoefficientData> GetGimmickCoefficientData(std::uint64_t code,
                                                                                    std::int32_t level);
};

struct BarrierTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::BarrierData>> BarrierTable();
    // Searches by attribute, while the map from BarrierTable has its own keys.
    static Ptr<const NorwendData::BarrierData> Get(std::uint32_t attribute);
};

struct BattleFieldConditionTableHelper {
    static Ptr<const NorwendData::BattlefieldConditionData> GetBattlefieldConditionData(std::uint32_t code);
};

struct BattleItemTableHelper {
    static Ptr<const NorwendData::BattleItemData> GetBattleItemData(std::uint32_t itemcode);
};

// ---- Formations and regulations

struct RecommendFormationTableHelper {
    static Ptr<const NorwendData::RecommendFormationDeckData> GetRecommendFormationDeckData(std::uint32_t code);
    static NorwendData::List<NorwendData::RecommendFormationSlotData> GetRecommendFormationSlotList(
        std::uint32_t deckCode);
};

// The rows of one regulation are its restrictions.
struct RegulationTeamTableHelper {
    // Empty for regulation 0, which means that there is none.
    static Rows<NorwendData::RegulationTeamTableData> GetRegulationTeamData(std::uint64_t regulationId);
    // Goes through the battle's own regulation code, so a battle without one gives no rows, just
    // like battle 0.
    static Rows<NorwendData::RegulationTeamTableData> GetRegulationTeamFromBattle(std::uint32_t battleCode);
};

struct RegulationTeamIconTableHelper {
    using Data = NorwendData::RegulationTeamIconData;
    static NorwendData::List<Data> GetRegulationTeamIconList(std::uint32_t category);
    static const Data& GetRegulationTeamIcon(std::uint32_t category, std::uint64_t value);  // an empty one if missing
};

}  // namespace Norwend::Zoz
