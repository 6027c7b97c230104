/*
 * Turns the table rows of a skill into entries with title, text, order number and sprite. In each
 * class the constructor without data sets the fixed parts, and the one with data runs it first and
 * then fills in what it finds. Where the skill row has a value meant for display, that one goes
 * before what is worked out from the battle data. Missing skill rows are read through OrEmpty, so
 * they give a text as well.
 */
#include "SkillParameters.h"

#include <algorithm>
#include <cmath>

#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/ConditionData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "masterdata/SummonLimitType.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_damage_type.h"
#include "protocol/enum_item_code_token.h"

using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_battle_condition_type;
using Norwend::Network::mission_protocol::enum_damage_type;
using Norwend::Network::mission_protocol::enum_item_code_token;

// The text for an empty entry stands in Detail until a constructor with data replaces it.
SkillParameterBase::SkillParameterBase(const char* titleKey, int order, const char* sprite)
    : Title(TextOf(titleKey)), Detail(TextOf("DIC_SKILL_PARAM_EMPTY")), ChangedOrder(order), SpriteName(sprite) {}

// Numbers of a table may be anything.
static std::int32_t Whole(double value) {
    // The clamp has to come before the cast, since casting a double that doesn't fit is undefined;
    // 2e9 lies just within 32 bits. Halves go to the even number in the default rounding mode, so
    // 2.5 gives 2.
    return static_cast<std::int32_t>(std::clamp(std::nearbyint(value), -2e9, 2e9));
}
static int SecondsOf(const NorwendData::ConditionData& condition) {
    // effectTime counts thousandths of a second, and the division drops the remainder: 1500 gives
    // 1.
    return static_cast<std::int32_t>(condition.effectTime) / 1000;
}

// ---- Whom it reaches

SkillParameterRangeType::SkillParameterRangeType()
    : SkillParameterBase("DIC_SKILL_PARAM_RANGETYPE_TITLE", 1, "skillicon_target") {}
SkillParameterRangeType::SkillParameterRangeType(Skill skillData) : SkillParameterRangeType() {
    const auto& skill = OrEmpty(skillData);
    // The display value is shifted by one so that 0 can mean that it isn't set: 1 stands for type
    // 0, ground, and 2 for type 1. Every type but 0 is shown as both.
    const auto type = skill.rangeTypeText ? skill.rangeTypeText - 1 : skill.rangeType;
    Detail = TextOf(type == 0 ? "DIC_SKILL_PARAM_RANGETYPE_GROUND" : "DIC_SKILL_PARAM_RANGETYPE_BOTH");
}

SkillParameterHitType::SkillParameterHitType()
    : SkillParameterBase("DIC_SKILL_PARAM_HITTYPE_TITLE", 2, "skillicon_area") {}
SkillParameterHitType::SkillParameterHitType(Skill skillData, const Actions& skillActionDataList)
    : SkillParameterHitType() {
    const auto text = OrEmpty(skillData).hitTypeText;
    // A display value of 1 means single and anything above it area. At 0 the actions decide: one
    // with hitType 1 is enough for area, and without actions it is single.
    const bool isArea = text ? text > 1
                             : std::any_of(skillActionDataList.begin(), skillActionDataList.end(),
                                           [](const auto& action) { return action->hitType == 1; });
    Detail = TextOf(isArea ? "DIC_SKILL_PARAM_HITTYPE_AREA" : "DIC_SKILL_PARAM_HITTYPE_SINGLE");
}

SkillParameterTargetRange::SkillParameterTargetRange()
    : SkillParameterBase("DIC_SKILL_PARAM_TARGETRANGE_TITLE", 4, "skillicon_range") {}
SkillParameterTargetRange::SkillParameterTargetRange(Skill skillData) : SkillParameterTargetRange() {
    const auto& skill = OrEmpty(skillData);
    // The range meant for display is taken only if it is above 0, otherwise the one used in
    // battle.
    Detail = FormatText(TextOf("DIC_SKILL_PARAM_TARGETRANGE_FORMAT"),
                        skill.targetRangeText > 0 ? skill.targetRangeText : skill.targetRange);
}

