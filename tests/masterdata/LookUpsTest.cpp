/*
 * Runs the look-ups for items, characters, persons, lotteries, shops and skills against small
 * tables written as JSON. Each test builds a MasterData, and the static helpers read from it while
 * it is in scope. Some helpers join several tables or keep what they worked out, and two tests pin
 * how long such results live: they are gone once their world is destroyed, but survive a second
 * world loaded on top. Many records are incomplete on purpose, since the fallback for a missing
 * row is part of what is checked.
 */
#include "MasterDataTest.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CHARA_MODEL_PART_CATEGORY.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/ConditionData.h"
#include "masterdata/ConditionResistanceData.h"
#include "masterdata/GENDER.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/StyleFixTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Quests.h"
#include "masterdata/lookups/Shops.h"
#include "masterdata/lookups/Skills.h"
#include "tests/core/ServerClock.h"

using namespace Norwend::Zoz;
using NorwendData::GENDER;

// One look-up serves several tables and picks the record by its code. The result is a common view
// with name, code and icon, and As tells which kind of record lies behind it.
TEST(ItemLookUps, FindTheRecordOfAnyCode) {
    const MasterData data(R"({
        "StackedItemTable": {"2000000001": {"id": 2000000001, "name": "Iron", "groupId": 4}, "63000000009": {"name": "Shard"}, "8000000001": {"id": 8000000001, "groupId": 4}},
        "ItemTable": {"1000000001": {"code": 1000000001, "name": "Sword", "groupId": 7}, "12000000000": {"name": "Mana"}},
        "CharacterTable": {"60000010001": {"code": 60000010001, "baseCharacterCode": 5, "name": "Alba", "rarity": 4, "personData": {"animaIcon": {"code": 3}}}}
    })");
    EXPECT_EQ(ItemTableHelper::GetItemData(2000000001).Name, "Iron");
    EXPECT_EQ(ItemTableHelper::GetItemData(12000000000).Name, "Mana");
    EXPECT_EQ(ItemTableHelper::GetItemData(60000010001).Name, "Alba");
    // No table has a row 62000000005. It is the anima of base character 5, so name and icon come
    // from that character, while the code stays the one asked for.
    const auto anima = ItemTableHelper::GetItemData(62000000005);
    EXPECT_EQ(anima.Name, "Alba");
    EXPECT_EQ(anima.Code, 62000000005u);
    EXPECT_EQ(anima.Icon->code, 3u);
    EXPECT_TRUE(anima.As<NorwendData::CharacterAnimaData>());
    EXPECT_FALSE(anima.As<NorwendData::ItemData>());
    // This code has a row of its own in the stacked items, which gives the name.
    EXPECT_EQ(ItemTableHelper::GetItemData(63000000009).Name, "Shard");
    EXPECT_FALSE(ItemTableHelper::GetItemData(2000000002));
    EXPECT_EQ(ItemTableHelper::GetItemData(2000000002, true).Name, "not found : 2000000002");
    // The group is given for the equipment and for 8000000001. For 2000000001 it is 0, although
    // that row has groupId 4 as well.
    EXPECT_EQ(StackedItemConvertTableHelper::GetGroupId(ItemTableHelper::GetItemData(1000000001)), 7u);
    EXPECT_EQ(StackedItemConvertTableHelper::GetGroupId(ItemTableHelper::GetItemData(8000000001)), 4u);
    EXPECT_EQ(StackedItemConvertTableHelper::GetGroupId(ItemTableHelper::GetItemData(2000000001)), 0u);
}

