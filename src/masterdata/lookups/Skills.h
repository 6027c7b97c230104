/*
 * Declares the read-only lookups for skills, their actions and summons, passive skills and
 * conditions, as static functions without shared state in the helpers. Callers usually start from
 * a code, get a row, and pass it or a list of rows to the next helper, from skill to actions to
 * conditions to effects. The last helper joins these steps for a whole character. Single rows come
 * back as a Ptr that can be null, and lists can be empty.
 */
#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// The last digit of a skill's code is its level.
struct SkillTableHelper {
    using Data = NorwendData::SkillData;
    static Ptr<const Data> GetSkillData(std::uint64_t id);
    // The count is the number of evolution steps, not a level; 0 gives the row of id itself.
    static Ptr<const Data> GetEnhancedSkillData(std::uint64_t id, int enhancedTimes);
    // The result is a position in skill.skillActions, or -1, so test it before using it as an
    // index.
    static int GetSkillActionIndex(const Data& skill, Ptr<const NorwendData::SkillActionData> action);
    static std::int32_t GetSkillLevel(const Data& skill);
    // Works without the table: 120345 % 10 gives 5. The overload above reads the level field of a
    // row instead.
    static constexpr std::uint64_t GetSkillLevel(std::uint64_t skillCode) { return skillCode % 10; }
    static std::uint64_t ConvertSkillLevel(std::uint64_t skillCode,
                                           std::uint32_t level);  // the same code when there is none
    // Counts upward from the given row, so any level of the skill can be passed in.
    static std::int32_t GetSkillMaxLevel(const Data& skill);
};

struct SkillActionTableHelper {
    using Data = NorwendData::SkillActionData;
    static Ptr<const Data> GetSkillActionData(std::uint64_t id);
    static bool IsNeedTargetSkill(const Data& action);
    static bool IsTargetOnly(const Data& action);
    static bool IsTrackingTarget(const Data& action);
    static Rows<Data> GetAllSkillActionData(Ptr<const NorwendData::SkillData> skill);  // each with what follows it
    static bool IsMovingSkill(Ptr<const NorwendData::SkillData> skill);
    // Expects the code of an action. A skill code has the same type and would compile, but would
    // be looked up in the wrong table.
    static bool IsMovingSkill(std::uint64_t actionCode);
};

// The two shorter names below only pass their call on, so a change to the longer ones reaches
// both.
struct SkillActionSummonsTableHelper {
    using Data = NorwendData::SkillActionSummonsData;
    static NorwendData::Map<std::uint32_t, Ptr<const Data>> GetSkillActionSummonsData(std::uint64_t id);
    static Ptr<const Data> GetPlayerSkillActionSummonsData(const Rows<NorwendData::SkillActionData>& actions);
    static Rows<Data> GetPlayerSkillActionSummonsDataList(const Rows<NorwendData::SkillActionData>& actions);
    static Ptr<const Data> GetPlayerSummonsData(const Rows<NorwendData::SkillActionData>& actions) {
        return GetPlayerSkillActionSummonsData(actions);
    }
    static Rows<Data> GetPlayerSummonsDataList(const Rows<NorwendData::SkillActionData>& actions) {
        return GetPlayerSkillActionSummonsDataList(actions);
    }
    static std::uint32_t GetSummonTotalLimit(const Rows<NorwendData::SkillActionData>& actions);
};

// One row for each effect of a passive skill; the first stands for the skill.
struct PassiveSkillTableHelper {
    using Data = NorwendData::PassiveSkillData;
    static Ptr<const Data> GetPassiveSkillData(std::uint32_t code);
    // Holds all effects of the skill; the other lookups by code return just the first of these
    // rows.
    static NorwendData::List<Data> GetPassiveSkillAllData(std::uint32_t code);
    static Ptr<const Data> GetEnhancedPassiveSkillData(std::uint32_t code, int enhancedTimes);
    static constexpr std::uint32_t GetSkillLevel(std::uint32_t passiveSkillCode) { return passiveSkillCode % 10; }
    // Gives the same answer as the overload above for the row's code; the skillLevel field plays
    // no part.
    static std::uint32_t GetSkillLevel(const Data& skill);
    static const Rows<Data>& GetSameBaseCodePassiveSkillList(std::uint32_t basePassiveSkillCode);
    static bool IsCounterSkill(std::uint32_t effectType);
    static std::uint64_t CodeInValue(const Data& skill);  // some effects name a skill or a condition there; 0: none
    // The level is compared with the skillLevel field, not with the last digit of the code.
    static Ptr<const Data> GetPassiveSkillDataByLevel(std::uint32_t basePassiveSkillCode, std::uint32_t level);
    static std::uint32_t OverrideSkillCode(std::uint32_t baseSkillCode, std::uint32_t overrideSkillCode);
};

struct LeaderSkillTableHelper {
    static Ptr<const NorwendData::LeaderSkillData> GetLeaderSkillData(std::uint32_t code);
};

