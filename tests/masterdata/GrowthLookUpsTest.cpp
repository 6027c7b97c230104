/*
 * Runs the look-ups for cards, accessories, equipment, growth items, conversions, voices, cooking
 * and fishing against a few hand-written records. Each test first builds a MasterData from JSON,
 * and the static helpers then answer from it without being passed a table, so the object has to
 * stay in scope until the last check. Fields left out of the JSON matter too, as several
 * expectations rest on a missing row or an unset value. Game settings and captured log messages
 * are further shared state, so the order of lines counts where a test uses them.
 */
#include "MasterDataTest.h"
#include "engine/Log.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentEffectTargetType.h"
#include "masterdata/FishExpData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/PlayVoiceData.h"
#include "masterdata/ZuzeRevovaEffectData.h"
#include "masterdata/lookups/Accessories.h"
#include "masterdata/lookups/Cards.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Cooking.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Growth.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Skills.h"
#include "masterdata/lookups/Voices.h"
#include "protocol/enum_zuzerevova_effect_target.h"

using namespace Norwend::Zoz;
using Target = Norwend::Network::mission_protocol::enum_zuzerevova_effect_target;

// Experience is a running total and needExp is the total at which a level starts; level 1 names
// none and starts at 0. The gauge is the share of the way to the next level: 150 gives (150 - 100)
// / (300 - 100) = 0.25.
TEST(CardLookUps, CardsRiseWithExperienceUpToTheirLimit) {
    const MasterData data(
        R"({"CardLevelTable": {"1": [{"level": 1}, {"level": 2, "needExp": 100}, {"level": 3, "needExp": 300}]}})");
    // A limit of 0 means no limit. At the limit or the last level the gauge is full: 5000 with
    // limit 2 stays at level 2 with gauge 1. Limit 9 has no row, and 900, which is past the last
    // row, then gives level 1. The fractions are exact in binary, so EXPECT_EQ can compare them.
    const struct {
        std::uint32_t exp, limit, level;
        float gauge;
    } cases[] = {{0, 0, 1, 0},   {50, 0, 1, 0.5f}, {100, 0, 2, 0},     {200, 0, 2, 0.5f},
                 {300, 0, 3, 1}, {5000, 2, 2, 1},  {150, 9, 2, 0.25f}, {900, 9, 1, 1}};
    for (const auto& [exp, limit, level, gauge] : cases) {
        EXPECT_EQ(CardTableHelper::GetCardLevel(1, exp, limit), level) << exp;
        EXPECT_EQ(CardTableHelper::GetNextLevelUpExpGauge(1, exp, limit), gauge) << exp;
    }
    // Card 7 has no level rows and its gauge reads as full.
    EXPECT_EQ(CardTableHelper::GetNextLevelUpExpGauge(7, 10, 0), 1);
    // Counts what is missing up to the limit level: 300 - 120 = 180, and nothing once 300 is
    // reached.
    EXPECT_EQ(CardTableHelper::CanGetExp(1, 120, 3), 180u);
    EXPECT_EQ(CardTableHelper::CanGetExp(1, 300, 3), 0u);
}