// A reinforce row leads from conversionTarget.groupId to dstItemGroupId, here from 10 to 20 and
// from 20 to 30. Within a group, the equipment is then chosen by its character.
TEST(ItemLookUps, ConversionEquipmentHasLevelsForEachCharacter) {
    const MasterData data(R"({
        "ItemTable": {"1": {"code": 1, "groupId": 10, "equipBaseCharacterCode": 5}, "2": {"code": 2, "groupId": 20, "equipBaseCharacterCode": 6},
                      "3": {"code": 3, "groupId": 20, "equipBaseCharacterCode": 5}},
        "StackedItemReinforceTable": {"1": {"dstItemGroupId": 20, "conversionTarget": {"groupId": 10}}, "2": {"dstItemGroupId": 30, "conversionTarget": {"groupId": 20}}}
    })");
    using Levels = StackedItemReinforceTableHeler;
    // A reinforce row alone is not enough: group 20 has items, so 10 can go on.
    EXPECT_TRUE(Levels::IsReinforcable(10));
    EXPECT_FALSE(Levels::IsReinforcable(20));  // no equipment on the next level
    // Group 20 holds items 2 and 3, and only item 3 is for character 5. Character 7 has none there
    // and gets null.
    EXPECT_EQ(Levels::GetNextLevelConversionEquipment(10, 5)->code, 3u);
    EXPECT_FALSE(Levels::GetNextLevelConversionEquipment(10, 7));
    // The same rows read backwards: 20 came from 10, where item 1 belongs to character 5.
    EXPECT_EQ(Levels::GetPrevLevelConversionEquipment(20, 5)->code, 1u);
}

TEST(ItemLookUps, ArmourAndSkillsOfEquipment) {
    const MasterData data(R"({
        "ItemTable": {"1": {"rarity": 3, "equipNormalSkillId": 4, "conversionEquipmentId": 9, "equipBaseCharacterCode": 5,
                            "baseParam": {"atk": 7, "vitality": 10, "agility": 3, "atk_rate": 2.0}}},
        "AuxiliaryEquipmentRateTable": {"3": 1.5},
        "ConversionEquipmentTable": {"9": {"conversionEquipmentId": 9, "equipPassiveSkillIds": [0, 11, 0, 12]}}
    })");
    const auto item = ItemTableHelper::GetEquipment(1);
    const auto part = ItemTableHelper::GetAuxiliaryArmorParam(*item);
    // Rarity 3 has the rate 1.5: 7 * 1.5 = 10.5 is rounded up to 11, and vitality 10 becomes 15.
    // Agility is not scaled, and atk_rate comes back as 1 whatever the item says.
    EXPECT_EQ(part.atk, 11);
    EXPECT_EQ(part.vitality, 15);
    EXPECT_EQ(part.agility, 3);
    EXPECT_EQ(part.atk_rate, 1.0f);
    // Index 0 is the normal skill, and the passives follow. Empty passive places are skipped in
    // the index but keep their number, so 11 is Passive2 and 12 is Passive4. Past the last one the
    // answer is None.
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 0), SkillSlotType::Normal);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 1), SkillSlotType::Passive2);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 2), SkillSlotType::Passive4);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 3), SkillSlotType::None);
    // Compares pointers: the list holds the item of the table itself, not a copy.
    EXPECT_EQ(ItemTableHelper::GetConversionEquipmentsAsItemData(5).at(0), item);
}

// Everything that is worked out of the tables and kept.
TEST(LookUps, CachesEndWithTheirWorld) {
    using Answers = std::vector<std::uint64_t>;
    // One number for each look-up that keeps its result. The order has to match the expected list
    // further down, and OrEmpty lets the variant's name have length 0 when there is no character.
    const auto answers = []() -> Answers {
        return {ItemTableHelper::GetCharacterEquippableItems(5).size(),
                ItemTableHelper::GetItemData(62000000005).Name.View().size(),
                CostumeTableHelper::GetDataListFromBaseCode(5).size(),
                CharacterStoryTableHelper::SortedCharacterNormalStoryTable().size(),
                OrEmpty(CharacterTableHelper::GetCharacterData(60000000501, GENDER::FEMALE)).name.View().size(),
                EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(3).size(),
                FishingTableHelper::GetFishAreaRecordDict().size(),
                NorwendLevelTableHelper::GetMaxTotalExp(),
                QuestTableHelper::HasReproductionEvents({})};
    };
    {
        // This world lives in its own block, so that it is destroyed before the empty one is
        // built.
        const MasterData data(R"({
            "ItemTable": {"1": {"equipBaseCharacterCode": 5}},
            "CostumeTable": {"1": {"baseCharacterCode": 5}},
            "CharacterTable": {"60000000501": {"code": 60000000501, "baseCharacterCode": 5, "name": "Alba", "personData": {}}},
            "CharacterGenderTable": {"60000000501": {"2": {"gender": "FEMALE", "name": "Eva"}}},
            "CharacterStoryTable": {"1": [{"index": 4}]},
            "StackedItemTable": {"1": {"materialType": 3}},
            "EquipProductMaterialTable": {"5": {"materialType2": 3}},
            "FishAreaTable": {"1": {}},
            "NorwendLevelTable": {"1": {"totalExp": 70}},
            "QuestTable": {"1": {"category": 7, "expiration": 20300101000000}}
        })");
        // Asking here also fills the caches; without it the check after the block would prove
        // nothing. 4 and 3 are the lengths of Alba and Eva, 70 is the highest total experience,
        // and the last 1 stands for true.
        EXPECT_EQ(answers(), (Answers{1, 4, 1, 1, 3, 1, 1, 70, 1}));
    }
    const MasterData data("{}");
    // With round brackets this is nine zeros; curly ones would make a list holding the single
    // number 9.
    EXPECT_EQ(answers(), Answers(9));
}

