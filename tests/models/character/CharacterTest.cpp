/*
 * Checks how a character's values come about from the server's record and the master tables.
 * Growth by level gives the base, equipment and accessories add to it, and the rates of passive
 * skills multiply the sum. The expected numbers depend on where a step cuts off and where it
 * rounds, so the order of steps matters. Other tests cover battle power, parameter limits, copies,
 * what the tables supply when the record is silent, and stamina that grows with the server's
 * clock.
 */
#include "masterdata/ItemData.h"
#include "masterdata/ParameterLimit.h"
#include "masterdata/PassiveSkillData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/formation/BattlePowerUtility.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/field_players_character_information_struct.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// A hero with all that adds to it. Its growth is half as much again at level 10.
constexpr const char* kTables = R"({
    "CharacterTable": {
        "60000000103": {"code": 60000000103, "baseCharacterCode": 600000001, "name": "Rowan", "rarity": 3, "glowCode": 1,
            "expCode": 4, "discharge": 1, "limitBreakTableCode": 1, "defaultSlot1EquipItem": 1000000001,
            "defaultSlot2EquipItem": 1000000002,
            "skill": {"defaultSkillCode": 101, "activeSkillCodeList": [201], "passiveSkillCodeList": [11, 21]},
            "statusParam": {"hp": 101, "physicsAttack": 1000, "physicsDefense": 3, "speed": 1.5, "intellect": 40},
            "personData": {"defaultBodyModel": 7}}},
    "CharacterGlowTable": {"1": {"10": {"code": 1, "level": 10, "glowHp": 1.5, "glowPhysicsAtk": 1.0, "glowPhysicsDef": 1.0},
                                 "11": {"code": 1, "level": 11, "glowHp": 2.0, "glowPhysicsAtk": 1.0, "glowPhysicsDef": 1.0}}},
    "LimitBreakTable": {"1": {"0": {"code": 1, "limitBreakLevel": 0, "maxLevel": 20},
                              "1": {"code": 1, "limitBreakLevel": 1, "maxLevel": 60}}},
    "PassiveSkillTable": {
        "11": [{"code": 11, "effectType": 101, "effectValue": 10, "evolutionCode": 12}],
        "12": [{"code": 12, "effectType": 101, "effectValue": 30}],
        "21": [{"code": 21, "effectType": 101, "effectValue": 10}, {"code": 21, "effectType": 103, "effectValue": 25},
               {"code": 21, "effectType": 1, "effectValue": 5, "sourceType": 1}],
        "41": [{"code": 41, "effectType": 509, "effectValue": 1.0}],
        "42": [{"code": 42, "effectType": 510, "effectValue": 2.9}],
        "43": [{"code": 43, "effectType": 5, "effectValue": 4}, {"code": 43, "effectType": 6, "effectValue": 0.5}]},
    "ItemTable": {
        "1000000001": {"code": 1000000001, "baseParam": {"atk": 100}, "conversionEquipmentId": 5},
        "1000000002": {"code": 1000000002, "baseParam": {"vitality": 9}}},
    "PartialData": {
        "AccessoryEquipmentTable": {"16000000001": {"code": 16000000001, "maxLevel": 2}},
        "AccessoryLevelTable": {"1": {"level": 1, "totalExp": 0}, "2": {"level": 2, "totalExp": 100},
                                "3": {"level": 3, "totalExp": 200}},
        "AccessorySlotUnlockTable": [1, 2, 3],
        "AccessoryAbilityTable": {"1": {"code": 1, "effectType": 4}, "2": {"code": 2, "effectType": 105}},
        "AccessoryAbilityLimitTable": {"4": 10}}})";

characterinformation_struct Hero() {
    characterinformation_struct hero;
    hero.serial = 5;
    hero.code = 60'000'000'103;
    hero.level.level = 10;
    hero.passiveskill = {11, 21};
    hero.equipment.resize(2);
    hero.equipment[0].itemcode = 1'000'000'001;
    hero.equipment[1].itemcode = 1'000'000'002;
    return hero;
}
// Experience 0 is level 1 by AccessoryLevelTable, which decides how many abilities are unlocked.
accessory_item_struct Accessory(std::vector<accessory_ability_struct> abilities, std::uint32_t experience = 0) {
    accessory_item_struct accessory;
    accessory.itemcode = 16'000'000'001;
    accessory.experience = experience;
    accessory.effects = std::move(abilities);
    return accessory;
}

