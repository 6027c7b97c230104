/*
 * Checks what single records work out from their own fields, with no tables loaded. Each test
 * fills a struct by hand, calls its methods and compares exact results. Rounding, limits and unset
 * fields are thereby pinned down to the last digit.
 */
#include <gtest/gtest.h>

#include "masterdata/ArmorParam.h"
#include "masterdata/EventMapRegularScheduleData.h"
#include "masterdata/MOB_STATUS.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/PlayVoiceData.h"
#include "masterdata/STATUS.h"
#include "masterdata/WeatherData.h"

using namespace NorwendData;

TEST(Records, EquipmentIsReckonedInSinglePrecision) {
    ArmorParam armor;
    armor.vitality = 50;
    armor.vitality_rate = 1.06f;  // 52.999996 in single precision
    armor.atk = 45;
    armor.atk_rate = 2.6f;
    armor.agility = 4;
    armor.damage_rate = 2.999999f;
    EXPECT_EQ(armor.Get(STATUS::MAX_HP), 53);
    // 45 * 2.6f is about 116.99999 and is cut to 116, while the 52.999996 above counts as 53: only
    // a tiny shortfall is forgiven.
    EXPECT_EQ(armor.Get(STATUS::ATK), 116);
    EXPECT_EQ(armor.Get(STATUS::AGI), 4);
    EXPECT_EQ(armor.Get(STATUS::DAMAGE_RATE), 3);
    EXPECT_EQ(armor.Get(static_cast<STATUS>(6)), 0);
    armor.damage_rate = 2.99999f;
    EXPECT_EQ(armor.Get(STATUS::DAMAGE_RATE), 2);
}

TEST(Records, MonstersGrowWhereTheyHaveARate) {
    static constexpr std::int32_t kStatus[] = {100, 7};
    static constexpr float kGrowth[] = {0.5f};
    MobData mob;
    mob.status = {kStatus, 2};
    mob.buildUpStatus = {kGrowth, 1};
    // 100 * (1 + 0.5 * 0.25) is 112.5 and becomes 113. The second status has no growth rate, so it
    // gives 0 and not its base of 7.
    EXPECT_EQ(mob.GetStatusValue(MOB_STATUS::MAX_HP, 0.25f), 113);
    EXPECT_EQ(mob.GetStatusValue(MOB_STATUS::ATK, 0.25f), 0);
}

TEST(Records, WeatherBlendsAcrossMidnight) {
    WeatherData evening, morning;
    evening.hour = 18;
    evening.directionLightColorRed = 200;
    evening.fogNear = 10;
    evening.code = 9;
    morning.hour = 6;
    morning.directionLightColorRed = 20;
    morning.fogNear = 20;
    const auto night = evening.Lerp(morning, 2, 30);
    // 2:30 is 8.5 of the 12 hours from 18:00 to 6:00: 200 - 180 * 8.5 / 12 = 72.5, cut to 72. Past
    // 6:00 the morning's values stay.
    EXPECT_EQ(night.directionLightColorRed, 72);
    EXPECT_EQ(evening.Lerp(morning, 0, 0).fogNear, 15);
    EXPECT_EQ(evening.Lerp(morning, 7, 0).fogNear, 20);
    EXPECT_EQ(evening.Lerp(evening, 20, 0).fogNear, 10);
    EXPECT_EQ(night.code, 0);
}

TEST(Records, DaysThatAreLeft) {
    EventMapRegularScheduleData schedule;
    schedule.endDay = Weekday::Sunday;
    schedule.openableDayFlag = 0b0100011;
    // Friday to Sunday counts both ends and the closed Saturday between them, hence 3. A start on
    // Saturday gives 0, as its bit isn't set.
    EXPECT_EQ(schedule.GetRemainingDays(Weekday::Friday), 3u);
    EXPECT_EQ(schedule.GetRemainingDays(Weekday::Monday), 7u);
    EXPECT_EQ(schedule.GetRemainingDays(Weekday::Sunday), 1u);
    EXPECT_EQ(schedule.GetRemainingDays(Weekday::Saturday), 0u);
}

TEST(Records, WhenAVoiceIsReleased) {
    PlayVoiceData voice;
    EXPECT_EQ(voice.releaseBitMask(), 0u);
    EXPECT_THROW(voice.releaseMinRarity(), std::bad_optional_access);
    voice._param1 = (std::uint64_t{1} << 32) + 5;
    EXPECT_EQ(voice.releaseMinRarity(), 5);
    // Bit numbers wrap at 64, so -1 means bit 63. C++ leaves such shifts undefined, so the number
    // has to be reduced first.
    for (const auto& [bit, mask] : {std::pair{3, 8ull}, {64, 1ull}, {-1, 1ull << 63}}) {
        voice._param3 = bit;
        EXPECT_EQ(voice.releaseBitMask(), mask) << bit;
    }
}

TEST(Records, SkillsOfTheNorwendBattle) {
    NorwendBattleSkillData skill;
    EXPECT_TRUE(skill.IsMultiSkill());
    // The comparison minds case, and an empty code differs from the unset one above.
    for (const auto& [code, isMulti] : {std::pair{"", false}, {"none", false}, {"None", true}, {"fan", true}}) {
        skill.multiAttackCode = code;
        EXPECT_EQ(skill.IsMultiSkill(), isMulti) << code;
    }
    NorwendBattlePartsData part;
    part.skillCTCorrection = 3;
    EXPECT_EQ(part.GetSkillCT(), 5);
    skill.baseCT = 2;
    part.skillData = &skill;
    EXPECT_EQ(part.GetSkillCT(), 6);
}