// Windows and models may be in the middle of something with it.
TEST(LookUps, WhatWasWorkedOutOutlastsTheNextLogin) {
    // Both worlds are built from the same text, so a difference could only come from loading
    // again.
    constexpr const char* kEva = R"({"CharacterTable": {"1": {"code": 1}},
                                     "CharacterGenderTable": {"1": {"2": {"gender": "FEMALE", "name": "Eva"}}}})";
    const MasterData data(kEva);
    // A gender variant is joined from two tables and then kept, which makes it a fair sample of a
    // worked-out record.
    const auto held = CharacterTableHelper::GetCharacterData(1, GENDER::FEMALE);
    // Loaded while data is still alive, as with a login that follows another without the first
    // world being torn down.
    const MasterData next(kEva);
    // The same pointer shows that the variant was not built anew, and reading its name below that
    // it is still intact.
    EXPECT_EQ(CharacterTableHelper::GetCharacterData(1, GENDER::FEMALE), held);
    EXPECT_EQ(held->name.View(), "Eva");
}

// Each lottery names only the step before it, so the chain 1, 2, 3 has to be searched in both
// directions. 8 and 9 name each other and form a ring.
TEST(LotteryLookUps, StepsAreCountedAlongTheirChain) {
    const MasterData data(R"({"LotteryTable": {
        "1": {"lotteryCode": 1, "canBuy": 1, "isStepUpGacha": true},
        "2": {"lotteryCode": 2, "canBuy": 2, "isStepUpGacha": true, "prevStepLotteryCode": 1},
        "3": {"lotteryCode": 3, "canBuy": 0, "isStepUpGacha": true, "prevStepLotteryCode": 2},
        "8": {"lotteryCode": 8, "canBuy": 5, "isStepUpGacha": true, "prevStepLotteryCode": 9},
        "9": {"lotteryCode": 9, "canBuy": 5, "isStepUpGacha": true, "prevStepLotteryCode": 8}}})");
    // The answer is for the whole chain, whichever of its steps is asked.
    for (const std::uint64_t code : {1, 2, 3})
        EXPECT_EQ(LotteryTableHelper::GetTotalStepCount(code), 3u) << code;
    // The last step of the chain is 3, and its canBuy of 0 means without end.
    EXPECT_TRUE(LotteryTableHelper::IsLastStepInfinity(1));
    EXPECT_FALSE(LotteryTableHelper::IsLastStepInfinity(9));  // a ring ends too
    EXPECT_EQ(LotteryTableHelper::GetTotalNextStepCount(1), 2u);
}

