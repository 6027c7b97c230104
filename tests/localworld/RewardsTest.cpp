/*
 * Checks how rewards reach a player: SendReached turns the steps of a score into presents and
 * remembers what was paid, while GiveRewards puts things straight into his belongings. Each test
 * builds its own player upon a store in a test folder, without any server.
 */
#include <gtest/gtest.h>

#include "localworld/Rewards.h"
#include "localworld/Store.h"
#include "tests/core/TestFolder.h"

using namespace LocalWorld;

TEST(Rewards, EachStepOfAScoreIsSentOnce) {
    const TestFolder folder;
    Store store(AppFolders::Data());
    Accounts accounts(AppFolders::Data(), "", store);
    Player player(0, accounts);
    // The amounts 1, 2 and 4 make each sum tell which steps were paid: 200 points bring 1 + 2 = 3,
    // going on to 300 brings just 4, and a new season pays all of them, 1 + 2 + 4 = 7.
    const std::vector<ScoreStep> steps{{100, {{kGold, 1}}}, {200, {{kGold, 2}}}, {300, {{kGold, 4}}}};
    const auto sentFor = [&](std::uint32_t season, std::uint64_t score) {
        player.company.presents.clear();
        SendReached(player, ScoreList::Season, season, score, steps, "For your points");
        return player.company.presents.empty() ? 0 : player.company.presents.at(0).count;
    };
    EXPECT_EQ(sentFor(1, 99), 0u);
    EXPECT_EQ(sentFor(1, 200), 3u);
    EXPECT_EQ(sentFor(1, 200), 0u);
    EXPECT_EQ(sentFor(1, 150), 0u);  // he has lost some again
    EXPECT_EQ(sentFor(1, 300), 4u);
    EXPECT_EQ(sentFor(2, 300), 7u);
}

TEST(Rewards, PacksAreOpenedOutfitsAndCanvasesBelongToTheirFlagsAndManaToTheWagon) {
    constexpr std::uint64_t kPack = 7'000'000'001, kUnknownPack = 7'999'999'999, kBread = 8'000'000'001,
                            kMana = 12'000'000'000, kCoat = 41'000'000'203, kOutfits = 10,
                            kMidnightCanvas = 23'000'000'003, kCanvases = 18;
    const TestFolder folder;
    Store store(AppFolders::Data());
    Accounts accounts(AppFolders::Data(), "", store);
    Player player(0, accounts);
    const std::uint32_t bread = player.belongings.CountOf(kBread);
    ASSERT_FALSE(player.belongings.flags[kOutfits][1] & 2);

    const StackItems told = GiveRewards(player, {{kBread, 1}, {kPack, 2}, {kUnknownPack, 1}, {0, 1}, {kCoat, 1}});
    // Bread is told once, as 1 given and 2 x 5 out of the packs. The unknown pack and the code 0
    // add nothing. The coat is told like the others but kept as a flag, so its count stays 0.
    EXPECT_EQ(told, (StackItems{{kBread, 11}, {8'000'000'002, 10}, {kGold, 1000}, {kCoat, 1}}));
    EXPECT_EQ(player.belongings.CountOf(kBread), bread + 11);
    EXPECT_EQ(player.belongings.CountOf(kCoat), 0u);
    EXPECT_TRUE(player.belongings.flags[kOutfits][1] & 2);

    GiveRewards(player, {{kMidnightCanvas, 1}});
    // The canvas whose code ends in 3 sets the third bit and no other in this word.
    EXPECT_EQ(player.belongings.flags[kCanvases][0], 0b100);

    const std::uint32_t mana = player.belongings.wagon.mana.mana;
    GiveRewards(player, {{kMana, 200}});
    EXPECT_EQ(player.belongings.wagon.mana.mana, mana + 200);  // also more than comes back by itself
}
