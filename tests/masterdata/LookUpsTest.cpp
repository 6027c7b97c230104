#include "MasterDataTest.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "masterdata/lookups/Skills.h"

using namespace Norwend::Zoz;
using NorwendData::GENDER;

TEST(ItemLookUps, FindTheRecordOfAnyCode) {
    const MasterData data(R"({
        "StackedItemTable": {"2000000001": {"id": 2000000001, "name": "Iron"}, "63000000009": {"name": "Shard"}},
        "ItemTable": {"1000000001": {"code": 1000000001, "name": "Sword", "groupId": 7}, "12000000000": {"name": "Mana"}},
        "CharacterTable": {"60000010001": {"code": 60000010001, "baseCharacterCode": 5, "name": "Alba", "rarity": 4, "personData": {"animaIcon": {"code": 3}}}}
    })");
    EXPECT_EQ(ItemTableHelper::GetItemData(2000000001).Name, "Iron");
    EXPECT_EQ(ItemTableHelper::GetItemData(12000000000).Name, "Mana");
    EXPECT_EQ(ItemTableHelper::GetItemData(60000010001).Name, "Alba");
    const auto anima = ItemTableHelper::GetItemData(62000000005);
    EXPECT_EQ(anima.Name, "Alba");
    EXPECT_EQ(anima.Code, 62000000005u);
    EXPECT_EQ(anima.Icon->code, 3u);
    EXPECT_TRUE(anima.As<NorwendData::CharacterAnimaData>());
    EXPECT_FALSE(anima.As<NorwendData::ItemData>());
    EXPECT_EQ(ItemTableHelper::GetItemData(63000000009).Name, "Shard");
    EXPECT_FALSE(ItemTableHelper::GetItemData(2000000002));
    EXPECT_EQ(ItemTableHelper::GetItemData(2000000002, true).Name, "not found : 2000000002");
    EXPECT_EQ(StackedItemConvertTableHelper::GetGroupId(ItemTableHelper::GetItemData(1000000001)), 7u);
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
    EXPECT_EQ(part.atk, 11);
    EXPECT_EQ(part.vitality, 15);
    EXPECT_EQ(part.agility, 3);
    EXPECT_EQ(part.atk_rate, 1.0f);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 0), SkillSlotType::Normal);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 1), SkillSlotType::Passive2);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 2), SkillSlotType::Passive4);
    EXPECT_EQ(ItemTableHelper::GetEquipmentSkillSlotType(1, 3), SkillSlotType::None);
    EXPECT_EQ(ItemTableHelper::GetConversionEquipmentsAsItemData(5).at(0), item);
}

TEST(ItemLookUps, CachesEndWithTheirWorld) {
    {
        const MasterData data(R"({"ItemTable": {"1": {"equipBaseCharacterCode": 5}}})");
        EXPECT_EQ(ItemTableHelper::GetCharacterEquippableItems(5).size(), 1u);
    }
    const MasterData data(R"({"ItemTable": {"1": {"equipBaseCharacterCode": 6}}})");
    EXPECT_TRUE(ItemTableHelper::GetCharacterEquippableItems(5).empty());
}

TEST(LotteryLookUps, StepsAreCountedAlongTheirChain) {
    const MasterData data(R"({"LotteryTable": {
        "1": {"lotteryCode": 1, "canBuy": 1, "isStepUpGacha": true},
        "2": {"lotteryCode": 2, "canBuy": 2, "isStepUpGacha": true, "prevStepLotteryCode": 1},
        "3": {"lotteryCode": 3, "canBuy": 0, "isStepUpGacha": true, "prevStepLotteryCode": 2},
        "8": {"lotteryCode": 8, "canBuy": 5, "isStepUpGacha": true, "prevStepLotteryCode": 9},
        "9": {"lotteryCode": 9, "canBuy": 5, "isStepUpGacha": true, "prevStepLotteryCode": 8}}})");
    for (const std::uint64_t code : {1, 2, 3})
        EXPECT_EQ(LotteryTableHelper::GetTotalStepCount(code), 3u) << code;
    EXPECT_TRUE(LotteryTableHelper::IsLastStepInfinity(1));
    EXPECT_FALSE(LotteryTableHelper::IsLastStepInfinity(9));  // a ring ends too
    EXPECT_EQ(LotteryTableHelper::GetTotalNextStepCount(1), 2u);
}