TEST(CardLookUps, BlessingsAskForCharacters) {
    // In these conditions type 1 compares the species, 2 the attribute and 3 the roll. Trigger 3
    // and the last card are left without conditions or blessing on purpose, to cover unset fields.
    const MasterData data(R"({
        "CharacterTable": {"1": {"code": 1, "species": 3, "attribute": 2, "roll": 5}, "2": {"code": 2, "species": 4, "attribute": 2, "roll": 5}},
        "CardBlessingTriggerTable": [{"blessingTriggerCode": 1, "type1": 2, "value1": 2, "count": 2}, {"blessingTriggerCode": 2, "type1": 1, "value1": 3, "count": 1},
                                     {"blessingTriggerCode": 3}],
        "CardBlessingTargetTable": [{"blessingTargetCode": 1, "type1": 1, "value1": 3, "type2": 3, "value2": 9}, {"blessingTargetCode": 2, "judgeType": 1, "type1": 1, "value1": 3, "reverse1": 1, "type2": 3, "value2": 5},
                                    {"blessingTargetCode": 3, "judgeType": 2, "type1": 1, "value1": 3}],
        "CardTable": [{"libraryCode": 8, "mainBlessingCode": 5}, {"libraryCode": 8, "mainBlessingCode": 7}, {"libraryCode": 8, "mainBlessingCode": 5}, {"libraryCode": 8}],
        "CardBlessingTable": [{"blessingCode": 7}, {"blessingCode": 5}]
    })");
    // Characters 1 and 2 both have attribute 2 and make up the count of 2; 99 has no row and is
    // passed over. One match alone is too few.
    EXPECT_TRUE(CardTableHelper::CheckBlessingTrigger(1, {1, 99, 2}));
    EXPECT_FALSE(CardTableHelper::CheckBlessingTrigger(1, {1}));
    EXPECT_FALSE(CardTableHelper::CheckBlessingTrigger(2, {2}));
    // A trigger without conditions or count holds even for an empty party.
    EXPECT_TRUE(CardTableHelper::CheckBlessingTrigger(3, {}));
    // Without a judgeType one matching condition is enough: species 3 fits although roll 9 does
    // not.
    EXPECT_TRUE(CardTableHelper::CheckCardBlessingTarget(1, 1));
    // judgeType 1 wants both conditions, and reverse1 turns the first into "not species 3".
    // Character 1 fails on that, while character 2 has species 4 and roll 5.
    EXPECT_FALSE(CardTableHelper::CheckCardBlessingTarget(2, 1));
    EXPECT_TRUE(CardTableHelper::CheckCardBlessingTarget(2, 2));
    EXPECT_FALSE(CardTableHelper::CheckCardBlessingTarget(3, 1));
    // Blessing 5 is on two cards but counts once, and the card without a main blessing adds none.
    // 5 comes first although CardBlessingTable lists 7 before it.
    const auto variations = CardTableHelper::GetBlessingVariations(8);
    ASSERT_EQ(variations.size(), 2u);
    EXPECT_EQ(variations[0]->blessingCode, 5u);
}

TEST(AccessoryLookUps, LevelsAndNames) {
    const MasterData data(R"({
        "AccessoryLevelTable": {"1": {"level": 1}, "2": {"level": 2, "totalExp": 100}, "3": {"level": 3, "totalExp": 300}},
        "AccessoryAbilityTable": {"1": {"effectType": 4, "name": "攻撃力Ⅱ +5"}, "2": {"effectType": 9, "name": "Two words Ⅰ"}}
    })");
    // Progress runs between the totals of two levels: 99 / 100 here, (150 - 100) / (300 - 100) on
    // the next line, and 1 from the last level on.
    EXPECT_EQ(AccessoryLevelHelper::GetExpProgressRate(99), 0.99f);
    EXPECT_EQ(AccessoryLevelHelper::GetExpProgressRate(150), 0.25f);  // also towards the last level
    EXPECT_EQ(AccessoryLevelHelper::GetExpProgressRate(300), 1);
    // The grade numeral and the bonus after the name are cut off.
    EXPECT_EQ(AccessoryAbilityTableHelper::GetAbilityName(4), "攻撃力");
    // The capture has to exist before the look-up that logs. A name that does not fit the pattern
    // is returned whole, with a message.
    const Log::Capture log;
    EXPECT_EQ(AccessoryAbilityTableHelper::GetAbilityName(9), "Two words Ⅰ");
    EXPECT_TRUE(log.Contains("命名規則に従っていません"));
    EXPECT_EQ(AccessoryAbilityTableHelper::GetAbilityName(5), "");
    // With no limit row the answer is a huge number, so a caller that takes the smaller value is
    // not held back.
    EXPECT_GT(AccessoryAbilityLimitTableHelper::GetLimitValue(4), 1e30f);
}

