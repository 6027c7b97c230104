/*
 * Declares stateless lookups as static methods, grouped in structs by the tables they read, so no
 * object is needed to call them. Single rows come back as Ptr, which is null when nothing matches,
 * and several as Rows or List, which are then empty. A code can be passed on from one helper to
 * another, such as an enigma's code to those for its bosses, buffs and enemies.
 */
#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"

// Instance and elite dungeons, and the enigma.

namespace Norwend::Zoz {

struct InstanceDungeonTableHelper {
    using Data = NorwendData::InstanceDungeonData;
    static NorwendData::Map<std::uint32_t, Ptr<const Data>> InstanceDungeonTable();
    static Ptr<const Data> Get(std::uint32_t code);
    static Rows<Data> GetByDungeonId(std::uint32_t dungeonId);
    static Rows<NorwendData::RegulationTeamTableData> GetRegulationTeamFromInstanceDungeon(std::uint32_t code);
};

struct InstanceDungeonRewardTableHelper {
    static const auto& InstanceDungeonRewardTable() { return Tables().PartialData->InstanceDungeonRewardTable; }
    static Rows<NorwendData::InstanceDungeonRewardData> Get(std::uint32_t code);
};

struct EliteDungeonTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::EliteDungeonData>> EliteDungeonTable();
    static Ptr<const NorwendData::EliteDungeonData> Get(std::uint32_t code);
};

struct EnigmaTableHelper {
    using Data = NorwendData::EnigmaData;
    static Ptr<const Data> GetEnigmaData(std::uint32_t enigmaCode);
    // Keeps the order of the codes passed in and leaves out those with no row.
    static Rows<Data> GetEnigmaDataList(const std::vector<std::uint32_t>& enigmaCodeList);
    static Rows<Data> GetEnigmaDataListMatchSeasonCode(std::uint32_t seasonCode);
    static Ptr<const NorwendData::MobData> GetDisplayBossMobData(std::uint32_t enigmaCode);
};

// The dates of seasons are Japan's.
struct EnigmaSeasonTableHelper {
    static Ptr<const NorwendData::EnigmaSeasonData> GetEnigmaSeasonData(std::uint32_t seasonCode);
    static bool IsExsistInsessionSeasonData();  // from the first preparations on
    // Counts from startAt instead of prepareAt, so a season still in preparation doesn't count.
    static bool IsInAttackTime();
    // The season's general limit, unless one of its overwrite rules matches the character's type
    // bits.
    static std::uint32_t GetLimitUseCountPerCharacter(std::uint32_t seasonCode, std::uint64_t characterCode);
};

struct EnigmaBossTableHelper {
    static NorwendData::List<NorwendData::EnigmaBossData> GetEnigmaBossDataList(std::uint32_t enigmaCode);
};

struct EnigmaCharacterBuffTableHelper {
    static NorwendData::List<NorwendData::EnigmaCharacterBuffData> GetEnigmaCharacterBuffDataList(
        std::uint32_t enigmaCode);
    // Takes a base character code, as this is what is compared with param in the buff rows.
    static bool IsBuffTargetCharacter(std::uint32_t enigmaCode, std::uint64_t baseCharaCode);
};

struct EnigmaEnemyInformationTableHelper {
    static NorwendData::List<NorwendData::EnigmaEnemyInformationData> GetEnigmaEnemyInformationDataList(
        std::uint32_t enigmaCode);
};

struct EnigmaOrderTableHelper {
    static Ptr<const NorwendData::EnigmaOrderData> GetEnigmaOrderData(std::uint32_t code);
};

}  // namespace Norwend::Zoz