TEST(ShopLookUps, PagesAndPrices) {
    const MasterData data(R"({
        "ShopTabLineUpTable": {"1": {"10": {"pageNumber": 2, "priority": 3, "tabCategory": 10, "shouldShowOnChangePage": true},
                                     "20": {"pageNumber": 2, "priority": 1, "tabCategory": 20, "shouldShowOnChangePage": true}}},
        "ShopTabLineUpItemTable": {"1": {"shopItemCode": 5, "priceCode": 13000000000}, "2": {"shopItemCode": 5, "priceCode": 8000000001}}
    })");
    EXPECT_EQ(ShopTableHelper::GetCategoryShowOnChangePage(1, 2), NorwendData::SHOP_CATEGORY::STONE);
    EXPECT_EQ(ShopTableHelper::CompareByPriority(1, 20, 10), -2);
    EXPECT_EQ(ShopTableHelper::GetPageNumber(1, 99), 1u);
    EXPECT_EQ(ShopTabLineUpItemTableHelper::GetPointShopData(5, 0)->priceCode, 8000000001u);
    EXPECT_EQ(ShopTabLineUpItemTableHelper::GetPointShopData(5, 13000000000)->priceCode, 13000000000u);
}

TEST(CharacterLookUps, GenderVariantsKeepTheirSkills) {
    const MasterData data(R"({
        "CharacterTable": {"60000000001": {"code": 60000000001, "baseCharacterCode": 1, "gender": "UNDECIDED", "rarity": 3, "name": "Hero",
                                           "skill": {"leaderSkillCode": 4, "counterSkill": 9}},
                           "60000000002": {"code": 60000000002, "baseCharacterCode": 1, "rarity": 5}},
        "CharacterGenderTable": {"60000000001": {"2": {"gender": "FEMALE", "name": "Heroine", "skill": {"defaultSkillCode": 7}, "personData": {"series": 12}}}}
    })");
    const auto heroine = CharacterTableHelper::GetCharacterData(60000000001, GENDER::FEMALE);
    EXPECT_EQ(heroine->name, "Heroine");
    EXPECT_EQ(heroine->skill->leaderSkillCode, 4u);
    EXPECT_EQ(heroine->skill->defaultSkillCode, 7u);
    EXPECT_EQ(heroine->skill->counterSkill, 0u);
    EXPECT_EQ(heroine, CharacterTableHelper::GetCharacterData(60000000001, GENDER::FEMALE));
    EXPECT_EQ(CharacterTableHelper::GetCharacterData(60000000001, GENDER::MALE)->name, "Hero");
    EXPECT_EQ(CharacterTableHelper::GetBaseCodeBySeries(12), 1u);
    EXPECT_EQ(CharacterTableHelper::GetBaseCharacterDataHigestRarity(1)->rarity, 5);
    EXPECT_EQ(CharacterTableHelper::GetBaseCharacterCodeListByOriginalBaseCode(77), std::vector<std::uint64_t>{77});
}

TEST(CharacterLookUps, LimitBreaksAskForTheCharactersOwnAnima) {
    const MasterData data(
        "{}",
        R"({"LimitBreakItemTable": [{"code": 5, "itemCode": 10000000000, "count": 900}, {"code": 5, "itemCode": 62000000000, "count": 3},
                                                            {"code": 5, "itemCode": 2000000001, "count": 1}, {"code": 6, "itemCode": 10000000000, "count": 1}]})");
    NorwendData::LimitBreakData step;
    step.limitBreakItemCode = 5;
    EXPECT_EQ(LimitBreakTableHelper::GetGold(&step), 900u);
    EXPECT_EQ(LimitBreakTableHelper::GetCost(&step), 3u);
    const auto items = LimitBreakTableHelper::GetNecessaryItem(&step, 62000000005, 0);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].itemCode, 62000000005u);
    EXPECT_EQ(items[1].itemCode, 2000000001u);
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
    EXPECT_EQ(SkillTableHelper::GetSkillMaxLevel(*SkillTableHelper::GetSkillData(11)), 2);
    EXPECT_TRUE(SkillActionTableHelper::IsMovingSkill(SkillTableHelper::GetSkillData(11)));
    EXPECT_EQ(AbnormalConditionTableHelper::GetAllSkillEffectTypeList(5), (std::vector<std::uint32_t>{100, 102, 101}));
}
