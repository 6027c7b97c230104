/*
 * Offers static lookups that turn a code, level, rarity or group id into a const row or one of its
 * fields. Parts and facilities follow the same pattern: GetItem finds the row itself, and
 * GetEvolutionSourceData goes one step back in the chain. An unknown key gives null for a single
 * row, except in GetNorwendTableData, which has a fallback. The talk helper differs from the rest,
 * as it also declares functions for a saved list of codes.
 */
#pragma once
#include "masterdata/Rows.h"

// The player's wagon, the Norwend: bodies, parts, covers, levels and the facilities on it.

namespace Norwend::Zoz {

struct NorwendTableHelper {
    static Ptr<const NorwendData::NorwendTableData> GetDefaultTableData();
    static Ptr<const NorwendData::NorwendTableData> GetNorwendTableData(std::uint64_t code);  // or the default body
};

struct NorwendPartsTableHelper {
    using Data = NorwendData::NorwendPartsData;
    static Ptr<const Data> GetItem(std::uint64_t code);
    static Ptr<const Data> GetEvolutionSourceData(std::uint64_t code);  // the part that evolves into this one
    // Accepts null, so the result of GetItem can go straight in.
    static bool IsAttackEquipment(Ptr<const Data> data);
};

// Group ids are ingoing ones here, except in GetIngoingId, which takes the outgoing id and works
// the other way.
struct NorwendPartsConvertTableHelper {
    static Ptr<const NorwendData::NorwendPartsConvertData> GetNorwendPartsConvertData(std::uint64_t inGroupId);
    // Ask this first where a missing conversion has to be told apart from a row, since the value
    // getters below don't report the difference.
    static bool IsConvertableItem(std::uint64_t groupId);
    static std::uint64_t GetOutgoingId(std::uint64_t groupid);
    static std::uint32_t GetRequiredNumber(std::uint64_t groupid);
    static std::uint32_t GetPrice(std::uint64_t groupid);
    static std::uint32_t GetSuccessRate(std::uint64_t groupid);
    static std::uint64_t GetIngoingId(std::uint64_t outGroupId);
};

struct NorwendCoverTableHelper {
    static Ptr<const NorwendData::NorwendCoverData> GetNorwendCoverData(std::uint64_t coverCode);
};

struct NorwendLevelTableHelper {
    static Ptr<const NorwendData::NorwendLevelTableData> GetNorwendLevelData(std::uint32_t level);
    static std::uint32_t GetMaxTotalExp();
    // Gives the lowest level with exactly this unlock level, or 0 when there is none.
    static std::uint32_t GetRequiredNorwendLevelForGuildRequestUnlockLevel(std::uint32_t unlockLevel);
    // Several levels may share a value, so going there and back can end lower: 12 may give 3, and
    // 3 then gives 10.
    static std::uint32_t GetGuildRequestUnlockLevel(std::uint32_t norwendLevel);
};

struct NorwendMonsterRecycleTableHelper {
    static std::uint32_t GetAnima(std::uint32_t rarity);
    static std::uint32_t GetPrice(std::uint32_t rarity);
};

// ---- Facilities

struct NorwendFacilityTableHelper {
    using Data = NorwendData::NorwendFacilityData;
    static Ptr<const Data> GetItem(std::uint64_t code);
    static Ptr<const Data> GetEvolutionSourceData(std::uint64_t code);
    // Takes the code of any level of the facility, since the search goes through the shared base
    // code; code 0 is the exception.
    static Ptr<const Data> GetMaxLevelItem(std::uint64_t code);
    static std::string GetNameByType(std::uint32_t type);  // a facility effect type of the protocol
    static Rows<Data> GetItemsBasedBaseCode(std::uint64_t baseCode);
};

// What characters say at the facilities, and which of these talks the player has already chosen on this device.
struct NorwendFacilityTalkTableHelper {
    using Data = NorwendData::NorwendFacilityTalkData;
    // The number of arguments picks the overload: a series with a flag gives a list, a single code
    // gives one talk.
    static NorwendData::List<Data> GetNorwendFacilityTalkData(std::uint32_t baseCharacterSeries, bool isConditions);
    static Ptr<const Data> GetNorwendFacilityTalkData(std::uint32_t code);
    static Ptr<const Data> GetNorwendFacilityTalkDataByStoryCode(std::uint64_t storyTableCode);

    static constexpr const char* ALREADY_SELECTED_TALK_FLAG_ID = "AlreadySelectedTalkFlagId";
    // The vector is a copy, so changing it alone leaves the stored list as it was.
    static std::vector<std::uint32_t> GetSavedDataList();
    static void SaveDataList(const std::vector<std::uint32_t>& value);
    static bool IsNewTalk(std::uint32_t code);
    static void SetToOldTalk(std::uint32_t code);
    static void ClearTalkFlagData();
};

struct NorwendModelTableHelper {
    using Data = NorwendData::NorwendModelTableData;
    static NorwendData::List<Data> GetNorwendModelDataList(std::uint64_t code);
    // Needs the exact level and doesn't fall back to a lower one.
    static Ptr<const Data> GetNorwendModelData(std::uint64_t code, std::uint32_t level);
};

struct NorwendEventCharaTableHelper {
    static Ptr<const NorwendData::NorwendEventCharaData> GetNorwendEventCharaData(std::uint32_t code);
};

}  // namespace Norwend::Zoz