// The tabs are keyed by shop and then by category. Both stand on page 2 and want to be shown on a
// page change, so one of them has to be chosen.
TEST(ShopLookUps, PagesAndPrices) {
    const MasterData data(R"({
        "ShopTabLineUpTable": {"1": {"10": {"pageNumber": 2, "priority": 3, "tabCategory": 10, "shouldShowOnChangePage": true},
                                     "20": {"pageNumber": 2, "priority": 1, "tabCategory": 20, "shouldShowOnChangePage": true}}},
        "ShopTabLineUpItemTable": {"1": {"shopItemCode": 5, "priceCode": 13000000000}, "2": {"shopItemCode": 5, "priceCode": 8000000001}}
    })");
    EXPECT_EQ(ShopTableHelper::GetCategoryShowOnChangePage(1, 2), NorwendData::SHOP_CATEGORY::STONE);
    // The result is the difference of the priorities, 1 - 3 = -2, so category 20 sorts before 10.
    EXPECT_EQ(ShopTableHelper::CompareByPriority(1, 20, 10), -2);
    // A category without a tab is taken to be on page 1.
    EXPECT_EQ(ShopTableHelper::GetPageNumber(1, 99), 1u);
    // With no price named, the row priced in 8000000001 is chosen although the other stands first.
    // Naming 13000000000 finds that one.
    EXPECT_EQ(ShopTabLineUpItemTableHelper::GetPointShopData(5, 0)->priceCode, 8000000001u);
    EXPECT_EQ(ShopTabLineUpItemTableHelper::GetPointShopData(5, 13000000000)->priceCode, 13000000000u);
}

TEST(ShopLookUps, OfSeveralSalesTheRunningOneCounts) {
    const MasterData data(R"({"ShopTabLineUpItemTable": {
        "1": {"itemCode": 7, "shopItemCode": 1, "activateAt": 1000, "expiredAt": 2000},
        "2": {"itemCode": 7, "shopItemCode": 2, "activateAt": 3000, "expiredAt": 4000}}})");
    // The clock takes milliseconds, the sale times are in seconds. It has to be a named object,
    // because it must still be set while the look-up asks for the time.
    const auto saleAt = [](std::uint64_t seconds) {
        const ServerClock clock(seconds * 1000);
        return ShopTabLineUpItemTableHelper::GetByItemCode(7)->shopItemCode;
    };
    // 1500 lies between 1000 and 2000, and 3500 between 3000 and 4000. When no sale is running,
    // the first row is still returned, so callers get a record and not null.
    EXPECT_EQ(saleAt(1500), 1u);
    EXPECT_EQ(saleAt(3500), 2u);
    EXPECT_EQ(saleAt(5000), 1u);  // all are over
}

// A variant is the base record with the fields of its gender row laid over it. The skills are
// merged with care, since the gender row fills only some of them.
TEST(CharacterLookUps, GenderVariantsKeepTheirSkills) {
    const MasterData data(R"({
        "CharacterTable": {"60000000001": {"code": 60000000001, "baseCharacterCode": 1, "gender": "UNDECIDED", "rarity": 3, "name": "Hero",
                                           "skill": {"leaderSkillCode": 4, "counterSkill": 9}},
                           "60000000002": {"code": 60000000002, "baseCharacterCode": 1, "rarity": 5}},
        "CharacterGenderTable": {"60000000001": {"2": {"gender": "FEMALE", "name": "Heroine", "skill": {"defaultSkillCode": 7}, "personData": {"series": 12}}}}
    })");
    const auto heroine = CharacterTableHelper::GetCharacterData(60000000001, GENDER::FEMALE);
    EXPECT_EQ(heroine->name, "Heroine");
    // The leader skill comes from the base and the default skill from the gender row. The counter
    // skill is not carried over: the base has 9, the variant 0.
    EXPECT_EQ(heroine->skill->leaderSkillCode, 4u);
    EXPECT_EQ(heroine->skill->defaultSkillCode, 7u);
    EXPECT_EQ(heroine->skill->counterSkill, 0u);
    // Asking twice gives the same object, so pointers to variants can be compared.
    EXPECT_EQ(heroine, CharacterTableHelper::GetCharacterData(60000000001, GENDER::FEMALE));
    // There is no row for this gender, so the base record is the answer.
    EXPECT_EQ(CharacterTableHelper::GetCharacterData(60000000001, GENDER::MALE)->name, "Hero");
    // Series 12 stands only in the gender row, so the search has to cover the variants too.
    EXPECT_EQ(CharacterTableHelper::GetBaseCodeBySeries(12), 1u);
    EXPECT_EQ(CharacterTableHelper::GetBaseCharacterDataHigestRarity(1)->rarity, 5);
    // An unknown code is returned as the only member of its own group.
    EXPECT_EQ(CharacterTableHelper::GetBaseCharacterCodeListByOriginalBaseCode(77), std::vector<std::uint64_t>{77});
}