class CharacterTest : public testing::Test {
protected:
    ~CharacterTest() override { Instances::ForgetAll(); }
    const MasterData data{kTables, R"({"ZuzeRevovaEffectTable": {"5": {"code": 5, "effectDict": {"2": 10}}}})"};
};

}  // namespace

TEST_F(CharacterTest, StatusValuesGrowStepByStep) {
    // Growth is cut off to 151, then the second item's vitality of 9 makes 160. Attack is 1000 +
    // 100, times 1 + 0.1 + 0.1; rates multiplied one after the other would give 1331. Unlike
    // growth, this last step rounds, so a defence of 3 * 1.25 becomes 4.
    const CharacterInventoryInfo hero(Hero());
    EXPECT_EQ(hero.ParameterInfo()->Hp, 151);  // 151.5
    EXPECT_EQ(hero.EquipedParameterInfo()->Hp, 160);
    EXPECT_EQ(hero.EquipedParameterInfo()->PhysicsAttack, 1100);
    EXPECT_EQ(hero.AnimaEnhanceInvokedParameterInfo()->PhysicsAttack, 1320);  // rates add up
    EXPECT_EQ(hero.AnimaEnhanceInvokedParameterInfo()->PhysicsDefense, 4);    // 3.75
    EXPECT_EQ(hero.AnimaEnhanceInvokedParameterInfo()->Hp, 160);              // an effect of others counts nowhere here
}

TEST(CharacterParameters, RoundAsTheServerDoes) {
    CharacterParameterInfo info;
    info.Hp = 5;
    info.PhysicsAttack = 3;
    CharacterParameterMultiplierInfo half;
    half.Hp = half.PhysicsAttack = 1.5f;
    // Halves go to the even neighbour: 7.5 goes up and 4.5 goes down, where plain rounding would
    // give 5.
    const auto product = CharacterParameterInfo::Multiply(info, {&half, 1});
    EXPECT_EQ(product.Hp, 8);             // 7.5
    EXPECT_EQ(product.PhysicsAttack, 4);  // 4.5
    CharacterParameterAdderInfo little[2];
    little[0].Hp = little[1].Hp = 0.6f;
    // Fractions are lost at each addend: 0.6 twice adds nothing, where a sum of 1.2 would add 1.
    EXPECT_EQ(CharacterParameterInfo::Add(info, little).Hp, 5);
}

TEST_F(CharacterTest, CheckpointsOfAnimaRaiseValuesAndSkills) {
    auto record = Hero();
    record.anima_enhance_checkpoints = {{1, 41}, {2, 42}, {3, 43}, {4, 42}};
    const CharacterInventoryInfo hero(record);
    // Skill 42 stands at two checkpoints, and its 2.9 is cut off each time: 2 + 2 is 4, while 5.8
    // would give 5.
    EXPECT_EQ(hero.ExtraEquipmentLimitBreakCount, 4);
    EXPECT_EQ(hero.GetPassiveSkillDataListAfterAnimaEnhance().front()->code, 12u);
    // Skill 11 has become 12, which gives 30 % in place of 10: 1100 * (1 + 0.3 + 0.1).
    EXPECT_EQ(hero.AnimaEnhanceInvokedParameterInfo()->PhysicsAttack, 1540);
    // The rises come from skill 43 alone. They are text, so the 0.5 keeps its fraction.
    const CharacterParameterInfo::Rises rises{{CharacterStats::AbilityItems::MagicDefense, "4"},
                                              {CharacterStats::AbilityItems::Speed, "0.5"}};
    EXPECT_EQ(hero.AnimaEnhanceValueDic(), rises);
}

