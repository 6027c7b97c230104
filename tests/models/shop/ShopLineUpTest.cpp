/*
 * Checks which goods a shop line-up shows and in what order, using a few items from a JSON table.
 * A test puts items on offer, changes what is bought or lies in the package, and has the list
 * built again. The outcome is read as a string of item codes, so order and absence are compared at
 * once. Goods, line-up and package live in the fixture and carry their state from step to step.
 */
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "models/shop/ShopLineUp.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;

namespace {

// Limits of 1 but for the first, which has none. 3 comes after 2, 4 after 3; 5 to 7 are locked one by one.
constexpr const char* kTables = R"({
    "ShopTabLineUpTable": {"1": {"30": {"shopCode": 1, "tabCategory": 30, "shoplineupCode": 1}}},
    "ShopTabLineUpItemTable": {
        "1": {"tabCode": 1, "shopItemCode": 1, "orderInList": 9},
        "2": {"tabCode": 1, "shopItemCode": 2, "orderInList": 2, "sellLimit": 1},
        "3": {"tabCode": 1, "shopItemCode": 3, "orderInList": 3, "sellLimit": 1, "stepShopCode": 2},
        "4": {"tabCode": 1, "shopItemCode": 4, "orderInList": 4, "sellLimit": 1, "stepShopCode": 3},
        "5": {"tabCode": 1, "shopItemCode": 5, "orderInList": 1, "sellLimit": 1, "hideIfSoldout": 1},
        "6": {"tabCode": 1, "shopItemCode": 6, "sellLimit": 1, "lockConditionGroup": 1},
        "7": {"tabCode": 1, "shopItemCode": 7, "sellLimit": 1, "lockConditionGroup": 2},
        "8": {"tabCode": 1, "shopItemCode": 8, "orderInList": 99, "pickupState": 10}}})";

struct ShopLineUpTest : ServerGame {
    ShopLineUpTest() : ServerGame(kTables) {}

    // The order given here becomes the index in goods: after Offer({2, 3, 4}), goods[1] is item 3.
    void Offer(std::initializer_list<std::uint32_t> codes) {
        for (const std::uint32_t code : codes)
            goods.push_back(ShopLineUp::Info::Make(
                ShopTabLineUpItemInfo{Norwend::Zoz::Tables().ShopTabLineUpItemTable.Find(code)}));
    }
    // The code must have been offered before, because the search result is dereferenced at once.
    ShopTabLineUpItemInfo& Of(std::uint32_t code) {
        return **std::ranges::find_if(goods, [=](const auto& info) { return info->Data->shopItemCode == code; });
    }
    // Codes are joined without a separator, so this is readable only while each code has one
    // digit.
    std::string Shown(bool anew) {
        lineUp.Show(goods, Norwend::Zoz::Tables().ShopTabLineUpTable.Find(1).begin()->value, anew, package.Items());
        std::string codes;
        for (const auto& info : lineUp.Shown())
            codes += std::to_string(info->Data->shopItemCode);
        return codes;
    }

    ShopLineUp::Infos goods;
    ShopLineUp lineUp;
    ShopPackage package;
};

}  // namespace

TEST_F(ShopLineUpTest, WhatIsWorthItComesFirstAndWhatIsSoldOutLast) {
    Offer({1, 2, 5, 8});
    // Item 8 leads through its pickupState in spite of orderInList 99; the others follow by 1, 2
    // and 9.
    EXPECT_EQ(Shown(true), "8521");
    Of(5).BuyCount = 1;
    // Item 5 has hideIfSoldout, yet it only moves to the end until the list is built anew.
    EXPECT_EQ(Shown(false), "8215");  // the player has just looked at it
    EXPECT_EQ(Shown(true), "821");
}

TEST_F(ShopLineUpTest, AStepWaitsForTheOneBeforeItOrIsBoughtTogetherWithIt) {
    Offer({2, 3, 4});
    EXPECT_EQ(Shown(true), "2");
    package.Add(goods[0]);
    EXPECT_EQ(Shown(false), "23");
    EXPECT_TRUE(Of(3).IsDeactivated);
    package.Add(goods[1]);
    package.Add(goods[1]);
    package.Add(goods[2]);
    EXPECT_EQ(Shown(false), "234");
    // The repeated Add of item 3 takes no number of its own, so item 4 is third and not fourth.
    EXPECT_EQ(package.NumberOf(*Of(4).Data), 3);
    package.Remove(*Of(2).Data);
    // Item 3 needs 2 and item 4 needs 3, so both leave the package together with 2.
    EXPECT_TRUE(package.Items().empty());
    Of(2).BuyCount = 1;
    EXPECT_EQ(Shown(false), "32");
    EXPECT_FALSE(Of(3).IsDeactivated);
}

TEST_F(ShopLineUpTest, AGroupOpensWhenAllBeforeItIsSoldOut) {
    Offer({2, 5, 6, 7});
    const auto open = [&] {
        Shown(false);
        return std::pair(lineUp.IsUnlocked(*Of(6).Data), lineUp.IsUnlocked(*Of(7).Data));
    };
    EXPECT_EQ(open(), std::pair(false, false));
    Of(2).BuyCount = 1;
    // Item 5 can still be bought, and that alone keeps group 1 shut.
    EXPECT_EQ(open(), std::pair(false, false));
    const ShopLineUp before = lineUp;
    Of(5).BuyCount = 1;
    EXPECT_EQ(open(), std::pair(true, false));
    EXPECT_TRUE(lineUp.IsFurtherThan(before));
    Of(6).BuyCount = 1;
    EXPECT_EQ(open(), std::pair(true, true));
}
