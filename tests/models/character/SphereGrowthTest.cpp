/*
 * Checks what a sphere makes of one hero and what hours of training add to him, before anything is
 * spent. The fixture loads two small sets of tables and builds a level 2 hero from a server
 * record. With pairs him with the effect of a sphere, and each test reads the outcome from that.
 * Since the preview is built anew at each call, a test can change the hero in between and ask
 * again.
 */
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/lookups/Growth.h"
#include "models/character/SphereGrowth.h"
#include "models/character/TrainingPlan.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_zuzerevova_effect_target.h"
#include "tests/models/character/OwnedCharacters.h"

using namespace Norwend::Models;
using Target = Norwend::Network::mission_protocol::enum_zuzerevova_effect_target;

namespace {

// Both forms share a baseCharacterCode, so the one of rarity 4 is what the hero can turn into.
// Each level is 100 experience above the last, and the experience table goes on to level 6, past
// the maxLevel of either form, so that a cap has something to cut off.
constexpr const char* kTables = R"({
    "CharacterTable": {
        "60000000203": {"code": 60000000203, "baseCharacterCode": 600000002, "rarity": 3, "maxLevel": 4, "expCode": 1,
                        "limitBreakTableCode": 1, "skill": {"passiveSkillCodeList": [101, 201]}},
        "60000000204": {"code": 60000000204, "baseCharacterCode": 600000002, "rarity": 4, "maxLevel": 5, "expCode": 1,
                        "limitBreakTableCode": 1, "skill": {"passiveSkillCodeList": [101, 201, 301]}}},
    "LimitBreakTable": {"1": {"0": {"code": 1, "maxLevel": 4}}},
    "CharacterExpTable": {"1": {"1": {"code": 1, "level": 1, "totalExp": 0}, "2": {"code": 1, "level": 2, "totalExp": 100},
                                "3": {"code": 1, "level": 3, "totalExp": 200}, "4": {"code": 1, "level": 4, "totalExp": 300},
                                "5": {"code": 1, "level": 5, "totalExp": 400}, "6": {"code": 1, "level": 6, "totalExp": 500}}},
    "SkillTable": {"1": {"code": 1, "level": 1, "evolutionCode": 2}, "2": {"code": 2, "level": 2}},
    "PassiveSkillTable": {
        "101": [{"code": 101, "basePassiveSkillCode": 100, "skillLevel": 1, "maxLevel": 2, "evolutionCode": 102}],
        "102": [{"code": 102, "basePassiveSkillCode": 100, "skillLevel": 2, "maxLevel": 2}],
        "201": [{"code": 201, "basePassiveSkillCode": 200, "skillLevel": 1, "maxLevel": 2, "evolutionCode": 202}],
        "202": [{"code": 202, "basePassiveSkillCode": 200, "skillLevel": 2, "maxLevel": 2}],
        "301": [{"code": 301, "basePassiveSkillCode": 300, "skillLevel": 1, "maxLevel": 1}]}})";
constexpr const char* kSpheres = R"({"ZuzeRevovaEffectTable": {
    "1": {"code": 1, "effectDict": {"0": 4, "2": 3}},
    "2": {"code": 2, "effectDict": {"2": 2, "7": 1}},
    "3": {"code": 3, "effectDict": {"9": 9}},
    "4": {"code": 4, "effectDict": {"13": 2}},
    "5": {"code": 5, "effectDict": {"4": 2}}}})";

class SphereGrowthTest : public OwnedCharactersTest {
protected:
    SphereGrowthTest() : OwnedCharactersTest(kTables, kSpheres) {
        Norwend::Network::mission_protocol::characterinformation_struct record;
        record.serial = 7;
        record.code = 60000000203;
        // Level 2 with 150 experience is half way from 100 to 200. The second passive skill is
        // 202, already the evolved form of 201, while 101 can still rise once.
        record.level = {2, 150, 0, 0};
        record.equipment.resize(2);
        record.defaultskill = 1;
        record.passiveskill = {101, 202};
        rowan = Shared<CharacterInventoryInfo>::Make(record);
    }
    SphereGrowth With(std::uint32_t sphere) const { return {*rowan, ZuzeRevovaTableHelper::GetEffectData(sphere)}; }
    Shared<CharacterInventoryInfo> rowan;
};

}  // namespace