TEST(CharacterLookUps, LimitBreaksAskForTheCharactersOwnAnima) {
    const MasterData data(
        "{}",
        R"({"LimitBreakItemTable": [{"code": 5, "itemCode": 10000000000, "count": 900}, {"code": 5, "itemCode": 62000000000, "count": 3},
                                                            {"code": 5, "itemCode": 2000000001, "count": 1}, {"code": 6, "itemCode": 10000000000, "count": 1}]})");
    // The step is filled by hand, as these look-ups need only its item code.
    NorwendData::LimitBreakData step;
    step.limitBreakItemCode = 5;
    // Gold and anima are ordinary rows of the item list, told apart by their codes. The gold of
    // list 6 is not added.
    EXPECT_EQ(LimitBreakTableHelper::GetGold(&step), 900u);
    EXPECT_EQ(LimitBreakTableHelper::GetCost(&step), 3u);
    // Gold is left out of this list, and the general anima 62000000000 is replaced by that of the
    // character, 62000000005. Item 2000000001 is passed on as it is.
    const auto items = LimitBreakTableHelper::GetNecessaryItem(&step, 62000000005, 0);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].itemCode, 62000000005u);
    EXPECT_EQ(items[1].itemCode, 2000000001u);
}

TEST(CharacterLookUps, StylesLegendsAndStories) {
    const MasterData data(R"({
        "CharacterTable": {"60000000012": {"code": 60000000012, "baseCharacterCode": 1, "originalBaseCode": 1, "rarity": 5, "isLegendCharacter": true},
                           "60000000011": {"code": 60000000011, "baseCharacterCode": 1, "originalBaseCode": 1, "rarity": 4, "isLegendCharacter": true, "isGetCharacter": true},
                           "60000000021": {"code": 60000000021, "baseCharacterCode": 2, "originalBaseCode": 1, "ungetable": true, "isLegendCharacter": true},
                           "61000000031": {"code": 61000000031, "baseCharacterCode": 3, "isLegendCharacter": true, "isGetCharacter": true}},
        "CharacterStoryTable": {"1": [{"code": 101, "index": 7, "value": 2}, {"code": 102, "index": 7, "value": 1}, {"code": 103, "index": 7, "type": 1}],
                                "2": [{"code": 201, "index": 7, "value": 1}]},
        "CharacterStoryActiveQuestTable": {"101": [5, 6], "102": [6]}
    })");
    // Base code 2 is in the list although its only character is ungetable; the style icon in the
    // next check is still not shown.
    EXPECT_EQ(CharacterTableHelper::GetBaseCharacterCodeListByOriginalBaseCode(1), (std::vector<std::uint64_t>{1, 2}));
    EXPECT_FALSE(CharacterTableHelper::IsShowStyleIcon(1));
    // One hero is left of four. 60000000012 lacks isGetCharacter despite its higher rarity,
    // 60000000021 is ungetable, and 61000000031 is a monster.
    const auto legends = CharacterTableHelper::GetLegendaryHeros();
    ASSERT_EQ(legends.size(), 1u);
    EXPECT_EQ(legends[0]->rarity, 4);
    EXPECT_TRUE(CharacterTableHelper::IsMonster(3));

    std::vector<std::uint64_t> sorted;
    // Stories of all characters with index 7 come together, sorted by value: 102 and 201 with 1,
    // then 101 with 2. Story 103 has type 1, is a cross story and stays out.
    for (const auto& story : CharacterStoryTableHelper::SortedCharacterNormalStoryTable().at(7))
        sorted.push_back(story->code);
    EXPECT_EQ(sorted, (std::vector<std::uint64_t>{102, 201, 101}));
    EXPECT_TRUE(CharacterStoryTableHelper::IsCrossStory(103));
    // Quest 6 is listed for 101 and 102, and the first story wins.
    EXPECT_EQ(CharacterStoryActiveQuestTableHelper::GetStoryCodeByQuestCode(6), 101u);
}

