/*
 * Checks the lines that describe a skill, given as text in Detail and as icons in DetailIcons.
 * Rows of skills, actions and conditions are built by hand and passed to each kind of parameter,
 * with Power() doing so for damage. The fixture keeps the sample world loaded meanwhile.
 */
#include <gtest/gtest.h>

#include "masterdata/ConditionData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/skill/SkillParameters.h"

using NorwendData::ConditionData;
using NorwendData::ConditionEffectData;
using NorwendData::SkillActionData;
using NorwendData::SkillData;

class SkillParametersTest : public testing::Test {
protected:
    static std::string Power(const SkillData& skill, std::vector<float> powers) {
        std::vector<SkillActionData> rows;
        // Taken by reference, because damageParams points at the float itself, which lives in
        // powers until the call ends.
        for (const float& power : powers)
            rows.push_back({.damageParams = {&power, 1}});
        SkillParameterBase::Actions actions;
        // Pointers are taken only once rows is complete, as push_back may move its elements.
        for (const auto& row : rows)
            actions.push_back(&row);
        return SkillParameterDamageParam(&skill, actions).Detail;
    }
    const MasterData data{kSampleWorld};
    const SkillData plain{};
};

// What the row of a skill tells stands in front of what its actions do.
TEST_F(SkillParametersTest, ARowCanTellSomethingElse) {
    const SkillActionData area{.hitType = 1};
    // A text field left at 0 sets nothing. Otherwise it is one higher than the type it stands for:
    // rangeTypeText 1 reads like rangeType 0, and 2 like rangeType 1.
    const SkillData both{.rangeType = 1}, ground{.rangeType = 1, .rangeTypeText = 1}, air{.rangeTypeText = 2},
        single{.hitTypeText = 1}, far{.targetRange = 3, .targetRangeText = 7.5f};
    EXPECT_EQ(SkillParameterRangeType(&plain).Detail, "Anyone, best on the ground");
    EXPECT_EQ(SkillParameterRangeType(&both).Detail, "Anyone, even in the air");
    EXPECT_EQ(SkillParameterRangeType(&ground).Detail, "Anyone, best on the ground");
    EXPECT_EQ(SkillParameterRangeType(&air).Detail, "Anyone, even in the air");
    EXPECT_EQ(SkillParameterHitType(&plain, {&area}).Detail, "Area");
    EXPECT_EQ(SkillParameterHitType(&single, {&area, &area}).Detail, "Single");
    EXPECT_EQ(SkillParameterTargetRange(&far).Detail, "7.5m");
    // The 12.5 of the row is a percentage already and is shown as it stands, in place of the 100%
    // that the action would give.
    EXPECT_EQ(Power({.damageParamText = 12.5f}, {1}), "12.5%");
    EXPECT_EQ(SkillParameterRangeType().Detail, "--");
}

TEST_F(SkillParametersTest, PowerIsTheAverageOfWhatStrikes) {
    EXPECT_EQ(Power(plain, {0.125f}), "12%");  // halves to the even neighbour
    // The 0 doesn't strike and isn't counted: (0.125 + 0.13) / 2 = 0.1275, which gives 13%.
    // Divided by three it would be 8.5%.
    EXPECT_EQ(Power(plain, {0.125f, 0, 0.13f}), "13%");
    EXPECT_EQ(Power(plain, {}), "0%");
}

TEST_F(SkillParametersTest, KindsOfDamageStandInTheirOrder) {
    const SkillActionData slash{.hitSlash = 1, .damageType = 9}, magic{.damageType = 1};
    // Magic comes first although slash was passed first.
    EXPECT_EQ(SkillParameterDamageType({&slash, &magic}).Detail, "Magic・Slash");
    EXPECT_EQ(SkillParameterDamageType(SkillParameterBase::Actions()).Detail, "");
}

TEST_F(SkillParametersTest, ConditionsAreShownOnceWithTheirTimeOrValue) {
    const ConditionEffectData quick{.code = 108, .isDisplay = true}, slower{.code = 304, .isDisplay = true},
        secret{.code = 5};
    // Effect 108 shows its time, with 8999 milliseconds cut to 8 seconds, and its second condition
    // adds no icon. Effect 304 shows its value instead, 2.5 cut to 2, and not its 9 seconds.
    // Effect 5 lacks isDisplay and is left out, so two icons remain.
    const ConditionData eight{.code = 1, .effectType = 108, .effectStack = 1, .effectTime = 8999},
        again{.code = 2, .effectType = 108, .effectStack = 1, .effectTime = 8000},
        half{.code = 3, .effectType = 304, .effectTime = 9000, .value = 2.5f}, hidden{.code = 4, .effectType = 5};
    const SkillParameterConditionType row({&eight, &again, &half, &hidden}, {&quick, &quick, &slower, &secret});
    ASSERT_EQ(row.DetailIcons.size(), 2u);
    EXPECT_EQ(row.DetailIcons[0].EffectTime, 8);
    EXPECT_EQ(row.DetailIcons[1].EffectTime, 2);
    EXPECT_EQ(row.Detail, "");
    EXPECT_EQ(SkillParameterConditionType({}, {}).Detail, "None");
}