TEST_F(SphereGrowthTest, SpheresRaiseAndNeverLower) {
    // Sphere 1 asks for rarity 4 and level 3, so the result is the form 60000000204 at level 3.
    const auto next = With(1);
    EXPECT_TRUE(next.CanGrow());
    EXPECT_EQ(next.data->code, 60000000204u);
    EXPECT_EQ(next.changes[Target::level].after, 3u);
    EXPECT_EQ(next.changes[Target::skilllevel_passive_2].after, 2u);  // better already than its new form has it
    EXPECT_FALSE(next.changes[Target::skilllevel_passive_3].before);
    EXPECT_EQ(next.changes[Target::skilllevel_passive_3].after, 1u);

    // The level is targeted but the hero has it already, so being targeted doesn't mean that
    // anything grows.
    const auto useless = With(2);
    EXPECT_FALSE(useless.CanGrow());
    EXPECT_TRUE(useless.changes[Target::level].isTargeted);
    EXPECT_EQ(useless.changes[Target::level].after, 2u);
    EXPECT_EQ(With(3).changes[Target::skilllevel_passive_1].after, 2u);  // no further than the skill goes
    EXPECT_TRUE(With(3).CanGrow());
    EXPECT_FALSE(With(4).CanGrow());  // it has no such skill
    EXPECT_TRUE(With(5).CanGrow());
    EXPECT_FALSE(SphereGrowth(*rowan, nullptr).CanGrow());
}

TEST_F(SphereGrowthTest, SavedExperienceAddsLevelsUpToTheHighest) {
    EXPECT_EQ(With(1).extraLevels, 0);
    rowan->ExpSaving = 100;
    // The saving counts on top of the new level: 200 for level 3 and 100 saved make 300, which is
    // level 4. Counted from the hero's own 150 it would be 250 and no level more.
    EXPECT_EQ(With(1).extraLevels, 1);
    rowan->ExpSaving = 10'000;
    EXPECT_EQ(With(1).extraLevels, 2);  // 5 for its new form
}

TEST_F(SphereGrowthTest, TrainingEndsWithTheHighestLevel) {
    NorwendData::NorwendFacilityData facility;
    facility.effectValue = 60;
    facility.effectTime = 1;
    facility.effectStackLimit = 12;
    TrainingPlan plan(&facility, rowan);
    // His form ends at level 4, which takes 300 experience. At 60 an hour the missing 150 need 2.5
    // hours, rounded up to 3, well below the stack limit of 12.
    EXPECT_EQ(plan.Hour(), 3);  // 150 experience are missing
    EXPECT_EQ(plan.LevelAfter(), 4u);
    EXPECT_FLOAT_EQ(plan.GaugeAfter(), 1);
    plan.SetHour(4);
    EXPECT_EQ(plan.Hour(), 3);
    // One hour makes 150 + 60 = 210: level 3, and 10 of the 100 experience towards level 4.
    plan.SetHour(1);
    EXPECT_EQ(plan.LevelAfter(), 3u);
    EXPECT_FLOAT_EQ(plan.GaugeAfter(), 0.1f);
    plan.SetHour(0);
    EXPECT_EQ(plan.Hour(), 1);
    EXPECT_FALSE(plan.WhyNot());

    // Nothing is missing now, yet the plan still has its lowest hour, 1, rather than 0 or less.
    rowan->Expericence = 1'000;  // more than anybody can use
    EXPECT_EQ(TrainingPlan(&facility, rowan).Hour(), 1);
    facility.effectTime = 0;
    EXPECT_TRUE(TrainingPlan(&facility, rowan).WhyNot());
    EXPECT_TRUE(TrainingPlan(nullptr, rowan).WhyNot());
}
