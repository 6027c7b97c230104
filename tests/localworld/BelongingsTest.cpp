#include <gtest/gtest.h>

#include "localworld/Belongings.h"
#include "protocol/Enums.h"

using LocalWorld::Belongings;
using LocalWorld::InventoryChanges;
using namespace Norwend::Network::mission_protocol;

constexpr std::uint64_t kGold = 10'000'000'000, kHerb = 2'000'000'001, kHero = 60'000'000'103, kBooks = 22'000'000'004;

TEST(Belongings, OnlyChangesAreTold) {
    Belongings owned;
    auto& inventory = owned.inventory;
    const auto before = inventory;
    EXPECT_FALSE(InventoryChanges(before, inventory).Exist());

    owned.Give(kHerb, 3);
    owned.Give(kHero);
    const auto serial = inventory.character.characters.back().serial;
    owned.FindCharacter(1)->level.level = 50;
    const InventoryChanges grown(before, inventory);
    EXPECT_TRUE(grown.gone.empty());
    EXPECT_EQ(grown.changed.flag, 1u << enum_inventory_type::stack | 1u << enum_inventory_type::character);
    ASSERT_EQ(grown.changed.character.characters.size(), 2u);
    EXPECT_EQ(grown.changed.character.characters[1].serial, serial);
    EXPECT_EQ(grown.changed.character.character_limit, inventory.character.character_limit);
    EXPECT_EQ(grown.changed.stackitem.stackitems, (std::vector<stack_item_struct>{{kHerb, owned.CountOf(kHerb)}}));
}

TEST(Belongings, WhatHasGoneIsToldByCodeAndSerialButMoneyAsACount) {
    Belongings owned;
    const auto before = owned.inventory;
    EXPECT_FALSE(owned.Take(kGold, owned.CountOf(kGold) + 1));
    EXPECT_TRUE(owned.Take(kGold, owned.CountOf(kGold)));
    EXPECT_TRUE(owned.Take(kHerb, owned.CountOf(kHerb)));
    std::uint32_t books = 0;
    for (const auto& item : owned.inventory.another.items)
        books = item.itemcode == kBooks ? item.serial : books;
    EXPECT_TRUE(owned.Take(kBooks));
    EXPECT_FALSE(owned.Take(kBooks));
    const InventoryChanges changes(before, owned.inventory);
    EXPECT_EQ(changes.changed.stackitem.stackitems, (std::vector<stack_item_struct>{{kGold, 0}}));
    EXPECT_EQ(changes.gone, (std::vector<serial_item_struct>{{kBooks, books}, {kHerb, 0}}));
}