// ---- Conditions: what skills put on who fights

struct ConditionTableHelper {
    using Data = NorwendData::ConditionData;
    using Effect = NorwendData::ConditionEffectData;
    // Returns a reference, also for code 0, while FindAllConditionsEx builds a new list on each
    // call.
    static const Rows<Data>& FindAllConditions(std::uint32_t code);
    static Rows<Data> FindAllConditionsEx(std::uint32_t code);  // with those that belong to it
    static Ptr<const NorwendData::ConditionExtendData> GetConditionExtendData(std::uint32_t code);
    static Ptr<const Data> GetConditionData(std::uint32_t code);
    static Ptr<const Effect> GetConditionEffectData(std::uint32_t effectType);
    // Only effects of type 515 count here, so a passive skill that works through a counter gives
    // an empty list.
    static Rows<Data> GetAllConditionData(const NorwendData::PassiveSkillData& skill);  // from the start of a battle
    static Rows<Data> GetAllConditionData(const Rows<NorwendData::SkillActionData>& actions);
    static Rows<Effect> GetConditionEffects(const Rows<Data>& conditions);
    template <class Source>
    static Rows<Effect> GetAllConditionEffectData(const Source& source) {
        // The type of source picks the overload: a passive skill or a list of actions. Other types
        // don't compile unless an overload is added above.
        return GetConditionEffects(GetAllConditionData(source));
    }
    static Ptr<const NorwendData::ConditionStackData> GetConditionStackData(std::uint32_t type);
};

struct ConditionPatternTableHelper {
    // A code of 0 stands for the default pattern, not for none.
    static Ptr<const NorwendData::ConditionPatternData> GetConditionPatternData(std::uint32_t code);
};

struct ConditionResistDisplayTableHelper {
    static Ptr<const NorwendData::ConditionResistDisplayData> GetConditionResistDisplayData(std::uint32_t effectType);
};

// Which conditions a character can inflict and which it resists: for filters and sorting.
struct AbnormalConditionTableHelper {
    // These numbers are compared with the effectType of passive skills. For 502, 503 and 511 to
    // 514 the effect value is read as a skill code, for 515 as a condition code, so a new constant
    // also needs a decision on how its value is read.
    static constexpr std::uint32_t CounterSkillEffectType = 502;
    static constexpr std::uint32_t DeadCounterSkillEffectType = 503;
    static constexpr std::uint32_t DeadCounterSafeSkillEffectType = 511;
    static constexpr std::uint32_t DeadCounterLiveSkillEffectType = 512;
    static constexpr std::uint32_t DeadCounterSafeLiveSkillEffectType = 513;
    static constexpr std::uint32_t FriendTakenDamageCounterEffectType = 514;
    static constexpr std::uint32_t StartTimeConditionType = 515;
    using EffectTypes = std::vector<std::uint32_t>;

    static Ptr<const NorwendData::ConditionSkillData> GetAbnormalConditionSkillData(std::uint64_t baseCharacterCode);
    static Rows<NorwendData::ConditionAttackData> GetGroupConditions(std::uint32_t effectType);
    // Needs no equipment and covers all skills of the character; the next function narrows this to
    // the skills in use. Both return each type once.
    static EffectTypes GetAllSkillEffectTypeList(std::uint64_t baseCharacterCode);
    static EffectTypes GetSkillEffectTypeList(Ptr<const NorwendData::CharacterData> character,
                                              Ptr<const NorwendData::ItemData> mainEquipment,
                                              Ptr<const NorwendData::ItemData> subEquipment);
    // Can list a type more than once, as can the cross counter and resistance lists below; remove
    // repeats before counting.
    static EffectTypes GetSpecificSkillsConditionEffectType(std::uint64_t baseCharacterCode,
                                                            std::uint32_t specificSkillType);
    static Rows<NorwendData::ConditionData> GetConditionDatas(std::uint64_t skillCode);
    // Takes passive skills, while the overload above takes a single active or normal skill; the
    // type of the argument decides.
    static Rows<NorwendData::ConditionData> GetConditionDatas(NorwendData::List<std::uint32_t> passiveSkillCodes);
    static Rows<NorwendData::ConditionData> GetCharacteristicConditionDatas(NorwendData::List<std::uint64_t> codes);
    static EffectTypes GetCrossCounterConditionEffectTypes(const NorwendData::CharacterData& character);
    static EffectTypes GetResistanceEffectTypeList(const NorwendData::CharacterData& character);
    static EffectTypes GetAllResistanceEffectTypeList(std::uint64_t baseCharacterCode);
    // Both sorted lists are built anew on each call, so a caller may change its copy, or keep it
    // to avoid sorting again.
    static Rows<NorwendData::ConditionAttackData> GetSortedDisplayAttackConditionDatas();
    static Rows<NorwendData::ConditionResistanceData> GetSortedDisplayResistanceConditionDatas();
};

}  // namespace Norwend::Zoz