TEST(EquipmentLookUps, EffectsBoardsAndSlots) {
    const MasterData data(
        R"({
        "EquipmentEffectTable": {"12": {"0": {"5": [{"effectId": 1}, {"battleCode": 7, "effectId": 2}, {"effectId": 3}]}}},
        "EquipmentBoardTable": {"1": [{"slotCode": 3}, {"slotCode": 1}]},
        "EquipProductMaterialTable": {"600000001": {"materialType1": 3, "materialType6": 3}, "600000002": {"materialType2": 5}},
        "StackedItemTable": {"1": {"materialType": 3}, "2": {}, "3": {"materialType": 9}},
        "GameSettings": {"EQUIPMENTSLOTENHANCE_BRONZE_LEVEL": ["10"], "EQUIPMENTSLOTENHANCE_SILVER_LEVEL": ["20"], "EQUIPMENTSLOTENHANCE_GOLD_LEVEL": ["30"]}
    })",
        R"({"EquipmentSlotEnhanceTable": {"1": [{"slot": 0, "level": 6, "enhanceRate": 1.5}, {"slot": 0, "level": 7}, {"slot": 1, "level": 6}]}})");
    // Settings are read once and kept, so the levels given above are seen only if nothing older is
    // still cached.
    GameSettings::ClearCache();
    // Code 123 finds the rows stored under 12.
    const auto effects = [](std::uint32_t battle) {
        return EquipmentEffectTableHelper::GetEquipmentEffects(123, NorwendData::EquipmentEffectTargetType::Weapon, 5,
                                                               battle)
            .size();
    };
    // A battle with a row of its own gets only that row; battle 9 has none and falls back to the
    // two rows without a battleCode.
    EXPECT_EQ(effects(7), 1u);
    EXPECT_EQ(effects(9), 2u);
    // The slots come sorted by slotCode, not in table order.
    EXPECT_EQ(EquipmentBoardTableHelper::GetEquipmentBoardData(1)[0]->slotCode, 1u);
    // From level 5 the hero gets one row, level 6. The range from 5 to 8 in the next check takes
    // levels 6 and 7; slot 1 is left out of both.
    EXPECT_EQ(EquipmentSlotEnhanceTableHelper::GetHeroEquipmentSlotEnhanceDatas(0, 5).size(), 1u);
    EXPECT_EQ(EquipmentSlotEnhanceTableHelper::GetEquipmentSlotEnhanceDatas(600000001, 0, 5, 8).size(), 2u);
    EXPECT_EQ(EquipmentSlotEnhanceTableHelper::GetEnhanceRate(600000001, 0, 6), 1.5f);
    // Each setting is the last level of its grade: 11 is past bronze's 10 and so silver, and 31 is
    // past gold's 30 and so rainbow.
    EXPECT_EQ(EquipmentSlotEnhanceTableHelper::GetEnhanceGrade(11), EnhanceGrade::Silver);
    EXPECT_EQ(EquipmentSlotEnhanceTableHelper::GetEnhanceGrade(31), EnhanceGrade::Rainbow);
    // Material 3 stands in two columns of the same row, yet its character is listed once. Material
    // 9 belongs to an item but to no product row, so its list is empty.
    EXPECT_EQ(EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(3),
              std::vector<std::uint64_t>{600000001});
    EXPECT_TRUE(EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(9).empty());
    // Drops the three levels again, so that they do not outlast this test's tables.
    GameSettings::ClearCache();
}

