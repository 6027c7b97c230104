/*
 * Holds what a window says about a skill as separate lines, each with a title, a text and perhaps
 * some condition icons. The lines share one base type, so a list can mix kinds and a cell can draw
 * any of them without knowing which it has. Lists point to const lines through shared pointers, so
 * a line doesn't change once it is in a list. The kinds differ in which rows their constructors
 * read; the one for summons also keeps its rows and codes for later use.
 */
#pragma once
#include <memory>

#include "engine/Callback.h"
#include "masterdata/IconData.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillActionSummonsData.h"

// What a window tells of a skill, line by line. Each kind is made of the skill's rows, or of nothing for a skill that
// isn't set.

struct DetailIconData {
    NorwendData::IconData Icon;
    std::int32_t EffectTime = 0;  // seconds, or the value where that tells more
    std::uint32_t EffectStack = 0, ConditionEffectType = 0;
    float Value = 0;  // of those that release at random

    // Compares all five fields exactly, the float too, so the same icon with an effect time of 5
    // and of 6 counts as two entries. The cell for changed values relies on this to tell old
    // conditions from new ones.
    bool operator==(const DetailIconData& other) const {
        return Icon.Equals(other.Icon) && EffectTime == other.EffectTime && EffectStack == other.EffectStack &&
               ConditionEffectType == other.ConditionEffectType && Value == other.Value;
    }
};

struct SkillParameterBase {
    using Skill = Ptr<const NorwendData::SkillData>;
    using Actions = Norwend::Zoz::Rows<NorwendData::SkillActionData>;
    using Conditions = Norwend::Zoz::Rows<NorwendData::ConditionData>;
    using Effects = Norwend::Zoz::Rows<NorwendData::ConditionEffectData>;

    // Being virtual, this also makes the type polymorphic, which the dynamic_cast to
    // SkillParameterSummonsDetail in UISkillChangedParameterCell::IsChanged needs.
    virtual ~SkillParameterBase() = default;
    std::string Title, Detail;
    std::vector<DetailIconData> DetailIcons;
    int ChangedOrder = 0;
    std::string SpriteName, SummonTypeText;
    Callback<std::uint64_t> OnTap;

protected:
    SkillParameterBase(const char* titleKey, int order, const char* sprite);
};
using SkillParameterList = std::vector<std::shared_ptr<const SkillParameterBase>>;

struct SkillParameterRangeType : SkillParameterBase {
    SkillParameterRangeType();
    explicit SkillParameterRangeType(Skill skillData);
};
struct SkillParameterHitType : SkillParameterBase {
    SkillParameterHitType();
    SkillParameterHitType(Skill skillData, const Actions& skillActionDataList);
};
struct SkillParameterDamageType : SkillParameterBase {
    SkillParameterDamageType();
    explicit SkillParameterDamageType(const Actions& skillActionDataList);
};
struct SkillParameterTargetRange : SkillParameterBase {
    SkillParameterTargetRange();
    explicit SkillParameterTargetRange(Skill skillData);
};
struct SkillParameterDamageParam : SkillParameterBase {
    SkillParameterDamageParam();
    SkillParameterDamageParam(Skill skillData, const Actions& skillActionDataList);
};
struct SkillParameterCoolTime : SkillParameterBase {
    SkillParameterCoolTime();
    explicit SkillParameterCoolTime(Skill skillData);
};
struct SkillParameterConditionTime : SkillParameterBase {
    SkillParameterConditionTime();
    explicit SkillParameterConditionTime(const Conditions& conditionList);
};
struct SkillParameterConditionType : SkillParameterBase {
    SkillParameterConditionType();
    SkillParameterConditionType(const Conditions& conditionList, const Effects& conditionEffectList);
};

struct SkillParameterSummonsDetail : SkillParameterBase {
    using Summons = Norwend::Zoz::Rows<NorwendData::SkillActionSummonsData>;
    struct Summoned {
        std::uint64_t code = 0;
        std::string name;
    };
    SkillParameterSummonsDetail();
    // `rarity` and `level` are those of who has the skill.
    SkillParameterSummonsDetail(const Summons& summonsDataList, const Summoned& summoned, int rarity,
                                std::uint32_t level, const Callback<std::uint64_t>& onTap);

    // Only the first row counts. A line without rows gives 0 here and for the limit, so two lines
    // can be compared without a check for empty lists.
    float Coe() const { return SummonsDataList.empty() ? 0 : SummonsDataList.front()->coe; }
    std::uint32_t SummonsLimit() const { return SummonsDataList.empty() ? 0 : SummonsDataList.front()->summonsLimit; }

    Summons SummonsDataList;
    // UISkillChangedParameterCell::IsChanged compares this, so two lines with the same text but
    // different codes still count as changed.
    std::uint64_t DetailCode = 0;
    int Rarity = 0;
    std::uint32_t Level = 0;
};