TEST_F(CharacterTest, AGrowthEffectRaisesTheBattlePower) {
    const CharacterInventoryInfo hero(Hero());
    using Norwend::Zoz::BattlePowerUtility;
    const std::uint32_t power = BattlePowerUtility::GetCharacterBattlePower(&hero);
    // 1356 * 0.94 * 5 is 6373.2. The cut comes after the factor of five, as 1274 * 5 would be
    // 6370.
    EXPECT_EQ(power, 6373u);  // (160 / 5 + 1320 + 4) * 0.94, five times as a listed role
    const auto effect = Norwend::Zoz::Tables2().ZuzeRevovaEffectTable.Find(5);
    // The tables have growth for levels 10 and 11 alone. A step of 0 changes nothing, 1 finds the
    // row with more hit points, 99 finds none and yields 0.
    EXPECT_EQ(BattlePowerUtility::GetCharacterBattlePower(&hero, effect, 0), power);
    EXPECT_GT(BattlePowerUtility::GetCharacterBattlePower(&hero, effect, 1), power);
    EXPECT_EQ(BattlePowerUtility::GetCharacterBattlePower(&hero, effect, 99), 0u);  // nobody grows that far
}

TEST_F(CharacterTest, ALimitLowersRarityAndLevel) {
    const CharacterInventoryInfo hero(Hero());
    const auto limited = CharacterParameterInfo::GetParameterLimitInfo(&hero, {1, 10});
    // Rarity 3 is two steps above 1, hence two divisions: 1000, 666, 444. With the 20 % that is
    // 532.8, rounded to 533. The weapon's 100 is left out, and Speed isn't scaled.
    EXPECT_EQ(limited->PhysicsAttack, 533);  // 1000 / 1.5 / 1.5, each cut off, and 20 %
    EXPECT_EQ(limited->Speed, 1.5f);
    EXPECT_TRUE(CharacterParameterInfo::IsParameterLimit(&hero, {1, 10}));
    // Level 0 counts as no limit, though rarity 1 is below the hero's.
    EXPECT_FALSE(CharacterParameterInfo::IsParameterLimit(&hero, {1, 0}));
    EXPECT_FALSE(CharacterParameterInfo::IsParameterLimit(&hero, {1, 99}));  // no such growth
}