TEST(GrowthLookUps, SpheresNeverLower) {
    const MasterData data(R"({
        "CharacterTable": {"1": {"code": 1, "baseCharacterCode": 7, "rarity": 4}, "2": {"code": 2, "baseCharacterCode": 7, "rarity": 5}},
        "PassiveSkillTable": {"13": [{"code": 13, "skillLevel": 3, "maxLevel": 5, "evolutionCode": 14}], "14": [{"code": 14, "skillLevel": 4, "maxLevel": 5, "evolutionCode": 15}], "15": [{"code": 15, "skillLevel": 5, "maxLevel": 5, "evolutionCode": 13}]}
    })",
                          R"({"ZuzeRevovaEffectTable": {"1": {"code": 1, "effectDict": {"0": 5, "2": 30, "10": 7}}},
                              "IndividualStatusLotteryTable": {"5": {"code": 5, "baseCharacterCodeList": [610000000]}}})");
    // A reference keeps nothing alive; the record stays valid through the tables that data holds.
    const auto& sphere = *ZuzeRevovaTableHelper::GetEffectData(1);
    // The sphere's rarity 5 leads from character 1 to the one with the same baseCharacterCode and
    // that rarity.
    EXPECT_EQ(ZuzeRevovaTableHelper::GetGrowCharacterData(CharacterTableHelper::GetCharacterData(1), sphere)->code, 2u);
    // The sphere gives level 30, so a character at 40 keeps its 40.
    EXPECT_EQ(ZuzeRevovaTableHelper::GetGrowData(40, Target::level, sphere), 40u);
    EXPECT_EQ(ZuzeRevovaTableHelper::GetGrowLevelData(sphere), 30u);
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(13);
    // The same skill stands in both places, but only the second one grows. It follows
    // evolutionCode from 13 over 14 to 15 and ends there at maxLevel 5, although 15 points back to
    // 13.
    const auto grown = ZuzeRevovaTableHelper::GetGrowPassiveSkillList({skill, skill}, sphere);
    EXPECT_EQ(grown[0]->code, 13u);
    EXPECT_EQ(grown[1]->code, 15u);
    // The listed 610000000 also admits 610000003, so an entry stands for a group of codes and not
    // for one character.
    EXPECT_TRUE(IndividualStatusTableHelper::CanUseItem(5, 610000003));
    EXPECT_FALSE(IndividualStatusTableHelper::CanUseItem(5, 600000003));
}

TEST(ItemConversionLookUps, RulesOfBothEnds) {
    const MasterData data(R"({
        "CharacterTable": {"60000000103": {"code": 60000000103, "baseCharacterCode": 600000001, "rarity": 5, "relationAnima2": 63600000001},
                           "60000000203": {"code": 60000000203, "baseCharacterCode": 600000002, "rarity": 5, "isLegendCharacter": true}},
        "ItemConvertTable": [{"code": 1, "uiType": "Normal", "srcType": 4, "srcParam1": 5, "dstType": 3, "requiredNumber": 10},
                             {"code": 2, "uiType": "Legend", "srcType": 3, "srcParam1": 5, "dstType": 2},
                             {"code": 3, "uiType": "Normal", "srcType": 7}, {"code": 4, "uiType": "Normal", "srcType": 6, "dstType": 1, "dstParam1": 8}]
    })");
    using Ui = NorwendData::ItemConvertData::eUIType;
    // The last digits tie an anima to its base character: 62600000001 belongs to 600000001, and
    // adding 1 gives that of the legend 600000002.
    const std::uint64_t anima = 62600000001, anima2 = 63600000001;
    EXPECT_EQ(ItemConvertTableHelper::GetItemConvertData(anima, anima2)->code, 1u);
    // Rule 1 comes first but does not take the anima of a legend, so rule 2 answers; asking for
    // Normal only then leaves nothing.
    EXPECT_EQ(ItemConvertTableHelper::GetItemConvertData(anima + 1, anima2 + 1)->code, 2u);
    EXPECT_FALSE(ItemConvertTableHelper::GetItemConvertData(anima + 1, anima2 + 1, Ui::Normal));
    EXPECT_FALSE(ItemConvertTableHelper::GetItemConvertData(anima2, 8));  // an unknown rule stands before
    // requiredNumber is 10: ten are enough, nine are not.
    EXPECT_TRUE(ItemConvertTableHelper::CanConvertItem({}, anima, anima2, 10));
    EXPECT_FALSE(ItemConvertTableHelper::CanConvertItem({}, anima, anima2, 9));
    EXPECT_TRUE(ItemConvertTableHelper::HasConvertItem(Ui::Normal, 60000000103));
    EXPECT_FALSE(ItemConvertTableHelper::HasConvertItem(Ui::Legend, 60000000103));
}

