/*
 * Declares static lookups for the battle's tables: a large helper for fighters, games, levels and
 * rewards, and small ones for assistants, drop items and the top menu. Callers pass a code and get
 * a const row, a List stored under a key, or Rows gathered by a search. A single row that isn't
 * found comes back as null and has to be tested. Some calls build on each other:
 * GetAICharacterStateData starts from a row such as GetAICharacterData returns.
 */
#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// The battle between Norwends: roles, parts, skills, games and the characters that the computer drives.
struct NorwendBattleTableHelper {
    static Ptr<const NorwendData::NorwendBattleRoleData> GetNorwendBattleRoleData(std::uint64_t baseModelId);
    static Ptr<const NorwendData::NorwendBattlePartsData> GetNorwendBattlePartData(std::uint64_t norwendPartCode);
    static Ptr<const NorwendData::NorwendBattleSkillData> GetNorwendBattleSkillData(std::uint64_t code);
    static Ptr<const NorwendData::NorwendBattleBodyData> GetNorwendBattleBodyData(std::uint64_t code);
    static Ptr<const NorwendData::NorwendBattleCoverData> GetNorwendBattleCoverData(std::uint64_t code);
    // Finds a game by its code whatever its joinPermission, unlike the list below.
    static Ptr<const NorwendData::NorwendBattleGameData> GetNorwendBattleGameData(std::uint32_t code);
    // Games that anybody may join.
    static Rows<NorwendData::NorwendBattleGameData> GetNorwendBattleGameDataListByType(
        NorwendData::NorwendBattleGameType type);

    // These three know codes by their low 32 bits.
    static Ptr<const NorwendData::NorwendBattleAICharacterData> GetAICharacterData(std::uint64_t code);
    static Ptr<const NorwendData::NorwendBattleAINorwendSetData> GetAINorwendSetData(std::uint64_t code);
    static Ptr<const NorwendData::NorwendBattleAIMobSetData> GetAIMobSetData(std::uint64_t code);
    // Takes a reference, so test the Ptr for null before dereferencing it for this call. Only
    // baseCode is read from the row, so its own state doesn't matter.
    static Ptr<const NorwendData::NorwendBattleAICharacterData> GetAICharacterStateData(
        const NorwendData::NorwendBattleAICharacterData& chara, std::uint32_t state);

    // Read it together with GetNextLevelData: with experience 150 and a next threshold of 300, the
    // player lacks 300 - 150 = 150.
    static Ptr<const NorwendData::NorwendBattlePlayerLevelData> GetLevelData(std::uint64_t exp);
    // Null at the top level, so a display of progress needs a case for that.
    static Ptr<const NorwendData::NorwendBattlePlayerLevelData> GetNextLevelData(std::uint64_t exp);
    static Ptr<const NorwendData::NorwendBattleAwardData> GetAwardData(std::uint32_t code);
    static Ptr<const NorwendData::NorwendBattleBadgeData> GetBadgeData(std::uint64_t code);
    static Ptr<const NorwendData::NorwendBattleConditionData> GetConditionData(std::uint64_t code);
    static Ptr<const NorwendData::KVBConditionEffectData> GetConditionEffectData(std::uint64_t code);
    static Ptr<const NorwendData::NorwendBattleConditionFxData> GetConditionFxData(std::uint32_t type);
    static Ptr<const NorwendData::KVBConquestSettingData> GetConquestSettingData(std::uint64_t code);

    static Ptr<const NorwendData::KVBAchievementData> GetAchievementData(std::uint64_t code);
    // Takes the shared base code, not the achievement's own code. Both are 64-bit, so the compiler
    // doesn't notice a mix-up.
    static Ptr<const NorwendData::KVBAchievementData> GetAchievementDataByBasecode(std::uint64_t baseCode);
    static NorwendData::List<NorwendData::KVBAchievementRewardData> GetAchievementRewardDataList(
        std::uint64_t baseCode);
    // The base code comes first and the clear value second; swapped arguments compile as well.
    static Ptr<const NorwendData::KVBAchievementRewardData> GetAchievementRewardData(std::uint64_t baseCode,
                                                                                     std::uint64_t clearValue);
    static Ptr<const NorwendData::NorwendBattleGameRewardData> GetNormalRewardData(std::uint32_t rewardCode);
    static Rows<NorwendData::KVBGameRankRewardData> GetRankRewardDataList(std::uint32_t gamecode);
};

struct NorwendBattleAssistantTableHelper {
    using Data = NorwendData::NorwendBattleAssistantData;
    // The keys are unsigned, while the lookup below takes a signed code and converts it.
    static NorwendData::Map<std::uint32_t, Ptr<const Data>> NorwendBattleAssistantTable();
    static Ptr<const Data> GetNorwendBattleAssistantData(std::int32_t code);
};

struct NorwendBattleDropItemTableHelper {
    using Data = NorwendData::NorwendBattleDropItemData;
    static NorwendData::List<Data> NorwendBattleDropItemTable();
    static Ptr<const Data> GetNorwendBattleDropItemData(std::uint64_t code);
};

struct NorwendBattleTopMenuTableHelper {
    using Data = NorwendData::NorwendBattleTopMenuData;
    static NorwendData::List<Data> NorwendBattleTopMenuTable();
    static Ptr<const Data> GetTopMenuData(std::uint32_t code);
    // The argument's type picks the overload, so a process type turned into a number would be
    // searched among the codes instead.
    static Ptr<const Data> GetTopMenuData(NorwendData::NsrwendBattleNextProcessType type);
};

}  // namespace Norwend::Zoz