TEST_F(CharacterTest, WhatTheServerDoesNotNameComesFromTheTables) {
    auto record = Hero();
    record.avatar = {0, 1, 2, 3, 4};
    record.statusflag = 1;  // locked
    CharacterInventoryInfo hero(record);
    EXPECT_EQ(hero.Name, "Rowan");
    EXPECT_EQ(hero.CostumeCode(), 0u);
    // With a costume of 0 the model is the table's defaultBodyModel.
    EXPECT_EQ(hero.ModelCode(), 7u);
    EXPECT_EQ(hero.MaxLevel(), 20u);
    // The lock doesn't stand in the way here; bit 8, set further down, does.
    EXPECT_TRUE(hero.CanDiscarded());
    EXPECT_FALSE(hero.IsChangedDefualtEquipItem());
    record.name = "Ash";
    record.equipment.clear();  // untold: they stay
    record.statusflag = 1 << 8;
    hero.Set(record);
    EXPECT_EQ(hero.Name, "Ash");
    EXPECT_EQ(hero.Equipments.size(), 2u);
    EXPECT_FALSE(hero.CanDiscarded());

    field_players_character_information_struct brief;
    brief.code = 61'000'000'101;
    // The code has no row in CharacterTable and nothing else is set in the record, so the code
    // alone tells that this is a monster.
    EXPECT_TRUE(CharacterInventoryInfo(brief).IsMonster);
    EXPECT_TRUE(CharacterInventoryInfo(brief).CharacterPassiveSkills().empty());
    EXPECT_EQ(CharacterInventoryInfo(brief).AnimaCode(), 62'000'000'000u);  // of nobody whom the tables know
}

TEST_F(CharacterTest, CopiesTryThingsOut) {
    const CharacterInventoryInfo hero(Hero());
    const auto copy = hero.Clone();
    NorwendData::ItemData stick;
    // An item without values takes the weapon's place. The copy loses the 100, the original keeps
    // it.
    copy->SetEquipment(stick, CharacterStats::EquipmentType::MAIN);
    EXPECT_EQ(copy->EquipedParameterInfo()->PhysicsAttack, 1000);
    EXPECT_EQ(hero.EquipedParameterInfo()->PhysicsAttack, 1100);
    EXPECT_TRUE(copy->IsChangedDefualtEquipItem());
    EXPECT_TRUE(copy->AdjustLevel(1));
    EXPECT_EQ(copy->ParameterInfo()->Hp, 202);
    // The level stops at 60, the highest maxLevel in LimitBreakTable, not at the 20 of the present
    // limit break. The result tells whether the level changed, so one step more returns false.
    EXPECT_TRUE(copy->AdjustLevel(+100));
    EXPECT_EQ(copy->Level, 60u);
    EXPECT_FALSE(copy->AdjustLevel(+1));
    // Level 60 has no growth row, and the pointer is null then; callers have to check it.
    EXPECT_FALSE(copy->AnimaEnhanceInvokedParameterInfo());  // nothing is known of that level
}

TEST_F(CharacterTest, AbilitiesOfAllAccessoriesShareTheLimits) {
    auto record = Hero();
    record.accessories = {Accessory({{1, 6}}), Accessory({}), Accessory({{0, 9}, {1, 7}, {1, 1}})};
    // Code 0 means an empty place. It stays in the list as null, so the third accessory keeps
    // index 2.
    record.accessories[1].itemcode = 0;
    auto hero = Shared<CharacterInventoryInfo>::Make(record);
    const auto copy = hero->Clone();
    // The copy has to manage without the original, also when it shares out the limits.
    hero.reset();
    ASSERT_FALSE(copy->Accessories()[1]);
    const auto& first = *copy->Accessories()[0]->Abilities[0];
    // The entry with ability code 0 is left out, so {1, 7} comes first here.
    const auto& second = *copy->Accessories()[2]->Abilities[0];
    const auto& locked = *copy->Accessories()[2]->Abilities[1];
    EXPECT_EQ(first.AvailableEffectValue(), 6);
    // Effect 4 is limited to 10 for the whole character. The first takes 6, which leaves 4 of the
    // 7, and both count as over the limit because together they want 13.
    EXPECT_EQ(second.AvailableEffectValue(), 4);
    // At level 1 this ability isn't unlocked yet. It gives nothing, and its 1 is missing from the
    // total of 13 below.
    EXPECT_EQ(locked.AvailableEffectValue(), 0);
    EXPECT_TRUE(first.IsOverLimit() && second.IsOverLimit());
    EXPECT_FALSE(locked.IsOverLimit());
    EXPECT_EQ(copy->GetAccessoryAbilityTotalEffectModels()[0].Value, 13);
    EXPECT_EQ(copy->AnimaEnhanceInvokedParameterInfo()->PhysicsDefense, 16);  // (3 + 6 + 4) * 1.25

    // Outside a character nobody else uses up the limit of 10, so the 7 counts in full.
    const AccessoryInventoryInfo alone(record.accessories[2]);
    EXPECT_EQ(alone.Abilities[0]->AvailableEffectValue(), 7);
    EXPECT_FALSE(alone.Abilities[0]->IsOverLimit());
    // By experience this would be level 3; the accessory's own maxLevel holds it at 2.
    EXPECT_EQ(AccessoryInventoryInfo(Accessory({}, 999)).Level(), 2u);
}

TEST(CharacterStamina, FollowsTheServersClock) {
    ServerClock clock(1'000'000'000'000);
    // 40 of 100, with 25 more every 60'000 ms.
    stamina_struct record{40, 100, 1'000'000'000'000, 25, 60'000, 0};
    const CharacterStamina stamina(record);
    clock.Advance(150);
    // 150 s hold two full intervals: 40 + 2 * 25. The third is half over, so 30'000 ms are left.
    EXPECT_EQ(stamina.Now(), 90u);
    EXPECT_EQ(stamina.RestInterval(), 30'000);
    EXPECT_FALSE(stamina.IsMax());
    clock.Advance(30);
    // The third gain would make 115; the maximum cuts it.
    EXPECT_EQ(stamina.Now(), 100u);
    EXPECT_TRUE(stamina.IsMax());
    record.stamina = 120;
    // What is above the maximum already is neither cut to 100 nor raised further.
    EXPECT_EQ(CharacterStamina(record).Now(), 120u);
    record = {40, 100, 1'000'000'900'000, 25, 60'000, 0};  // told by a clock that goes before this one
    // The record is 720 s ahead of the clock, and this negative time must not take stamina away.
    EXPECT_EQ(CharacterStamina(record).Now(), 40u);
}