// ---- What it does

SkillParameterDamageType::SkillParameterDamageType()
    : SkillParameterBase("DIC_SKILL_PARAM_DAMAGETYPE_TITLE", 3, "skillicon_Characteristic") {}
SkillParameterDamageType::SkillParameterDamageType(const Actions& skillActionDataList) : SkillParameterDamageType() {
    using Action = NorwendData::SkillActionData;
    // The order here is the order in the text. One action can match several kinds, such as
    // damageType 0 together with hitSlash 1, and each kind is named once however many actions have
    // it.
    const std::pair<const char*, bool (*)(const Action&)> kinds[] = {
        {"DIC_SKILL_PARAM_DAMAGETYPE_PHYSICAL", [](const Action& action) { return action.damageType == 0; }},
        {"DIC_SKILL_PARAM_DAMAGETYPE_MAGIC", [](const Action& action) { return action.damageType == 1; }},
        {"DIC_SKILL_PARAM_DAMAGETYPE_RECOVER", [](const Action& action) { return action.damageType == 2; }},
        {"DIC_SKILL_PARAM_DAMAGETYPE_SLASH", [](const Action& action) { return action.hitSlash == 1; }},
        {"DIC_SKILL_PARAM_DAMAGETYPE_BLOW", [](const Action& action) { return action.hitBlow == 1; }},
        {"DIC_SKILL_PARAM_DAMAGETYPE_STAB", [](const Action& action) { return action.hitStab == 1; }}};
    // The loop appends, so the text for an empty entry has to go first. If no action matches,
    // Detail stays empty and doesn't get that text back.
    Detail.clear();
    for (const auto& [key, isOfKind] : kinds)
        if (std::any_of(skillActionDataList.begin(), skillActionDataList.end(),
                        [is = isOfKind](const auto& action) { return is(*action); }))
            Detail += (Detail.empty() ? "" : "・") + TextOf(key);
}

SkillParameterDamageParam::SkillParameterDamageParam()
    : SkillParameterBase("DIC_SKILL_PARAM_DAMAGEPARAM_TITLE", 5, "skillicon_power") {}
SkillParameterDamageParam::SkillParameterDamageParam(Skill skillData, const Actions& skillActionDataList)
    : SkillParameterDamageParam() {
    float sum = 0;
    int count = 0;
    // Takes the average of the actions that have power. Those at 0 and those that revive are left
    // out of the sum and of the count: 1.2, 0 and 0.9 give 2.1 / 2, shown as 105.
    for (const auto& action : skillActionDataList)
        if (const float power = action->damageParams.Get(0);
            power > 0 && action->damageType != enum_damage_type::reborn) {
            sum += power;
            ++count;
        }
    const float told = OrEmpty(skillData).damageParamText;
    // Without a counted action the power is 0, which also avoids a division by zero.
    const float power = count ? std::nearbyint(sum / static_cast<float>(count) * 100) : 0;
    // The value from the skill row is a percentage already, so it isn't multiplied by 100 like the
    // average.
    Detail = FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), told > 0 ? told : power);
}

SkillParameterCoolTime::SkillParameterCoolTime()
    : SkillParameterBase("DIC_SKILL_PARAM_COOLTIME_TITLE", 6, "skillicon_chargetime") {}
SkillParameterCoolTime::SkillParameterCoolTime(Skill skillData) : SkillParameterCoolTime() {
    Detail = FormatText(TextOf("DIC_SKILL_PARAM_COOLTIME_FORMAT"), OrEmpty(skillData).coolTime);
}

// ---- Conditions that it adds

SkillParameterConditionTime::SkillParameterConditionTime()
    : SkillParameterBase("DIC_SKILL_PARAM_CONDITIONTIME_TITLE", 7, "skillicon_effecttime") {}