TEST(VoiceLookUps, TagsAreFilled) {
    const MasterData data(R"({
        "PlayVoiceTable": {"12": [{"releaseType": "MinUserFlagValue", "_param1": 1, "_param2": 4, "_param3": 50, "voiceNameKey": 1, "descriptionKey": 2, "baseCharacterCode": 9, "sameVoiceNameSerialNumber": 3},
                                  {"releaseType": "MinRarity", "_param1": 7, "voiceNameKey": 8, "descriptionKey": 3}]},
        "PlayVoiceStrTable": {"1": "Greeting", "2": "Story </story> of </character_name>", "3": "</rarity></rarity>"},
        "CharacterStoryTable": {"9": [{"code": 1, "index": 4, "value": 20, "orderNo": 1}, {"code": 2, "index": 4, "value": 60, "orderNo": 6, "baseCharacterCode": 9}]},
        "CharacterTable": {"1": {"baseCharacterCode": 9, "name": "Alba"}}
    })");
    // Voices are stored under 12 and found with 123.
    const auto voices = PlayVoiceTableHelper::Get(123);
    ASSERT_EQ(voices.size(), 2u);
    // The serial number is put behind the name taken from the string table.
    EXPECT_EQ(PlayVoiceTableExtensions::VoiceName(voices[0]), "Greeting3");
    // The story number is the orderNo of the story with index 4 whose value reaches 50: the one
    // with 20 is too low, the one with 60 has orderNo 6.
    EXPECT_EQ(PlayVoiceTableExtensions::Description(voices[0]), "Story 6 of Alba");
    // Key 8 has no string, so the key itself is shown. In the description below, both rarity tags
    // are filled, giving 77.
    EXPECT_EQ(PlayVoiceTableExtensions::VoiceName(voices[1]), "8");
    EXPECT_EQ(PlayVoiceTableExtensions::Description(voices[1]), "77");
    EXPECT_TRUE(PlayVoiceTableExtensions::IsValidData(voices[0]));
    const Log::Capture log;
    EXPECT_FALSE(PlayVoiceTableExtensions::IsValidData(voices[1]));
    EXPECT_TRUE(log.Contains("レアリティ7"));
    EXPECT_FALSE(PlayVoiceTableHelper::HasPlayVoiceData(99));
}

TEST(CookingLookUps, TastesAndFish) {
    const MasterData data(
        R"({"FishExpTable": {"1": {"level": 1}, "2": {"level": 2, "totalExp": 10}}, "FishAchievementTable": {"1": {"rewardTargetCode": 5, "rewardScore": 20.5}}})",
        R"({"CookingTable": {"1": {"code": 1}, "2": {"code": 2}, "3": {"code": 3}, "4": {"code": 4}},
                              "CookingPreferencesTable": {"9": {"favoriteFoodCode": 1, "hateFoodCode": 1, "normalFoodsCode": [2, 3, 4]}}})");
    using Type = CookingTableHelper::PreferencesType;
    const auto taste = [](std::uint32_t dish) {
        return CookingTableHelper::GetCookingDataToPreferences(9, CookingTableHelper::GetCookingData(dish));
    };
    // Dish 1 is both favourite and hated, and the favourite is tested first.
    EXPECT_EQ(taste(1), Type::Favorite);
    EXPECT_EQ(taste(3), Type::Normal2);
    // Dish 4 is the third normal food. It has no preference type of its own, though
    // GetNormalsCookingData below still lists it.
    EXPECT_EQ(taste(4), std::nullopt);
    EXPECT_EQ(CookingTableHelper::GetEatEffectValue(taste(3)), 100u);
    EXPECT_EQ(CookingTableHelper::GetNormalsCookingData(9).size(), 3u);
    // 99 is beyond the last total of 10, so the last level is returned and not null.
    EXPECT_EQ(FishingTableHelper::GetFishExpData(99)->level, 2u);
    // Reaching the reward score exactly is enough.
    EXPECT_TRUE(FishingTableHelper::IsLastCrownAchievementCleared(5, 20.5f));
    EXPECT_FALSE(FishingTableHelper::IsLastCrownAchievementCleared(5, 20));
}