TEST(PersonLookUps, WhatACodeLooksLike) {
    const MasterData data(R"({
        "CharacterTable": {"61000000011": {"code": 61000000011, "personCode": 4001, "ungetable": true, "personData": {"code": 4001}}},
        "PersonTable": {"4001": {"code": 4001, "icon": {"type": 1, "code": 8}, "defaultBodyModel": 30}, "4003": {"code": 4003, "defaultAllModel": 70}},
        "CostumeTable": {"41000000001": {"code": 41000000001, "modelId": 70, "baseVitality": 1, "baseAtk": 2, "conditionPatternCode": 9}},
        "StyleFixTable": {"400": {"30": {"face": 1}, "70": {"face": 2}}},
        "PartCategoryDisplaySettingTable": {"4001": {"targetPersonCode": 4001, "showPartCategory3": true}}
    })");
    // A character code leads to its person through personCode. A costume code goes by the model:
    // 70 is the defaultAllModel of person 4003. An item code is neither and gives null.
    EXPECT_EQ(PersonTableHelper::GetPersonDataByCostumeCode(61000000011)->code, 4001u);
    EXPECT_EQ(PersonTableHelper::GetPersonDataByCostumeCode(41000000001)->code, 4003u);
    EXPECT_FALSE(PersonTableHelper::GetPersonDataByCostumeCode(1000000001));
    // Vitality and attack come first and the condition pattern last; values the row does not set
    // are 0.
    EXPECT_EQ(CostumeTableHelper::GetAbility(41000000001), (std::array<std::uint32_t, 6>{1, 2, 0, 0, 0, 9}));
    const auto person = PersonTableHelper::GetPersonData(4001);
    // The fixes are stored under 400 for person 4001 and then by model. The person's own body is
    // 30, while the costume brings model 70 and so another face.
    EXPECT_EQ(StyleFixTableHelper::GetStyleFixData(person)->face, 1u);
    EXPECT_EQ(StyleFixTableHelper::GetStyleFixDataByCostumeCode(person, 41000000001)->face, 2u);
    // There are three answers, and EXPECT_FALSE would also accept the empty one. Icon 8 is known,
    // but its character is ungetable, so it is false; icon 9 belongs to nobody and gives nullopt.
    EXPECT_EQ(PersonTableHelper::IsValidChatIcon(1, 8), false);
    EXPECT_EQ(PersonTableHelper::IsValidChatIcon(1, 9), std::nullopt);

    using Category = PersonTableHelper::Category;
    // Only category 3 is switched on for this person, so the unset ones, the body among them,
    // count as hidden.
    const auto settings = PersonTableHelper::GetPartCategoryDisplaySettingData(4001);
    EXPECT_TRUE(PersonTableHelper::IsNoBodyAndShowEquipment(settings));
    EXPECT_FALSE(PersonTableHelper::IsShowPartCategory(settings, Category::BODY));
    // Without settings the defaults apply: the body is shown, the second face is not.
    EXPECT_TRUE(PersonTableHelper::IsShowPartCategory(nullptr, Category::BODY));
    EXPECT_FALSE(PersonTableHelper::IsShowPartCategory(nullptr, Category::FACE_2));
    // 4003 has no settings row, and having one against having none counts as different.
    EXPECT_TRUE(PersonTableHelper::IsDifferentPartCategoryDisplaySetting(4001, 4003));
}

