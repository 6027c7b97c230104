#pragma once
#include <map>

#include "masterdata/Rows.h"

// Items that change what a character is: growth spheres, which raise it at once to fixed values, and lotteries for its
// individual values.

struct ZuzeRevovaTableHelper {
    using Effect = NorwendData::ZuzeRevovaEffectData;
    using Skills = Norwend::Zoz::Rows<NorwendData::PassiveSkillData>;
    static Ptr<const Effect> GetEffectData(std::uint32_t code);
    static std::map<std::int32_t, std::uint32_t> GetEffectDict(std::uint32_t code);  // values by target of the protocol
    static bool IsMatchZuzeRevovaGroup(std::uint32_t groupCode, std::uint32_t zuzeRevovaCode);

    // What somebody would be after the sphere. It never lowers a value.
    static Ptr<const NorwendData::CharacterData> GetGrowCharacterData(Ptr<const NorwendData::CharacterData> data,
                                                                      const Effect& effect);
    static Skills GetGrowPassiveSkillList(const Skills& skillList, const Effect& effect);
    static Ptr<const NorwendData::SkillData> GetGrowSkillData(Ptr<const NorwendData::SkillData> skillData,
                                                              std::int32_t type, const Effect& effect);
    static std::uint32_t GetGrowData(std::uint32_t value, std::int32_t type, const Effect& effect);
    static std::uint32_t GetGrowLevelData(const Effect& effect);
};

struct IndividualStatusTableHelper {
    static const auto& Table() { return Norwend::Zoz::Tables2().IndividualStatusLotteryTable; }
    static Norwend::Zoz::Rows<NorwendData::IndividualStatusLotteryData> GetAvailableDataFromBaseCode(
        std::uint64_t baseCharacterCode);
    static Norwend::Zoz::Rows<NorwendData::StackItem> GetItems();
    static bool CanUseItem(std::uint64_t itemCode, std::uint64_t baseCharacterCode);
};