SkillParameterConditionTime::SkillParameterConditionTime(const Conditions& conditionList)
    : SkillParameterConditionTime() {
    // Shows the longest of the conditions, not their sum: 3000 and 8500 give 8. An empty list
    // gives 0.
    int longest = 0;
    for (const auto& condition : conditionList)
        longest = std::max(longest, SecondsOf(*condition));
    Detail = FormatText(TextOf("DIC_SKILL_PARAM_CONDITIONTIME_FORMAT"), longest);
}

SkillParameterConditionType::SkillParameterConditionType()
    : SkillParameterBase("DIC_SKILL_PARAM_CONDITIONTYPE_TITLE", 9, "skillicon_addeffect") {}
SkillParameterConditionType::SkillParameterConditionType(const Conditions& conditionList,
                                                         const Effects& conditionEffectList)
    : SkillParameterConditionType() {
    // Goes by the list before hidden effects are skipped: if all of them are hidden, there is
    // neither this text nor an icon.
    Detail = conditionEffectList.empty() ? TextOf("DIC_SKILL_PARAM_CONDITIONTYPE_NONE") : "";
    const auto random = GameSettingsHelper::RandomReleaseConditionEffectTypeList();
    for (const auto& effect : conditionEffectList) {
        if (!effect->isDisplay)
            continue;
        // Joins the two lists by effect code. An effect gets an icon for each of its conditions
        // that looks different, and none if no condition has its code; the icons follow the order
        // of the effects.
        for (const auto& condition : conditionList) {
            if (condition->effectType != effect->code)
                continue;
            const auto type = static_cast<std::int32_t>(condition->effectType);
            // For changes of the cool time the number on the icon is the condition's value,
            // rounded; for other types it is the duration in seconds.
            const bool showsValue =
                type == enum_battle_condition_type::cooltime_up || type == enum_battle_condition_type::cooltime_down;
            // Only types in the random release list pass their value on to the icon; the rest give
            // 0 there.
            const bool isRandom = Contains(random, condition->effectType);
            const DetailIconData icon{OrEmpty(effect->icon),
                                      showsValue ? Whole(condition->value) : SecondsOf(*condition),
                                      condition->effectStack, condition->effectType, isRandom ? condition->value : 0};
            // Several conditions can lead to the same icon, which is then shown once. Durations
            // are compared after rounding down, so 1200 and 1900 both count as 1.
            if (!Contains(DetailIcons, icon))
                DetailIcons.push_back(icon);
        }
    }
}

// ---- Whom it calls

SkillParameterSummonsDetail::SkillParameterSummonsDetail()
    : SkillParameterBase("DIC_SKILL_PARAM_SUMMONS_TITLE", 8, "skillicon_summon") {}
SkillParameterSummonsDetail::SkillParameterSummonsDetail(const Summons& summonsDataList, const Summoned& summoned,
                                                         int rarity, std::uint32_t level,
                                                         const Callback<std::uint64_t>& onTap)
    : SkillParameterSummonsDetail() {
    // The title from the constructor without data is replaced only if the code belongs to a
    // gimmick.
    if (DataUtility::ToCodeToken(summoned.code) == enum_item_code_token::gimmick)
        Title = TextOf("DIC_SKILL_PARAM_SUMMONS_GIMMICK_TITLE");
    // Without a name the text for an empty entry remains.
    if (!summoned.name.empty())
        Detail = summoned.name;
    OnTap = onTap;
    SummonsDataList = summonsDataList;
    DetailCode = summoned.code;
    Rarity = rarity;
    Level = level;
    // The first row speaks for the whole list when it comes to the kind of limit. The check is
    // needed because front may not be called on an empty list; the limit text is then left unset.
    if (!summonsDataList.empty())
        SummonTypeText = TextOf(summonsDataList.front()->summonLimitType == NorwendData::SummonLimitType::Individually
                                    ? "DIC_SKILL_PARAM_SUMMONS_INDIVIDUALLY_LIMIT"
                                    : "DIC_SKILL_PARAM_SUMMONS_TOTAL_LIMIT");
}