TEST(SkillLookUps, ConditionsOfWhatACharacterCanDo) {
    const MasterData data(R"({
        "ConditionTable": [{"code": 1, "effectType": 100}, {"code": 1, "effectType": 101}, {"code": 2, "effectType": 102}],
        "SkillTable": {"11": {"code": 11, "level": 1, "skillActions": [{"skillActionCode": 21}]}, "12": {"code": 12, "level": 2}},
        "SkillActionTable": {"21": {"code": 21, "conditionCode": 2, "moveSpeed": 0.5}},
        "PassiveSkillTable": {"31": [{"code": 31, "effectType": 502, "effectValue": 11.0}, {"code": 31, "effectType": 515, "effectValue": 1.0}]},
        "ConditionAttackSkillTable": {"5": {"activeSkillConditionData": {"99": [{"effectType": 100}]},
                                            "acquisitionPassiveSkillList": [{"code": 31, "effectType": 502, "effectValue": 11.0}, {"code": 31, "effectType": 515, "effectValue": 1.0}]}}
    })");
    // Row 11 names no evolutionCode here, yet 12 is found as its next level.
    EXPECT_EQ(SkillTableHelper::GetSkillMaxLevel(*SkillTableHelper::GetSkillData(11)), 2);
    EXPECT_TRUE(SkillActionTableHelper::IsMovingSkill(SkillTableHelper::GetSkillData(11)));
    // 100 comes from the active skill. Effect 502 names skill 11, whose action 21 sets condition 2
    // and so adds 102. Effect 515 names condition 1 with 100 and 101, of which only 101 is new.
    // The order is that of finding, without repeats.
    EXPECT_EQ(AbnormalConditionTableHelper::GetAllSkillEffectTypeList(5), (std::vector<std::uint32_t>{100, 102, 101}));
}

TEST(SkillLookUps, LevelsActionsAndSummons) {
    const MasterData data(R"({
        "SkillTable": {"11": {"code": 11, "level": 1, "evolutionCode": 12}, "13": {"code": 13, "level": 3},
                       "21": {"code": 21, "skillActions": [{"skillActionCode": 1}, {"skillActionCode": 8}, {"skillActionCode": 2}]}},
        "SkillActionTable": {"1": {"code": 1, "hitAsyncActionCode": 3, "deadAsyncActionCode": 99}, "2": {"code": 2}, "3": {"code": 3, "hitAsyncActionCode": 2}},
        "SkillActionSummonsTable": {"1": {"0": {"totalLimit": 5}, "2": {"totalLimit": 9}}},
        "PassiveSkillTable": {"32": [{"code": 32, "skillLevel": 2, "evolutionCode": 33}]},
        "ConditionTable": [{"code": 5, "effectType": 1}, {"code": 5, "effectType": 2}, {"code": 6, "effectType": 3}],
        "ConditionExtendTable": {"5": {"code": 5, "conditionCodeList": [6, 5]}}
    })");
    EXPECT_EQ(SkillTableHelper::GetSkillMaxLevel(*SkillTableHelper::GetSkillData(11)), 1);  // 12 is missing
    // The code ends in the level, so level 3 of 11 is 13. There is no 15, and the code then stays
    // as it was.
    EXPECT_EQ(SkillTableHelper::ConvertSkillLevel(11, 3), 13u);
    EXPECT_EQ(SkillTableHelper::ConvertSkillLevel(11, 5), 11u);
    EXPECT_FALSE(SkillTableHelper::GetEnhancedSkillData(11, 2));
    // Skill 32 has level 2, so the override 41 is raised to 42. An override of 0 means none, and
    // the skill's own code is kept.
    EXPECT_EQ(PassiveSkillTableHelper::OverrideSkillCode(32, 41), 42u);
    EXPECT_EQ(PassiveSkillTableHelper::OverrideSkillCode(32, 0), 32u);
    std::vector<std::uint64_t> codes;
    // Follow-up actions are collected along with those of the skill: 1 leads to 3 on a hit, and 3
    // to 2. Action 2 is listed again by the skill but taken once, and the codes 8 and 99 have no
    // row and are skipped.
    const auto actions = SkillActionTableHelper::GetAllSkillActionData(SkillTableHelper::GetSkillData(21));
    for (const auto& action : actions)
        codes.push_back(action->code);
    EXPECT_EQ(codes, (std::vector<std::uint64_t>{1, 3, 2}));
    // The limit is 5: the entries 5 and 9 are not added up, nor is the larger one taken.
    EXPECT_EQ(SkillActionSummonsTableHelper::GetSummonTotalLimit(actions), 5u);
    std::vector<std::uint32_t> effects;
    // The extended list takes the place of the code and sets the order, first 6 and then 5. That 5
    // is in its own list does not start the search over.
    for (const auto& condition : ConditionTableHelper::FindAllConditionsEx(5))
        effects.push_back(condition->effectType);
    EXPECT_EQ(effects, (std::vector<std::uint32_t>{3, 1, 2}));
}

