#include <gtest/gtest.h>

#include "localworld/Belongings.h"
#include "localworld/FirstSteps.h"
#include "localworld/Newcomers.h"
#include "localworld/Packing.h"
#include "protocol/enum_inventory_type.h"

using LocalWorld::Belongings;
using LocalWorld::InventoryChanges;
using LocalWorld::kGold;
using namespace Norwend::Network::mission_protocol;

constexpr std::uint64_t kHerb = 2'000'000'001, kHero = 60'000'000'103, kBooks = 22'000'000'004, kAnima = 62'600'000'002;

TEST(Belongings, OnlyChangesAreTold) {
    Belongings owned;
    auto& inventory = owned.inventory;
    const auto before = inventory;
    EXPECT_FALSE(InventoryChanges(before, inventory).Exist());

    owned.Give(kHerb, 3);
    owned.Give(kHero);
    const auto serial = inventory.character.characters.back().serial;
    const auto& stamina = inventory.character.characters.back().stamina;
    EXPECT_EQ(stamina.stamina, stamina.maxstamina);  // whoever joins is rested
    owned.FindCharacter(1)->level.level = 50;
    const InventoryChanges grown(before, inventory);
    EXPECT_TRUE(grown.gone.empty());
    EXPECT_EQ(grown.changed.flag, 1u << enum_inventory_type::stack | 1u << enum_inventory_type::character);
    ASSERT_EQ(grown.changed.character.characters.size(), 2u);
    EXPECT_EQ(grown.changed.character.characters[1].serial, serial);
    EXPECT_EQ(grown.changed.character.character_limit, inventory.character.character_limit);
    EXPECT_EQ(grown.changed.stackitem.stackitems, (std::vector<stack_item_struct>{{kHerb, owned.CountOf(kHerb)}}));
}

TEST(Belongings, ANewcomerTravelsLight) {
    Belongings owned;
    LocalWorld::LeaveToNewcomer(owned);
    const auto& characters = owned.inventory.character.characters;
    ASSERT_EQ(characters.size(), 3u);
    EXPECT_EQ(characters.front().code, kHero);
    EXPECT_LE(owned.inventory.stackitem.stackitems.size(), 12u);
    EXPECT_GT(owned.CountOf(kGold), 300u);  // what his first lessons cost
    EXPECT_EQ(owned.CountOf(kHerb), 0u);
    for (const auto& team : owned.teams.formations)
        for (const auto& slot : team.slots)
            EXPECT_TRUE(!slot.serial || owned.FindCharacter(slot.serial));
}

TEST(Belongings, ANewcomerGetsPagesOnceTheyAreOfUse) {
    using Pages = std::vector<std::uint64_t>;
    using enum LocalWorld::FirstSteps::Page;
    Belongings owned;
    LocalWorld::LeaveToNewcomer(owned);
    EXPECT_EQ(LocalWorld::FirstSteps::NewPages(owned), Pages());
    for (const std::uint64_t page : LocalWorld::FirstSteps::kPages)
        owned.flags[LocalWorld::FirstSteps::kMenuItems][page] = 1;
    EXPECT_EQ(LocalWorld::FirstSteps::NewPages(owned), Pages());
    owned.Give(kHero);
    owned.Give(kAnima);
    EXPECT_EQ(LocalWorld::FirstSteps::NewPages(owned), Pages{kTeams});
    auto& level = owned.inventory.character.characters.front().level;
    level.level = 20;
    level.limitbreakcount = 1;  // he could learn more, too
    EXPECT_EQ(LocalWorld::FirstSteps::NewPages(owned), (Pages{kEvolution, kLimitBreak, kTeams}));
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

// A game of an earlier version had them in no place, and fewer kinds.
TEST(Belongings, NewFacilitiesFindTheirPlaces) {
    Belongings owned;
    const std::size_t count = owned.wagon.facilities.size();
    auto known = owned.Codes();
    std::erase(known, 22'000'000'034);
    EXPECT_TRUE(owned.Take(22'000'000'034));
    owned.wagon.facilities.resize(4);
    for (auto& facility : owned.wagon.facilities)
        facility.grid = {};
    owned.AddNew(Belongings(), known);
    EXPECT_EQ(owned.wagon.facilities.size(), 5u);
    EXPECT_GT(count, 5u);
    for (const auto& facility : owned.wagon.facilities)
        EXPECT_NE(facility.grid.floor, 0u);
}

TEST(Belongings, AHammerFromAnEarlierVersionIsStillThere) {
    constexpr std::uint64_t kHammer = 22'200'180'001, kBefore = 22'000'000'008;
    Belongings owned;
    for (auto& item : owned.inventory.another.items)
        if (item.itemcode == kHammer)
            item.itemcode = kBefore;
    owned.AddNew(Belongings(), owned.Codes());
    EXPECT_EQ(owned.CountOf(kHammer), 1u);
    EXPECT_EQ(owned.CountOf(kBefore), 0u);
}

TEST(Packing, WhatIsNewAtTheEndStaysAsItIs) {
    std::uint32_t kept = 7, read = 0, added = 3;
    LocalWorld::Packer pack;
    pack(kept);
    const std::string bytes = pack.Bytes();
    LocalWorld::Unpacker unpack(bytes);
    unpack(read, added);
    EXPECT_EQ(read, 7u);
    EXPECT_EQ(added, 3u);
}

TEST(Belongings, StonesThatWereBoughtComeAfterTheFreeOnes) {
    constexpr std::uint64_t kFree = 13'000'000'000, kBought = 13'000'000'001;
    constexpr std::uint32_t bought = 20;
    Belongings owned;
    const std::uint32_t free = owned.CountOf(kFree);
    owned.Give(kBought, bought);
    EXPECT_FALSE(owned.Take(kFree, free + bought + 1));
    EXPECT_TRUE(owned.Take(kFree, free + 3));
    EXPECT_EQ(owned.CountOf(kBought), bought - 3);
    EXPECT_EQ(owned.CountOf(kFree), bought - 3);
}