TEST(SkillLookUps, ConditionsFollowTheEquipment) {
    // Effect 514 names a skill and 515 a condition in effectValue. Skill 72 has -1 there, which is
    // no skill, and the active skill 0 is an empty place; both have to be passed over.
    const MasterData data(R"({
        "ConditionTable": [{"code": 1, "effectType": 100}, {"code": 2, "effectType": 200}, {"code": 3, "effectType": 300}],
        "SkillTable": {"51": {"code": 51, "skillActions": [{"skillActionCode": 61}]}},
        "SkillActionTable": {"61": {"code": 61, "conditionCode": 1, "selfConditionCode": 2}},
        "PassiveSkillTable": {"71": [{"code": 71, "effectType": 514, "effectValue": 51.0, "effectTypeList": [8, 9]}, {"code": 71, "effectType": 515, "effectValue": 3.0}],
                              "72": [{"code": 72, "effectType": 514, "effectValue": -1.0}]},
        "ConditionAttackSkillTable": {"5": {"activeSkillConditionData": {"11": [{"effectType": 11}], "12": [{"effectType": 12}]},
                                            "normalSkillConditionData": {"21": [{"effectType": 21}], "22": [{"effectType": 22}]}}},
        "ConditionResistanceTable": [{"effectType": 4, "isDisplay": true, "orderIndex": 2}, {"effectType": 5, "isDisplay": true, "orderIndex": 1}, {"effectType": 6}],
        "ConditionResistanceSkillTable": {"5": {"acquisitionPassiveSkillList": [{"effectType": 6}, {"effectType": 7}]}},
        "CharacterTable": {"1": {"code": 1, "baseCharacterCode": 5, "skill": {"defaultSkillCode": 21, "activeSkillCodeList": [0, 11], "passiveSkillCodeList": [71, 72]}}}
    })");
    using Helper = AbnormalConditionTableHelper;
    using Types = Helper::EffectTypes;
    const auto character = CharacterTableHelper::GetCharacterData(1);
    // Both items live on the stack and are only lent to the helper. The plain one has no skills,
    // so the character's own are used with it.
    NorwendData::ItemData plain, sword;
    sword.equipActiveSkillId = 12;
    sword.equipNormalSkillId = 22;
    // 11 and 21 are the character's active and normal skill. 100 and 200 come from both conditions
    // of action 61 of skill 51, and 300 from condition 3.
    EXPECT_EQ(Helper::GetSkillEffectTypeList(character, &plain, &plain), (Types{11, 21, 100, 200, 300}));
    // The first item decides the active skill and the second the normal one, so a sword in the
    // first place changes 11 to 12 but leaves 21.
    EXPECT_EQ(Helper::GetSkillEffectTypeList(character, &sword, &plain), (Types{12, 21, 100, 200, 300}));
    EXPECT_EQ(Helper::GetSkillEffectTypeList(character, &sword, &sword), (Types{12, 22, 100, 200, 300}));
    // If an item is missing, nothing is worked out, not even from the character.
    EXPECT_TRUE(Helper::GetSkillEffectTypeList(character, nullptr, &plain).empty());
    // These come from the effectTypeList of passive skill 71.
    EXPECT_EQ(Helper::GetResistanceEffectTypeList(*character), (Types{8, 9}));
    // Of 6 and 7 only 6 has a row in ConditionResistanceTable; being hidden from display does not
    // matter here.
    EXPECT_EQ(Helper::GetAllResistanceEffectTypeList(5), Types{6});
    // Here only rows marked for display count, sorted by orderIndex, so 5 comes before 4 and 6 is
    // left out.
    const auto shown = Helper::GetSortedDisplayResistanceConditionDatas();
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0]->effectType, 5u);
}
